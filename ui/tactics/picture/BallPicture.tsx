/*
 * Draws the ball of a sport as SVG shapes without an svg element of their own, so the caller must
 * supply one. A dark ellipse, 3 units lower than the ball, is painted first and shows as a shadow
 * below it.
 */
import type { Sport } from '../../core/data/records';

/**
 * Dark patches at the rim. Their outer arcs have radius 29.5, just inside the ball's 30. The paths
 * also serve as React keys, so no two may be equal.
 */
const panels = [
  'M28.3 9.8L22.4 4.1A29.5 29.5 0 0 1 41.6 4.1L35.7 9.8Z',
  'M52.6 23.0L56.7 15.9A29.5 29.5 0 0 1 61.4 34.6L54.4 30.2Z',
  'M9.6 30.2L2.6 34.6A29.5 29.5 0 0 1 7.3 15.9L11.4 23.0Z',
  'M36.3 54.1L43.1 59.4A29.5 29.5 0 0 1 20.9 59.4L27.7 54.1Z',
];

const Football = () => (
  <>
    <circle cx={32} cy={32} r={30} fill="#f8fafc" stroke="#0f172a" strokeWidth={2} />
    <path d="M32.0 20.5L42.9 28.4L38.8 41.3L25.2 41.3L21.1 28.4Z" fill="#0f172a" />
    {panels.map((panel, index) => (
      <path key={panel} d={panel} fill="#0f172a" opacity={index ? 0.9 : 0.92} />
    ))}
    <path
      d="M32.0 20.5L32.0 9.5M42.9 28.4L53.6 25.8M21.1 28.4L10.4 25.8M38.8 41.3L36.3 54.1M25.2 41.3L27.7 54.1M38.8 41.3L53.9 51.7M25.2 41.3L10.1 51.7"
      fill="none"
      stroke="#0f172a"
      strokeWidth={1.4}
    />
    <circle cx={32} cy={32} r={30} fill="none" stroke="#94a3b8" strokeOpacity={0.35} />
  </>
);

/**
 * The fill finds the gradient by its id, so both must change together. Seams are painted after the
 * fill and the pale ring last, over the edge.
 */
const Handball = () => (
  <>
    <radialGradient id="hb-ball-grad" cx="35%" cy="30%" r="70%">
      <stop offset="0%" stopColor="#ffb347" />
      <stop offset="55%" stopColor="#f97316" />
      <stop offset="100%" stopColor="#c2410c" />
    </radialGradient>
    <circle cx={32} cy={32} r={30} fill="url(#hb-ball-grad)" stroke="#7c2d12" strokeWidth={2} />
    <g fill="none" stroke="#431407" strokeLinecap="round">
      <path d="M4 24Q32 38 60 24M6 44Q32 30 58 44" strokeWidth={2.2} />
      <path d="M22 4Q36 32 22 60M42 4Q28 32 42 60" strokeWidth={2} />
    </g>
    <circle cx={32} cy={32} r={30} fill="none" stroke="#fdba74" strokeOpacity={0.35} />
  </>
);

/** In a box of 64 x 64. */
export const BallPicture = ({ sport }: { sport: Sport }) => (
  <>
    <ellipse cx={32} cy={35} rx={31} ry={30} fill="#000" fillOpacity={0.3} />
    {sport === 'handball' ? <Handball /> : <Football />}
  </>
);
