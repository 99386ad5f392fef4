import { desktopBridge } from '../../core/page/desktop';
import { desktopFilePath, saveDesktopVideoPath } from './desktopVideoPath';
import { deleteMatchVideoFile, loadMatchVideoFile, storeMatchVideoFile } from './videoStorage';

export type SlotSource = { file: File } | { url: string } | null;

/** The files of the match's slots: those picked since the match was opened, and those kept on the device. */
export function createSlotFiles(matchId: string | null) {
  const picked = new Map<string, File>();

  async function find(videoId: string): Promise<SlotSource> {
    const file = picked.get(videoId) ?? (matchId && (await loadMatchVideoFile(matchId, videoId)));
    if (file) return { file };
    const url = await desktopSource(videoId);
    return url ? { url } : null;
  }

  return {
    find,
    picked: (videoId: string) => picked.get(videoId),

    /** The slot can play the file from now on; completes when it can after a restart too. */
    async keep(videoId: string, file: File): Promise<void> {
      picked.set(videoId, file);
      if (!matchId) return;
      // A match video is gigabytes large: it is copied only where its own place is unknown.
      if (await saveDesktopVideoPath(videoId, file)) await deleteMatchVideoFile(matchId, videoId);
      else await storeMatchVideoFile(matchId, videoId, file);
    },

    async drop(videoId: string): Promise<void> {
      picked.delete(videoId);
      if (matchId) await deleteMatchVideoFile(matchId, videoId);
    },
  };
}

const ownPlaces = new WeakMap<File, string>();

/**
 * Lets the shell serve a picked file, as it does after a restart: what the page reads of it by itself takes more
 * than twice the work, which shows when the playhead is dragged. Call it before the file is shown.
 */
export async function findOwnPlace(file: File): Promise<void> {
  const bridge = desktopBridge();
  const path = await desktopFilePath(file);
  if (!bridge || !path) return;
  const url = await bridge.fs.resolveVideo(path).catch(() => null);
  if (url) ownPlaces.set(file, url);
}

export const fileAddress = (file: File) => ownPlaces.get(file) ?? URL.createObjectURL(file);

async function desktopSource(videoId: string): Promise<string | null> {
  const bridge = desktopBridge();
  if (!bridge) return null;
  try {
    const rows = await bridge.db.all(
      'SELECT local_path FROM match_videos WHERE id = ? AND (_deleted = 0 OR _deleted IS NULL)',
      [videoId],
    );
    const path = rows[0]?.local_path;
    return path ? await bridge.fs.resolveVideo(String(path)) : null;
  } catch (error) {
    console.warn('[video] desktop path resolve failed', error);
    return null;
  }
}
