/*
 * Turns a stream of frames into one smoothed track for each target. The first frame finds the
 * player at each target; every later one that is far enough on in time gives the camera's shift
 * since the last one used, by which the followers are moved before `assignProposals` gives them
 * their new places. All state between frames is in `last`, which is replaced as a whole, so time,
 * brightness grid and followers belong to the same frame. In the end `resultOf` sorts the targets
 * into tracks, lost and missing.
 */
import type { FollowPoint, FollowTrack, Point } from '../../drawing/drawingElement';
import { type PlayersFrame, sampleForegroundRegion } from '../../drawing/players/foregroundRegion';
import { assignProposals } from './assignProposals';
import { estimateCameraShift, type LumaGrid, lumaGridOf } from './cameraShift';
import {
  COASTING_CONFIDENCE,
  findSeedPlayer,
  newFollower,
  type PlayerFollower,
  type Sampler,
  shiftFollower,
} from './playerFollower';
import { roundTrackPoints, smoothTrackPoints } from './smoothTrack';

import { TRACK_MIN_FRAME_STEP } from './trackingWindow';

export type TrackerFrame = PlayersFrame & {
  /** Second of the video. */
  t: number;
};

/** A point at the feet of a player who is to be followed. */
export interface TrackingTarget extends Point {
  key: string;
}

export interface TrackingRun {
  startT: number;
  endT: number;
  targets: readonly TrackingTarget[];
  signal?: AbortSignal;
  /** 0 to 1. */
  onProgress?: (progress: number) => void;
}

/**
 * `trackPlayers` itself gives the last three of these.
 */
export type TrackingError = 'tainted' | 'load' | 'aborted' | 'no-player';

export interface PlayerTrackResult {
  /** By the key of the target. */
  tracks: Record<string, FollowTrack>;
  /** Who was lost, and when he was last seen. */
  lost: { key: string; t: number }[];
  /** Under whose point nobody stood. */
  missing: string[];
  error?: TrackingError;
}

export const failedRun = (error: TrackingError): PlayerTrackResult => ({
  tracks: {},
  lost: [],
  missing: [],
  error,
});

interface FollowedTarget {
  key: string;
  follower: PlayerFollower;
  /** From his feet to the point that was pressed: the drawing keeps its place on him. */
  offset: Point;
  /**
   * Starts with the pressed point; places guessed while he was out of sight are among them until
   * he counts as lost.
   */
  points: FollowPoint[];
  /**
   * Once set, he is no longer looked for.
   */
  lostAt?: number;
}

/** Follows players through frames in their order. The first frame is the one on which the targets were set. */
export async function trackPlayers(
  frames: AsyncIterable<TrackerFrame>,
  run: TrackingRun,
): Promise<PlayerTrackResult> {
  const { targets, startT, endT, signal, onProgress } = run;
  let last: { t: number; luma: LumaGrid; followed: FollowedTarget[] } | null = null;
  for await (const frame of frames) {
    // Leaving the loop also ends the generator behind `frames`.
    if (signal?.aborted) break;
    if (!last) {
      const followed = targets.flatMap((target) => findTarget(target, frame, startT));
      if (followed.length === 0) return failedRun('no-player');
      last = { t: startT, luma: lumaGridOf(frame), followed };
      continue;
    }
    const { t, canvasWidth, canvasHeight } = frame;
    // Films with few frames show one for several steps.
    if (t - last.t < TRACK_MIN_FRAME_STEP) continue;
    const luma = lumaGridOf(frame);
    // Measured against the last frame that was used, not one that was skipped, so the shift covers
    // the whole time between.
    const { dx, dy } = estimateCameraShift(last.luma, luma);
    // From cells of the grid to pixels of the canvas: on a grid 160 wide, 2 cells are 24 px of
    // 1920.
    const shift = { x: (dx * canvasWidth) / luma.w, y: (dy * canvasHeight) / luma.h };
    last = { t, luma, followed: followOn(last.followed, frame, shift) };
    onProgress?.(Math.min(1, (t - startT) / (endT - startT)));
    if (last.followed.every(({ lostAt }) => lostAt !== undefined)) break;
  }
  // Asked again, because an abort may come during the last frame, after the check in the loop.
  if (signal?.aborted) return failedRun('aborted');
  if (!last) return failedRun('load');
  onProgress?.(1);
  return resultOf(last.followed, run);
}

