import type { DrawingElement } from '../drawingElement';
import { TACTICAL_AREA_TOOLS } from '../tacticalKinds';

/** Of the shapes with points for players: whether the last one joins the first around an area. */
export function isClosedShape({ tool, formationMode, filled }: DrawingElement): boolean {
  if (tool !== 'connect-nodes') return tool === 'formation-area' || TACTICAL_AREA_TOOLS.has(tool);
  return formationMode ? formationMode === 'area' : Boolean(filled);
}
