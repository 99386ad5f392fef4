import type { DrawingElement } from '../drawingElement';
import { isClosedShape } from '../geometry/closedShape';
import { followTrackEndTime, isTracked } from './applyFollowTracks';
import { followsPlayers, isFollowTwoPointElement, nodeKey } from './followAnchors';
import { hasEnded, isLostAt } from './followingAt';

interface Sight {
  time: number;
  /** Who was lost a moment ago is shown, to be dragged to where he is. */
  canCorrect?: boolean;
}

/**
 * What is left of lines while some of their players are out of sight. Nobody knows where these are, so lines end at their
 * neighbours, areas lie between the others, and an arrow between two is gone with one of them.
 */
export function partsInSight(
  byId: ReadonlyMap<string, DrawingElement>,
  { time, canCorrect = false }: Sight,
): (element: DrawingElement) => readonly DrawingElement[] {
  /** Until when its player is followed; null for one who stands. */
  function endOf({ follow }: DrawingElement, key: string, playerId: string | null | undefined) {
    const player = playerId ? byId.get(playerId) : undefined;
    if (player) return followTrackEndTime(player);
    const anchor = follow?.[key];
    return isTracked(anchor) ? anchor.track.endT : null;
  }

  return (element) => {
    const { points = [], tactical } = element;
    const isChain = followsPlayers(element) && Array.isArray(points);
    if (!isChain && !isFollowTwoPointElement(element)) return [element];
    const ends = isChain
      ? points.map((_, i) => endOf(element, nodeKey(i), tactical?.nodeIds?.[i]))
      : [endOf(element, 'start', tactical?.startId), endOf(element, 'end', tactical?.endId)];
    const isGone = ends.map((end) => end !== null && hasEnded(end, time));
    // Once all are lost, it waits as a whole to be dragged.
    const isAnyFollowed = ends.some((end, i) => end !== null && !isGone[i]);
    if (!isAnyFollowed || !isGone.includes(true)) return [element];

    const showsLost = canCorrect && isLostAt(element, time);
    if (!isChain) return showsLost ? [element] : [];
    const parts: number[][] = [[]];
    for (const i of points.keys()) {
      if (!isGone[i]) parts.at(-1)!.push(i);
      else if (!isClosedShape(element)) parts.push([]);
    }
    if (showsLost) parts.push(...[...points.keys()].filter((i) => isGone[i]).map((i) => [i]));
    return parts
      .filter(({ length }) => length > 0)
      .map((part, order) => ({
        ...element,
        points: part.map((i) => points[i]!),
        ...(tactical && {
          tactical: {
            ...tactical,
            ...(tactical.nodeIds && { nodeIds: part.map((i) => tactical.nodeIds![i] ?? null) }),
            // One name is enough.
            ...(order > 0 && { label: '' }),
          },
        }),
      }));
  };
}
