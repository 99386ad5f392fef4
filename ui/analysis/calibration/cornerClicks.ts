import type { Point } from '../../drawing/drawingElement';
import type { Canvas2d } from '../../drawing/render/stage';

/** A rectangle of known size on the pitch, whose corners are being clicked. */
export interface CornerClicks {
  points: readonly Point[];
  /** One of `CALIBRATION_PRESETS` or `COURT_PRESETS`, or "custom". */
  preset: string;
  widthM: number;
  depthM: number;
}

const YELLOW = 'rgba(250,204,21,0.95)';
const RADIUS = 9.6;

/** The corners so far, and how the rectangle would go on to the pointer. */
export function drawCalibrationQuad(
  ctx: Canvas2d,
  points: readonly Point[],
  hover: Point | null,
  scale: number,
) {
  ctx.save();
  ctx.beginPath();
  for (const { x, y } of hover ? [...points, hover] : points) ctx.lineTo(x, y);
  if (points.length + (hover ? 1 : 0) === 4) ctx.closePath();
  ctx.setLineDash([10 * scale, 6 * scale]);
  ctx.lineWidth = 3 * scale;
  ctx.strokeStyle = YELLOW;
  ctx.stroke();
  ctx.setLineDash([]);
  ctx.font = `800 ${Math.round(1.5 * RADIUS * scale)}px Inter, sans-serif`;
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  points.forEach(({ x, y }, index) => {
    ctx.beginPath();
    ctx.arc(x, y, RADIUS * scale, 0, 2 * Math.PI);
    ctx.fillStyle = YELLOW;
    ctx.fill();
    ctx.strokeStyle = 'rgba(8,12,20,0.9)';
    ctx.lineWidth = 2 * scale;
    ctx.stroke();
    ctx.fillStyle = '#0f172a';
    ctx.fillText(String(index + 1), x, y);
  });
  ctx.restore();
}
