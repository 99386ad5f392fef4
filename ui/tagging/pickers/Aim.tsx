/** The cross-hair that keys move over a drawing, with the key that takes its place. */
export const Aim = ({ x, y, size }: { x: number; y: number; size: number }) => (
  <g className="pointer-events-none">
    <path
      d={`M${x - size} ${y}h${2 * size}M${x} ${y - size}v${2 * size}`}
      stroke="#fff"
      strokeWidth={size / 6}
    />
    <text
      x={x}
      y={y > 3 * size ? y - 1.3 * size : y + 2 * size}
      fontSize={0.9 * size}
      fill="#fff"
      textAnchor="middle"
      direction="ltr"
    >
      Space
    </text>
  </g>
);
