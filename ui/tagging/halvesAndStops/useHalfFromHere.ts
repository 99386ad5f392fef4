import { HALF_NAMES, hbHalfStarts } from '../../model/handballLive/matchClock';
import { translateLabel } from '../../model/uiLabels';
import { useMatchOperations } from '../../session/MatchContext';
import { showTagNotice } from '../tagNotice';
import type { Tagging } from '../useTagging';

/**
 * The clock of live handball runs from the start of the half: chosen once more, the half starts at the playhead. So a
 * start that was pressed too early can be set right.
 */
export function useHalfFromHere({ startHalf, activeVideoId }: Tagging) {
  const { getEvents, getCurrentTime, updateEvent } = useMatchOperations();
  return (half: string) => {
    const start = hbHalfStarts(getEvents(), activeVideoId ?? '').findLast(
      (one) => HALF_NAMES[one.half] === half && one.videoId === activeVideoId,
    );
    if (!start) {
      startHalf(half);
      return;
    }
    updateEvent(start.eventId, { timestamp: getCurrentTime() });
    showTagNotice({
      kind: 'success',
      en: `${half} starts here`,
      ar: `يبدأ ${translateLabel(half, 'ar')} من هنا`,
      durationMs: 8000,
      action: {
        en: 'Undo',
        ar: 'تراجع',
        run: () => updateEvent(start.eventId, { timestamp: start.at }),
      },
    });
  };
}
