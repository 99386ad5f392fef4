/*
 * Works out new places for a group of buttons without changing the buttons given. Both functions
 * turn them into boxes, take the outer limits of the group and answer with pairs of id and
 * coordinate. A pair holds only the axis that moves, so the other one must be kept when it is
 * merged. Places are snapped to the grid, so edges may land slightly off the exact line.
 */
import type { TagButtonConfig } from '../../model/tagPanel';
import { type Box, buttonSize } from './boardGeometry';
import { type Point, snap } from './freeBoardGestures';

export type Alignment = 'left' | 'hcenter' | 'right' | 'top' | 'vcenter' | 'bottom';
export type Distribution = 'horizontal' | 'vertical';

/** The new coordinate of a button. */
export type Moved = [buttonId: string, place: Partial<Point>];

export const FEWEST_TO_ALIGN = 2;
export const FEWEST_TO_DISTRIBUTE = 3;

/**
 * Takes the full size, not the smaller one that a round or square button is drawn with.
 */
const boxOf = (button: TagButtonConfig): Box & { id: string } => ({
  id: button.id,
  x: button.x,
  y: button.y,
  ...buttonSize(button),
});

/** Puts an edge or the middle of every button on that of them all. */
export function alignButtons(buttons: readonly TagButtonConfig[], to: Alignment): Moved[] {
  if (buttons.length < FEWEST_TO_ALIGN) return [];
  const boxes = buttons.map(boxOf);
  const left = Math.min(...boxes.map(({ x }) => x));
  const right = Math.max(...boxes.map(({ x, width }) => x + width));
  const top = Math.min(...boxes.map(({ y }) => y));
  const bottom = Math.max(...boxes.map(({ y, height }) => y + height));
  const placeOf: Record<Alignment, (box: Box) => Partial<Point>> = {
    left: () => ({ x: snap(left) }),
    // Left 16, right 480 and width 120 give 188, which snaps to 192.
    hcenter: ({ width }) => ({ x: snap((left + right - width) / 2) }),
    right: ({ width }) => ({ x: snap(right - width) }),
    top: () => ({ y: snap(top) }),
    vcenter: ({ height }) => ({ y: snap((top + bottom - height) / 2) }),
    bottom: ({ height }) => ({ y: snap(bottom - height) }),
  };
  return boxes.map((box) => [box.id, placeOf[to](box)]);
}

/** The outermost buttons stay, those between them get equal gaps. */
export function distributeButtons(buttons: readonly TagButtonConfig[], along: Distribution): Moved[] {
  if (buttons.length < FEWEST_TO_DISTRIBUTE) return [];
  const [place, length] = along === 'horizontal' ? (['x', 'width'] as const) : (['y', 'height'] as const);
  const boxes = buttons.map(boxOf).sort((a, b) => a[place] - b[place]);
  const first = boxes[0]!;
  const last = boxes.at(-1)!;
  const filled = boxes.reduce((sum, box) => sum + box[length], 0);
  // Negative when the buttons need more room than there is; they then overlap evenly. From 16 to
  // 480 with 280 pixels filled, three buttons leave 184, so 92 a gap.
  const gap = (last[place] + last[length] - first[place] - filled) / (boxes.length - 1);
  let next = first[place] + first[length] + gap;
  return boxes.slice(1, -1).map((box) => {
    // Only the answer is snapped; the running place stays exact, so rounding does not add up.
    const at = snap(next);
    next += box[length] + gap;
    return [box.id, { [place]: at }];
  });
}
