import type { DrawingElement } from '../../../drawing/drawingElement';
import { textFontSpec, wrapTextLines } from '../../../drawing/render/text';
import { type CanvasState, changeElements, targetIds } from '../canvasState';

const LEAST_WIDTH = 180;
const LEAST_HEIGHT = 52;
/** Longer texts go on in the next line. */
const MOST_WIDTH = 520;

/** After a change of what is selected: all that is written shows. */
export function withFittedTexts(state: CanvasState): CanvasState {
  const ctx = new OffscreenCanvas(1, 1).getContext('2d')!;
  const isNew = state.writing?.before === null;
  return changeElements(state, targetIds(state), (element) =>
    element.tool === 'text' ? fitTextBox(element, ctx, isNew) : element,
  );
}

/** The box of a text around its centre line, so large that all of it shows. An older box only grows: its user has placed it. */
function fitTextBox(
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
  const widthOf = (parts: string[]) =>
    Math.ceil(Math.max(...parts.map((part) => ctx.measureText(part).width)) + 2 * margins.x + 2);
  const longest = Math.min(MOST_WIDTH, widthOf(text.split('\n')));
  const nextWidth = Math.max(isNew ? Math.max(LEAST_WIDTH, longest) : wide, widthOf(text.split(/\s+/)));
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
