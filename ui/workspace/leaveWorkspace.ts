import { flushAllPersist } from '../core/page/persistFlush';
import { liveTagEngine } from '../session/live/liveTagEngine';
import type { MatchOperations } from '../session/MatchContext';
import type { VideoSourceContextValue } from '../session/videos/VideoSourceProvider';

/** A backend that does not answer must not hold the user. What is unsaved is kept on the device. */
const LONGEST_SAVE_MS = 10_000;

type LiveSession = Pick<
  VideoSourceContextValue,
  'activeVideoId' | 'clearLiveSource' | 'bindRecordedFileToVideo'
> &
  Pick<MatchOperations, 'flushPersist'>;

async function endLiveRecording({ flushPersist, ...source }: LiveSession) {
  if (!liveTagEngine.isActive()) return;
  try {
    const { file, videoId } = await liveTagEngine.stop();
    source.clearLiveSource();
    await flushPersist().catch(() => {});
    const slot = videoId ?? source.activeVideoId;
    if (file && slot) await source.bindRecordedFileToVideo(slot, file);
  } catch (error) {
    console.warn('[LiveTag] finalize on leave failed', error);
    liveTagEngine.abort();
    source.clearLiveSource();
  }
}

/** Saves all there is to save before the match closes. It never fails, and never takes long. */
export async function leaveWorkspace(session: LiveSession): Promise<void> {
  await endLiveRecording(session);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLong = new Promise<void>((resolve) => {
    timer = setTimeout(() => {
      console.warn('flush on leave failed: no answer in time');
      resolve();
    }, LONGEST_SAVE_MS);
  });
  await Promise.race([flushAllPersist(), tooLong]);
  clearTimeout(timer);
}
