/*
 * Works out which style settings affect a drawing, from the facts of its tool and from its own
 * fields.
 */
import type { DrawingElement } from './drawingElement';
import { isBeam } from './geometry/ringEllipse';
import { factsOf } from './kinds';

/** Which settings of its style change how a drawing looks. */
export function styleFields(element: DrawingElement) {
  const { tool, formationMode, points = [], width } = element;
  const { inside, line, hasFixedWidth } = factsOf(tool);
  // A link with fewer than three points encloses nothing, so it counts as open whatever its mode.
  const isOpenLink = tool === 'connect-nodes' && (formationMode === 'open' || points.length < 3);
  const isFreeText = tool === 'text' && width == null;
  const isFillable = inside === 'fillable' && !isOpenLink && !isFreeText;
  return {
    width: !hasFixedWidth && !isBeam(element),
    fill: isFillable,
    insideColor: isFillable || inside === 'filled' || inside === 'parts',
    line: line === 'styled' || line === 'painted',
  };
}
