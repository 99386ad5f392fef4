/*
 * Draws the places where a team pressed as dots on a lying pitch with tinted thirds, and a dashed
 * line at their average length. The pitch frame is drawn first and answers the rectangle that the
 * rest is measured in. Dots and line stay at the recorded places; the direction of attack changes
 * only the order of the tints and the percentage in the label.
 */
import { BRAND } from '../../core/controls/brand';
import type { Language, MatchEvent } from '../../core/data/records';
import { towardsGoal } from '../stats/thirds';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { markLook } from './crowding';
import { pointOnPitch } from './pitchPlacement';
import { reportPitchFrame } from './reportPitchFrame';

interface PressureLineOptions extends PictureOptions {
  width?: number;
  height?: number;
  attackRight?: boolean;
  dark?: boolean;
  sport?: string | null;
  teamLabel?: string;
  lang?: Language;
}

/** Own third, middle, attacked third. */
const THIRD_COLORS = ['rgba(139,92,246,0.1)', 'rgba(59,130,246,0.1)', 'rgba(34,197,94,0.14)'];

const RADIUS = 8;
/** Not red: that is for what failed. */
const DOTS = { color: '#0ea5e9', alpha: 0.85 };

/** Where a team pressed, and how high on average. */
export function renderPressureLine(events: readonly MatchEvent[], options: PressureLineOptions = {}): string {
  const {
    width = 720,
    height = 420,
    attackRight = true,
    dark = true,
    sport,
    teamLabel,
    lang = 'en',
  } = options;
  const draw = (context: CanvasRenderingContext2D) => {
    const pitch = reportPitchFrame(context, width, height, dark, sport);
    const { x, y, w, h } = pitch;
    // Tints are laid from left to right, so for a side attacking to the left the attacked third's
    // colour has to come first.
    const colors = attackRight ? THIRD_COLORS : THIRD_COLORS.toReversed();
    colors.forEach((color, index) => {
      context.fillStyle = color;
      context.fillRect(x + (index * w) / 3, y, w / 3, h);
    });
    // Only missing coordinates drop an event; a 0 on the edge of the pitch is kept.
    const places = events.flatMap((event) =>
      event.x == null || event.y == null ? [] : [{ x: event.x, y: event.y }],
    );
    const { scale, alpha } = markLook(places.length, RADIUS, pitch, options.zoom);
    context.globalAlpha = DOTS.alpha * alpha;
    for (const place of places) {
      const dot = pointOnPitch(pitch, place.x, place.y);
      fillDisc(context, dot.x, dot.y, RADIUS * scale, DOTS.color, { color: '#FFFFFF', width: 1 });
    }
    // Line and labels must not inherit the transparency of the dots.
    context.globalAlpha = 1;
    // Without places the mean would be 0 / 0, so both line and label are left out.
    if (places.length > 0) {
      const mean = places.reduce((sum, place) => sum + place.x, 0) / places.length;
      const lineX = pointOnPitch(pitch, mean, 0).x;
      context.strokeStyle = BRAND.warning;
      context.lineWidth = 4.5;
      context.setLineDash([8, 5]);
      strokeLine(context, lineX, y, lineX, y + h);
      // The dash pattern would otherwise stay set on the context for later strokes.
      context.setLineDash([]);
      // Within this block the name hides the picture's height and holds the label's text.
      const height = `${Math.round(towardsGoal(mean, attackRight))}%`;
      // Stands in the margin above the pitch: at the default height the pitch begins at 25.2, so
      // the text ends at 21.2.
      writeText(context, `${lang === 'ar' ? 'الضغط' : 'PRESS'} ${height}`, lineX, y - 4, {
        color: dark ? '#f1f5f9' : BRAND.slate,
        size: 12,
        bold: true,
        baseline: 'bottom',
      });
    }
    if (teamLabel) {
      writeText(context, teamLabel, x + 4, y + h - 6, {
        color: dark ? 'rgba(226,232,240,0.75)' : 'rgba(15,23,42,0.75)',
        size: 11,
        bold: true,
        align: 'left',
        baseline: 'bottom',
      });
    }
  };
  return drawPicture(width, height, draw, options);
}
