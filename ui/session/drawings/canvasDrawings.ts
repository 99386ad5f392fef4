import type { DrawingElement } from '../../drawing/drawingElement';

/** The drawings of this moment, for whoever sends a clip with them. */
export interface DrawingsSnapshot {
  elements: readonly DrawingElement[];
  canvasWidth: number;
  canvasHeight: number;
  ownerEventId?: string;
}

/** What the canvas on screen tells of its drawings. */
interface SharedDrawings {
  getSnapshot: () => DrawingsSnapshot;
  flush: () => Promise<void>;
}

const shared = () => window as { __zvpCanvasDrawings?: SharedDrawings | null };

/** Answers the function that takes them back. */
export function shareDrawings(own: SharedDrawings): () => void {
  shared().__zvpCanvasDrawings = own;
  return () => {
    if (shared().__zvpCanvasDrawings === own) shared().__zvpCanvasDrawings = null;
  };
}

/** Before drawings are read from where they are stored: the last stroke may still be on its way there. */
export async function flushDrawings() {
  await shared()
    .__zvpCanvasDrawings?.flush()
    .catch((error) => console.warn('drawing save failed', error));
}
