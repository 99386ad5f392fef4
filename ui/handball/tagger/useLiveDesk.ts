import { useEffect, useMemo, useRef } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { claimHistory } from '../../core/page/sharedHistory';
import { type Store, useStore } from '../../core/store';
import { type Notice, showNotice } from '../../core/texts/notice';
import { newUuid } from '../../core/uuid';
import { type HbLineup, noteHbLineup } from '../../model/handballLive/lineups';
import {
  HB_LOSS_RESULTS,
  HB_SHOT_RESULTS,
  type HbHalf,
  hbResultOfEventType,
  hbSubTagValue,
  isHandballLiveEvent,
} from '../../model/handballLive/liveEvents';
import {
  HALF_NAMES,
  HB_HALF_LENGTH_SEC,
  type HbClockMark,
  type HbClockReading,
  hbMatchClock,
  laterHbClock,
  latestHbClock,
  readHbClock,
  withClockMark,
} from '../../model/handballLive/matchClock';
import type { NewLiveEvent } from '../../model/handballLive/newLiveEvent';
import { activeHbSuspensions, hbSuspensionsOf } from '../../model/handballLive/suspensions';
import { halfAt, isMarkedIn, matchFilmWith } from '../../model/stats/matchFilm';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { type LiveSession, liveSessionOf, withAddedId } from './liveSession';
import { backToStep, type HbTaggerStep, type LivePress, pressLive, secondsOfAnswers } from './liveTag';

/** Presses come fast: each notice takes the place of the one before. */
const showLiveNotice = (notice: Notice) => showNotice({ durationMs: 3000, ...notice, id: 'hb-live' });

/** The second press of a double tap meets the next question, which nobody has read yet. */
const UNREAD_MS = 120;

const HALF_OVER: Notice = {
  kind: 'info',
  en: 'Half time reached',
  ar: 'انتهى وقت الشوط',
  durationMs: 10_000,
};
const MATCH_OVER: Notice = { kind: 'info', en: 'Full time reached', ar: 'انتهى وقت المباراة' };
const SECOND_HALF: Notice = { kind: 'success', en: 'Second half', ar: 'الشوط الثاني', durationMs: 8000 };
const ENDED: Notice = {
  kind: 'success',
  en: 'Match ended — open the report',
  ar: 'انتهت المباراة — افتح التقرير',
  durationMs: 8000,
};
const TIMEOUT: Notice = {
  kind: 'info',
  en: 'Timeout — talk card ready',
  ar: 'وقت مستقطع — بطاقة الحديث جاهزة',
};
const CLOCK_STANDS: Notice = {
  kind: 'warning',
  en: 'The match clock is stopped',
  ar: 'ساعة المباراة متوقفة',
  durationMs: 10_000,
};
const NOTHING_TO_UNDO: Notice = { kind: 'error', en: 'Nothing to undo', ar: 'لا يوجد تراجع' };

export interface LiveDeskOptions {
  homePlayers: Player[];
  awayPlayers: Player[];
  /** Marks the half in the match bar as well. */
  startHalf: (half: string, notice?: Notice, kickOff?: number) => void;
  onTimeout: () => void;
}

/** Cards and 7 m throws come while the clock stands. */
const isOfPlay = ({ type, subTags }: NewLiveEvent): boolean => {
  const result = hbResultOfEventType(type);
  const comesInPlay = [...HB_SHOT_RESULTS, ...HB_LOSS_RESULTS, 'steal'];
  return comesInPlay.includes(result ?? '') && hbSubTagValue({ subTags }, 'HbLiveZone') !== 'seven_m';
};

/** The second half is due: its start is all that is left to press. */
export const isSecondHalfDue = ({ half, seconds }: HbClockReading): boolean =>
  half === 1 && seconds >= HB_HALF_LENGTH_SEC;

