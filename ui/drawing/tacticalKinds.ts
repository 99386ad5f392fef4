import type { DrawingElement, TacticalKind } from './drawingElement';
import { factsOf } from './kinds';

export const tacticalKindOfTool = (tool: string): TacticalKind | null => factsOf(tool).tactical?.kind ?? null;
export const isTacticalTool = (tool: string) => tacticalKindOfTool(tool) !== null;

/** Tokens are players and balls. Lines lie between two of them, chains run through several. */
export const tacticalForm = (tool: string) => factsOf(tool).tactical?.form;
export const isTacticalToken = ({ tool }: DrawingElement) => tacticalForm(tool) === 'token';
/** What can be tied to tokens. */
export const isTacticalLine = ({ tool }: DrawingElement) =>
  tacticalForm(tool) === 'line' || tacticalForm(tool) === 'chain';

/** What a new one is called until the user names it. */
export const TACTICAL_DEFAULT_LABELS: Readonly<
  Partial<Record<TacticalKind, Readonly<{ en: string; ar: string }>>>
> = {
  'press-line': { en: 'Pressing line', ar: 'خط الضغط' },
  'def-line': { en: 'Defensive line', ar: 'خط الدفاع' },
  zone: { en: 'Zone 14', ar: 'المنطقة 14' },
  space: { en: 'Space between lines', ar: 'مساحة بين الخطوط' },
};
