/*
 * Paints a goal from the front and marks with glowing discs where the balls went. goalMouthPoints
 * turns events into points with a kind; the kind chooses the colour, and pointOnPitch scales the
 * point into the frame. The measures are fixed first, and the draw closure reads them when
 * drawPicture hands it a context. Paint covers what is already there, so ground, nets, frame and
 * discs follow in that order.
 */
import { clamp } from '../../core/clamp';
import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { type GoalMouthPoint, goalMouthPoints } from '../stats/goalMouth';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { markLook } from './crowding';
import { pointOnPitch } from './pitchPlacement';

interface GoalMouthOptions extends PictureOptions {
  width?: number;
  height?: number;
  title?: string;
}

/**
 * What the dots stand for. Neither green nor red: a goal is a success on one side and a failure on the other, and a shot
 * that the picture shows may have done either.
 */
export const GOAL_MOUTH_KINDS: readonly (InBothLanguages & {
  /**
   * Taken from GoalMouthPoint, so a misspelt kind does not compile.
   */
  kind: GoalMouthPoint['kind'];
  color: string;
})[] = [
  { kind: 'goal', en: 'Goal', ar: 'هدف', color: '#FACC15' },
  { kind: 'shot', en: 'Shot', ar: 'تسديدة', color: '#C084FC' },
  { kind: 'save', en: 'Save/GK', ar: 'تصدٍّ', color: '#38BDF8' },
];
/**
 * The same colours by kind, derived from the list so that legend and discs cannot differ.
 */
export const GOAL_MOUTH_COLORS = Object.fromEntries(
  GOAL_MOUTH_KINDS.map(({ kind, color }) => [kind, color]),
) as Readonly<Record<GoalMouthPoint['kind'], string>>;

/** The goal as the shooter sees it, with where each ball went; empty when no event says so. Its legend stands below. */
export function renderGoalMouth(events: readonly MatchEvent[], options: GoalMouthOptions = {}): string {
  const points = goalMouthPoints(events);
  if (points.length === 0) return '';
  const { width = 720, height = 360, title } = options;
  // A title needs twice the space above the goal: at a height of 360 the frame starts at 57.6
  // instead of 28.8. An empty title counts as none.
  const top = (title ? 0.16 : 0.08) * height;
  const band = 0.1 * height;
  // What the top and the band of grass leave over. With a title and the usual size that is 633.6
  // by 266.4 pixels.
  const frame = { x: 0.06 * width, y: top, w: 0.88 * width, h: height - top - band };
  const bottom = frame.y + frame.h;
  const right = frame.x + frame.w;

  const draw = (context: CanvasRenderingContext2D) => {
    // Counts cells and not lines: 10 columns take 11 lines, because both borders are drawn too.
    const inside = (columns: number, rows: number) => {
      for (let column = 0; column <= columns; column += 1) {
        const x = frame.x + (column * frame.w) / columns;
        strokeLine(context, x, frame.y, x, bottom);
      }
      for (let row = 0; row <= rows; row += 1) {
        const y = frame.y + (row * frame.h) / rows;
        strokeLine(context, frame.x, y, right, y);
      }
    };
    context.fillStyle = '#0b1220';
    context.fillRect(0, 0, width, height);
    context.fillStyle = 'rgba(34, 120, 60, 0.45)';
    context.fillRect(frame.x, bottom, frame.w, 0.7 * band);
    context.fillStyle = 'rgba(12, 18, 30, 0.95)';
    context.fillRect(frame.x, frame.y, frame.w, frame.h);
    context.lineWidth = 1;
    context.strokeStyle = 'rgba(255,255,255,0.28)';
    inside(10, 5);
    context.strokeStyle = 'rgba(56, 189, 248, 0.35)';
    context.setLineDash([4, 4]);
    inside(3, 3);
    // Dashes stay set on the context, so without this the frame would be dashed as well.
    context.setLineDash([]);
    context.strokeStyle = 'rgba(255,255,255,0.92)';
    context.lineWidth = Math.max(2, 0.006 * width);
    context.strokeRect(frame.x, frame.y, frame.w, frame.h);

    if (title) {
      writeText(context, title, frame.x, 10, {
        color: '#94a3b8',
        size: Math.max(11, 0.028 * width),
        bold: true,
        align: 'left',
        baseline: 'top',
      });
      writeText(context, String(points.length), right, 12, {
        color: '#94a3b8',
        size: Math.max(10, 0.022 * width),
        align: 'right',
        baseline: 'top',
      });
    }
    const usualRadius = clamp(0.016 * width, 7, 14);
    const { scale, alpha } = markLook(points.length, usualRadius, frame, options.zoom);
    const radius = usualRadius * scale;
    // Set only now, so that crowded discs turn faint while the goal and the title keep their full
    // strength.
    context.globalAlpha = alpha;
    for (const point of points) {
      const { x, y } = pointOnPitch(frame, point.x, point.y);
      const color = GOAL_MOUTH_COLORS[point.kind];
      const glow = context.createRadialGradient(x, y, 0, x, y, 2.4 * radius);
      // Two hex digits of alpha are appended, 99 being 60 %. This works only while the colours are
      // written as six hex digits.
      glow.addColorStop(0, `${color}99`);
      glow.addColorStop(1, `${color}00`);
      fillDisc(context, x, y, 2.4 * radius, glow);
      fillDisc(context, x, y, radius, color, { color: 'rgba(255,255,255,0.9)', width: 1.5 });
    }
  };
  return drawPicture(width, height, draw, options);
}
