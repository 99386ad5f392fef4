import type { DrawingElement, FollowAnchor, FollowMap, FollowTrack, Point } from '../drawingElement';
import { moveFollowAnchor } from './followAnchors';
import { followTrackPositionAt } from './trackPosition';

const STILL_PX = 0.05;

/** Stored elements may hold anything: a track counts from its second point on. */
export function isTracked(anchor: FollowAnchor | undefined): anchor is FollowAnchor & { track: FollowTrack } {
  const points = anchor?.track?.points;
  return Array.isArray(points) && points.length > 1 && Boolean(points[0] && points.at(-1));
}

const tracksOf = ({ follow }: DrawingElement) =>
  Object.values(follow ?? {}).flatMap((anchor) => (isTracked(anchor) ? [anchor.track] : []));

export const hasFollowAnchors = ({ follow }: DrawingElement) => Object.keys(follow ?? {}).length > 0;
export const hasFollowTrack = (element: DrawingElement) => tracksOf(element).length > 0;

/** Seconds of the video; null where nobody is followed. */
export function followTrackStartTime(element: DrawingElement): number | null {
  const tracks = tracksOf(element);
  return tracks.length ? Math.min(...tracks.map(({ startT }) => startT)) : null;
}

export function followTrackEndTime(element: DrawingElement): number | null {
  const tracks = tracksOf(element);
  return tracks.length ? Math.max(...tracks.map(({ endT }) => endT)) : null;
}

/** How far a player has gone since his track began. */
export function followTrackOffsetAt(track: FollowTrack, time: number): { dx: number; dy: number } {
  const now = followTrackPositionAt(track, time);
  const first = track.points?.[0];
  return now && first ? { dx: now.x - first.x, dy: now.y - first.y } : { dx: 0, dy: 0 };
}

/** How far each anchor has to move; those that stay are not in it. */
function followOffsetsAt(follow: FollowMap | undefined, time: number): Map<string, Point> {
  const offsets = new Map<string, Point>();
  for (const [key, anchor] of Object.entries(follow ?? {})) {
    if (!isTracked(anchor)) continue;
    const { dx, dy } = followTrackOffsetAt(anchor.track, time);
    if (Math.abs(dx) >= STILL_PX || Math.abs(dy) >= STILL_PX) offsets.set(key, { x: dx, y: dy });
  }
  return offsets;
}

/** The element where its players are at this second: a copy to draw and to press on, never to store. */
export function applyFollowTracksToElement(element: DrawingElement, time: number): DrawingElement {
  let moved = element;
  for (const [key, { x, y }] of followOffsetsAt(element.follow, time)) {
    moved = moveFollowAnchor(moved, key, x, y);
  }
  return moved;
}

/** Gives back the very same list when nobody has moved: callers tell by that. */
export function applyFollowTracks(
  elements: readonly DrawingElement[],
  time: number,
): readonly DrawingElement[] {
  const moved = elements.map((element) => applyFollowTracksToElement(element, time));
  return moved.some((element, index) => element !== elements[index]) ? moved : elements;
}
