import type { ClipWindow } from '../../../model/clipWindow';
import type { TimelineView } from './timelineView';

export type DrawingDragMode = 'move' | 'start' | 'end';

/** Drawings begin and end on this grid, and never last shorter. */
const GRID_PER_SECOND = 25;
const SHORTEST_SECONDS = 1 / GRID_PER_SECOND;

const onGrid = (seconds: number) => Math.round(seconds * GRID_PER_SECOND) / GRID_PER_SECOND;

function draggedWindow(mode: DrawingDragMode, { start, end }: ClipWindow, delta: number, view: TimelineView) {
  if (mode === 'end') {
    return { start, end: Math.max(start + SHORTEST_SECONDS, Math.min(view.end, end + delta)) };
  }
  if (mode === 'start') {
    return { start: Math.max(view.start, Math.min(end - SHORTEST_SECONDS, start + delta)), end };
  }
  const length = end - start;
  const moved = Math.max(view.start, Math.min(view.end - length, start + delta));
  return { start: moved, end: moved + length };
}

/** When the drawing shows after its bar, or one end of it, was dragged by `delta` seconds. */
export function retimedDrawing(
  mode: DrawingDragMode,
  window: ClipWindow,
  delta: number,
  view: TimelineView,
): ClipWindow {
  const { start, end } = draggedWindow(mode, window, delta, view);
  return { start: onGrid(start), end: onGrid(end) };
}
