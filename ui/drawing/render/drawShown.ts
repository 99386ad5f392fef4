import type { VideoPicture } from '../canvasToVideo';
import type { DrawingElement } from '../drawingElement';
import { partsInSight } from '../follow/partsInSight';
import { placeElements } from '../follow/placeElements';
import { factsOf } from '../kinds';
import type { PitchCalibration } from '../pitch/pitchCalibration';
import { drawElement } from './drawElement';
import type { Canvas2d, DrawElementOptions } from './stage';

/** What shows of the drawings at one moment. */
export interface ShownDrawings {
  /** `reveal` from 0 to 1 is how far each one has sketched itself in. */
  shown: readonly { id: string; reveal: number }[];
  /** Second of the video. */
  time: number;
  nowMs: number;
  /** Players who were lost a moment ago show, to be dragged to where they are. */
  canCorrect?: boolean;
  writing?: { id: string; text: string } | null;
  calibration: PitchCalibration | null;
  /** Only where a lens needs it, or players who stand in front of a mark. */
  picture: VideoPicture | null;
}

/** The players stand on it. */
export const liesOnGrass = ({ tool }: DrawingElement) => factsOf(tool).liesOnGrass === true;

const failed = new Set<string>();

/**
 * Draws them where their players are at that second, on a canvas that lies on the whole picture; the screen and exported
 * clips look alike by this. Gives the list as it was placed.
 */
export function drawShown(
  ctx: Canvas2d,
  stored: readonly DrawingElement[],
  frame: ShownDrawings,
  { store, cutOutPlayers }: Pick<DrawElementOptions, 'store' | 'cutOutPlayers'>,
): readonly DrawingElement[] {
  const { width, height } = ctx.canvas;
  ctx.clearRect(0, 0, width, height);
  const elements = placeElements(stored, frame.time);
  const byId = new Map(elements.map((element) => [element.id, element]));
  const partsOf = partsInSight(byId, frame);
  const options = {
    elements,
    currentTime: frame.time,
    editingTextId: frame.writing?.id,
    editingTextValue: frame.writing?.text,
    picture: frame.picture,
    store,
    cutOutPlayers,
    calibration: frame.calibration,
  };
  for (const { id, reveal } of frame.shown) {
    const element = byId.get(id);
    if (!element) continue;
    try {
      for (const part of partsOf(element)) {
        drawElement(ctx, { ...part, __reveal: reveal }, width, height, frame.nowMs, options);
      }
    } catch (error) {
      // Drawings come in files of other people too. The others show all the same.
      if (!failed.has(id)) console.warn('a drawing cannot be shown', id, error);
      failed.add(id);
    }
  }
  return elements;
}
