import { useEffect, useRef } from 'react';
import { showNotice } from '../../core/texts/notice';
import { liveTagEngine } from '../live/liveTagEngine';
import { TOO_EARLY_TO_REVIEW, WAITING_FOR_REVIEW } from '../live/liveTagNotices';
import { useMatchOperations, useMatchPlaying } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';

const LOOK_AGAIN_MS = 2000;

export interface LookBackInput {
  isLive: boolean;
  /** False in the analysis screen's player, which shows what is recorded and starts nothing. */
  isTagging: boolean;
  isLiveView: boolean;
  /** The shown file does not play. */
  hasFailed: boolean;
}

/** While the camera records: its picture, or what it has recorded so far. */
export function useLookBack({ isLive, isTagging, isLiveView, hasFailed }: LookBackInput) {
  const source = useVideoSource();
  const { setIsPlaying, clearClipPlayback } = useMatchOperations();
  const { isPlaying } = useMatchPlaying();

  async function openReview() {
    if (!(await source.enterLiveReviewMode({ force: true }))) return showNotice(TOO_EARLY_TO_REVIEW);
    setIsPlaying(false);
    showNotice({
      kind: 'info',
      en: 'Review mode — recording continues in the background',
      ar: 'وضع المراجعة — التسجيل مستمر في الخلفية',
    });
  }

  async function returnToLive() {
    clearClipPlayback();
    if (!source.isLiveSource) await source.ensureLiveVideoSession();
    source.exitLiveReviewMode();
    setIsPlaying(true);
  }

  const latest = useRef({ source, returnToLive });
  latest.current = { source, returnToLive };

  // Questions about a tag pause a video. The camera goes on, and the timeline has to follow it.
  const isHeld = isTagging && isLiveView && !isPlaying;
  useEffect(() => {
    if (isHeld) setIsPlaying(true);
  }, [isHeld, setIsPlaying]);

  // A black picture would say nothing; the camera does.
  const hasNoReview = isLive && source.isLiveReviewMode && hasFailed;
  useEffect(() => {
    if (!hasNoReview) return;
    if (!isTagging) return latest.current.source.exitLiveReviewMode();
    void latest.current.returnToLive();
    showNotice(TOO_EARLY_TO_REVIEW);
  }, [hasNoReview, isTagging]);

  // A recording that runs already is shown as the screen needs it.
  useEffect(() => {
    if (!liveTagEngine.isActive()) return;
    const { enterLiveReviewMode, exitLiveReviewMode } = latest.current.source;
    if (isTagging) return exitLiveReviewMode();
    // The recording is entered at its end: playing on would begin it anew.
    setIsPlaying(false);
    let isGone = false;
    enterLiveReviewMode().then((isReviewing) => {
      if (!isReviewing && !isGone) showNotice(WAITING_FOR_REVIEW);
    });
    return () => {
      isGone = true;
    };
  }, [isTagging, setIsPlaying]);

  const awaitsReview = !isTagging && isLiveView;
  useEffect(() => {
    if (!awaitsReview) return;
    const timer = setInterval(() => void latest.current.source.enterLiveReviewMode(), LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [awaitsReview]);

  return { openReview, returnToLive };
}
