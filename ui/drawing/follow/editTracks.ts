import type { FollowAnchor, FollowMap, FollowPoint, FollowTrack } from '../drawingElement';
import { nodeIndex, nodeKey } from './followAnchors';
import { followTrackPositionAt } from './trackPosition';

const SAME_MOMENT = 0.001;

const mapAnchors = (follow: FollowMap, change: (anchor: FollowAnchor) => FollowAnchor): FollowMap =>
  Object.fromEntries(Object.entries(follow).map(([key, anchor]) => [key, change(anchor)]));

const mapTracks = (follow: FollowMap, change: (track: FollowTrack) => FollowTrack): FollowMap =>
  mapAnchors(follow, (anchor) =>
    anchor.track?.points ? { ...anchor, track: change(anchor.track) } : anchor,
  );

/** The tracks up to this second, for others to go on from there. */
export const truncateFollowTracks = (follow: FollowMap, time: number): FollowMap =>
  mapTracks(follow, ({ lostAt: _, ...track }) => {
    const here = followTrackPositionAt(track, time);
    const before = track.points.filter((point) => point.t < time - SAME_MOMENT);
    return {
      ...track,
      endT: time,
      points: here ? [...before, { t: time, x: here.x, y: here.y }] : before,
    };
  });

/** Where the players were found stays; where they ran goes. */
export const resetFollowToSeeds = (follow: FollowMap): FollowMap =>
  mapAnchors(follow, ({ seed }) => ({ seed }));

/** What belongs to the points behind a deleted one moves up. */
export const reindexFollowNodesAfterDelete = (follow: FollowMap, deleted: number): FollowMap =>
  Object.fromEntries(
    Object.entries(follow).flatMap(([key, anchor]) => {
      const index = nodeIndex(key);
      if (index === deleted) return [];
      return [[index !== null && index > deleted ? nodeKey(index - 1) : key, anchor]];
    }),
  );

/** From this second on the players are this far from where they were found: the user has corrected it. */
export const shiftFollowTracksFrom = (follow: FollowMap, time: number, dx: number, dy: number): FollowMap =>
  mapTracks(follow, (track) => ({ ...track, points: shiftedFrom(track, time, dx, dy) }));

function shiftedFrom(track: FollowTrack, time: number, dx: number, dy: number): FollowPoint[] {
  const isUnseen = track.lostAt !== undefined && time > track.lostAt;
  const before = track.points.filter((point) => point.t < time - SAME_MOMENT);
  const after = track.points
    .filter((point) => point.t >= time - SAME_MOMENT)
    .map((point) => ({ ...point, x: point.x + dx, y: point.y + dy }));
  const here = followTrackPositionAt(track, time);
  if (!here || (after[0] && after[0].t <= time + SAME_MOMENT)) return [...before, ...after];
  const last = before.at(-1);
  return [
    ...before,
    // The way until here keeps its course. Who was not seen meanwhile has run from there to here.
    ...(last && !isUnseen
      ? [{ t: Math.max(last.t + SAME_MOMENT, time - SAME_MOMENT), x: here.x, y: here.y }]
      : []),
    { t: time, x: here.x + dx, y: here.y + dy },
    ...after,
  ];
}
