import { clamp } from '../../core/clamp';
import type { TagButtonConfig } from '../../model/tagPanel';
import { type Box, buttonSize, type Size } from './boardGeometry';
import { SMALLEST_BUTTON } from './scaleBoard';

/** All lengths are pixels of the canvas, whatever size it has on the screen. */
export interface Point {
  x: number;
  y: number;
}

export const FREE_BOARD_SNAP = 8;
/** A hand that only presses may tremble. */
const MOVE_THRESHOLD = 4;
/** So much of a button stays on the canvas, wherever it is dragged. */
const KEPT_INSIDE: Size = { width: 60, height: 30 };
const CANVAS = { min: { width: 200, height: 120 }, max: { width: 2400, height: 2400 } };

export const snap = (value: number): number => Math.round(value / FREE_BOARD_SNAP) * FREE_BOARD_SNAP;

export const hasMoved = ({ x, y }: Point): boolean => Math.max(Math.abs(x), Math.abs(y)) >= MOVE_THRESHOLD;

const settled = ({ x, y }: Point, canvas: Size): Point => ({
  x: snap(clamp(x, 0, canvas.width - KEPT_INSIDE.width)),
  y: snap(clamp(y, 0, canvas.height - KEPT_INSIDE.height)),
});

type Placed = Pick<TagButtonConfig, 'id' | 'x' | 'y'>;

/** The first button follows the pointer, the others keep their distance to it. */
export function draggedPlaces([lead, ...others]: readonly Placed[], moved: Point, canvas: Size): Placed[] {
  if (!lead) return [];
  const leadPlace = settled({ x: lead.x + moved.x, y: lead.y + moved.y }, canvas);
  const shift = { x: leadPlace.x - lead.x, y: leadPlace.y - lead.y };
  return [
    { id: lead.id, ...leadPlace },
    ...others.map(({ id, x, y }) => ({ id, ...settled({ x: x + shift.x, y: y + shift.y }, canvas) })),
  ];
}

export const resizedButton = (start: Size, moved: Point): Size => ({
  width: Math.max(SMALLEST_BUTTON.width, snap(start.width + moved.x)),
  height: Math.max(SMALLEST_BUTTON.height, snap(start.height + moved.y)),
});

/** "x" and "y" are the bars on the right and the lower edge, "xy" is the corner. */
export type ResizeAxis = 'x' | 'y' | 'xy';

export const resizedCanvas = (start: Size, moved: Point, axis: ResizeAxis): Size => ({
  width: axis === 'y' ? start.width : clamp(snap(start.width + moved.x), CANVAS.min.width, CANVAS.max.width),
  height:
    axis === 'x' ? start.height : clamp(snap(start.height + moved.y), CANVAS.min.height, CANVAS.max.height),
});

export const boxBetween = (a: Point, b: Point): Box => ({
  x: Math.min(a.x, b.x),
  y: Math.min(a.y, b.y),
  width: Math.abs(a.x - b.x),
  height: Math.abs(a.y - b.y),
});

/** What a selection rectangle touches. One that is hardly drawn was a click. */
export function buttonsInBox(buttons: readonly TagButtonConfig[], box: Box): string[] {
  if (box.width <= MOVE_THRESHOLD || box.height <= MOVE_THRESHOLD) return [];
  return buttons
    .filter((button) => {
      const { width, height } = buttonSize(button);
      return (
        button.x <= box.x + box.width &&
        button.x + width >= box.x &&
        button.y <= box.y + box.height &&
        button.y + height >= box.y
      );
    })
    .map(({ id }) => id);
}

export type Selection = ReadonlySet<string>;

/** A press selects before it is known whether it becomes a drag: what is dragged is always selected. */
export function selectionAtPress(selection: Selection, id: string, isAdding: boolean): Selection {
  if (selection.has(id)) return selection;
  return new Set(isAdding ? [...selection, id] : [id]);
}

/** `before` is the selection that the press found. */
export function selectionAfterClick(before: Selection, id: string, isAdding: boolean): Selection {
  if (!isAdding) return new Set([id]);
  return before.has(id) ? new Set([...before].filter((known) => known !== id)) : new Set([...before, id]);
}
