import type { DrawingElement } from '../drawingElement';
import { tiesOf } from '../tactical/links';
import { DRAWING_FPS } from '../timing';
import { followTrackEndTime, followTrackStartTime, hasFollowTrack } from './applyFollowTracks';

/** A frame, and without the rest rounding hides a mark on one neighbouring frame in nine. */
const REACH_SECONDS = 1 / DRAWING_FPS + 0.001;

/** From its first frame to the last one on which its players are followed. */
function isOnTrack(element: DrawingElement, time: number): boolean {
  const end = followTrackEndTime(element);
  if (end === null) return false;
  const first = Math.min(element.startTime ?? 0, followTrackStartTime(element)!);
  return time >= first - REACH_SECONDS && !hasEnded(end, time);
}

export const hasEnded = (trackEnd: number, time: number) => time > trackEnd + REACH_SECONDS;

/** He is not followed any more: what is known of him is where he was last seen. */
export const isOutOfSightAt = (player: DrawingElement, time: number) =>
  hasEnded(followTrackEndTime(player) ?? Number.POSITIVE_INFINITY, time);

const LOST_SECONDS = 5;

/** Its player was lost a moment ago: he may be back by now, and has to be shown by hand. */
export const isLostAt = ({ follow }: DrawingElement, time: number) =>
  Object.values(follow ?? {}).some((anchor) => {
    const since = time - (anchor?.track?.lostAt ?? Number.POSITIVE_INFINITY);
    return since >= 0 && since <= LOST_SECONDS;
  });

/**
 * The drawings that run with players at this second: those that follow them, and lines between players who are all followed,
 * from the frame on which they were drawn until the last player is lost.
 */
export function followingAt(elements: readonly DrawingElement[], time: number): ReadonlySet<string> {
  const running = new Set(elements.filter((element) => isOnTrack(element, time)).map(({ id }) => id));
  if (running.size === 0) return running;
  const followed = new Set(elements.filter(hasFollowTrack).map(({ id }) => id));
  const lines = elements.filter((element) => {
    const ties = tiesOf(element);
    const hasBegun = time >= (element.startTime ?? 0) - REACH_SECONDS;
    return hasBegun && ties.some((id) => running.has(id)) && ties.every((id) => followed.has(id));
  });
  return new Set([...running, ...lines.map(({ id }) => id)]);
}
