import type { DrawingElement } from '../../drawing/drawingElement';
import type { ClipWindow } from '../../model/clipWindow';

const TOLERANCE_SECONDS = 1 / 25;
const DEFAULT_LENGTH_SECONDS = 5;

export function drawingWindow({ startTime, endTime }: DrawingElement): ClipWindow {
  const start = Number.isFinite(startTime) ? startTime! : 0;
  const end = Number.isFinite(endTime) && endTime! > start ? endTime! : start + DEFAULT_LENGTH_SECONDS;
  return { start, end };
}

/**
 * In a presentation playback halts once at each drawing, so that it can be explained. Gives the drawing to halt
 * at, and where. `shown` holds the drawings halted at; those whose time is over leave it.
 */
export function presentationStop(
  drawings: readonly DrawingElement[],
  shown: Set<string>,
  time: number,
  previousTime: number | null,
): { id: string; time: number } | null {
  const windows = new Map(drawings.map((drawing) => [drawing.id, drawingWindow(drawing)]));
  const isNear = ({ start, end }: ClipWindow) =>
    time >= start - TOLERANCE_SECONDS && time <= end + TOLERANCE_SECONDS;
  for (const id of shown) {
    const window = windows.get(id);
    if (!window || !isNear(window)) shown.delete(id);
  }

  let found: { id: string; start: number } | null = null;
  for (const [id, window] of windows) {
    const { start } = window;
    const isCrossed =
      previousTime !== null && previousTime < start - TOLERANCE_SECONDS && time >= start - TOLERANCE_SECONDS;
    if (!shown.has(id) && (isNear(window) || isCrossed) && (!found || start < found.start)) {
      found = { id, start };
    }
  }
  if (!found) return null;
  const hasPassedStart = previousTime !== null && previousTime < found.start && time >= found.start;
  return { id: found.id, time: hasPassedStart ? found.start : time };
}
