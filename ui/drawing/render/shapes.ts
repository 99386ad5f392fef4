/*
 * Paints plain shapes: circles, frames, polygons and zones. Circle and frame pass their looks on
 * to shared drawing functions, while the polygons are turned into corner points that `fill` and
 * `strokeBorder` trace. Those two set only the alpha, so colours and line width must already be on
 * the context. A shape without x or width is not painted, and a missing height takes the width.
 */
import type { Point } from '../drawingElement';
import { along } from '../geometry/plane';
import { CIRCLE_SIZE, ringEllipse } from '../geometry/ringEllipse';
import { drawBoxFrame } from './boxFrame';
import { revealDash, traceLine } from './brush';
import { insideOf } from './inside';
import { drawRing } from './ring';
import type { Painter, Painters, Stage } from './stage';

const circle: Painter = ({ ctx, element, options, alpha, border, scale, reveal, nowMs, ...stage }) => {
  const ring = ringEllipse(element);
  if (!ring) return;
  const size = scale * CIRCLE_SIZE;
  drawRing(ctx, {
    ...ring,
    rx: ring.rx * size,
    ry: ring.ry * size,
    color: stage.strokeColor,
    opacity: alpha,
    strokeWidth: stage.lineWidth,
    reveal,
    nowMs,
    filled: element.filled !== false,
    inside: insideOf(element),
    border,
    dashes: ctx.getLineDash(),
  });
  // Called after the ring is drawn, because it removes paint that lies over the players.
  options.cutOutPlayers?.(ctx, { ...ring, rx: ring.rx * size, ry: ring.ry * size });
};

const rect: Painter = ({
  ctx,
  element,
  alpha,
  border,
  lineWidth,
  reveal,
  pulses,
  breath,
  glowPulse,
  ...stage
}) => {
  const { x, y = 0, width, height = width } = element;
  if (x == null || width == null) return;
  drawBoxFrame(ctx, {
    x,
    y,
    w: width,
    h: height!,
    color: stage.fillColor,
    borderColor: stage.strokeColor,
    opacity: alpha,
    strokeWidth: lineWidth,
    reveal,
    filled: element.filled !== false,
    insideStrength: insideOf(element).strength,
    border,
    lineStyle: element.lineStyle,
    pulse: pulses,
    breath,
    glowPulse,
  });
};

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Wraps a painter of an outline in a box. The box grows while the element sketches itself in. */
const inBox =
  (outline: (box: Box) => Point[], fillOpacity: number): Painter =>
  (stage) => {
    const { element, reveal } = stage;
    const { x, y = 0, width, height = width } = element;
    if (x == null || width == null) return;
    const growth = 0.2 + 0.8 * reveal;
    // The corner at x and y stays fixed while the box grows: a width of 100 is 60 at reveal 0.5.
    const points = outline({ x, y, width: width * growth, height: height! * growth });
    if (element.filled === true) fill(stage, points, (element.fillOpacity ?? fillOpacity) * reveal);
    strokeBorder(stage, points);
  };

function fill({ ctx, alpha }: Stage, points: readonly Point[], opacity: number) {
  ctx.globalAlpha = alpha * opacity;
  traceLine(ctx, points, true);
  ctx.fill();
}

function strokeBorder({ ctx, border, alpha, reveal }: Stage, points: readonly Point[]) {
  ctx.globalAlpha = alpha * border;
  traceLine(ctx, points, true);
  // The dash needs the length of the whole outline, including the side that closes it.
  revealDash(ctx, reveal, aroundLength(points));
  ctx.stroke();
}

const aroundLength = (points: readonly Point[]) =>
  points.reduce((sum, a, i) => {
    // The remainder leads the last point back to the first: a box of 30 by 40 gives 140.
    const b = points[(i + 1) % points.length]!;
    return sum + Math.hypot(b.x - a.x, b.y - a.y);
  }, 0);

const corners = ({ x, y, width, height }: Box): Point[] => [
  { x, y },
  { x: x + width, y },
  { x: x + width, y: y + height },
  { x, y: y + height },
];

/** As long as the shorter side, to wherever the box was drawn. */
function squareIn({ x, y, width, height }: Box): Point[] {
  // The sign of each size is put back afterwards, so a box of -80 by 50 gives a square of 50 that
  // extends to the left.
  const side = Math.min(Math.abs(width), Math.abs(height));
  return corners({ x, y, width: width < 0 ? -side : side, height: height < 0 ? -side : side });
}

const triangleIn = ({ x, y, width, height }: Box): Point[] => [
  { x: x + width / 2, y },
  { x, y: y + height },
  { x: x + width, y: y + height },
];

function pentagonIn({ x, y, width, height }: Box): Point[] {
  const center = { x: x + width / 2, y: y + height / 2 };
  // Half the longer side is the radius, so the pentagon can reach beyond the shorter one: in a box
  // of 100 by 60 its top lies 20 above the edge.
  const radius = Math.max(Math.abs(width), Math.abs(height)) / 2;
  // Steps of 72 degrees, starting at -90, put the first corner at the top.
  return [0, 1, 2, 3, 4].map((i) => along(center, ((i * 72 - 90) * Math.PI) / 180, radius));
}

/** Solid, unless "filled" makes it translucent. */
const filledTriangle: Painter = (stage) => {
  const { ctx, element, alpha, border } = stage;
  const { x, y = 0, width, height = width } = element;
  if (x == null || width == null) return;
  const points = triangleIn({ x, y, width, height: height! });
  fill(stage, points, element.filled === true ? (element.fillOpacity ?? 0.35) : 1);
  ctx.globalAlpha = alpha * border;
  // The triangle traced by `fill` is still the current path, so the border needs no new one.
  ctx.stroke();
};

/** Its tint grows from the left; its border is dashed, unless another style was chosen. */
const zone: Painter = (stage) => {
  const { ctx, element, reveal, lineWidth } = stage;
  const { x, y = 0, width, height = width } = element;
  if (x == null || width == null) return;
  const box = { x, y, width, height: height! };
  fill(
    stage,
    corners({ ...box, width: width * (0.2 + 0.8 * reveal) }),
    (element.fillOpacity ?? 0.15) * reveal,
  );
  // An explicit 'solid' is treated like a missing style and gets dashes too. Other styles keep the
  // dashes already on the context.
  if ((element.lineStyle ?? 'solid') === 'solid') {
    // Round ends would fill the gaps.
    ctx.lineCap = 'butt';
    // A line width of 4 gives dashes of 6 with gaps of 4.
    ctx.setLineDash([1.5 * lineWidth, lineWidth]);
  }
  strokeBorder(stage, corners(box));
};

export const SHAPE_PAINTERS = {
  circle,
  rect,
  square: inBox(squareIn, 0.2),
  triangle: inBox(triangleIn, 0.24),
  pentagon: inBox(pentagonIn, 0.2),
  'triangle-filled': filledTriangle,
  zone,
} satisfies Painters;
