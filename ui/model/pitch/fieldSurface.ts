/** How a playing field is painted; the same for the pitch and the court. */
export interface FieldOptions {
  /** Surface style, "soft" by default; "none" paints the markings alone, to lay them over a heat map. */
  grass?: string;
  lineColor?: string;
  /** Goals show unless this is false. */
  showGoals?: boolean;
  /** Pixels; derived from the scale by default. */
  lineWidth?: number;
}

export interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Equal horizontal bands, each half a pixel taller than its share so that no seam shows between them. */
export function fillBands(
  ctx: CanvasRenderingContext2D,
  { x, y, w, h }: Rect,
  count: number,
  even: string,
  odd: string,
) {
  const bandHeight = h / count;
  for (let band = 0; band < count; band += 1) {
    ctx.fillStyle = band % 2 === 0 ? even : odd;
    ctx.fillRect(x, y + band * bandHeight, w, bandHeight + 0.5);
  }
}
