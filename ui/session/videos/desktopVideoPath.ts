import { getDataAdapter } from '../../core/data/getDataAdapter';
import { desktopBridge } from '../../core/page/desktop';

/** Where a picked file lies on this machine; null outside the shell. */
export async function desktopFilePath(file: File): Promise<string | null> {
  try {
    const path = await desktopBridge()?.filePath?.(file);
    return path && path.length > 1 ? path : null;
  } catch {
    return null;
  }
}

/** Lets the slot play the file from its place. False when there is no path, or it could not be kept. */
export async function saveDesktopVideoPath(
  videoId: string | null | undefined,
  file: File | null | undefined,
): Promise<boolean> {
  if (!videoId || !file) return false;
  const path = await desktopFilePath(file);
  if (!path) return false;
  try {
    await getDataAdapter().update('match_videos', { id: videoId }, { local_path: path });
    return true;
  } catch {
    return false;
  }
}
