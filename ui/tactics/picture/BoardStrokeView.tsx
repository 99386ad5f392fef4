/*
 * Draws one stroke of the board, whole or partly revealed, in the coordinates of the SVG around
 * it. The stroke's points become one path, which is used twice: as a broad invisible band that
 * catches the pointer, and as the visible line. While a stroke is being revealed, its dash pattern
 * is borrowed to let the line grow; arrowhead, landing ring and opacity follow the same progress.
 * Arrowheads refer to a shared marker, so ArrowMarker has to be in the same document.
 */
import { memo, type SVGProps } from 'react';
import type { Point } from '../../drawing/drawingElement';
import { middle } from '../../drawing/geometry/plane';
import { type BoardStroke, STROKE_WIDTH } from '../board';
import {
  arcControlPoint,
  boardDashPattern,
  smoothPenPath,
  strokeBounds,
  strokeTransform,
} from './strokeGeometry';

/**
 * The marker's id and the arrows' url reference both come from here. A reference that finds no
 * marker draws an arrow without a head.
 */
const ARROW_ID = 'coach-arrow';
/** From here on the outline is whole, and its own dashes show. */
const WHOLE = 0.999;
/**
 * A marker sits at the end of the path even while the dash has not got there, so the head waits
 * until the line has nearly arrived.
 */
const HEAD_FROM = 0.82;
const RING_FROM = 0.9;
/**
 * The share of the reveal spent on fading in: at 0.06 the opacity factor is 0.4, and from 0.15 on
 * it is 1.
 */
const FADED_IN = 0.15;

/** One head for all arrows of a picture: each gives it its colour. */
export const ArrowMarker = () => (
  <marker
    id={ARROW_ID}
    viewBox="0 0 8 8"
    markerWidth={8}
    markerHeight={8}
    refX={7}
    refY={4}
    markerUnits="strokeWidth"
    orient="auto"
  >
    <path d="M0 0 8 4 0 8Z" fill="context-stroke" />
  </marker>
);

const curveTo = (from: Point, control: Point, to: Point) =>
  `M ${from.x} ${from.y} Q ${control.x} ${control.y} ${to.x} ${to.y}`;

/**
 * Needs at least one point; BoardStrokeView turns an empty stroke away before calling.
 */
function outlineOf(stroke: BoardStroke): string {
  const { tool, arc, points } = stroke;
  const [from, to] = [points[0]!, points.at(-1)!];
  // Sorted edges make a box come out the same whichever corner it was drawn from.
  const { minX, maxX, minY, maxY } = strokeBounds({ points: [from, to] });
  switch (tool) {
    case 'pen':
      return smoothPenPath(points);
    case 'rect':
      return `M ${minX} ${minY} H ${maxX} V ${maxY} H ${minX} Z`;
    case 'circle': {
      // Two half ellipses, since a single arc that ends where it starts draws nothing. From 20,20
      // to 60,50 the radii are 20 and 15, and the halves meet at 20,35 and 60,35.
      const [rx, ry] = [(maxX - minX) / 2, (maxY - minY) / 2];
      const half = `A ${rx} ${ry} 0 0 1`;
      return `M ${minX} ${minY + ry} ${half} ${maxX} ${minY + ry} ${half} ${minX} ${minY + ry} Z`;
    }
    case 'triangle':
      // The apex has the height of the first point and the base that of the last, so a triangle
      // drawn upwards points down.
      return `M ${middle(from, to).x} ${from.y} L ${to.x} ${to.y} L ${from.x} ${to.y} Z`;
    default:
      if (tool === 'arrow' && arc) return curveTo(from, arcControlPoint(from, to, arc), to);
      return `M ${from.x} ${from.y} L ${to.x} ${to.y}`;
  }
}

const isShape = ({ tool }: BoardStroke) => tool === 'rect' || tool === 'circle' || tool === 'triangle';

/** Dashed arrows come in by fading: a dash pattern cannot grow. */
function keepsDashes({ tool, arc, lineStyle }: BoardStroke): boolean {
  return tool === 'arrow' && arc !== 'high' && (lineStyle === 'dashed' || lineStyle === 'dotted');
}

interface StrokeViewProps {
  stroke: BoardStroke;
  selected?: boolean;
  reveal?: number;
  opacity?: number;
}

/** Any drawing but a text. */
export const BoardStrokeView = memo(function BoardStrokeView({
  stroke,
  selected = false,
  reveal = 1,
  opacity = 1,
}: StrokeViewProps) {
  const { id, tool, arc, points, color, lineStyle, filled, strokeWidth: width = STROKE_WIDTH } = stroke;
  const to = points.at(-1);
  if (!to || tool === 'text') return null;
  const shown = Math.min(1, Math.max(0, reveal));
  const ramp = Math.min(1, shown / FADED_IN);
  const outline = outlineOf(stroke);
  const isArrow = tool === 'arrow';
  // With pathLength 1 the dash is the share shown. At 0.4 it is 0.4 with a gap of 0.7; together
  // they exceed the path, so no second dash appears at its end.
  const dashes: SVGProps<SVGPathElement> =
    shown < WHOLE && !keepsDashes(stroke)
      ? {
          pathLength: 1,
          strokeDasharray: `${Math.max(0.001, shown)} ${Math.max(0.001, 1.1 - shown)}`,
        }
      : { strokeDasharray: boardDashPattern(lineStyle, width) };
  return (
    <g
      data-stroke={id}
      transform={strokeTransform(stroke)}
      opacity={opacity}
      filter={selected ? 'drop-shadow(0 0 0.6px hsl(var(--accent)))' : undefined}
    >
      {/* Nobody sees it: it is wide enough for a finger. */}
      <path
        d={outline}
        fill="none"
        stroke="none"
        strokeWidth={Math.max(4 * width, 3.2)}
        pointerEvents="stroke"
      />
      {isArrow && arc === 'high' && (
        <>
          <path
            d={`M ${points[0]!.x} ${points[0]!.y} L ${to.x} ${to.y}`}
            stroke="#000"
            strokeOpacity={0.35 * ramp}
            strokeWidth={0.6 * width}
            strokeDasharray={`${1.6 * width} ${1.6 * width}`}
            strokeLinecap="round"
          />
          {shown > RING_FROM && (
            <ellipse
              cx={to.x}
              cy={to.y}
              rx={2.2 * width}
              ry={1.3 * width}
              fill="none"
              stroke={color}
              strokeWidth={0.5 * width}
            />
          )}
        </>
      )}
      <path
        d={outline}
        fill={isShape(stroke) && filled ? color : 'none'}
        fillOpacity={0.28 * ramp}
        pointerEvents={isShape(stroke) ? 'all' : undefined}
        stroke={color}
        strokeOpacity={ramp}
        strokeWidth={isArrow ? width + 0.1 : width}
        strokeLinecap={isShape(stroke) ? undefined : 'round'}
        strokeLinejoin={tool === 'pen' ? 'round' : undefined}
        markerEnd={isArrow && shown > HEAD_FROM ? `url(#${ARROW_ID})` : undefined}
        {...dashes}
      />
    </g>
  );
});
