import type { DrawingElement } from '../../../drawing/drawingElement';
import { followingAt } from '../../../drawing/follow/followingAt';
import { clamp } from '../../../drawing/geometry/plane';
import type { ShownDrawings } from '../../../drawing/render/drawShown';
import { DRAWING_FPS, drawingRevealDurationMs } from '../../../drawing/timing';
import type { ClipWindow } from '../../../model/clipWindow';

type Shown = ShownDrawings['shown'];

/** The picture stands while these drawings sketch themselves in. */
export interface Pause {
  /** Second of the video. */
  at: number;
  drawings: readonly DrawingElement[];
  /** How many pictures it lasts. */
  frames: number;
}

const DEFAULT_REVEAL_SECONDS = 1.8;
const HOLD_SECONDS = 0.3;
const BESIDE_CLIP_SECONDS = 0.12;
const TOGETHER_SECONDS = 0.1;

export function planPauses(
  drawings: readonly DrawingElement[],
  { start, end }: ClipWindow,
  fps: number,
  revealPauseSec?: number,
): Pause[] {
  const revealSec = clamp(revealPauseSec ?? DEFAULT_REVEAL_SECONDS, 0.7, 8);
  const groups: { at: number; drawings: DrawingElement[] }[] = [];
  const timed = drawings
    .map((drawing) => ({ drawing, time: startOf(drawing) ?? start }))
    .filter(({ time }) => time >= start - BESIDE_CLIP_SECONDS && time <= end + BESIDE_CLIP_SECONDS)
    .sort((a, b) => a.time - b.time);
  for (const { drawing, time } of timed) {
    const at = clamp(time, start, end);
    const last = groups.at(-1);
    if (last && Math.abs(at - last.at) < TOGETHER_SECONDS) last.drawings.push(drawing);
    else groups.push({ at, drawings: [drawing] });
  }
  if (groups.length === 0 && drawings.length > 0) {
    groups.push({ at: (start + end) / 2, drawings: [...drawings] });
  }
  return groups.map((group) => {
    const slowest = Math.max(
      ...group.drawings.map((each) => drawingRevealDurationMs(each, revealSec) / 1000),
    );
    const reveal = Math.max(8, Math.round(Math.max(revealSec, slowest) * fps));
    return { ...group, frames: reveal + Math.max(4, Math.round(HOLD_SECONDS * fps)) };
  });
}

const startOf = ({ startTime }: DrawingElement) => (Number.isFinite(startTime) ? startTime! : null);

const FRAME_SECONDS = 1 / DRAWING_FPS;
const ROUNDING_SECONDS = 0.001;
const SHORTEST_SPAN_SECONDS = 0.25;
const AFTER_CLIP_SECONDS = 0.08;

function isVisibleAt(drawing: DrawingElement, time: number): boolean {
  const start = startOf(drawing);
  if (start === null) return true;
  const { endTime = start } = drawing;
  const end = endTime > start + SHORTEST_SPAN_SECONDS ? endTime : start;
  const reach = FRAME_SECONDS + ROUNDING_SECONDS;
  return time >= start - reach && time <= end + reach;
}

/** What shows while the video plays: each drawing during its own time, and as long as it follows its players. */
export function shownWhilePlaying(
  drawings: readonly DrawingElement[],
  time: number,
  { end }: ClipWindow,
): Shown {
  if (time > end + AFTER_CLIP_SECONDS) return [];
  const following = followingAt(drawings, time);
  return drawings
    .filter((drawing) => isVisibleAt(drawing, time) || following.has(drawing.id))
    .map(({ id }) => ({ id, reveal: 1 }));
}

/** The drawings of the pause sketch themselves in together, each at its own speed; those that were there stay whole. */
export function shownInPause(
  drawings: readonly DrawingElement[],
  pause: Pause,
  { elapsedMs, revealPauseSec }: { elapsedMs: number; revealPauseSec?: number },
  clip: ClipWindow,
): Shown {
  const there = new Set(shownWhilePlaying(drawings, pause.at, clip).map(({ id }) => id));
  const coming = new Set(pause.drawings);
  const revealSec = clamp(revealPauseSec ?? DEFAULT_REVEAL_SECONDS, 0.7, 8);
  return drawings
    .filter((drawing) => coming.has(drawing) || there.has(drawing.id))
    .map((drawing) => ({
      id: drawing.id,
      reveal: coming.has(drawing) ? clamp(elapsedMs / drawingRevealDurationMs(drawing, revealSec), 0, 1) : 1,
    }));
}

/** A stretch of the video, and where it begins in the film. */
export interface PlayedPart extends ClipWindow {
  filmStart: number;
}

/** The film plays these parts, and stands between them. */
export function playedParts(
  { start, end }: ClipWindow,
  pauses: readonly { at: number; seconds: number }[],
): PlayedPart[] {
  const parts: PlayedPart[] = [];
  let from = start;
  let filmStart = 0;
  for (const { at, seconds } of pauses) {
    if (at > from) parts.push({ start: from, end: at, filmStart });
    filmStart += at - from + seconds;
    from = at;
  }
  if (end > from) parts.push({ start: from, end, filmStart });
  return parts;
}

const LOWEST_HEIGHT = 360;
const HIGHEST_HEIGHT = 1080;
const WIDEST = 1920;

/** The whole picture in its own shape, no larger than players at home show it. */
export function filmSize(videoWidth: number, videoHeight: number): { width: number; height: number } {
  const height = clamp(videoHeight, LOWEST_HEIGHT, HIGHEST_HEIGHT);
  const width = height * clamp(videoWidth / videoHeight, 0.2, 5);
  const scale = Math.min(1, WIDEST / width);
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

const USUAL_RATES = [24, 25, 30];

/** Of 50 or 60 pictures a second every other one is enough. */
export function filmPace(videoFps: number): { fps: number; everyNth: number } {
  const everyNth = Math.max(1, Math.round(videoFps / 30));
  const rate = videoFps / everyNth;
  const fps = USUAL_RATES.reduce((best, next) =>
    Math.abs(next - rate) < Math.abs(best - rate) ? next : best,
  );
  return { fps: Number.isFinite(rate) && rate > 0 ? fps : 25, everyNth: everyNth || 1 };
}
