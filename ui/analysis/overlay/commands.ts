import type { DrawingElement } from '../../drawing/drawingElement';
import { clamp } from '../../drawing/geometry/plane';
import { translateElement } from '../../drawing/geometry/translateElement';
import { withCopiedLinks } from '../../drawing/tactical/links';
import { isInk } from '../tools/newElement';
import {
  type CanvasState,
  changeElements,
  type Elements,
  select,
  targetIds,
  withUndoStep,
} from './canvasState';

/** An element never goes without those that follow its track. */
export function deleteElements(state: CanvasState, ids: readonly string[]): CanvasState {
  const isDeleted = ({ id, boundTrackId }: DrawingElement) =>
    ids.includes(id) || (boundTrackId !== undefined && ids.includes(boundTrackId));
  const kept = state.elements.filter((element) => !isDeleted(element));
  if (kept.length === state.elements.length) return select(state, []);
  return { ...select(withUndoStep(state), []), elements: kept, writing: null, menu: null };
}

/** All that is selected, where this element is among it. */
export const deletedWith = ({ selectedIds }: CanvasState, id: string) =>
  selectedIds.includes(id) ? selectedIds : [id];

const COPY_OFFSET_PX = 28;

export function duplicateSelection(state: CanvasState, nowMs: number): CanvasState {
  const ids = targetIds(state);
  const sources = state.elements.filter(({ id }) => ids.includes(id));
  const copyIds = new Map(sources.map(({ id }, index) => [id, `el-${nowMs}-${index}`]));
  const copies = sources.map(({ boundTrackId: _, ...source }) =>
    withCopiedLinks(
      {
        ...translateElement(source, COPY_OFFSET_PX, COPY_OFFSET_PX),
        id: copyIds.get(source.id)!,
        createdAt: nowMs,
      },
      copyIds,
    ),
  );
  if (copies.length === 0) return state;
  return {
    ...select(
      withUndoStep(state),
      copies.map(({ id }) => id),
    ),
    elements: [...state.elements, ...copies],
  };
}

export const clearAll = (state: CanvasState): CanvasState => ({
  ...select(withUndoStep(state), []),
  elements: [],
  writing: null,
  menu: null,
});

const BARELY_VISIBLE = 0.12;

export function applyColor(state: CanvasState, color: string): CanvasState {
  const ids = targetIds(state);
  if (ids.length === 0) return state;
  return changeElements(withUndoStep(state), ids, (element) => {
    if (!isInk(color)) return { ...element, opacity: BARELY_VISIBLE };
    const { opacity = 1 } = element;
    return {
      ...element,
      color,
      // The style menu gives both one colour, and the border is what is seen.
      ...(element.borderColor === element.color && { borderColor: color }),
      opacity: opacity > 0 && opacity < 0.2 ? 1 : opacity,
    };
  });
}

const SIZES = {
  opacity: [0.1, 1],
  strokeWidth: [1, 24],
  ringScale: [0.5, 2.2],
  linkWidth: [1.5, 14],
} as const;

/** Sliders write at each step, so none of them can be taken back by itself. */
export function applySize(state: CanvasState, field: keyof typeof SIZES, value: number): CanvasState {
  const [least, most] = SIZES[field];
  return restyle(state, () => ({ [field]: clamp(value, least, most) }));
}

export function restyle(
  state: CanvasState,
  change: (element: DrawingElement) => Partial<DrawingElement>,
): CanvasState {
  const ids = targetIds(state);
  if (ids.length === 0) return state;
  return { ...changeElements(state, ids, (element) => ({ ...element, ...change(element) })), redo: [] };
}

/** The neighbour of the selected element in time, from the last on to the first. */
export function neighbourInTime(state: CanvasState, step: number): DrawingElement | undefined {
  const ordered = byStart(state.elements);
  if (ordered.length === 0) return undefined;
  const from = ordered.findIndex(({ id }) => id === targetIds(state)[0]);
  return ordered[(((from + step) % ordered.length) + ordered.length) % ordered.length];
}

const HERE_SECONDS = 0.05;

/** The next moment with drawings after, or before, this one: from the last on to the first. */
export function neighbourMoment(elements: Elements, time: number, step: number): DrawingElement | undefined {
  const ordered = byStart(elements);
  const startOf = ({ startTime = 0 }: DrawingElement) => startTime;
  return step > 0
    ? (ordered.find((element) => startOf(element) > time + HERE_SECONDS) ?? ordered[0])
    : (ordered.findLast((element) => startOf(element) < time - HERE_SECONDS) ?? ordered.at(-1));
}

/** Elements that start together keep their order. */
const byStart = (elements: Elements) => elements.toSorted((a, b) => (a.startTime ?? 0) - (b.startTime ?? 0));

export interface Transform {
  /** A factor. */
  size?: number;
  /** Degrees by which it leans to a side. */
  skew?: number;
  /** Degrees by which it is turned. */
  tilt?: number;
}

/** Acts on all drawings where none is selected. */
export function transform(state: CanvasState, { size, skew, tilt }: Transform): CanvasState {
  const ids = targetIds(state);
  const all = ids.length > 0 ? ids : state.elements.map(({ id }) => id);
  return changeElements(state, all, (element) => ({
    ...element,
    ...(size !== undefined && resized(element, size)),
    // An element calls its lean "tilt".
    ...(skew !== undefined && { tilt: skew }),
    ...(tilt !== undefined && { rotation: tilt }),
  }));
}

function resized({ x = 0, y = 0, width, height, radius }: DrawingElement, size: number) {
  if (!width || !height) return {};
  const wide = Math.abs(width) * size;
  const high = Math.abs(height) * size;
  return {
    x: x + width / 2 - wide / 2,
    y: y + height / 2 - high / 2,
    width: wide,
    height: high,
    ...(radius != null && { radius: (radius || 20) * size }),
  };
}