/** In a box this many pixels high players are so large that every other pixel tells where they stand. */
const TALL_BOX = 200;

const samplerOf =
  (frame: PlayersFrame): Sampler =>
  (box, bodyH) => {
    // The box is in canvas pixels, the limit in those of the frame: 400 px on a canvas 1080 high
    // are 267 in a frame of 720, which is tall.
    const isTall = (box.y2 - box.y1) * (frame.height / frame.canvasHeight) > TALL_BOX;
    return sampleForegroundRegion(frame, box, { bodyH, stride: isTall ? 2 : 1 });
  };

/**
 * A list of one or none, so that `flatMap` drops targets without a player.
 */
function findTarget({ key, x, y }: TrackingTarget, frame: PlayersFrame, startT: number): FollowedTarget[] {
  const follower = findSeedPlayer(newFollower({ x, y }, startT, frame.canvasHeight), samplerOf(frame));
  if (!follower) return [];
  const offset = { x: x - follower.x.p, y: y - follower.y.p };
  return [{ key, follower, offset, points: [{ t: startT, x, y, c: 1 }] }];
}

function followOn(followed: readonly FollowedTarget[], frame: TrackerFrame, shift: Point): FollowedTarget[] {
  const active = followed.filter(({ lostAt }) => lostAt === undefined);
  // Only the positions are shifted; the speeds stay those of the players without the camera.
  const followers = active.map(({ follower }) => shiftFollower(follower, shift.x, shift.y));
  const moved = assignProposals(followers, samplerOf(frame), frame.t);
  return followed.map((target) => {
    // `moved` has the order of `active`. Who was lost before is not in it: `indexOf` gives -1,
    // nothing is found there, and he stays as he is.
    const next = moved[active.indexOf(target)];
    if (!next) return target;
    const { follower, step } = next;
    if (step.lost) {
      const points = untilLastSeen(target.points);
      return { ...target, follower, points, lostAt: points.at(-1)!.t };
    }
    const { offset } = target;
    const point = { t: frame.t, x: step.x + offset.x, y: step.y + offset.y, c: step.c };
    return { ...target, follower, points: [...target.points, point] };
  });
}

function untilLastSeen(points: readonly FollowPoint[]): FollowPoint[] {
  // Coasted points have exactly `COASTING_CONFIDENCE`, seen ones at least 0.3. With 1, 0.8, 0.2,
  // 0.2 the first two points remain.
  const last = points.findLastIndex(({ c = 1 }) => c > COASTING_CONFIDENCE);
  return points.slice(0, Math.max(1, last + 1));
}

function resultOf(followed: readonly FollowedTarget[], { startT, targets }: TrackingRun): PlayerTrackResult {
  const result: PlayerTrackResult = {
    tracks: {},
    lost: [],
    missing: targets.map(({ key }) => key).filter((key) => !followed.some((target) => target.key === key)),
  };
  for (const { key, points, lostAt } of followed) {
    // A single point is just the seed: he was not seen again, so he is lost at `startT` and gets
    // no track.
    const isTracked = points.length > 1;
    if (!isTracked || lostAt !== undefined)
      result.lost.push({ key, t: isTracked ? (lostAt ?? startT) : startT });
    if (!isTracked) continue;
    result.tracks[key] = {
      startT,
      endT: points.at(-1)!.t,
      points: roundTrackPoints(smoothTrackPoints(points)),
      ...(lostAt !== undefined && { lostAt }),
    };
  }
  return result;
}
