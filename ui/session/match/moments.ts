import type { Store } from '../../core/store';
import { inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { TOO_EARLY_TO_REVIEW } from '../live/liveTagNotices';
import type { VideoStore } from '../videos/VideoSourceProvider';
import type { MatchState } from './matchState';
import type { PlaybackClock } from './playbackClock';

/** Clips and events come on the screen, whichever video of the match they lie in. */
export function createMoments(state: Store<MatchState>, sources: VideoStore, playback: PlaybackClock) {
  const findEvent = (eventId?: string) => state.get().events.find(({ id }) => id === eventId);

  /** False when the match has no such video any more; the user has then been told. */
  function showVideo(videoId: string | null | undefined): boolean {
    const { videos, activeVideoId } = sources.state.get();
    if (!videoId || videoId === activeVideoId) return true;
    const slot = videos.find(({ id }) => id === videoId);
    if (!slot) {
      showNotice({ kind: 'error', ...inBothLanguages('eventLinkedInactiveVideo') });
      return false;
    }
    sources.operations.selectVideo(videoId);
    return true;
  }

  /** The camera's own picture has no past: what it has recorded so far takes its place first. */
  function showRecorded(show: () => void) {
    if (!playback.isLiveView()) return show();
    void sources.operations.enterLiveReviewMode({ force: true }).then((isReviewing) => {
      if (!isReviewing) return showNotice(TOO_EARLY_TO_REVIEW);
      playback.setIsPlaying(false);
      show();
    });
  }

  return {
    playClip(start: number, end: number, eventId?: string, videoId?: string | null) {
      const target = videoId || findEvent(eventId)?.videoId;
      if (!showVideo(target)) return false;
      const playedOn = target || sources.state.get().activeVideoId || undefined;
      const clipPlayback = { start, end, eventId, videoId: playedOn };
      showRecorded(() =>
        state.update((now) => ({ ...now, clipPlayback: { ...clipPlayback, token: Date.now() } })),
      );
      return true;
    },
    goToEvent(eventId: string) {
      const event = findEvent(eventId);
      if (!event || !showVideo(event.videoId)) return;
      showRecorded(() => playback.setCurrentTime(event.timestamp));
    },
    clearClipPlayback: () => state.update((now) => ({ ...now, clipPlayback: null })),
  };
}
