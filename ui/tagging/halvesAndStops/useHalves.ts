import { useCallback, useEffect, useRef } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { createStore, useStore } from '../../core/store';
import { useOwnStore } from '../../core/useOwnStore';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { takeFirstHalf } from '../../session/live/liveTagBoot';
import { liveTagEngine } from '../../session/live/liveTagEngine';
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
  getEvents: () => readonly MatchEvent[];
  board: TagPanel | undefined;
  activeVideoId: string | null;
  /** False when the event was refused. */
  addEvent: (event: NewEvent) => boolean;
}

/** A half of that name, or any, that the board has started in the video. */
const isHalfMarked = (
  events: readonly MatchEvent[],
  { board, activeVideoId }: Pick<HalvesOptions, 'board' | 'activeVideoId'>,
  half?: string,
) =>
  events.some(
    (event) =>
      isHalfStartMarker(event) &&
      event.panelId === board?.id &&
      (!event.videoId || event.videoId === activeVideoId) &&
      (!half || hasSubTag(event.subTags ?? [], 'Half', half)),
  );

/** Who goes back to the video of the first half is in that half again, though the second was started since. */
function halfInVideo(
  events: readonly MatchEvent[],
  place: Pick<HalvesOptions, 'board' | 'activeVideoId'>,
  lastHalf: string | undefined,
): string | undefined {
  if (!place.board || !lastHalf || isHalfMarked(events, place, lastHalf)) return lastHalf;
  const inVideo = events.filter(({ videoId }) => videoId === place.activeVideoId);
  return halvesOfEvents(inVideo)[place.board.id] ?? lastHalf;
}

/** Each board is in a half of its own; starting one marks it on the video. */
export function useHalves({ matchId, getEvents, board, activeVideoId, addEvent }: HalvesOptions) {
  const halves = useOwnStore(matchId, () =>
    createStore(readHalfByBoard(matchId) ?? halvesOfEvents(getEvents())),
  );
  const lastHalf = useStore(halves, (byBoard) => (board ? byBoard[board.id] : undefined));
  const currentHalf = halfInVideo(getEvents(), { board, activeVideoId }, lastHalf);

  // The next video begins with another half, most often: what is tagged there must not count for the last one unseen.
  const isHalfInDoubt =
    currentHalf !== undefined &&
    activeVideoId !== null &&
    !isHalfMarked(getEvents(), { board, activeVideoId });

  const startHalf = useCallback(
    (half: string) => {
      if (!board) return;
      const events = getEvents();
      const place = { board, activeVideoId };
      // Without its marker the half would be missing from every statistic: taken back, it can be set again.
      const isStarted =
        halfInVideo(events, place, halves.get()[board.id]) === half && isHalfMarked(events, place, half);
      if (isStarted || !addEvent(halfStartMarkerEvent(board, half))) return;
      halves.update((byBoard) => ({ ...byBoard, [board.id]: half }));
      writeHalfByBoard(matchId, halves.get());
      showTagNotice({
        kind: 'success',
        en: `⏱ ${half} started`,
        ar: `⏱ بدأ ${translateLabel(half, 'ar')}`,
      });
    },
    [board, activeVideoId, halves, getEvents, matchId, addEvent],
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
