/** The cross-hair that keys move over a drawing. */
export const Aim = ({ x, y, size }: { x: number; y: number; size: number }) => (
  <path
    d={`M${x - size} ${y}h${2 * size}M${x} ${y - size}v${2 * size}`}
    stroke="#fff"
    strokeWidth={size / 6}
    className="pointer-events-none"
  />
);
