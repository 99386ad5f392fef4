import type { DrawingElement, FollowMap, Point } from '../drawingElement';
import type { HandleKey } from '../geometry/elementHandles';
import { distance } from '../geometry/plane';
import { followTrackStartTime, isTracked } from './applyFollowTracks';
import { shiftFollowTracksFrom } from './editTracks';
import { followAnchorsOf, moveFollowAnchor, nodeKey } from './followAnchors';

/** The feet of the player at a point of the canvas. */
export type FindFeet = (at: Point) => Point | null;

/** A player whose feet are further away from an anchor is not the one it was drawn on: 0.12 of the canvas height. */
const NEAR_PX = 130;

/**
 * Finds the players on whom an element lies, for those of its anchors that have none yet. The points of a chain can be followed
 * from where they are, all others only with a player. Null when there is nothing new.
 */
export function seedFollowAnchors(element: DrawingElement, t: number, findFeet: FindFeet): FollowMap | null {
  const follow = { ...element.follow };
  const missing = followAnchorsOf(element).filter(({ key }) => !follow[key]);
  let isNew = false;
  for (const { key, x, y } of missing) {
    const feet = findFeet({ x, y });
    const isNear = feet && distance(feet, { x, y }) <= NEAR_PX;
    if (!isNear && !key.startsWith('node-')) continue;
    follow[key] = { seed: isNear ? { t, x: feet.x, y: feet.y } : { t, x, y } };
    isNew = true;
  }
  return isNew ? follow : null;
}

const MOVED_PX = 0.5;
const AT_START_SECONDS = 0.04;

/** How far each anchor that the user has dragged has come. */
function movedAnchors(before: DrawingElement, after: DrawingElement, handle?: HandleKey): Map<string, Point> {
  const from = new Map(followAnchorsOf(before).map((anchor) => [anchor.key, anchor]));
  // Other handles reshape an element, and say nothing about where its players are.
  const dragged = handle?.startsWith('point-') ? nodeKey(Number(handle.slice('point-'.length))) : handle;
  const moved = new Map<string, Point>();
  for (const { key, x, y } of followAnchorsOf(after)) {
    const start = from.get(key);
    if (!start || (dragged && dragged !== key)) continue;
    const by = { x: x - start.x, y: y - start.y };
    if (Math.abs(by.x) >= MOVED_PX || Math.abs(by.y) >= MOVED_PX) moved.set(key, by);
  }
  return moved;
}

/**
 * What the user means by dragging an element, or one of its points, to another place. Players who are followed there are at the
 * new place from this second on; otherwise other players are meant.
 */
export function settleMovedElement(
  before: DrawingElement,
  after: DrawingElement,
  { time, handle, findFeet }: { time: number; handle?: HandleKey; findFeet: FindFeet },
): DrawingElement {
  const moved = movedAnchors(before, after, handle);
  if (moved.size === 0) return after;
  const { follow = {} } = before;
  const isRunning = time > (followTrackStartTime(before) ?? time) + AT_START_SECONDS;
  const corrected = [...moved].filter(([key]) => isRunning && isTracked(follow[key]));
  if (corrected.length === 0) return withNewSeeds(after, follow, new Set(moved.keys()), time, findFeet);

  const anew = new Set(moved.keys());
  let element = before;
  let tracks = follow;
  for (const [key, by] of corrected) {
    tracks = { ...tracks, ...shiftFollowTracksFrom({ [key]: tracks[key]! }, time, by.x, by.y) };
    anew.delete(key);
  }
  for (const key of anew) element = moveFollowAnchor(element, key, moved.get(key)!.x, moved.get(key)!.y);
  return withNewSeeds(element, tracks, anew, time, findFeet);
}

/** Looks for the players of these anchors anew. Until they are followed, the drawing runs on along the tracks that it has. */
function withNewSeeds(
  element: DrawingElement,
  follow: FollowMap,
  keys: ReadonlySet<string>,
  time: number,
  findFeet: FindFeet,
): DrawingElement {
  if (keys.size === 0) return { ...element, follow };
  const others = Object.fromEntries(Object.entries(follow).filter(([key]) => !keys.has(key)));
  const seeded = { ...(seedFollowAnchors({ ...element, follow: others }, time, findFeet) ?? others) };
  for (const { key, x, y } of followAnchorsOf(element)) {
    const { track } = (keys.has(key) && follow[key]) || {};
    if (track) seeded[key] = { seed: { t: time, x, y }, ...seeded[key], track };
  }
  return { ...element, follow: seeded };
}
