/*
 * Draws events as SVG shapes: SvgArrow for a way between two points, SvgMarker for a single spot,
 * and MarkerLegendIcon for the small pictures that explain both. The first two work in metres of
 * the pitch, the icons in their own small view boxes. The caller decides between arrow and marker;
 * SvgMarker has no case for a goal, dribble or carry and would draw them as a plain circle. The
 * icons repeat the shapes by hand, so a changed symbol has to be changed in both places.
 */
import type { FieldPoint } from '../../model/pitch/pitchPoints';
import { isArrowMarkerKind, type MarkerKind } from './eventMarkerKind';

interface SvgArrowProps {
  from: FieldPoint;
  to: FieldPoint;
  fill: string;
  /** Of the rim. */
  stroke: string;
  dashed?: boolean;
  /** Of the usual size. */
  scale?: number;
  /** A star stands at its start. */
  isGoal?: boolean;
}

/** In metres: a shorter way is not drawn. */
const SHORTEST = 1.2;

/**
 * Two decimals are a centimetre on the pitch, which keeps the markup short when there are many
 * symbols.
 */
const pointsOf = (points: readonly FieldPoint[]) =>
  points.map(({ x, y }) => `${x.toFixed(2)},${y.toFixed(2)}`).join(' ');

/**
 * Ten corners, 36 degrees apart, lie in turn on the radius and at 0.45 of it: with a radius of 3.2
 * the inner ones are 1.44 from the middle. The cosine is subtracted because y grows downwards in
 * SVG, so the first corner points up.
 */
const starAt = ({ x, y }: FieldPoint, radius: number) =>
  pointsOf(
    Array.from({ length: 10 }, (_, corner) => {
      const reach = corner % 2 === 0 ? radius : 0.45 * radius;
      const angle = (corner / 5) * Math.PI;
      return { x: x + reach * Math.sin(angle), y: y - reach * Math.cos(angle) };
    }),
  );

/** A way on the pitch, in metres. */
export function SvgArrow({ from, to, fill, stroke, dashed = false, scale = 1, isGoal }: SvgArrowProps) {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const length = Math.hypot(dx, dy);
  // Leaves out the dot or star at the start as well, so such an event shows nothing here. It also
  // keeps a length of zero away from the divisions below.
  if (length < SHORTEST) return null;
  const along = { x: dx / length, y: dy / length };
  // Short ways get a smaller head, so that some shaft remains: 5 metres give 1.75. At the usual
  // size the full 3.2 is reached from about 9.1 metres on.
  const head = Math.min(3.2 * scale, 0.35 * length);
  const base = { x: to.x - head * along.x, y: to.y - head * along.y };
  const half = 0.55 * head;
  // Steps sideways from the base, at right angles to the way. From (0, 0) to (10, 0) the head is
  // 3.2 long, its base lies at (6.8, 0) and the wings at (6.8, 1.76) and (6.8, -1.76).
  const wings = [half, -half].map((side) => ({ x: base.x - side * along.y, y: base.y + side * along.x }));
  return (
    <>
      <line
        x1={from.x}
        y1={from.y}
        x2={base.x}
        y2={base.y}
        stroke={fill}
        strokeWidth={(dashed ? 0.7 : 0.95) * scale}
        strokeDasharray={dashed ? `${1.4 * scale} ${0.9 * scale}` : undefined}
        strokeLinecap="round"
      />
      <polygon points={pointsOf([to, ...wings])} fill={fill} stroke={stroke} strokeWidth={0.35 * scale} />
      {isGoal ? (
        <polygon points={starAt(from, 3.2 * scale)} fill={fill} stroke="#000" strokeWidth={0.35 * scale} />
      ) : (
        <circle
          cx={from.x}
          cy={from.y}
          r={1.15 * scale}
          fill={fill}
          stroke={stroke}
          strokeWidth={0.45 * scale}
        />
      )}
    </>
  );
}

interface SvgMarkerProps {
  kind: MarkerKind;
  at: FieldPoint;
  fill: string;
  stroke: string;
}

