import { clamp } from '../../core/clamp';
import { normalizeSport } from '../matchSport';
import { drawHandballCourt } from '../pitch/courtGeometry';
import type { FieldOptions, Rect } from '../pitch/fieldSurface';
import { drawFootballPitch } from '../pitch/fullPitchGeometry';

export interface CanvasPoint {
  x: number;
  y: number;
}

export interface SurfaceOptions extends FieldOptions {
  /** Football without one. */
  sport?: string | null;
}

const share = (percent: number) => clamp(percent / 100, 0, 1);

/**
 * A point in percent of the pitch as pixels. Lying, the pitch's length runs to the right; standing, it runs upwards,
 * and y = 0 is on the left. Who wants one side to attack the other way asks `pointTowardsGoal` before.
 */
export const pointOnPitch = (
  { x: left, y: top, w, h }: Rect,
  x: number,
  y: number,
  portrait = false,
): CanvasPoint =>
  portrait
    ? { x: left + share(y) * w, y: top + (1 - share(x)) * h }
    : { x: left + share(x) * w, y: top + share(y) * h };

export function drawPitchOrCourt(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  width: number,
  height: number,
  { sport, ...options }: SurfaceOptions = {},
): void {
  const draw = normalizeSport(sport) === 'handball' ? drawHandballCourt : drawFootballPitch;
  draw(context, x, y, width, height, options);
}

/** The same, lying or standing: the drawing is turned by a quarter, so that its right goal is at the top. */
export function drawSurface(
  context: CanvasRenderingContext2D,
  { x, y, w, h }: Rect,
  portrait: boolean,
  options: SurfaceOptions,
) {
  if (!portrait) {
    drawPitchOrCourt(context, x, y, w, h, options);
    return;
  }
  context.save();
  context.translate(x, y + h);
  context.rotate(-Math.PI / 2);
  drawPitchOrCourt(context, 0, 0, h, w, options);
  context.restore();
}