/** Everything that the tagger can do. Its functions stay the same while the match is open. */
export function useLiveDesk(options: LiveDeskOptions) {
  const operations = useMatchOperations();
  const { id: matchId } = useMatchPart('match');
  const sources = useVideoStore();
  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });

  const desk = useMemo(() => {
    const matchKey = matchId || 'local';
    const session: Store<LiveSession> = liveSessionOf(matchKey);
    const { getEvents, getCurrentTime } = operations;
    const change = (part: Partial<LiveSession>) => session.update((now) => ({ ...now, ...part }));
    let askedAt = Number.NEGATIVE_INFINITY;
    /** Of the action that is being noted. */
    let firstAnswer: ReturnType<typeof place> | null = null;

    const place = () => {
      const { activeVideoId } = sources.state.get();
      return { videoId: activeVideoId ?? '', at: getCurrentTime() };
    };
    const filmHere = () => {
      const { activeVideoId, videos } = sources.state.get();
      return matchFilmWith(activeVideoId, getEvents(), videos, 'handball');
    };
    const isLiveView = () => {
      const { isLiveSource, isLiveReviewMode } = sources.state.get();
      return isLiveSource && !isLiveReviewMode;
    };
    /** The camera goes on, and with it the match: what is pressed here is about the picture. */
    const isReview = () => {
      const { isLiveSource, isLiveReviewMode } = sources.state.get();
      return isLiveSource && isLiveReviewMode;
    };
    /** Something later is tagged already: this was forgotten then, and the clock has gone on. */
    const isLookingBack = () => {
      const { videoId, at } = place();
      const isLater = (event: MatchEvent) =>
        event.videoId === videoId && event.timestamp > at && isHandballLiveEvent(event);
      return isReview() || getEvents().some(isLater);
    };

    function readClock(at = place()): HbClockReading {
      return readHbClock(at, session.get().marks, getEvents(), filmHere());
    }
    const matchClock = () => {
      const { half, seconds } = readClock();
      return hbMatchClock(half, seconds);
    };

    function markClock(mark: Omit<HbClockMark, 'videoId' | 'at'>, { videoId, at } = place()) {
      change({ marks: withClockMark(session.get().marks, { videoId, at, ...mark }) });
    }
    function pauseClock(timeoutId?: string) {
      const reading = readClock();
      if (reading.runs) markClock({ ...reading, runs: false, timeoutId });
    }
    function stopClock() {
      if (isReview()) operations.setIsPlaying(false);
      else pauseClock();
    }

    const videoOf = (half: HbHalf) =>
      [...filmHere().videos.values()].findLast((video) => isMarkedIn(video, half))?.id;

    function startClock() {
      const reading = readClock();
      const { videoId, at } = place();
      const half = isSecondHalfDue(reading) ? 2 : reading.half;
      const startedIn = videoOf(half);
      // This video has shown its half, and the next one is in another.
      if (startedIn && half !== reading.half && startedIn !== videoId) {
        sources.operations.selectVideo(startedIn);
        return;
      }
      change({ hasEnded: false });
      // Until something is tagged in it, the half begins where it is started last.
      const isWaiting = reading.seconds === 0 && !reading.runs && !isLookingBack();
      if (!startedIn || isWaiting) latest.current.startHalf(HALF_NAMES[half], undefined, at);
      // Refused: there is no video to tag on.
      if (!videoOf(half)) return;
      const now = readClock();
      const isBegun = halfAt(filmHere().videos.get(videoId)!, at).kickOff <= at;
      if (isBegun && !now.runs && now.seconds < HB_HALF_LENGTH_SEC && !isReview())
        markClock({ ...now, runs: true });
      if (!isLiveView()) operations.setIsPlaying(true);
    }

    let releaseHistory = () => {};
    /** The end of the match is no event. The window's undo reaches it all the same, after what was tagged since. */
    function offerUndo(undo: () => void) {
      const since = operations.historyFromNow();
      const count = getEvents().length;
      releaseHistory = claimHistory({
        undo: () => (since.canUndo || getEvents().length > count ? since.undo() : undo()),
        redo: since.redo,
        canUndo: true,
        get canRedo() {
          return since.canRedo;
        },
      });
    }

    /** What was tagged last stays in it, also when its picture still shows, or its user looks back. */
    function endOfFirstHalf() {
      const here = place();
      const isOver = videoOf(2) || isSecondHalfDue(readClock());
      const last = getEvents().findLast(
        ({ videoId, timestamp }) => videoId === here.videoId && (!isOver || timestamp <= here.at),
      );
      return { ...here, at: Math.max(here.at, last ? last.timestamp + 1 : 0) };
    }

    /** With a way back: it is a slip away from the substitutions. */
    function endHalf() {
      const action = (run: () => void) => ({ action: { en: 'Undo', ar: 'تراجع', run } });
      if (readClock().half === 1) {
        const end = endOfFirstHalf();
        const goBack = action(() => latest.current.startHalf(HALF_NAMES[1], undefined, end.at));
        latest.current.startHalf(HALF_NAMES[2], { ...SECOND_HALF, ...goBack }, end.at);
        // Unless it has been played already, it waits for its kick-off.
        if (readClock(end).half === 2) markClock({ half: 2, seconds: 0, runs: false }, end);
        return;
      }
      const { marks, hasEnded } = session.get();
      const undo = () => {
        releaseHistory();
        change({ marks, hasEnded });
      };
      offerUndo(undo);
      pauseClock();
      change({ hasEnded: true });
      showLiveNotice({ ...ENDED, ...action(undo) });
    }

    function press(what: LivePress) {
      const isAnswer = !['phase', 'flag', 'systems'].includes(what.do);
      if (isAnswer && performance.now() - askedAt < UNREAD_MS) return;
      const { tag, addedIds } = session.get();
      if (!tag.open) firstAnswer = null;
      if (isAnswer) firstAnswer ??= place();
      const { half, seconds, runs } = readClock();
      const clockSec = hbMatchClock(half, seconds);
      const { homePlayers, awayPlayers } = latest.current;
      const suspensions = hbSuspensionsOf(getEvents(), [...homePlayers, ...awayPlayers]);
      const step = pressLive(tag, what, {
        half,
        clockSec,
        squads: { home: homePlayers, away: awayPlayers },
        suspendedIds: new Set(activeHbSuspensions(suspensions, clockSec).map(({ playerId }) => playerId)),
      });
      if (step.event) {
        const { type, notes, subTags, extras } = step.event;
        const id = newUuid();
        // A timeout leaves the open action as it is.
        const endsAction = step.tag.open !== tag.open;
        const preDuration = extras.preDuration + (endsAction ? secondsOfAnswers(firstAnswer, place()) : 0);
        // Refused, it can be pressed again.
        if (!operations.addEvent(type, notes, subTags, { ...extras, preDuration, id })) return;
        if (endsAction) firstAnswer = null;
        change({ tag: step.tag, addedIds: withAddedId(addedIds, id) });
        if (hbResultOfEventType(type) === 'timeout') {
          if (!isLookingBack()) pauseClock(id);
          latest.current.onTimeout();
          showLiveNotice(TIMEOUT);
          return;
        }
      } else change({ tag: step.tag });
      if (step.tag.step !== tag.step) askedAt = performance.now();
      if (step.notice) showLiveNotice(step.notice);
      // After a timeout it is easily forgotten, and everything would get the same minute.
      else if (step.event && isOfPlay(step.event) && !runs && seconds < HB_HALF_LENGTH_SEC)
        showLiveNotice({ ...CLOCK_STANDS, action: { en: 'Start', ar: 'ابدأ', run: startClock } });
    }

    /** The last event that is still there. Its id stays among the others: the match can bring it back. */
    function undo() {
      const { tag, addedIds } = session.get();
      const known = new Map(getEvents().map((event) => [event.id, event]));
      const last = known.get(addedIds.findLast((id) => known.has(id)) ?? '');
      if (!last) {
        showLiveNotice(NOTHING_TO_UNDO);
        return;
      }
      operations.removeEvent(last.id);
      const phase = hbSubTagValue(last, 'HbPhase') === 'defense' ? 'defense' : 'attack';
      const fresh = { ...backToStep(tag, 'spot'), fastBreak: false, emptyGoal: false, phase } as const;
      change({ tag: fresh });
    }

    return {
      matchKey,
      session,
      press,
      undo,
      readClock,
      matchClock,
      startClock,
      stopClock,
      endHalf,
      isLiveView,
      close: () => releaseHistory(),
      setLineup(lineup: HbLineup, shown: HbLineup) {
        noteHbLineup(matchKey, matchClock(), shown, lineup);
        change({ lineup });
      },
      goBack: (step: HbTaggerStep) => change({ tag: backToStep(session.get().tag, step) }),
      /** The next video of the match goes on where the last one stood. */
      carryClock(reading: HbClockReading) {
        const { videoId } = place();
        const { marks } = session.get();
        const isKnown = marks.some((mark) => mark.videoId === videoId);
        if (isKnown || filmHere().videos.get(videoId)?.markers.length) return;
        // Whoever has looked back in the last video goes on where the match has got to.
        const furthest = laterHbClock(latestHbClock(getEvents(), marks, filmHere()), reading);
        const isWaiting = furthest.seconds === 0;
        markClock({ ...furthest, runs: reading.runs && !isWaiting, isCarried: true });
      },
      tellHalfIsOver({ half }: HbClockReading) {
        const action = { en: 'Start 2nd half', ar: 'ابدأ الشوط الثاني', run: startClock };
        showLiveNotice(half === 1 ? { ...HALF_OVER, action } : MATCH_OVER);
      },
    };
  }, [matchId, operations, sources]);
  useEffect(() => desk.close, [desk]);
  return desk;
}

export type LiveDesk = ReturnType<typeof useLiveDesk>;

export const useHbLiveTag = ({ session }: LiveDesk) => useStore(session, (now) => now.tag);
