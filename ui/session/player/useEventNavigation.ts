import { toast } from 'sonner';
import { usePick } from '../../core/lang';
import type { MatchEvent } from '../../core/records';
import { eventClipWindow } from '../../model/gamePhaseMarkers';
import { liveTagEngine } from '../live/liveTagEngine';
import { useMatchData } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import type { Marker } from './markers';
import type { Playback } from './playback';
import type { Timeline } from './timelineState';
import { adjacentEvent } from './timelineView';

/** Playing events from the timeline. */
export function useEventNavigation(markers: readonly Marker[], timeline: Timeline, playback: Playback) {
  const pick = usePick();
  const { playClip } = useMatchData();
  const { enterLiveReviewMode } = useVideoSource();

  async function playEventClip(event: MatchEvent) {
    const { start, end } = eventClipWindow(event);
    if (liveTagEngine.isActive() && !(await enterLiveReviewMode({ force: true }))) {
      toast.info(pick('Not enough recording to play this clip yet', 'لا يوجد تسجيل كافٍ لتشغيل المقطع'));
      return;
    }
    playClip(start, end, event.id);
  }

  function goToEvent(event: MatchEvent) {
    void playEventClip(event);
    timeline.centreOn(event.timestamp);
  }

  return {
    playEventClip,
    /** False when there is no event in that direction. */
    goToAdjacent(direction: -1 | 1): boolean {
      const events = markers.map(({ event }) => event);
      const event = adjacentEvent(events, playback.position(), direction);
      if (event) goToEvent(event);
      return Boolean(event);
    },
  };
}
