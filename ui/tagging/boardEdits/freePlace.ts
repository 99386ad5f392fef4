import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { type Box, buttonSize, canvasSize, type Size } from '../free/boardGeometry';
import { placedButtons } from '../free/freeBoard';
import { FREE_BOARD_SNAP, type Point } from '../free/freeBoardGestures';

const MARGIN = 8;

/** Buttons closer than this look like one. */
const GAP = 6;

const areTooClose = (a: Box, b: Box) =>
  a.x < b.x + b.width + GAP &&
  b.x < a.x + a.width + GAP &&
  a.y < b.y + b.height + GAP &&
  b.y < a.y + a.height + GAP;

function freePlace(taken: readonly Box[], canvas: Size, size: Size, wanted: Point): Point | undefined {
  const isFree = ({ x, y }: Point) =>
    x >= 0 &&
    y >= 0 &&
    x + size.width <= canvas.width &&
    y + size.height <= canvas.height &&
    !taken.some((box) => areTooClose(box, { x, y, ...size }));
  if (isFree(wanted)) return wanted;
  for (let y = MARGIN; y + size.height <= canvas.height; y += FREE_BOARD_SNAP) {
    for (let x = MARGIN; x + size.width <= canvas.width; x += FREE_BOARD_SNAP) {
      if (isFree({ x, y })) return { x, y };
    }
  }
  return undefined;
}

/**
 * Adds a button where it can be seen and touches no other: at its own place when that is free, else at the first that
 * is. A full canvas grows downwards.
 */
export function addButton(board: TagPanel, button: TagButtonConfig): TagPanel {
  const canvas = canvasSize(board);
  const taken = placedButtons(board).map((known) => ({ x: known.x, y: known.y, ...buttonSize(known) }));
  const size = buttonSize(button);
  const place = freePlace(taken, canvas, size, button);
  if (place) return { ...board, buttons: [...board.buttons, { ...button, ...place }] };
  const y = Math.max(0, ...taken.map((box) => box.y + box.height)) + MARGIN;
  return {
    ...board,
    canvasWidth: Math.max(canvas.width, size.width + 2 * MARGIN),
    canvasHeight: Math.max(canvas.height, y + size.height + MARGIN),
    buttons: [...board.buttons, { ...button, x: MARGIN, y }],
  };
}
