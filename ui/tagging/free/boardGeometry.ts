/*
 * Answers how large the canvas and its buttons are and which area they take, with defaults for
 * boards that lack sizes. A button has two measures: its stored size, and the box it is drawn in,
 * which its shape can make smaller. Both start from the stored x and y.
 */
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { buttonShapeStyle } from '../buttons/buttonStyle';

export interface Size {
  width: number;
  height: number;
}

export interface Box extends Size {
  x: number;
  y: number;
}

/** Pixels of the canvas. Boards from other versions may lack them. */
const DEFAULT_CANVAS: Size = { width: 600, height: 800 };
const DEFAULT_BUTTON: Size = { width: 110, height: 56 };
export const DEFAULT_FONT_SIZE = 12;

export const canvasSize = ({ canvasWidth, canvasHeight }: TagPanel): Size => ({
  width: canvasWidth || DEFAULT_CANVAS.width,
  height: canvasHeight || DEFAULT_CANVAS.height,
});

/**
 * A stored 0 counts as lacking too: a button of width 0 gets 110.
 */
export const buttonSize = ({ width, height }: TagButtonConfig): Size => ({
  width: width || DEFAULT_BUTTON.width,
  height: height || DEFAULT_BUTTON.height,
});

/** Where a button is drawn: round and square ones take less than their size. */
export function buttonBox(button: TagButtonConfig): Box {
  const size = buttonSize(button);
  const { width = size.width, height = size.height } = buttonShapeStyle(
    button.shape,
    size.width,
    size.height,
  );
  return { x: button.x, y: button.y, width: Number(width), height: Number(height) };
}

/**
 * Needs at least one button: for an empty list Math.min gives Infinity, and the box has no finite
 * place.
 */
export function boxAround(buttons: readonly TagButtonConfig[]): Box {
  const boxes = buttons.map(buttonBox);
  const x = Math.min(...boxes.map((box) => box.x));
  const y = Math.min(...boxes.map((box) => box.y));
  return {
    x,
    y,
    width: Math.max(...boxes.map((box) => box.x + box.width)) - x,
    height: Math.max(...boxes.map((box) => box.y + box.height)) - y,
  };
}
