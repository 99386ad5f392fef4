import type { DrawingElement } from '../drawingElement';
import { factsOf } from '../kinds';

/** Of the shapes with corners: whether the last one joins the first around an area. */
export function isClosedShape({ tool, formationMode, filled }: DrawingElement): boolean {
  const { inside, tactical } = factsOf(tool);
  if (tool !== 'connect-nodes') return inside === 'filled' || tactical?.form === 'area';
  return formationMode ? formationMode === 'area' : Boolean(filled);
}
