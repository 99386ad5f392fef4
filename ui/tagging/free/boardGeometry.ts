import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';

export interface Size {
  width: number;
  height: number;
}

/** Pixels of the canvas. Boards from other versions may lack them. */
const DEFAULT_CANVAS: Size = { width: 600, height: 800 };
const DEFAULT_BUTTON: Size = { width: 110, height: 56 };
export const DEFAULT_FONT_SIZE = 12;

export const canvasSize = ({ canvasWidth, canvasHeight }: TagPanel): Size => ({
  width: canvasWidth || DEFAULT_CANVAS.width,
  height: canvasHeight || DEFAULT_CANVAS.height,
});

export const buttonSize = ({ width, height }: TagButtonConfig): Size => ({
  width: width || DEFAULT_BUTTON.width,
  height: height || DEFAULT_BUTTON.height,
});
