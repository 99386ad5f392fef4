import type { DrawingElement } from '../../drawing/drawingElement';
import { hasFollowTrack } from '../../drawing/follow/applyFollowTracks';
import { placeElements } from '../../drawing/follow/placeElements';
import { isPlacedToken, snapTacticalElement } from '../../drawing/tactical/snapToTokens';
import { isTacticalLine } from '../../drawing/tacticalKinds';
import type { Moment } from '../tools/newElement';
import type { Elements } from './canvasState';

/** A line that has run with players of its own keeps its ties: its stored place is not the one that is seen. */
const canBeUntied = (element: DrawingElement) =>
  element.tactical && isTacticalLine(element) && !hasFollowTrack(element);

/** Takes lines off their players where they are seen now, so that the user can drag them away. */
export function untieLines(elements: Elements, ids: readonly string[], time: number): Elements {
  const isMeant = (element: DrawingElement) => ids.includes(element.id) && canBeUntied(element);
  if (!elements.some(isMeant)) return elements;
  const placed = placeElements(elements, time);
  return elements.map((element, i) => {
    if (!isMeant(element)) return element;
    const { startId, endId, nodeIds, ...tactical } = element.tactical!;
    return { ...placed[i]!, tactical };
  });
}

/** Ties lines to the players near whom the user has dropped them. */
export function tieLines(
  elements: Elements,
  ids: readonly string[],
  { visible, time }: Pick<Moment, 'visible' | 'time'>,
): Elements {
  const isMeant = (element: DrawingElement) => ids.includes(element.id) && canBeUntied(element);
  if (!elements.some(isMeant)) return elements;
  const visibleIds = new Set(visible.map(({ id }) => id));
  const tokens = placeElements(elements, time).filter(isPlacedToken);
  return elements.map((element) => {
    if (!isMeant(element)) return element;
    // Drawings of another moment can be dragged too: their players are those of that moment.
    const near = tokens.filter(({ id, startTime }) => visibleIds.has(id) || startTime === element.startTime);
    return snapTacticalElement(element, near);
  });
}
