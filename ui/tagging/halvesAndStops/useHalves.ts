import { useCallback, useEffect, useReducer, useRef } from 'react';
import { useStore } from '../../core/store';
import type { Notice } from '../../core/texts/notice';
import { HALF_OPTIONS } from '../../model/stats/halfMarkers';
import { type MatchFilm, type MatchHalf, matchFilmWith, matchTimeAt } from '../../model/stats/matchFilm';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { takeFirstHalf } from '../../session/live/liveTagBoot';
import { liveTagEngine } from '../../session/live/liveTagEngine';
import { useMatchClockStore, useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import type { NewEvent } from '../press/pressStep';
import { showTagNotice } from '../tagNotice';
import { chosenHalf, type HalfChange } from './chosenHalf';
import { noteHalfOfBoard } from './halfByBoard';
import { halfStartMarkerEvent } from './periodEvents';
import { isSameMoment } from './restamped';

/** The live recording needs a moment before events can be placed on it. */
const LIVE_HALF_DELAY_MS = 200;

interface HalvesOptions {
  board: TagPanel | undefined;
  activeVideoId: string | null;
  /** False when the event was refused. */
  addEvent: (event: NewEvent) => boolean;
}

const halfName = (half: MatchHalf): string => HALF_OPTIONS[half - 1]!;
const halfNumber = (name: string) => ((HALF_OPTIONS as readonly string[]).indexOf(name) + 1) as MatchHalf;
const halfNameAt = (film: MatchFilm, videoId: string | null, second: number): string =>
  halfName(matchTimeAt(film, { videoId, second }).half);

/** A board that has started a half shows the one for which figures count what is tagged at the playhead. */
export function useHalves({ board, activeVideoId, addEvent }: HalvesOptions) {
  const { getEvents, getCurrentTime, addEvents, updateEvents } = useMatchOperations();
  const { id: matchId, sport } = useMatchPart('match');
  const sources = useVideoStore();
  const videos = useStore(sources.state, (now) => now.videos);
  // It redraws for new events when there is time for it. A half that was chosen holds for the next press already.
  useMatchPart('events');
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const film = matchFilmWith(activeVideoId, getEvents(), videos, sport);
  const isStarted = [...film.videos.values()].some(({ markers }) =>
    markers.some((start) => start.board === board?.id),
  );
  const currentHalf = useStore(useMatchClockStore(), () =>
    isStarted ? halfNameAt(film, activeVideoId, getCurrentTime()) : undefined,
  );
  // The next video begins with another half, most often: what is tagged there must not count for the last one unseen.
  const isHalfInDoubt = isStarted && film.videos.get(activeVideoId ?? '')?.markers.length === 0;

  const lastChoice = useRef({ boardId: '', videoId: '', half: '', second: 0 });
  const startHalf = useCallback(
    (half: string, startNotice?: Notice, kickOff?: number) => {
      if (!board) return;
      const { activeVideoId: videoId, videos } = sources.state.get();
      // The match refuses it, and says why.
      if (!videoId) return void addEvent(halfStartMarkerEvent(board, half));
      const isKickOff = kickOff !== undefined;
      const second = kickOff ?? getCurrentTime();
      const last = lastChoice.current;
      const isAgain =
        last.boardId === board.id &&
        last.videoId === videoId &&
        last.half === half &&
        isSameMoment(last.second, second);
      lastChoice.current = { boardId: board.id, videoId, half, second };
      const place = { boardId: board.id, videoId, second, isKickOff, isAgain };
      const apply = (change: HalfChange | undefined) => {
        redraw();
        if (!change?.start) return updateEvents(change?.patches ?? new Map());
        const { at: timestamp } = change.start;
        const { type, notes, subTags, extras } = halfStartMarkerEvent(board, halfName(change.start.half));
        addEvents([[type, notes, subTags, { ...extras, videoId, timestamp }]], change.patches);
      };
      const { now, offered, isMove } = chosenHalf(getEvents(), videos, sport, place, halfNumber(half));
      apply(now);
      const played = halfNameAt(matchFilmWith(videoId, getEvents(), videos, sport), videoId, place.second);
      noteHalfOfBoard(matchId, board.id, played);
      if (played === half && !now && !offered) return;
      const [ar, playedAr] = [half, played].map((name) => translateLabel(name, 'ar'));
      const told: Notice =
        played !== half
          ? { kind: 'info', en: `Here it is the ${played}`, ar: `هنا ${playedAr}` }
          : now && !(isMove && offered)
            ? (startNotice ?? { kind: 'success', en: `⏱ ${half} started`, ar: `⏱ بدأ ${ar}` })
            : isMove && now
              ? { kind: 'info', en: `⏱ ${half}. Is this its kick-off?`, ar: `⏱ ${ar}. هل هذه بدايته؟` }
              : isMove
                ? { kind: 'info', en: `The ${half} starts elsewhere`, ar: `يبدأ ${ar} من موضع آخر` }
                : { kind: 'info', en: 'Tags here have another match time', ar: 'للتاجات هنا وقت مباراة آخر' };
      const text =
        isMove && played === half
          ? { en: 'It starts here', ar: 'يبدأ من هنا' }
          : { en: `It has been the ${half}`, ar: `كان ${ar}` };
      const run = () => offered && apply(offered(getEvents()));
      // As a warning it shows also while another one is unread, such as that of a clock that stands.
      const kind = now && isMove ? told.kind : 'warning';
      const offer = { kind, durationMs: 8000, action: { ...text, run } };
      showTagNotice({ ...told, ...(offered && offer) });
    },
    [board, sources, sport, getEvents, getCurrentTime, matchId, addEvent, addEvents, updateEvents],
  );

  const latest = useRef({ currentHalf, startHalf });
  useEffect(() => {
    latest.current = { currentHalf, startHalf };
  });
  const hasBoard = Boolean(board);
  useEffect(() => {
    if (!activeVideoId || !hasBoard) return;
    const takeHalf = () => {
      const half = takeFirstHalf();
      if (!half) return;
      setTimeout(() => {
        if (!latest.current.currentHalf) latest.current.startHalf(half);
      }, LIVE_HALF_DELAY_MS);
    };
    takeHalf();
    return liveTagEngine.subscribe(takeHalf);
  }, [activeVideoId, hasBoard]);

  return { currentHalf, isHalfInDoubt, startHalf };
}
