import type { DrawingElement, TacticalKind } from './drawingElement';

export const TACTICAL_TOOL_OF_KIND: Readonly<Record<TacticalKind, string>> = {
  player: 'tac-player',
  ball: 'tac-ball',
  movement: 'tac-move',
  direction: 'tac-direction',
  'pass-lane': 'tac-pass',
  'press-line': 'tac-press',
  'def-line': 'tac-defline',
  zone: 'tac-zone',
  space: 'tac-space',
};

const KIND_OF_TOOL = new Map(
  Object.entries(TACTICAL_TOOL_OF_KIND).map(([kind, tool]) => [tool, kind as TacticalKind]),
);

/** Players and balls: the others can be tied to them. */
export const TACTICAL_TOKEN_TOOLS: ReadonlySet<string> = new Set(['tac-player', 'tac-ball']);
export const TACTICAL_LINE_TOOLS: ReadonlySet<string> = new Set(['tac-move', 'tac-direction', 'tac-pass']);
/** Lines through several players. */
export const TACTICAL_CHAIN_TOOLS: ReadonlySet<string> = new Set(['tac-press', 'tac-defline']);
export const TACTICAL_AREA_TOOLS: ReadonlySet<string> = new Set(['tac-zone', 'tac-space']);

export const tacticalKindOfTool = (tool: string): TacticalKind | null => KIND_OF_TOOL.get(tool) ?? null;
export const isTacticalTool = (tool: string) => KIND_OF_TOOL.has(tool);
export const isTacticalToken = ({ tool }: DrawingElement) => TACTICAL_TOKEN_TOOLS.has(tool);

/** What a new one is called until the user names it. */
export const TACTICAL_DEFAULT_LABELS: Readonly<
  Partial<Record<TacticalKind, Readonly<{ en: string; ar: string }>>>
> = {
  'press-line': { en: 'Pressing line', ar: 'خط الضغط' },
  'def-line': { en: 'Defensive line', ar: 'خط الدفاع' },
  zone: { en: 'Zone 14', ar: 'المنطقة 14' },
  space: { en: 'Space between lines', ar: 'مساحة بين الخطوط' },
};
