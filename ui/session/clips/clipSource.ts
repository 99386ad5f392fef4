import { pickNow } from '../../core/texts/lang';
import { liveTagEngine } from '../live/liveTagEngine';
import type { VideoStore } from '../videos/VideoSourceProvider';

/** A video as the exporter takes it: its file, or an empty one with the address where it can be read. */
export interface PlayableVideo {
  file: File;
  src?: string;
}

export const hasPlayableVideo = (file: File | null, src: string | null | undefined): boolean =>
  Boolean(file?.size || src);

/** The file itself, or an empty one in its place when only an address is known. */
export function ensureVideoFile(
  file: File | null,
  src: string | null | undefined,
  expectedName?: string | null,
): File {
  if (file?.size) return file;
  if (!src) throw new Error(pickNow('Upload a video file first', 'ارفع ملف فيديو أولاً'));
  return new File([], expectedName || file?.name || fileNameFromVideoSrc(src), { type: 'video/mp4' });
}

function fileNameFromVideoSrc(src: string): string {
  try {
    const name = decodeURIComponent(src.replace(/^zv-video:\/\//, ''))
      .split(/[\\/]/)
      .at(-1);
    return name && /\.\w+$/.test(name) ? name : 'match.mp4';
  } catch {
    return 'match.mp4';
  }
}

/** The video of a slot, also of one that is not being shown; null when its file is not on this computer. */
export async function resolvePlayableVideo(
  sources: Pick<VideoStore, 'state' | 'findFile'>,
  videoId: string | null | undefined,
): Promise<PlayableVideo | null> {
  const { videos, activeVideoId, sourceVideoId, videoFile, videoSrc } = sources.state.get();
  // Events from before a match had slots belong to the video that is shown.
  const id = videoId || activeVideoId;
  if (!id) return null;
  if (id === liveTagEngine.getVideoId()) {
    const file = await liveTagEngine.snapshotPartialFile();
    return file && { file };
  }
  const name = videos.find((video) => video.id === id)?.fileName;
  if (id === sourceVideoId && hasPlayableVideo(videoFile, videoSrc)) {
    return { file: ensureVideoFile(videoFile, videoSrc, name), src: videoSrc ?? undefined };
  }
  const found = await sources.findFile(id);
  if ('missing' in found) return null;
  return 'file' in found
    ? { file: found.file }
    : { file: ensureVideoFile(null, found.url, name), src: found.url };
}
