/** Points around a centre at equal angles: the first straight above it, the others clockwise. */
export const hbRadialPoints = (cx: number, cy: number, count: number, radius: number) =>
  Array.from({ length: Math.max(0, count) }, (_, index) => {
    const angle = (index / count) * 2 * Math.PI - Math.PI / 2;
    return { x: cx + Math.cos(angle) * radius, y: cy + Math.sin(angle) * radius };
  });
