import { isDesktop } from '../../core/page/desktop';
import { readJson, removeStored, writeStored } from '../../core/page/storage';
import type { DrawingElement } from '../../drawing/drawingElement';
import { readElements } from '../../drawing/readElements';

/** The saved drawing of one event. */
export interface EventDrawing {
  elements: DrawingElement[];
  canvasWidth: number;
  canvasHeight: number;
}

/** The copy on this device. Project files read and write it too. */
export interface DrawingCopy extends EventDrawing {
  /** Set while the table does not hold this drawing: the copy is then the newer of the two. */
  unsent?: { matchId: string; videoId: string | null };
  /** The table has held it: where it lacks it now, the drawing was deleted elsewhere. */
  wasSent?: true;
}

const keyOf = (eventId: string) => `zv_drawings_${eventId}`;

export function readDrawingCopy(eventId: string): DrawingCopy | null {
  const copy = readJson(keyOf(eventId)) as DrawingCopy | null;
  return copy && Array.isArray(copy.elements) ? { ...copy, elements: readElements(copy.elements) } : null;
}

/** False when the storage is full. Copies of other events never make room: they may be the only ones. */
export const writeDrawingCopy = (eventId: string, copy: DrawingCopy) =>
  writeStored(keyOf(eventId), JSON.stringify(copy));

export const removeDrawingCopy = (eventId: string) => removeStored(keyOf(eventId));

/**
 * A drawing that the table holds. In the shell that is on this computer too, and browser storage is left to what has no other
 * place: a link that follows eleven players for two minutes takes a tenth of it.
 */
export function keepSentCopy(eventId: string, drawing: EventDrawing) {
  // A copy that can't be renewed would come back as the newer one.
  if (isDesktop() || !writeDrawingCopy(eventId, { ...drawing, wasSent: true })) removeDrawingCopy(eventId);
}

export interface DrawingRow {
  elements: unknown;
  canvas_width: unknown;
  canvas_height: unknown;
}

interface DrawingPlace {
  eventId: string;
  matchId: string | undefined;
  userId: string | null;
  videoId: string | null | undefined;
}

export const drawingToRow = (drawing: EventDrawing, { eventId, matchId, userId, videoId }: DrawingPlace) => ({
  event_id: eventId,
  match_id: matchId,
  user_id: userId,
  elements: drawing.elements,
  canvas_width: drawing.canvasWidth,
  canvas_height: drawing.canvasHeight,
  video_id: videoId ?? null,
});

export const drawingFromRow = ({ elements, canvas_width, canvas_height }: DrawingRow): EventDrawing => ({
  elements: listOf(elements),
  canvasWidth: Number(canvas_width) || 1920,
  canvasHeight: Number(canvas_height) || 1080,
});

function listOf(value: unknown): DrawingElement[] {
  if (Array.isArray(value)) return readElements(value);
  try {
    const parsed = typeof value === 'string' ? JSON.parse(value) : null;
    return Array.isArray(parsed) ? readElements(parsed) : [];
  } catch {
    return [];
  }
}
