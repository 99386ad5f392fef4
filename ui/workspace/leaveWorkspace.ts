import { flushAllPersist } from '../core/page/persistFlush';
import { liveTagEngine } from '../session/live/liveTagEngine';
import { saveRecording } from '../session/live/saveRecording';
import type { MatchOperations } from '../session/MatchContext';
import type { VideoSourceContextValue } from '../session/videos/VideoSourceProvider';

/** A backend that does not answer must not hold the user. What is unsaved is kept on the device, and sent later. */
const LONGEST_SAVE_MS = 1000;
/** After signing out nothing more is sent, and the work may be wanted on another computer. */
export const LONGEST_LAST_SAVE_MS = 10_000;

type LiveSession = Pick<VideoSourceContextValue, 'clearLiveSource' | 'bindRecordedFileToVideo'> &
  Pick<MatchOperations, 'flushPersist'>;

async function endLiveRecording({ flushPersist, ...source }: LiveSession) {
  if (!liveTagEngine.isActive()) return;
  try {
    // Stopping takes seconds on a slow disk.
    await flushPersist().catch(() => {});
    const { file, videoId } = await liveTagEngine.stop();
    source.clearLiveSource();
    if (file && videoId) await source.bindRecordedFileToVideo(videoId, file);
    if (file) await saveRecording(file);
  } catch (error) {
    console.warn('[LiveTag] finalize on leave failed', error);
    // What is stored is recovered when the match opens again.
    await liveTagEngine.leave();
    source.clearLiveSource();
  }
}

/** Saves all there is to save before the match closes. It never fails, and never takes long. */
export async function leaveWorkspace(session: LiveSession, longestSaveMs = LONGEST_SAVE_MS): Promise<void> {
  await endLiveRecording(session);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLong = new Promise<void>((resolve) => {
    timer = setTimeout(() => {
      console.warn('flush on leave failed: no answer in time');
      resolve();
    }, longestSaveMs);
  });
  await Promise.race([flushAllPersist(), tooLong]);
  clearTimeout(timer);
}
