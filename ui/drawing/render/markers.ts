/*
 * Paints marks that stand at a point or fill a box. Two wrappers, `standing` and `boxed`, check
 * and complete the element's coordinates, so the painters inside them receive plain numbers. The
 * table at the end ties each painter to its kind of drawing. Painters set alpha, colour and line
 * width on the shared context step by step, so the order of those lines matters.
 */
import { along } from '../geometry/plane';
import { apart, paintDisc, revealDash, traceEllipse, traceLine } from './brush';
import { stripesFrom } from './hatch';
import { labelBox, labelFont, paintLabel } from './labels';
import type { Painter, Painters, Stage } from './stage';

/** Wraps a painter of a mark that stands at one point. */
const standing =
  (paint: (stage: Stage, x: number, y: number) => void): Painter =>
  (stage) => {
    // An element without x is skipped, while a missing y becomes 0.
    if (stage.element.x != null) paint(stage, stage.element.x, stage.element.y ?? 0);
  };

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

const boxed =
  (paint: (stage: Stage, box: Box) => void): Painter =>
  (stage) => {
    // The height falls back to the width, so once the width is known to exist, `height!` holds as
    // well.
    const { x, y = 0, width, height = width } = stage.element;
    if (x == null || width == null) return;
    const box = { x, y, width: Math.abs(width), height: Math.abs(height!) };
    // A box drawn to the left or upwards is turned around: x 100 with width -40 becomes x 60 with
    // width 40. Painters can then rely on sizes that are not negative.
    if (width < 0) box.x += width;
    if (height! < 0) box.y += height!;
    paint(stage, box);
  };

/**
 * Marks start at a fifth of their size instead of at nothing: reveal 0.5 gives 0.6.
 */
const growthOf = (stage: Stage) => 0.2 + 0.8 * stage.reveal;

const playerMarker = standing((stage, x, y) => {
  const { ctx, element, options, alpha, reveal, color } = stage;
  const size = options.autoScaleFactor ?? 1;
  ctx.globalAlpha = alpha * reveal;
  paintDisc(ctx, { x, y }, 14 * size * growthOf(stage), { fill: color, outline: '#ffffff' });
  // The text waits until the disc has grown to more than 0.68 of its size, so that it is not
  // written across a tiny one.
  if (!element.text || reveal <= 0.6) return;
  ctx.font = labelFont(Math.round(12 * size));
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  ctx.fillStyle = '#ffffff';
  ctx.fillText(element.text, x, y);
});

const cross = standing((stage, x, y) => {
  const { ctx, alpha, reveal, color, strokeWidth } = stage;
  const half = (14 + 1.5 * strokeWidth) * growthOf(stage);
  ctx.globalAlpha = alpha * reveal;
  ctx.strokeStyle = color;
  ctx.lineWidth = strokeWidth + 2;
  ctx.beginPath();
  ctx.moveTo(x - half, y - half);
  ctx.lineTo(x + half, y + half);
  ctx.moveTo(x + half, y - half);
  ctx.lineTo(x - half, y + half);
  // Canvas starts the dash pattern anew at each `moveTo`, so both strokes of the cross are
  // sketched at once. Each is about 2.83 times `half` long, which the given length of 4 times
  // `half` covers.
  revealDash(ctx, reveal, 4 * half);
  ctx.stroke();
  // Otherwise the thin circle around the cross would take over the dashes of the reveal.
  ctx.setLineDash([]);
  ctx.globalAlpha = alpha * 0.35 * reveal;
  ctx.lineWidth = 1;
  traceEllipse(ctx, { x, y }, half + 4);
  ctx.stroke();
});

const naught = standing((stage, x, y) => {
  const { ctx, alpha, reveal, color, strokeWidth } = stage;
  const radius = (14 + 1.5 * strokeWidth) * growthOf(stage);
  ctx.globalAlpha = alpha * reveal;
  ctx.strokeStyle = color;
  ctx.lineWidth = strokeWidth + 2;
  traceEllipse(ctx, { x, y }, radius);
  revealDash(ctx, reveal, 2 * Math.PI * radius);
  ctx.stroke();
  // Canvas throws on a negative radius, and the mark does start that small: with a stroke width of
  // 4 the radius grows from 4 to 20, so the inner ring is left out at first.
  if (radius > 5) {
    ctx.globalAlpha = alpha * 0.6 * reveal;
    ctx.lineWidth = 1.5;
    traceEllipse(ctx, { x, y }, radius - 5);
    ctx.stroke();
  }
  ctx.globalAlpha = alpha * reveal;
  paintDisc(ctx, { x, y }, 2.5, { fill: color });
});

