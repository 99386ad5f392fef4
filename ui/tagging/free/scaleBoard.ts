/*
 * Resizes the buttons of a board: along with its canvas, around their own centres, or stretched to
 * fill the canvas. The functions read sizes with the shared defaults, round to whole pixels and
 * return a board instead of changing the given one. A smallest size keeps buttons from vanishing,
 * and font sizes move in steps of a half. A caller that resizes the canvas in many steps must pass
 * the starting board as the base each time.
 */
import { clamp } from '../../core/clamp';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { buttonSize, canvasSize, DEFAULT_FONT_SIZE, type Size } from './boardGeometry';

export const SMALLEST_BUTTON: Size = { width: 24, height: 16 };
/**
 * The lower bound holds for each way of resizing here, the upper one only for scaling and fitting.
 */
const FONT = { min: 7, max: 40 };

const toHalf = (value: number) => Math.round(value * 2) / 2;
const fontSizeOf = ({ fontSize }: TagButtonConfig) => fontSize || DEFAULT_FONT_SIZE;

/**
 * The board on a canvas of another size, its buttons growing and shrinking with it. While the size is dragged,
 * `base` is the board of the start, so that going back restores it.
 */
export function resizeBoardCanvas(board: TagPanel, canvas: Size, base: TagPanel = board): TagPanel {
  const from = canvasSize(base);
  // Measured from the base, not from the board as it is now, so the rounding of earlier steps is
  // not carried on. From 600 to 1200 the factor is 2.
  const across = canvas.width / from.width;
  const down = canvas.height / from.height;

  const scaled = (button: TagButtonConfig): TagButtonConfig => {
    const start = base.buttons.find(({ id }) => id === button.id);
    // A button that the base lacks has no starting size to scale from, so it stays as it is.
    if (!start) return button;
    const size = buttonSize(start);
    const width = Math.max(SMALLEST_BUTTON.width, Math.round(size.width * across));
    const height = Math.max(SMALLEST_BUTTON.height, Math.round(size.height * down));
    return {
      ...button,
      width,
      height,
      fontSize: Math.max(FONT.min, toHalf(fontSizeOf(start) * Math.min(across, down))),
      x: clamp(Math.round((start.x || 0) * across), 0, Math.max(0, canvas.width - width)),
      y: clamp(Math.round((start.y || 0) * down), 0, Math.max(0, canvas.height - height)),
    };
  };
  return {
    ...board,
    canvasWidth: canvas.width,
    canvasHeight: canvas.height,
    buttons: board.buttons.map(scaled),
  };
}

/** Grows or shrinks buttons around their centres: the given ones, or all that stand on the canvas. */
export function scaleButtons(board: TagPanel, factor: number, buttonIds?: ReadonlySet<string>): TagPanel {
  const canvas = canvasSize(board);

  const scaled = (button: TagButtonConfig): TagButtonConfig => {
    const { x = 0, y = 0 }: Partial<TagButtonConfig> = button;
    const size = buttonSize(button);
    // The canvas caps the size first, so that a place from 0 on can still hold the whole button.
    const width = clamp(Math.round(size.width * factor), SMALLEST_BUTTON.width, canvas.width);
    const height = clamp(Math.round(size.height * factor), SMALLEST_BUTTON.height, canvas.height);
    return {
      ...button,
      width,
      height,
      x: clamp(Math.round(x + (size.width - width) / 2), 0, canvas.width - width),
      y: clamp(Math.round(y + (size.height - height) / 2), 0, canvas.height - height),
      fontSize: clamp(toHalf(fontSizeOf(button) * factor), FONT.min, FONT.max),
    };
  };
  // Without ids, no button is left out for its id. A descriptor without x stays out even when its
  // id is given, as scaling would give it a place.
  const isMeant = ({ id, type, x }: TagButtonConfig) =>
    (buttonIds?.has(id) ?? true) && (type !== 'descriptor' || x !== undefined);
  return { ...board, buttons: board.buttons.map((button) => (isMeant(button) ? scaled(button) : button)) };
}

const MARGIN = 12;

/** Stretches the buttons from the box around them to the whole canvas. */
export function fitButtonsToBoard(board: TagPanel): TagPanel {
  const canvas = canvasSize(board);
  // Descriptors are not drawn, whatever place they have.
  const isPlaced = ({ type }: TagButtonConfig) => type !== 'descriptor';
  const boxes = board.buttons
    .filter(isPlaced)
    .map((button) => ({ x: button.x ?? 0, y: button.y ?? 0, ...buttonSize(button) }));
  // With no boxes the limits below would be infinite.
  if (boxes.length === 0) return board;
  const left = Math.min(...boxes.map(({ x }) => x));
  const top = Math.min(...boxes.map(({ y }) => y));
  const right = Math.max(...boxes.map(({ x, width }) => x + width));
  const bottom = Math.max(...boxes.map(({ y, height }) => y + height));
  // Buttons reaching from x 100 to 590 on a canvas of 600 get 576 / 490, about 1.18: the leftmost
  // then starts at 12 and the rightmost ends at 588. The 1 keeps the divisor above zero.
  const across = (canvas.width - 2 * MARGIN) / Math.max(1, right - left);
  const down = (canvas.height - 2 * MARGIN) / Math.max(1, bottom - top);

  // Width and height follow separate factors, so proportions may change; the letters take the
  // smaller factor.
  const stretched = (button: TagButtonConfig): TagButtonConfig => {
    const size = buttonSize(button);
    return {
      ...button,
      x: Math.round(MARGIN + ((button.x ?? 0) - left) * across),
      y: Math.round(MARGIN + ((button.y ?? 0) - top) * down),
      width: Math.max(SMALLEST_BUTTON.width, Math.round(size.width * across)),
      height: Math.max(SMALLEST_BUTTON.height, Math.round(size.height * down)),
      fontSize: clamp(toHalf(fontSizeOf(button) * Math.min(across, down)), FONT.min, FONT.max),
    };
  };
  return {
    ...board,
    buttons: board.buttons.map((button) => (isPlaced(button) ? stretched(button) : button)),
  };
}
