import type { DrawingElement, FollowMap, FollowTrack } from '../../drawing/drawingElement';
import { followTrackStartTime } from '../../drawing/follow/applyFollowTracks';
import { resetFollowToSeeds, truncateFollowTracks } from '../../drawing/follow/editTracks';
import { followTrackPositionAt } from '../../drawing/follow/trackPosition';
import { type TrackDuration, trackingEnd } from './trackingWindow';
import type { TrackingTarget } from './trackPlayers';

/** "fresh" begins where the players were found, "continue" where the video stands. */
export type FollowMode = 'fresh' | 'continue';

export interface FollowPlan {
  mode: FollowMode;
  /** What is kept of what was there. */
  follow: FollowMap;
  startT: number;
  endT: number;
  targets: TrackingTarget[];
}

const LATER_SECONDS = 0.1;

/** Where tracks begin there is nothing to go on with: there they begin anew. */
export function canContinue(element: DrawingElement, time: number): boolean {
  const trackedSince = followTrackStartTime(element);
  return trackedSince !== null && time > trackedSince + LATER_SECONDS;
}

/** Players who were found this much later or earlier stand somewhere else by then. */
const SAME_MOMENT_SECONDS = 0.3;

interface PlanInput {
  mode: FollowMode;
  duration: TrackDuration;
  /** Where the video stands. */
  time: number;
  videoSeconds: number;
}

/** Whom to follow, and from when on; null where there is nobody. */
export function planFollowing(element: DrawingElement, input: PlanInput): FollowPlan | null {
  const { mode, duration, time, videoSeconds } = input;
  // Foreign files may hold anything.
  const stored = Object.fromEntries(
    Object.entries(element.follow ?? {}).filter(([, anchor]) => Number.isFinite(anchor?.seed?.t)),
  );
  const follow = mode === 'fresh' ? resetFollowToSeeds(stored) : truncateFollowTracks(stored, time);
  const anchors = Object.entries(follow);
  if (anchors.length === 0) return null;
  const startT = mode === 'fresh' ? Math.min(...anchors.map(([, { seed }]) => seed.t)) : time;
  const targets = anchors.flatMap(([key, { seed, track }]) => {
    const here = track ? followTrackPositionAt(track, time) : null;
    if (here) return [{ key, x: here.x, y: here.y }];
    return Math.abs(seed.t - startT) <= SAME_MOMENT_SECONDS ? [{ key, x: seed.x, y: seed.y }] : [];
  });
  if (targets.length === 0) return null;
  return { mode, follow, startT, endT: trackingEnd(startT, duration, videoSeconds), targets };
}

/** The second until which somebody is followed. */
export const followedUntil = ({ startT }: FollowPlan, tracks: Record<string, FollowTrack>) =>
  Math.max(startT, ...Object.values(tracks).map(({ endT }) => endT));

/** The element with its new tracks; it shows as long as they last. */
export function withTracks(
  element: DrawingElement,
  plan: FollowPlan,
  tracks: Record<string, FollowTrack>,
): DrawingElement {
  const follow = { ...plan.follow };
  for (const [key, track] of Object.entries(tracks)) {
    const anchor = follow[key]!;
    follow[key] = { ...anchor, track: anchor.track ? joined(anchor.track, track) : track };
  }
  return { ...element, follow, endTime: Math.max(element.endTime ?? 0, followedUntil(plan, tracks)) };
}

/** The later one begins with the place at which the earlier one ends. */
const joined = (before: FollowTrack, after: FollowTrack): FollowTrack => ({
  ...after,
  startT: before.startT,
  points: [...before.points, ...after.points.slice(1)],
});