const starburst = standing(({ ctx, alpha, strokeWidth, fillColor, strokeColor, lineWidth }, x, y) => {
  const radius = Math.max(20, 6 * strokeWidth);
  // Sixteen corners, 22.5 degrees apart, alternate between the full radius and 0.45 of it, which
  // makes eight points. With a stroke width of 5 they lie at 30 and 13.5.
  const corners = Array.from({ length: 16 }, (_, i) =>
    along({ x, y }, (i * Math.PI) / 8, i % 2 ? 0.45 * radius : radius),
  );
  traceLine(ctx, corners, true);
  ctx.globalAlpha = alpha * 0.85;
  ctx.fillStyle = fillColor;
  ctx.fill();
  ctx.globalAlpha = alpha;
  ctx.strokeStyle = strokeColor;
  ctx.lineWidth = lineWidth;
  ctx.stroke();
});

function paintSideText({ ctx, element }: Stage, left: number, y: number) {
  if (!element.text) return;
  // The label is placed by its middle, so half its measured width is added to the left edge. Both
  // calls must use the same size, 16, or the text would shift.
  const { width } = labelBox(ctx, element.text, 16);
  paintLabel(
    ctx,
    element.text,
    { x: left + width / 2, y },
    { size: 16, ink: '#ffffff', back: 'rgba(0,0,0,0.75)' },
  );
}

const timer = standing((stage, x, y) => {
  const { ctx, color } = stage;
  paintDisc(ctx, { x, y }, 22, { fill: color, outline: '#ffffff' });
  traceLine(ctx, [
    { x: x - 6, y: y - 26 },
    { x: x + 6, y: y - 26 },
  ]);
  ctx.stroke();
  // One path draws both hands, bending at the centre: one goes up by 12.1, the other to the right
  // by 9.9.
  traceLine(ctx, [
    { x, y: y - 22 * 0.55 },
    { x, y },
    { x: x + 22 * 0.45, y },
  ]);
  ctx.stroke();
  paintSideText(stage, x + 26, y);
});

const freeze = standing((stage, x, y) => {
  const { ctx, color } = stage;
  paintDisc(ctx, { x, y }, 14, { fill: color, outline: '#ffffff' });
  for (let spoke = 0; spoke < 6; spoke++) {
    // Six spokes, 60 degrees apart, end at 10 and so stay inside the disc of radius 14.
    traceLine(ctx, [{ x, y }, along({ x, y }, (spoke * Math.PI) / 3, 10)]);
    ctx.stroke();
  }
  paintSideText(stage, x + 18, y);
});

const trackBox = boxed(({ ctx, alpha, color, strokeWidth }, { x, y, width, height }) => {
  ctx.fillStyle = color;
  ctx.strokeStyle = color;
  ctx.globalAlpha = alpha * 0.12;
  ctx.fillRect(x, y, width, height);
  ctx.globalAlpha = alpha;
  ctx.lineWidth = Math.max(2, strokeWidth);
  ctx.setLineDash([10, 5]);
  ctx.strokeRect(x, y, width, height);
  for (const cx of [x, x + width])
    for (const cy of [y, y + height]) paintDisc(ctx, { x: cx, y: cy }, 4, { fill: color });
  ctx.font = labelFont(12);
  ctx.textAlign = 'left';
  ctx.textBaseline = 'alphabetic';
  // The caption stands 8 above the upper edge, with the baseline as its measure.
  ctx.fillText('TRACK BOX', x, y - 8);
});

/** Covers what shall not be looked at. */
const blurZone = boxed(({ ctx, alpha, color }, { x, y, width, height }) => {
  apart(ctx, () => {
    ctx.beginPath();
    ctx.rect(x, y, width, height);
    // The stripes run out of the box at its left and right, and the clip cuts them off there.
    ctx.clip();
    ctx.globalAlpha = alpha * 0.5;
    ctx.fillStyle = 'rgb(15,23,42)';
    ctx.fillRect(x, y, width, height);
    ctx.globalAlpha = alpha * 0.18;
    ctx.strokeStyle = '#ffffff';
    ctx.lineWidth = 1;
    ctx.beginPath();
    // Each stripe moves right by as much as it falls, so the first must start one height to the
    // left to reach the lower left corner. A box at x 100, 80 wide and 40 high, needs starts from
    // 60 to 180.
    for (const from of stripesFrom(x - height, x + width, 8)) {
      ctx.moveTo(from, y);
      ctx.lineTo(from + height, y + height);
    }
    ctx.stroke();
  });
  ctx.strokeStyle = color;
  ctx.lineWidth = 2;
  ctx.setLineDash([5, 3]);
  ctx.strokeRect(x, y, width, height);
});

export const MARKER_PAINTERS = {
  'player-marker': playerMarker,
  'x-marker': cross,
  'o-marker': naught,
  starburst,
  'timer-marker': timer,
  'freeze-marker': freeze,
  'track-box': trackBox,
  'blur-zone': blurZone,
} satisfies Painters;
