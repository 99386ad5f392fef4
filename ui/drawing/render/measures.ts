/*
 * Paints a distance in metres and an angle between two points. `between` completes the element's
 * ends, and `strokeDashed` draws the auxiliary line for both painters before the label is placed
 * on top.
 */
import type { Point } from '../drawingElement';
import { angleTo, degrees, middle } from '../geometry/plane';
import { formatMetres, metresBetween } from '../pitch/metres';
import { apart, noGlow, paintDisc, traceLine } from './brush';
import { labelBox, paintLabel } from './labels';
import type { Painter, Painters, Stage } from './stage';

const between =
  (paint: (stage: Stage, start: Point, end: Point) => void): Painter =>
  (stage) => {
    // A missing endY means a level line; without x or endX nothing is painted.
    const { x, y = 0, endX, endY = y } = stage.element;
    if (x != null && endX != null) paint(stage, { x, y }, { x: endX, y: endY });
  };

function strokeDashed({ ctx, lineWidth }: Stage, from: Point, to: Point) {
  apart(ctx, () => {
    // Round ends would narrow the gaps: at a line width of 10 a gap is 9, and each end would take
    // 3 of it.
    ctx.lineCap = 'butt';
    ctx.lineWidth = 0.6 * lineWidth;
    ctx.setLineDash([1.4 * lineWidth, 0.9 * lineWidth]);
    traceLine(ctx, [from, to]);
    ctx.stroke();
  });
}

const measure = between((stage, start, end) => {
  const { ctx, fillColor, color, strokeWidth } = stage;
  strokeDashed(stage, start, end);
  ctx.setLineDash([]);
  for (const point of [start, end]) paintDisc(ctx, point, strokeWidth + 3, { fill: fillColor });
  const center = middle(start, end);
  const text = formatMetres(metresBetween(start, end, stage), stage);
  paintLabel(ctx, text, { x: center.x, y: center.y - 8 }, { size: 24, ink: color, back: 'rgba(0,0,0,0.75)' });
});

const ARC = 60;

/** The angle on the picture between a level line and the arm. */
const angle = between((stage, start, end) => {
  const { ctx, color, lineWidth } = stage;
  const turn = angleTo(start, end);
  strokeDashed(stage, start, { x: start.x + 1.6 * ARC, y: start.y });
  traceLine(ctx, [start, end]);
  ctx.stroke();
  ctx.lineWidth = 0.5 * lineWidth;
  ctx.beginPath();
  // A negative turn points upwards. Running the arc backwards then keeps it on the arm's side: -45
  // degrees draws 45, not 315.
  ctx.arc(start.x, start.y, ARC, 0, turn, turn < 0);
  ctx.stroke();
  noGlow(ctx);
  const text = `${Math.abs(Math.round(degrees(turn)))}°`;
  const { width } = labelBox(ctx, text, 22);
  // The label begins at 102, just past the level line, which ends at 96.
  const at = { x: start.x + 1.7 * ARC + width / 2, y: start.y };
  paintLabel(ctx, text, at, { size: 22, ink: color, back: 'rgba(0,0,0,0.75)' });
});

export const MEASURE_PAINTERS = { measure, angle } satisfies Painters;
