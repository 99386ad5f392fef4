import type { Point } from '../../drawing/drawingElement';
import { clamp } from '../../drawing/geometry/plane';
import {
  type Box,
  expectedPlayerHeight,
  type ForegroundRegion,
  regionScale,
} from '../../drawing/players/foregroundRegion';
import { type AxisKalman, axisAt, predictAxis, updateAxis } from './axisKalman';
import { type BlobCandidate, findPlayerCandidates } from './playerCandidates';
import { type ColorHistogram, histogramSimilarity } from './playerColors';

/** What is known of one followed player: pixels of the canvas, and seconds of the video. */
export interface PlayerFollower {
  x: AxisKalman;
  y: AxisKalman;
  /** The colours by which he is known; null until he was found. */
  hist: ColorHistogram | null;
  bodyH: number;
  lastT: number;
  /** Since the frame before. */
  dt: number;
  /** For how long he was not seen. */
  coast: number;
}

/** One place where he may be now; the lowest score is the likeliest. */
export interface FollowProposal extends Point {
  score: number;
  similarity: number;
  hist: ColorHistogram;
  bodyH: number;
}

export interface FollowStep extends Point {
  /** How sure the place is, from 0 to 1. */
  c: number;
  lost: boolean;
}

/** Reads what lies in a box of the canvas, where players are this tall. */
export type Sampler = (box: Box, bodyH: number) => ForegroundRegion | null;

export const COASTING_CONFIDENCE = 0.2;
const MAX_COAST_SECONDS = 0.6;
const LEAST_SIMILARITY = 0.45;
/** Below it he may stand behind another, whose colours are not to be learned. */
const SURE_SIMILARITY = 0.6;

export const newFollower = ({ x, y }: Point, t: number, canvasHeight: number): PlayerFollower => ({
  x: axisAt(x),
  y: axisAt(y),
  hist: null,
  bodyH: expectedPlayerHeight(y, canvasHeight),
  lastT: t,
  dt: 0,
  coast: 0,
});

export const shiftFollower = (follower: PlayerFollower, dx: number, dy: number): PlayerFollower => ({
  ...follower,
  x: { ...follower.x, p: follower.x.p + dx },
  y: { ...follower.y, p: follower.y.p + dy },
});

/** The point is at his feet, so the box reaches over his body, and little below. */
const searchBox = ({ x, y, bodyH }: PlayerFollower, radius: number): Box => ({
  x1: x.p - radius - 0.4 * bodyH,
  x2: x.p + radius + 0.4 * bodyH,
  y1: y.p - 1.35 * bodyH - 0.6 * radius,
  y2: y.p + 0.6 * radius + 0.15 * bodyH,
});

interface Seen extends Point {
  bodyH: number;
  hist: ColorHistogram;
}

function playersIn(box: Box, bodyH: number, sample: Sampler): Seen[] {
  const region = sample(box, bodyH);
  if (!region) return [];
  const { canvasBox } = region;
  const scale = regionScale(region);
  return findPlayerCandidates(region, bodyH / scale.y).map(({ fx, fy, heightPx, hist }: BlobCandidate) => ({
    x: canvasBox.x1 + fx * scale.x,
    y: canvasBox.y1 + fy * scale.y,
    bodyH: heightPx * scale.y,
    hist,
  }));
}

/** Feet are found less surely up and down than sideways. */
const farFrom = ({ x, y }: PlayerFollower, at: Point) => Math.hypot(at.x - x.p, 0.8 * (at.y - y.p));

/** Finds the player at the seed, and learns what he looks like; null where nobody stands. */
export function findSeedPlayer(follower: PlayerFollower, sample: Sampler): PlayerFollower | null {
  const radius = Math.max(24, 0.6 * follower.bodyH);
  const found = playersIn(searchBox(follower, radius), follower.bodyH, sample)
    .map((player) => ({ player, far: farFrom(follower, player) }))
    .sort((a, b) => a.far - b.far)[0];
  if (!found || found.far > 1.3 * radius) return null;
  const { x, y, hist, bodyH } = found.player;
  return {
    ...follower,
    x: { ...follower.x, p: x },
    y: { ...follower.y, p: y },
    hist,
    bodyH: Math.max(0.5 * follower.bodyH, bodyH),
  };
}

/** Moves him on to this second, and looks who of those around may be him. */
export function proposePlaces(
  before: PlayerFollower,
  sample: Sampler,
  t: number,
): { follower: PlayerFollower; proposals: FollowProposal[] } {
  const dt = Math.max(1 / 120, t - before.lastT);
  const follower = {
    ...before,
    x: predictAxis(before.x, dt),
    y: predictAxis(before.y, dt),
    lastT: t,
    dt,
  };
  const { bodyH, hist } = follower;
  const speed = Math.hypot(follower.x.v, follower.y.v);
  const radius = Math.max(0.7 * bodyH, 28) + 0.8 * speed * dt;
  const proposals = playersIn(searchBox(follower, radius), bodyH, sample)
    .map((player) => {
      const far = farFrom(follower, player) / radius;
      const similarity = hist ? histogramSimilarity(hist, player.hist) : 1;
      const growth = Math.abs(Math.log(Math.max(1, player.bodyH) / bodyH));
      const score = 0.5 * far + 0.4 * (1 - similarity) + 0.1 * Math.min(1, growth);
      return { ...player, far, similarity, score };
    })
    .filter(({ far, similarity }) => far <= 1.25 && similarity >= LEAST_SIMILARITY)
    .sort((a, b) => a.score - b.score);
  return { follower, proposals };
}

/** He was not seen, and goes on as he ran. `isContested`: somebody was seen, whom another follower took. */
export function coast(
  follower: PlayerFollower,
  isContested: boolean,
): { follower: PlayerFollower; step: FollowStep } {
  const slowed = isContested ? 0.95 : 0.85;
  const seconds = follower.coast + follower.dt * (isContested ? 0.4 : 1);
  return {
    follower: {
      ...follower,
      x: { ...follower.x, v: follower.x.v * slowed },
      y: { ...follower.y, v: follower.y.v * slowed },
      coast: seconds,
    },
    step: {
      x: follower.x.p,
      y: follower.y.p,
      c: COASTING_CONFIDENCE,
      lost: seconds > MAX_COAST_SECONDS,
    },
  };
}

/** He is there. What he looks like is learned slowly. */
export function takePlace(
  follower: PlayerFollower,
  place: FollowProposal,
): { follower: PlayerFollower; step: FollowStep } {
  const { hist, bodyH } = follower;
  const isSure = hist && place.similarity > SURE_SIMILARITY;
  const isHisSize = place.bodyH > 0.6 * bodyH && place.bodyH < 1.6 * bodyH;
  return {
    follower: {
      ...follower,
      x: updateAxis(follower.x, place.x),
      y: updateAxis(follower.y, place.y),
      hist: isSure ? hist.map((share, bin) => 0.92 * share + 0.08 * place.hist[bin]!) : hist,
      bodyH: isHisSize ? 0.85 * bodyH + 0.15 * place.bodyH : bodyH,
      coast: 0,
    },
    // Where he was seen, and not where he was expected: that lies behind him whenever he gets faster.
    step: {
      x: place.x,
      y: place.y,
      c: clamp(place.similarity * (1 - 0.5 * place.score), 0.3, 1),
      lost: false,
    },
  };
}
