import type { Language } from '../core/data/records';
import { type TextKey, translate } from '../core/texts/lang';
import { ARROW_STYLE_TOOLS } from './arrowVariants';
import { TACTICAL_TOOL_DEFS } from './tools/tacticalTools';

const OWN_NAMES = [
  ...TACTICAL_TOOL_DEFS,
  { id: 'measure', en: 'Distance', ar: 'المسافة' },
  { id: 'angle', en: 'Angle', ar: 'الزاوية' },
];

const NAMES: Record<string, TextKey> = {
  ...Object.fromEntries(ARROW_STYLE_TOOLS.map((tool) => [tool, 'arrow'])),
  line: 'glintLine',
  spotlight: 'glintSpot',
  'highlight-player': 'glintHighlightPlayer',
  'move-player': 'glintMovePlayer',
  'connect-nodes': 'glintPlayerFormation',
  'formation-area': 'glintFArea',
  area: 'glintArea',
  magnifier: 'glintZoom',
  'vision-cone': 'glintVision',
  text: 'glintText',
  pen: 'glintPen',
  circle: 'glintRing',
  rect: 'glintBox',
};

/** A tool as its button calls it; any other is a drawing. */
export const toolName = (tool: string, lang: Language): string =>
  OWN_NAMES.find(({ id }) => id === tool)?.[lang] ?? translate(lang, NAMES[tool] ?? 'draw');