/** An event on one spot of the pitch. */
export function SvgMarker({ kind, at: { x, y }, fill, stroke }: SvgMarkerProps) {
  // Spread into most shapes below. Where a shape needs another rim, its `strokeWidth` has to stand
  // after the spread, or this one would win.
  const shape = { fill, stroke, strokeWidth: 0.45 };
  switch (kind) {
    case 'pressure':
    case 'sweeper':
      return (
        <>
          {/* Its inside takes presses too. */}
          <circle
            cx={x}
            cy={y}
            r={3.4}
            fill="none"
            stroke={fill}
            strokeWidth={0.7}
            opacity={0.9}
            pointerEvents="all"
          />
          <circle cx={x} cy={y} r={1.5} fill={fill} stroke={stroke} strokeWidth={0.4} />
        </>
      );
    case 'tackle':
    case 'foul':
      return (
        <>
          <path
            d={`M${x - 2.4} ${y - 2.4}L${x + 2.4} ${y + 2.4}M${x + 2.4} ${y - 2.4}L${x - 2.4} ${y + 2.4}`}
            stroke={fill}
            strokeWidth={1.1}
          />
          <circle cx={x} cy={y} r={0.7} fill={fill} stroke={stroke} strokeWidth={0.55} />
        </>
      );
    // One square for both, set back by half its width so that the spot is its middle. A recovery
    // is turned by 45 degrees around that same spot.
    case 'block':
    case 'recovery':
      return (
        <rect
          x={x - 1.9}
          y={y - 1.9}
          width={3.8}
          height={3.8}
          rx={0.4}
          transform={kind === 'recovery' ? `rotate(45 ${x} ${y})` : undefined}
          {...shape}
        />
      );
    case 'aerial':
      return (
        <polygon
          points={pointsOf([
            { x, y: y - 2.8 },
            { x: x + 2.4, y: y + 1.8 },
            { x: x - 2.4, y: y + 1.8 },
          ])}
          {...shape}
        />
      );
    case 'save':
    case 'intercept':
    case 'claim':
      return (
        <polygon
          points={pointsOf([
            { x, y: y - 2.3 },
            { x: x + 2.3, y },
            { x, y: y + 2.3 },
            { x: x - 2.3, y },
          ])}
          {...shape}
          strokeWidth={0.5}
        />
      );
    // Ignores `fill`: the dark disc is fixed so that the white letter stays readable. The letter
    // is lowered by 1.1 because `y` sets its baseline and not its middle.
    case 'conceded':
      return (
        <>
          <circle cx={x} cy={y} r={2.6} fill="#7f1d1d" stroke={stroke} strokeWidth={0.5} />
          <text x={x} y={y + 1.1} textAnchor="middle" fontSize={3.2} fontWeight={800} fill="#ffffff">
            G
          </text>
        </>
      );
    default:
      return <circle cx={x} cy={y} r={2.1} {...shape} strokeWidth={0.5} />;
  }
}

interface MarkerLegendIconProps {
  kind: MarkerKind;
  color: string;
}

export function MarkerLegendIcon({ kind, color }: MarkerLegendIconProps) {
  // Asked before the arrows, so a goal gets its star whatever isArrowMarkerKind answers. With the
  // centre at 7.5 and a radius of 7 the star reaches from 0.5 to about 13.2 and fits the box of
  // 14.
  if (kind === 'goal') {
    return (
      <svg width={14} height={14} viewBox="0 0 14 14" fill={color} aria-hidden>
        <polygon points={starAt({ x: 7, y: 7.5 }, 7)} />
      </svg>
    );
  }
  if (isArrowMarkerKind(kind)) {
    // Has to agree with the kinds for which the caller of SvgArrow sets `dashed`.
    const isDashed = kind === 'dribble' || kind === 'carry';
    return (
      <svg width={28} height={12} viewBox="0 0 28 12" aria-hidden>
        <path d="M2 6H18" stroke={color} strokeWidth={2} strokeDasharray={isDashed ? '3 2' : undefined} />
        <path d="M26 6L18 2V10Z" fill={color} />
      </svg>
    );
  }
  return (
    <svg width={14} height={14} viewBox="0 0 14 14" fill={color} aria-hidden>
      <IconShape kind={kind} color={color} />
    </svg>
  );
}

/**
 * Filled shapes inherit their colour from the `fill` of the surrounding svg; only strokes have to
 * name it.
 */
function IconShape({ kind, color }: MarkerLegendIconProps) {
  switch (kind) {
    case 'pressure':
    case 'sweeper':
      return (
        <>
          <circle cx={7} cy={7} r={5} fill="none" stroke={color} strokeWidth={1.5} />
          <circle cx={7} cy={7} r={2} />
        </>
      );
    case 'tackle':
    case 'foul':
      return <path d="M3 3L11 11M11 3L3 11" stroke={color} strokeWidth={2} />;
    case 'aerial':
      return <path d="M7 2L12 12H2Z" />;
    case 'save':
    case 'intercept':
    case 'claim':
      return <path d="M7 1L13 7L7 13L1 7Z" />;
    case 'block':
    case 'recovery':
      return (
        <rect
          x={3}
          y={3}
          width={8}
          height={8}
          rx={1}
          transform={kind === 'recovery' ? 'rotate(45 7 7)' : undefined}
        />
      );
    default:
      return <circle cx={7} cy={7} r={4} />;
  }
}
