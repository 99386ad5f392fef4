import { tenthText } from '../format';
import type { RadarAxis } from '../radarAxis';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';

interface RadarOptions extends PictureOptions {
  size?: number;
  color?: string;
  /** The value at the outer ring. */
  max?: number;
}

const RINGS = 5;
/** Above marks that lie close to the middle, values would cover each other: they stand outside of them. */
const MIDDLE = { marks: 44, nearestValue: 26, gap: 16 };

interface Corners {
  size: number;
  count: number;
}

const fullRadiusOf = (size: number) => 0.36 * size;

function cornerAt({ size, count }: Corners, index: number, radius: number) {
  const angle = (index / count) * 2 * Math.PI;
  return { x: size / 2 + radius * Math.sin(angle), y: size / 2 - radius * Math.cos(angle) };
}

/** Where the value of an axis is written, whose mark is this far from the middle. */
export function radarValueAt(corners: Corners, index: number, radius: number) {
  if (radius < MIDDLE.marks) {
    return cornerAt(corners, index, Math.max(MIDDLE.nearestValue, radius + MIDDLE.gap));
  }
  const { x, y } = cornerAt(corners, index, radius);
  const center = corners.size / 2;
  // At the upper corners the names of the axes stand where the values of a full radar would.
  const meetsName = radius / fullRadiusOf(corners.size) > 0.8 && y < center - 1 && Math.abs(x - center) > 1;
  return { x, y: meetsName ? y + 14 : y - 12 };
}

/** The first axis points up, the others follow clockwise. */
export function renderRadar(axes: readonly RadarAxis[], options: RadarOptions = {}): string {
  const { size = 520, color = '#6366f1', max = 10 } = options;
  const center = size / 2;
  const fullRadius = fullRadiusOf(size);
  const corners = { size, count: axes.length };
  const pointAt = (index: number, radius: number) => cornerAt(corners, index, radius);
  const radii = axes.map(({ value }) => (fullRadius * Math.min(max, Math.max(0, value))) / max);
  const vertices = radii.map((radius, index) => pointAt(index, radius));

  const draw = (context: CanvasRenderingContext2D) => {
    const outline = (points: readonly { x: number; y: number }[]) => {
      context.beginPath();
      for (const { x, y } of points) context.lineTo(x, y);
      context.closePath();
    };
    context.fillStyle = '#0f172a';
    context.fillRect(0, 0, size, size);
    context.lineWidth = 1;
    context.strokeStyle = 'rgba(148,163,184,0.35)';
    for (let ring = 1; ring <= RINGS; ring += 1) {
      outline(axes.map((_, index) => pointAt(index, (fullRadius * ring) / RINGS)));
      context.stroke();
    }
    axes.forEach(({ axis }, index) => {
      const end = pointAt(index, fullRadius);
      context.strokeStyle = 'rgba(148,163,184,0.25)';
      strokeLine(context, center, center, end.x, end.y);
      writeAxis(context, axis, { corner: end, at: pointAt(index, fullRadius + 28) }, size);
    });

    outline(vertices);
    // The colour can be in any notation, so its transparency comes from the canvas.
    context.globalAlpha = 0.45;
    context.fillStyle = color;
    context.fill();
    context.globalAlpha = 1;
    context.strokeStyle = color;
    context.lineWidth = 2.5;
    context.stroke();
    vertices.forEach(({ x, y }, index) => {
      fillDisc(context, x, y, 4, color);
      const at = radarValueAt(corners, index, radii[index]!);
      writeText(context, tenthText(axes[index]!.value), at.x, at.y, {
        color: '#f8fafc',
        size: 11,
        bold: true,
      });
    });
  };
  return drawPicture(size, size, draw, options);
}

/**
 * A long name would run over the picture's edge, into the values or into the radar's outline: it moves inside and away
 * from its corner.
 */
function writeAxis(
  context: CanvasRenderingContext2D,
  name: string,
  { corner, at }: Record<'corner' | 'at', { x: number; y: number }>,
  size: number,
) {
  const style = { color: '#cbd5e1', size: 13, bold: true };
  writeText(context, '', at.x, at.y, style);
  const half = context.measureText(name).width / 2;
  const x = Math.min(size - half - 4, Math.max(half + 4, at.x));
  const rise = corner.y - at.y;
  const isBeside = Math.abs(rise) < 1;
  if (isBeside) {
    writeText(context, name, x, half > 28 ? at.y - 28 : at.y, style);
    return;
  }
  // How far it reaches over the outline, which leaves a corner at an angle of 30° at most.
  const over = half - Math.abs(x - corner.x);
  const isAtTopOrBottom = Math.abs(corner.x - size / 2) < 1;
  const distance = isAtTopOrBottom ? 0 : 0.58 * over + 9;
  writeText(context, name, x, corner.y - Math.sign(rise) * Math.max(Math.abs(rise), distance), style);
}
