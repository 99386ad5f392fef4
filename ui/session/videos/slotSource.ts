import { desktopBridge } from '../../core/page/desktop';
import { finishRecording, hasRecording } from '../live/recordingParts';
import { desktopFilePath, saveDesktopVideoPath } from './desktopVideoPath';
import type { MatchVideo } from './matchVideos';
import { isStillFileOf, type VideoBytes } from './videoSignature';
import { deleteMatchVideoFile, loadMatchVideoFile, storeMatchVideoFile } from './videoStorage';

/** Why a slot has nothing to play: no place is known here, nothing is there any more, or another video is. */
export type MissingVideo = 'unknown' | 'moved' | 'replaced';

export type SlotSource = { file: File } | { url: string } | { missing: MissingVideo };

/** The files of the match's slots: those picked since the match was opened, and those kept on the device. */
export function createSlotFiles(matchId: string | null) {
  const picked = new Map<string, File>();

  async function find(videoId: string): Promise<SlotSource> {
    const file = picked.get(videoId) ?? (matchId && (await loadMatchVideoFile(matchId, videoId)));
    return file ? { file } : desktopSource(videoId);
  }

  /** The slot can play the file from now on; completes when it can after a restart too. */
  async function keep(videoId: string, file: File): Promise<void> {
    picked.set(videoId, file);
    if (!matchId) return;
    // A match video is gigabytes large: it is copied only where its own place is unknown.
    if (await saveDesktopVideoPath(videoId, file)) await deleteMatchVideoFile(matchId, videoId);
    else await storeMatchVideoFile(matchId, videoId, file);
  }

  return {
    find,
    picked: (videoId: string) => picked.get(videoId),
    keep,

    /** What the camera has recorded lies on the device already. */
    async keepRecording(videoId: string, file: File): Promise<void> {
      if (!matchId || !(await hasRecording({ matchId, videoId }))) return keep(videoId, file);
      await finishRecording({ matchId, videoId }, file.name);
      picked.set(videoId, file);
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

async function desktopSource(videoId: string): Promise<SlotSource> {
  const bridge = desktopBridge();
  if (!bridge) return { missing: 'unknown' };
  try {
    const [row] = await bridge.db.all(
      `SELECT local_path, file_size, signature FROM match_videos
        WHERE id = ? AND (_deleted = 0 OR _deleted IS NULL)`,
      [videoId],
    );
    if (!row?.local_path) return { missing: 'unknown' };
    const url = await bridge.fs.resolveVideo(String(row.local_path));
    if (!url) return { missing: 'moved' };
    const described = { fileSize: Number(row.file_size), signature: row.signature as string | null };
    return (await isStillAt(url, described)) ? { url } : { missing: 'replaced' };
  } catch (error) {
    console.warn('[video] desktop path resolve failed', error);
    return { missing: 'unknown' };
  }
}

/** A file that can't be examined may still play. */
async function isStillAt(url: string, slot: Pick<MatchVideo, 'fileSize' | 'signature'>): Promise<boolean> {
  try {
    return await isStillFileOf(slot, await videoAtAddress(url));
  } catch (error) {
    console.warn('[video] file not examined', error);
    return true;
  }
}

async function videoAtAddress(url: string): Promise<VideoBytes> {
  const { headers } = await fetch(url, { method: 'HEAD' });
  return {
    size: Number(headers.get('Content-Length')),
    async slice(start, end) {
      const answer = await fetch(url, { headers: { Range: `bytes=${start}-${end - 1}` } });
      return answer.blob();
    },
  };
}
