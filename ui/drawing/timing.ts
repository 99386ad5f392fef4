import type { DrawingElement } from './drawingElement';
import { clamp } from './geometry/plane';
import { factsOf } from './kinds';

/** Drawings start and end on frames of this rate, whatever the rate of the video. */
export const DRAWING_FPS = 25;
/** A new drawing fades in for this long. */
export const APPEAR_ANIMATION_MS = 780;

export const snapToFrame = (seconds: number) => Math.round(seconds * DRAWING_FPS) / DRAWING_FPS;

const USUAL_REVEAL_MS = 980;
const LONGEST_BY_POINTS_MS = 3600;

function usualRevealMs({ tool, points }: DrawingElement): number {
  const { revealMs = USUAL_REVEAL_MS } = factsOf(tool);
  if (typeof revealMs === 'number') return revealMs;
  const { start, eachPoint } = revealMs;
  return Math.min(LONGEST_BY_POINTS_MS, start + eachPoint * Math.max(1, points?.length ?? 0));
}

/** How long an element sketches itself in: its own pause, else the one given, else what suits its kind. */
export function drawingRevealDurationMs(element: DrawingElement, defaultPauseSec?: number): number {
  const pause = isDuration(element.revealPauseSec) ? element.revealPauseSec : defaultPauseSec;
  if (isDuration(pause)) return Math.round(clamp(pause, 0.55, 8) * 1000);
  return usualRevealMs(element);
}

/** The pace at which drawings sketch themselves in: quick at first, and calm at the end. */
export function revealEase(progress: number): number {
  const t = clamp(progress, 0, 1);
  return 1 - (1 - t * t * (3 - 2 * t)) ** 2.15;
}

/** Runs a little beyond 1 before it settles there. */
export function overshootEase(progress: number): number {
  const left = clamp(progress, 0, 1) - 1;
  return 1 + 2.45 * left ** 3 + 1.45 * left ** 2;
}

/** Not before its time either: the clock of the computer on which it was made may go ahead. */
export const isAppearing = (ageMs: number) => ageMs >= 0 && ageMs < APPEAR_ANIMATION_MS;

/** How a drawing of this age looks while it fades in. */
export function appearance(ageMs: number): { alpha: number; scale: number } {
  if (!isAppearing(ageMs)) return { alpha: 1, scale: 1 };
  const progress = ageMs / APPEAR_ANIMATION_MS;
  return { alpha: Math.min(1, 1.05 * revealEase(progress)), scale: 0.72 + 0.28 * overshootEase(progress) };
}

const isDuration = (seconds: unknown): seconds is number =>
  typeof seconds === 'number' && Number.isFinite(seconds) && seconds > 0;
