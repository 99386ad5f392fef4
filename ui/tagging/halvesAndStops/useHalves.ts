import { useCallback, useEffect, useRef } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { createStore, useStore } from '../../core/store';
import { useOwnStore } from '../../core/useOwnStore';
import { HALF_OPTIONS, isHalfStartMarker } from '../../model/stats/halfMarkers';
import { matchFilm, matchTimeAt } from '../../model/stats/matchFilm';
import { isLivePanel, type TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { takeFirstHalf } from '../../session/live/liveTagBoot';
import { liveTagEngine } from '../../session/live/liveTagEngine';
import { useMatchClockStore, useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { halvesOfEvents } from '../learntFromEvents';
import type { NewEvent } from '../press/pressStep';
import { hasSubTag } from '../press/toggleSubTag';
import { showTagNotice } from '../tagNotice';
import { readHalfByBoard, writeHalfByBoard } from './halfByBoard';
import { halfStartMarkerEvent } from './periodEvents';

/** The live recording needs a moment before events can be placed on it. */
const LIVE_HALF_DELAY_MS = 200;

interface HalvesOptions {
  board: TagPanel | undefined;
  activeVideoId: string | null;
  /** False when the event was refused. */
  addEvent: (event: NewEvent) => boolean;
}

/** The starts of halves that the board has marked in the video, in their order there. */
const startsInVideo = (events: readonly MatchEvent[], boardId: string, videoId: string | null) =>
  events.filter(
    (event) =>
      event.panelId === boardId && (!event.videoId || event.videoId === videoId) && isHalfStartMarker(event),
  );

const begins = (start: MatchEvent | undefined, half: string) => hasSubTag(start?.subTags ?? [], 'Half', half);

/** Whether the start of a half can move without a tag getting into another half. */
function canMoveStart(events: readonly MatchEvent[], start: MatchEvent, half: string, to: number): boolean {
  const [from, until] = [start.timestamp, to].sort((a, b) => a - b) as [number, number];
  const isPassed = (event: MatchEvent) =>
    event.videoId === start.videoId && event.timestamp >= from && event.timestamp <= until;
  const isSameStart = (event: MatchEvent) => isHalfStartMarker(event) && begins(event, half);
  return from !== until && events.filter(isPassed).every(isSameStart);
}

/** Each board is in a half of its own; starting one marks it on the video. */
export function useHalves({ board, activeVideoId, addEvent }: HalvesOptions) {
  const { getEvents, getCurrentTime, updateEvent } = useMatchOperations();
  const { id: matchId, sport } = useMatchPart('match');
  const videos = useStore(useVideoStore().state, (now) => now.videos);
  const halves = useOwnStore(matchId, () =>
    createStore(readHalfByBoard(matchId) ?? halvesOfEvents(getEvents())),
  );
  const lastHalf = useStore(halves, (byBoard) => (board ? byBoard[board.id] : undefined));
  const starts = board ? startsInVideo(getEvents(), board.id, activeVideoId) : [];

  /** The half that was started last, from its start on. Who goes back is in the half that was played there. */
  function halfAtPlayhead(): string | undefined {
    const second = getCurrentTime();
    const passed = starts.findLast(({ timestamp }) => timestamp <= second);
    if (lastHalf ? begins(passed, lastHalf) : starts.length === 0) return lastHalf;
    const film = matchFilm(getEvents(), videos, sport);
    const { half } = matchTimeAt(film, { videoId: activeVideoId, second });
    // In a video that only other boards have marked, it goes back with them, but starts no half by itself.
    const isMarked = Boolean(film.videos.get(activeVideoId ?? '')?.markers.length);
    const isEarlier = isMarked && HALF_OPTIONS.slice(half).some((later) => later === lastHalf);
    return starts.length > 0 || isEarlier ? HALF_OPTIONS[half - 1] : lastHalf;
  }
  const currentHalf = useStore(useMatchClockStore(), halfAtPlayhead);

  // The next video begins with another half, most often: what is tagged there must not count for the last one unseen.
  const isHalfInDoubt = currentHalf !== undefined && activeVideoId !== null && starts.length === 0;

  /** Chosen once more, a half starts at the playhead: the first press may have come too early. */
  const moveStart = useCallback(
    ({ id, timestamp }: MatchEvent, half: string, now: number) => {
      updateEvent(id, { timestamp: now });
      showTagNotice({
        kind: 'success',
        en: `⏱ ${half} starts here`,
        ar: `⏱ يبدأ ${translateLabel(half, 'ar')} من هنا`,
        durationMs: 8000,
        action: { en: 'Undo', ar: 'تراجع', run: () => updateEvent(id, { timestamp }) },
      });
    },
    [updateEvent],
  );

  const startHalf = useCallback(
    (half: string) => {
      if (!board) return;
      const events = getEvents();
      const now = getCurrentTime();
      const marked = startsInVideo(events, board.id, activeVideoId);
      // Without its marker the half would be missing from every statistic: taken back, it can be set again.
      const start = marked.find((one) => begins(one, half));
      if (start && canMoveStart(events, start, half, now)) return moveStart(start, half, now);
      if (start && (half === currentHalf || half === halves.get()[board.id])) return;
      // The clock of the live board runs from each start: it never goes back to a half that is over.
      const isOver = half === '1st Half' && marked.some(({ timestamp }) => timestamp <= now);
      if (isLivePanel(board) && (start || isOver)) return;
      if (!addEvent(halfStartMarkerEvent(board, half))) return;
      halves.update((byBoard) => ({ ...byBoard, [board.id]: half }));
      writeHalfByBoard(matchId, halves.get());
      showTagNotice({
        kind: 'success',
        en: `⏱ ${half} started`,
        ar: `⏱ بدأ ${translateLabel(half, 'ar')}`,
      });
    },
    [board, activeVideoId, currentHalf, halves, getEvents, getCurrentTime, matchId, addEvent, moveStart],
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
