import type { DrawingElement } from '../../drawing/drawingElement';
import { textFontSpec, wrapTextLines } from '../../drawing/render/text';

const LEAST_WIDTH = 180;
const LEAST_HEIGHT = 52;
/** Longer texts go on in the next line. */
const MOST_WIDTH = 520;

/** The box of a text around its centre line, so large that all of it shows. An older box only grows: its user has placed it. */
export function fitTextBox(
  element: DrawingElement,
  ctx: Pick<OffscreenCanvasRenderingContext2D, 'font' | 'measureText'>,
  isNew: boolean,
): DrawingElement {
  const { x = 0, width, height, text = '' } = element;
  if (width == null || height == null) return element;
  const { css, size } = textFontSpec(element);
  ctx.font = css;
  const margins = { x: Math.max(10, 0.35 * size), y: Math.max(8, 0.28 * size) };
  const wide = Math.abs(width);
  const longest = Math.max(...text.split('\n').map((line) => ctx.measureText(line).width));
  const wanted = Math.max(LEAST_WIDTH, Math.min(MOST_WIDTH, Math.ceil(longest + 2 * margins.x + 2)));
  const nextWidth = isNew ? wanted : wide;
  const lines = wrapTextLines(ctx, text, nextWidth - 2 * margins.x).length;
  const needed = Math.max(LEAST_HEIGHT, Math.ceil(lines * 1.22 * size + 2 * margins.y));
  const nextHeight = isNew ? needed : Math.max(Math.abs(height), needed);
  return {
    ...element,
    x: x + width / 2 - nextWidth / 2,
    width: nextWidth,
    y: height < 0 ? (element.y ?? 0) + height : element.y,
    height: nextHeight,
  };
}
