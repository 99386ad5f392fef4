export interface Rgb {
  r: number;
  g: number;
  b: number;
}

export const WHITE: Rgb = { r: 255, g: 255, b: 255 };

/** Colours to choose for a drawing that is there already. */
export const DRAWING_COLOR_PALETTE: readonly string[] = [
  '#ef4444',
  '#f97316',
  '#eab308',
  '#22c55e',
  '#14b8a6',
  '#3b82f6',
  '#6366f1',
  '#a855f7',
  '#ec4899',
  '#ffffff',
  '#94a3b8',
  '#000000',
];

const HEX_COLOR = /^\s*#?([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})\s*$/i;

/** Reads "#3B82F6"; any other text, such as the name of a colour, gives the fallback. */
export function hexToRgb(text: string | undefined): Rgb | null;
export function hexToRgb(text: string | undefined, fallback: Rgb): Rgb;
export function hexToRgb(text: string | undefined, fallback: Rgb | null = null): Rgb | null {
  const parts = HEX_COLOR.exec(text ?? '');
  if (!parts) return fallback;
  const [r, g, b] = parts.slice(1).map((part) => Number.parseInt(part, 16)) as [number, number, number];
  return { r, g, b };
}

export const rgba = ({ r, g, b }: Rgb, alpha: number) =>
  `rgba(${r}, ${g}, ${b}, ${Math.min(1, Math.max(0, alpha))})`;

/** "#3B82F6" in this strength. Other texts, such as names of colours, stay as they are. */
export function hexToRgba(color: string, alpha: number): string {
  const rgb = hexToRgb(color);
  return rgb ? rgba(rgb, alpha) : color;
}
