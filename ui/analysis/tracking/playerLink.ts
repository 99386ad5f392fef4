import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { reindexFollowNodesAfterDelete } from '../../drawing/follow/editTracks';
import { nodeKey } from '../../drawing/follow/followAnchors';
import { distance } from '../../drawing/geometry/plane';

const NEAR_PX = 70;
const FEWEST_PLAYERS = 2;

/** The link with one more player at its end, who can be followed from this second on. */
export function withLinkPlayer(link: DrawingElement, { x, y }: Point, t: number): DrawingElement {
  const points = link.points ?? [];
  return {
    ...link,
    points: [...points, { x, y }],
    ...(link.follow && { follow: { ...link.follow, [nodeKey(points.length)]: { seed: { t, x, y } } } }),
  };
}

/** Which player of the link was pressed; `placed` is the link as it is seen. */
export function linkPlayerAt(placed: DrawingElement, at: Point): number | null {
  const far = (placed.points ?? []).map((point) => distance(point, at));
  const nearest = far.indexOf(Math.min(...far));
  return far.length > FEWEST_PLAYERS && far[nearest]! <= NEAR_PX ? nearest : null;
}

export const withoutLinkPlayer = (link: DrawingElement, index: number): DrawingElement => ({
  ...link,
  points: link.points?.toSpliced(index, 1),
  ...(link.follow && { follow: reindexFollowNodesAfterDelete(link.follow, index) }),
});
