import type { Language } from '../core/data/records';
import { textFor, translate } from '../core/texts/lang';
import { factsOf } from './kinds';

/** A tool as its button calls it; any other is a drawing. */
export function toolName(tool: string, lang: Language): string {
  const { name = 'draw' } = factsOf(tool);
  return typeof name === 'string' ? translate(lang, name) : textFor(lang, name.en, name.ar);
}
