import { type Notice, showNotice } from '../../core/texts/notice';
import { firstHalfAgain } from '../../model/handballLive/firstHalfAgain';
import { HALF_NAMES, hbClockAt, hbHalfStarts, marksThatHold } from '../../model/handballLive/matchClock';
import { translateLabel } from '../../model/uiLabels';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { liveSessionOf } from './liveSession';

interface MatchBarHalves {
  startHalf: (half: string) => void;
  activeVideoId: string | null;
}

const tell = (en: string, ar: string, undo: () => void) => {
  const notice: Notice = { kind: 'success', en, ar, action: { en: 'Undo', ar: 'تراجع', run: undo } };
  showNotice({ ...notice, durationMs: 8000, id: 'hb-live' });
};

/**
 * The clock of live handball runs from the start of the half: chosen once more, the half starts at the playhead. So a
 * start that was pressed too early can be set right. Who chooses the first half in the second one goes back to it.
 */
export function useHalfFromHere({ startHalf, activeVideoId }: MatchBarHalves) {
  const operations = useMatchOperations();
  const { id: matchId } = useMatchPart('match');

  function goBackToFirst(videoId: string) {
    const session = liveSessionOf(matchId || 'local');
    const { marks, hasEnded } = session.get();
    const events = operations.getEvents();
    const again = firstHalfAgain({ events, marks, videoId });
    const before = events.filter(({ id }) => again.patches.has(id));
    session.update((now) => ({ ...now, marks: again.marks, hasEnded: false }));
    operations.removeEvents(again.mistakenStarts.map(({ id }) => id));
    operations.updateEvents(again.patches);
    tell('Back in the 1st half', 'عودة إلى الشوط الأول', () => {
      session.update((now) => ({ ...now, marks, hasEnded }));
      operations.addEvents(
        again.mistakenStarts.map((start) => [start.type, start.notes, start.subTags, { ...start, videoId }]),
      );
      operations.updateEvents(new Map(before.map(({ id, subTags }) => [id, { subTags }])));
    });
  }

  return (half: string) => {
    const { getEvents, getCurrentTime, updateEvent } = operations;
    const videoId = activeVideoId ?? '';
    const starts = hbHalfStarts(getEvents(), videoId);
    const start = starts.findLast((one) => HALF_NAMES[one.half] === half && one.videoId === videoId);
    if (!start) {
      startHalf(half);
      return;
    }
    const marks = marksThatHold(liveSessionOf(matchId || 'local').get().marks, getEvents());
    if (start.half === 1 && hbClockAt({ videoId, at: getCurrentTime() }, marks, starts)?.half === 2) {
      goBackToFirst(videoId);
      return;
    }
    updateEvent(start.eventId, { timestamp: getCurrentTime() });
    tell(`${half} starts here`, `يبدأ ${translateLabel(half, 'ar')} من هنا`, () =>
      updateEvent(start.eventId, { timestamp: start.at }),
    );
  };
}
