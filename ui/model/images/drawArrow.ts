interface ArrowOptions {
  color?: string;
  lineWidth?: number;
  headLen?: number;
  /** Half the angle of the head, in radians. */
  headSpread?: number;
  alpha?: number;
  /** A dark edge, which keeps arrows apart that lie over each other. */
  halo?: boolean;
  /** Radius of a dot at the start; 0 for none. */
  startDot?: number;
}

const SHORTEST = 4;

/** The outline of an arrow, from its tail round its head and back. */
export function arrowOutline(
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  { lineWidth, headLen, headSpread }: { lineWidth: number; headLen: number; headSpread: number },
): [x: number, y: number][] {
  const length = Math.hypot(x2 - x1, y2 - y1);
  if (length < SHORTEST) return [];
  const along = { x: (x2 - x1) / length, y: (y2 - y1) / length };
  const head = Math.min(headLen, 0.45 * length);
  const half = { shaft: lineWidth / 2, head: Math.tan(headSpread) * head };
  const at = (distance: number, aside: number): [number, number] => [
    x1 + along.x * distance - along.y * aside,
    y1 + along.y * distance + along.x * aside,
  ];
  const neck = length - head;
  return [
    at(0, half.shaft),
    at(neck, half.shaft),
    at(neck, half.head),
    [x2, y2],
    at(neck, -half.head),
    at(neck, -half.shaft),
    at(0, -half.shaft),
  ];
}

/** One filled arrow; nothing between points that lie too close for one. */
export function drawArrow(
  context: CanvasRenderingContext2D,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  {
    color = 'hsl(210, 100%, 55%)',
    lineWidth = 5,
    headLen = Math.max(14, 2.8 * lineWidth),
    headSpread = 0.4,
    alpha = 1,
    halo = true,
    startDot = 0,
  }: ArrowOptions = {},
): void {
  const outline = arrowOutline(x1, y1, x2, y2, { lineWidth, headLen, headSpread });
  if (outline.length === 0) return;
  context.save();
  context.globalAlpha = alpha;
  context.lineJoin = 'miter';
  context.miterLimit = 2.5;
  context.lineCap = 'butt';
  context.fillStyle = color;
  context.beginPath();
  for (const [x, y] of outline) context.lineTo(x, y);
  context.closePath();
  context.fill();
  if (halo) {
    context.strokeStyle = 'rgba(0,0,0,0.72)';
    // Thin arrows would be all edge.
    context.lineWidth = Math.max(Math.min(1, 0.25 * lineWidth), 0.22 * lineWidth);
    context.stroke();
  }
  if (startDot > 0) {
    context.beginPath();
    context.arc(x1, y1, startDot, 0, 2 * Math.PI);
    context.fill();
    if (halo) {
      context.strokeStyle = 'rgba(0,0,0,0.65)';
      context.lineWidth = 1;
      context.stroke();
    }
  }
  context.restore();
}
