/** Positions in metres on the attacking half: across from the left side line, down from the goal line. */
const MOVE = [
  { x: 20, y: 57 },
  { x: 41, y: 49 },
  { x: 57, y: 34 },
  { x: 49, y: 20 },
  { x: 31, y: 13 },
] as const;
/**
 * On the goal line, right of the middle (34) and between the posts, which are drawn at 30.34 and
 * 37.66.
 */
const GOAL = { x: 35.6, y: 0 };
/**
 * Drawn as plain red dots without numbers, so their order means nothing. The position is the React
 * key: two dots on one spot would clash.
 */
const MARKERS = [
  { x: 12, y: 33 },
  { x: 26, y: 28 },
  { x: 38, y: 26 },
  { x: 61, y: 22 },
  { x: 34, y: 4 },
];

/**
 * Gives the `points` text of an SVG polyline: (31, 13) and (35.6, 0) become "31,13 35.6,0".
 */
const line = (points: readonly { x: number; y: number }[]) => points.map(({ x, y }) => `${x},${y}`).join(' ');

/** An attack as the application would draw it: the picture beside the sign-in form. */
export function AttackDrawing({ className }: { className?: string }) {
  // Later shapes cover earlier ones, so the ground comes first and the numbered circles last.
  // `slice` fills the box and crops what does not fit; the top edge at -7 leaves room for the
  // goal, which reaches up to -2.4. Stripes lie at 0, 11, 22 and so on, each 5.5 high, with a gap
  // of the same height. Index 4, the last point of `MOVE`, starts the shot and gets the bright
  // colour: another point means changing both places. The ids in `defs` hold for the whole page.
  return (
    <svg viewBox="-4 -7 76 76" preserveAspectRatio="xMidYMid slice" className={className} aria-hidden>
      <defs>
        <linearGradient id="attack-grass" x1="0" y1="0" x2="0" y2="1">
          <stop offset="0" stopColor="#1d3a2b" />
          <stop offset="1" stopColor="#0f1c16" />
        </linearGradient>
        <radialGradient id="attack-glow">
          <stop offset="0" stopColor="#aee51a" stopOpacity="0.32" />
          <stop offset="1" stopColor="#aee51a" stopOpacity="0" />
        </radialGradient>
        <marker
          id="attack-tip"
          viewBox="0 0 6 6"
          refX="5"
          refY="3"
          markerWidth="4.5"
          markerHeight="4.5"
          orient="auto"
        >
          <path d="M0 0 6 3 0 6Z" fill="#aee51a" />
        </marker>
      </defs>
      <rect x="-80" y="-80" width="240" height="240" fill="url(#attack-grass)" />
      {[0, 2, 4, 6, 8, 10].map((stripe) => (
        <rect key={stripe} x="-80" y={stripe * 5.5} width="240" height="5.5" fill="#ffffff" opacity="0.018" />
      ))}
      <g fill="none" stroke="#ffffff" strokeOpacity="0.26" strokeWidth="0.28">
        <path d="M0 80V0H68V80M0 52.5H68M13.84 0V16.5H54.16V0M24.84 0V5.5H43.16V0M30.34 0V-2.4H37.66V0" />
        <path d="M26.7 16.5A9.15 9.15 0 0 0 41.3 16.5" />
        <circle cx="34" cy="52.5" r="9.15" />
      </g>
      <circle cx="33" cy="14" r="17" fill="url(#attack-glow)" />
      {MARKERS.map(({ x, y }) => (
        <circle key={`${x}-${y}`} cx={x} cy={y} r="1.1" fill="#e06666" fillOpacity="0.75" />
      ))}
      <polyline
        points={line(MOVE)}
        fill="none"
        stroke="#ffffff"
        strokeOpacity="0.55"
        strokeWidth="0.35"
        strokeDasharray="1.3 1"
      />
      <polyline
        points={line([MOVE[4], GOAL])}
        stroke="#aee51a"
        strokeWidth="0.6"
        markerEnd="url(#attack-tip)"
      />
      {MOVE.map(({ x, y }, index) => (
        <g key={`${x}-${y}`}>
          <circle cx={x} cy={y} r="1.9" fill={index === 4 ? '#aee51a' : '#f3f7f4'} />
          <text x={x} y={y + 0.75} textAnchor="middle" fontSize="2.1" fontWeight="700" fill="#10211a">
            {index + 1}
          </text>
        </g>
      ))}
    </svg>
  );
}
