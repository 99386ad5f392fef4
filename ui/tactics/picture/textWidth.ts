const MOST_KEPT = 500;
const WIDTH_OF_LETTER = 0.57;

const kept = new Map<string, number>();
let ctx: CanvasRenderingContext2D | null | undefined;

/** In pixels. Playback asks for the same names sixty times a second. */
export function textWidth(text: string, font: string): number {
  const key = `${font}|${text}`;
  const known = kept.get(key);
  if (known !== undefined) return known;
  ctx ??= document.createElement('canvas').getContext('2d');
  if (!ctx)
    return text.length * (Number.parseFloat(font.match(/[\d.]+px/)?.[0] ?? '') || 12) * WIDTH_OF_LETTER;
  ctx.font = font;
  const { width } = ctx.measureText(text);
  if (kept.size >= MOST_KEPT) kept.clear();
  kept.set(key, width);
  return width;
}

/** With an ellipsis where it is too long. */
export function cutText(text: string, font: string, mostPixels: number): string {
  if (textWidth(text, font) <= mostPixels) return text;
  const letters = [...text];
  while (letters.length > 1 && textWidth(`${letters.join('').trimEnd()}…`, font) > mostPixels) letters.pop();
  return `${letters.join('').trimEnd()}…`;
}

/** Names and notes run in their own direction, whatever the interface's. */
export const directionOf = (text: string) =>
  /^[^\p{L}]*[\p{Script=Arabic}\p{Script=Hebrew}]/u.test(text) ? 'rtl' : 'ltr';
