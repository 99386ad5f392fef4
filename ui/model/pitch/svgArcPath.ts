/** A circle's arc from angle `a0` to `a1` in radians, y downwards: a growing angle runs clockwise. */
export function svgArcPath(cx: number, cy: number, r: number, a0: number, a1: number): string {
  const at = (angle: number) => `${cx + r * Math.cos(angle)} ${cy + r * Math.sin(angle)}`;
  const largeArc = Math.abs(a1 - a0) > Math.PI ? 1 : 0;
  return `M ${at(a0)} A ${r} ${r} 0 ${largeArc} ${a1 > a0 ? 1 : 0} ${at(a1)}`;
}
