/** The cross-hair that keys move over a drawing, with the key that takes its place. */
export function Aim({ x, y, size }: { x: number; y: number; size: number }) {
  const [width, height] = [3.1 * size, 1.3 * size];
  // The label stands above the cross, or below it near the upper edge. With size 10 and y 50 it
  // spans 24 to 37, just over the arm that ends at 40; with y 20 it starts at 33, under the arm
  // that ends at 30.
  const top = y > 3 * size ? y - 1.3 * size - height : y + 1.3 * size;
  return (
    <g className="pointer-events-none">
      <path
        d={`M${x - size} ${y}h${2 * size}M${x} ${y - size}v${2 * size}`}
        stroke="#fff"
        strokeWidth={size / 6}
      />
      <rect
        x={x - width / 2}
        y={top}
        width={width}
        height={height}
        rx={size / 4}
        fill="#0f172a"
        fillOpacity={0.85}
        stroke="#fff"
        strokeOpacity={0.6}
        strokeWidth={size / 12}
      />
      <text
        x={x}
        y={top + 0.94 * size}
        fontSize={0.85 * size}
        fill="#fff"
        textAnchor="middle"
        direction="ltr"
      >
        Space
      </text>
    </g>
  );
}
