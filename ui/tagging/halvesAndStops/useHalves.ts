import { useCallback, useEffect, useRef } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { createStore, useStore } from '../../core/store';
import { useOwnStore } from '../../core/useOwnStore';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { takeFirstHalf } from '../../session/live/liveTagBoot';
import { liveTagEngine } from '../../session/live/liveTagEngine';
import type { MatchOperations } from '../../session/MatchContext';
import { halvesOfEvents } from '../learntFromEvents';
import type { NewEvent } from '../press/pressStep';
import { hasSubTag } from '../press/toggleSubTag';
import { showTagNotice } from '../tagNotice';
import { readHalfByBoard, writeHalfByBoard } from './halfByBoard';
import { halfStartMarkerEvent } from './periodEvents';

/** The live recording needs a moment before events can be placed on it. */
const LIVE_HALF_DELAY_MS = 200;

interface HalvesOptions {
  matchId: string;
  match: Pick<MatchOperations, 'getEvents' | 'getCurrentTime' | 'updateEvent'>;
  board: TagPanel | undefined;
  activeVideoId: string | null;
  /** False when the event was refused. */
  addEvent: (event: NewEvent) => boolean;
}

/** The start of that half, or of any, that the board has marked in the video. */
const startInVideo = (
  events: readonly MatchEvent[],
  { board, activeVideoId }: Pick<HalvesOptions, 'board' | 'activeVideoId'>,
  half?: string,
) =>
  events.find(
    (event) =>
      isHalfStartMarker(event) &&
      event.panelId === board?.id &&
      (!event.videoId || event.videoId === activeVideoId) &&
      (!half || hasSubTag(event.subTags ?? [], 'Half', half)),
  );

/** Whether the start of a half can move without a tag getting into another half. */
function canMoveStart(events: readonly MatchEvent[], start: MatchEvent, half: string, to: number): boolean {
  const [from, until] = [start.timestamp, to].sort((a, b) => a - b) as [number, number];
  const isPassed = (event: MatchEvent) =>
    event.videoId === start.videoId && event.timestamp >= from && event.timestamp <= until;
  const isSameStart = (event: MatchEvent) =>
    isHalfStartMarker(event) && hasSubTag(event.subTags ?? [], 'Half', half);
  return from !== until && events.filter(isPassed).every(isSameStart);
}

/** Who goes back to the video of the first half is in that half again, though the second was started since. */
function halfInVideo(
  events: readonly MatchEvent[],
  place: Pick<HalvesOptions, 'board' | 'activeVideoId'>,
  lastHalf: string | undefined,
): string | undefined {
  if (!place.board || !lastHalf || startInVideo(events, place, lastHalf)) return lastHalf;
  const inVideo = events.filter(({ videoId }) => videoId === place.activeVideoId);
  return halvesOfEvents(inVideo)[place.board.id] ?? lastHalf;
}

/** Each board is in a half of its own; starting one marks it on the video. */
export function useHalves({ matchId, match, board, activeVideoId, addEvent }: HalvesOptions) {
  const { getEvents, getCurrentTime, updateEvent } = match;
  const halves = useOwnStore(matchId, () =>
    createStore(readHalfByBoard(matchId) ?? halvesOfEvents(getEvents())),
  );
  const lastHalf = useStore(halves, (byBoard) => (board ? byBoard[board.id] : undefined));
  const currentHalf = halfInVideo(getEvents(), { board, activeVideoId }, lastHalf);

  // The next video begins with another half, most often: what is tagged there must not count for the last one unseen.
  const isHalfInDoubt =
    currentHalf !== undefined &&
    activeVideoId !== null &&
    !startInVideo(getEvents(), { board, activeVideoId });

  /** Chosen once more, a half starts at the playhead: the first press may have come too early. */
  const moveStart = useCallback(
    (start: MatchEvent, half: string) => {
      const { id, timestamp } = start;
      const now = getCurrentTime();
      if (!canMoveStart(getEvents(), start, half, now)) return;
      updateEvent(id, { timestamp: now });
      showTagNotice({
        kind: 'success',
        en: `⏱ ${half} starts here`,
        ar: `⏱ يبدأ ${translateLabel(half, 'ar')} من هنا`,
        durationMs: 8000,
        action: { en: 'Undo', ar: 'تراجع', run: () => updateEvent(id, { timestamp }) },
      });
    },
    [getEvents, getCurrentTime, updateEvent],
  );

  const startHalf = useCallback(
    (half: string) => {
      if (!board) return;
      const events = getEvents();
      const place = { board, activeVideoId };
      // Without its marker the half would be missing from every statistic: taken back, it can be set again.
      const isCurrent = halfInVideo(events, place, halves.get()[board.id]) === half;
      const start = isCurrent && startInVideo(events, place, half);
      if (start) return moveStart(start, half);
      if (!addEvent(halfStartMarkerEvent(board, half))) return;
      halves.update((byBoard) => ({ ...byBoard, [board.id]: half }));
      writeHalfByBoard(matchId, halves.get());
      showTagNotice({
        kind: 'success',
        en: `⏱ ${half} started`,
        ar: `⏱ بدأ ${translateLabel(half, 'ar')}`,
      });
    },
    [board, activeVideoId, halves, getEvents, matchId, addEvent, moveStart],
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
