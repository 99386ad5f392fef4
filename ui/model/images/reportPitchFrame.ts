/*
 * Paints the background and a lying pitch or court in dark or report colours, and answers the
 * pitch's rectangle so that callers can place marks on it.
 */
import type { Rect } from '../pitch/fieldSurface';
import { PITCH_COLORS } from '../pitch/fullPitchGeometry';
import { drawPitchOrCourt } from './pitchPlacement';

/** Fills the canvas with a lying pitch; where its lines are is the answer. */
export function reportPitchFrame(
  context: CanvasRenderingContext2D,
  width: number,
  height: number,
  dark: boolean,
  sport?: string | null,
): Rect {
  // The margins are equal on opposite sides: 720 by 420 gives 39.6 left and right, 25.2 above and
  // below.
  const pitch = { x: 0.055 * width, y: 0.06 * height, w: 0.89 * width, h: 0.88 * height };
  context.fillStyle = dark ? PITCH_COLORS.dark : PITCH_COLORS.report;
  context.fillRect(0, 0, width, height);
  drawPitchOrCourt(context, pitch.x, pitch.y, pitch.w, pitch.h, {
    sport,
    grass: dark ? 'dark' : 'report',
    lineColor: dark ? 'rgba(226,232,240,0.4)' : 'rgba(255,255,255,0.95)',
  });
  return pitch;
}
