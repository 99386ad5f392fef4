import type { DrawingElement } from './drawingElement';
import { isBeam } from './geometry/ringEllipse';
import { STYLED_STROKES } from './render/drawElement';

const WITHOUT_WIDTH = new Set([
  'text',
  'bound-label',
  'player-marker',
  'timer-marker',
  'freeze-marker',
  'blur-zone',
  'tac-player',
  'tac-ball',
]);
const FILLED = new Set([
  'circle',
  'rect',
  'square',
  'triangle',
  'triangle-filled',
  'pentagon',
  'zone',
  'text',
  'connect-nodes',
]);
/** Heads of arrows, and areas that are always filled. */
const INSIDE_COLORED = new Set([
  ...['arrow', 'arrow-curved', 'arrow-zigzag', 'arrow-return', 'arrow-filled', 'arrow-animated'],
  ...['lob-arrow', 'double-arrow', 'dribble', 'motion-path', 'measure', 'starburst'],
  ...['formation-area', 'area', 'field-map'],
]);
/** These always have dashes of their own. */
const DASHED = new Set(['lob-arrow', 'arrow-animated', 'measure']);
const LINED = new Set(
  [...STYLED_STROKES, 'connect-nodes', 'vision-cone'].filter((tool) => !DASHED.has(tool)),
);

/** Which settings of its style change how a drawing looks. */
export function styleFields(element: DrawingElement) {
  const { tool, formationMode, points = [], width } = element;
  const isOpenLink = tool === 'connect-nodes' && (formationMode === 'open' || points.length < 3);
  const isFreeText = tool === 'text' && width == null;
  const isFilled = FILLED.has(tool) && !isOpenLink && !isFreeText;
  return {
    width: !WITHOUT_WIDTH.has(tool) && !isBeam(element),
    fill: isFilled,
    insideColor: isFilled || INSIDE_COLORED.has(tool),
    line: LINED.has(tool),
  };
}
