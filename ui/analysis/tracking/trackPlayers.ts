import type { FollowPoint, FollowTrack, Point } from '../../drawing/drawingElement';
import type { Box, ForegroundRegion } from '../../drawing/players/foregroundRegion';
import { assignProposals } from './assignProposals';
import { estimateCameraShift, type LumaGrid } from './cameraShift';
import {
  COASTING_CONFIDENCE,
  findSeedPlayer,
  newFollower,
  type PlayerFollower,
  shiftFollower,
} from './playerFollower';
import { roundTrackPoints, smoothTrackPoints } from './smoothTrack';

/** What the tracker sees of one frame. */
export interface TrackerFrame {
  /** Second of the video. */
  t: number;
  region: (box: Box) => ForegroundRegion | null;
  luma: () => LumaGrid | null;
}

/** A point at the feet of a player who is to be followed. */
export interface TrackingTarget extends Point {
  key: string;
}

export interface TrackingRun {
  canvasWidth: number;
  canvasHeight: number;
  startT: number;
  endT: number;
  targets: readonly TrackingTarget[];
  signal?: AbortSignal;
  /** 0 to 1. */
  onProgress?: (progress: number) => void;
}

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
  points: FollowPoint[];
  lostAt?: number;
}

/** Follows players through frames in their order. The first frame is the one on which the targets were set. */
export async function trackPlayers(
  frames: AsyncIterable<TrackerFrame>,
  run: TrackingRun,
): Promise<PlayerTrackResult> {
  const { targets, startT, endT, signal, onProgress } = run;
  let followed: FollowedTarget[] | null = null;
  let luma: LumaGrid | null = null;
  for await (const frame of frames) {
    if (signal?.aborted) break;
    const before = luma;
    luma = frame.luma();
    if (!followed) {
      followed = targets.flatMap((target) => findTarget(target, frame, run));
      if (followed.length === 0) return failedRun('no-player');
      continue;
    }
    const { ok, dx, dy } = estimateCameraShift(before, luma);
    const shift = {
      x: ok && luma ? (dx * run.canvasWidth) / luma.w : 0,
      y: ok && luma ? (dy * run.canvasHeight) / luma.h : 0,
    };
    followed = followOn(followed, frame, shift);
    onProgress?.(Math.min(1, (frame.t - startT) / (endT - startT)));
    if (followed.every(({ lostAt }) => lostAt !== undefined)) break;
  }
  if (signal?.aborted) return failedRun('aborted');
  if (!followed) return failedRun('load');
  onProgress?.(1);
  return resultOf(followed, run);
}

function findTarget({ key, x, y }: TrackingTarget, frame: TrackerFrame, run: TrackingRun): FollowedTarget[] {
  const follower = findSeedPlayer(newFollower({ x, y }, run.startT, run.canvasHeight), frame.region);
  if (!follower) return [];
  const offset = { x: x - follower.x.p, y: y - follower.y.p };
  return [{ key, follower, offset, points: [{ t: run.startT, x, y, c: 1 }] }];
}

function followOn(
  followed: readonly FollowedTarget[],
  { t, region }: TrackerFrame,
  shift: Point,
): FollowedTarget[] {
  const active = followed.filter(({ lostAt }) => lostAt === undefined);
  const followers = active.map(({ follower }) => shiftFollower(follower, shift.x, shift.y));
  const moved = assignProposals(followers, region, t);
  return followed.map((target) => {
    const next = moved[active.indexOf(target)];
    if (!next) return target;
    const { follower, step } = next;
    if (step.lost) {
      const points = untilLastSeen(target.points);
      return { ...target, follower, points, lostAt: points.at(-1)!.t };
    }
    const { offset } = target;
    const point = { t, x: step.x + offset.x, y: step.y + offset.y, c: step.c };
    return { ...target, follower, points: [...target.points, point] };
  });
}

function untilLastSeen(points: readonly FollowPoint[]): FollowPoint[] {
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
