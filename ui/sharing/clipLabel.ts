import type { Language } from '../core/data/records';
import { textFor } from '../core/texts/lang';
import { translateSequenceLabel } from '../model/uiLabels';

const WITH_DRAWINGS = ' · drawings';

export const sharedClipLabel = (label: string, withDrawings: boolean) =>
  withDrawings ? label + WITH_DRAWINGS : label;

/** In the language of whoever reads it, which may be another than that of the sender. */
export function clipLabelText(label: string | null, lang: Language): string {
  if (!label) return textFor(lang, 'Clip', 'مقطع');
  if (!label.endsWith(WITH_DRAWINGS)) return translateSequenceLabel(label, lang);
  const name = translateSequenceLabel(label.slice(0, -WITH_DRAWINGS.length), lang);
  return name + (lang === 'ar' ? ' · مع رسم' : WITH_DRAWINGS);
}
