import type { Language } from '../../core/data/records';
import { textFor } from '../../core/texts/lang';

/** What quick matches are stored with as their competition. */
export const QUICK_COMPETITION: Record<'tag' | 'analysis', { en: string; ar: string }> = {
  tag: { en: 'Quick tag', ar: 'تاج سريع' },
  analysis: { en: 'Quick analysis', ar: 'تحليل سريع' },
};

export function competitionText(competition: string | null | undefined, lang: Language) {
  const quick = Object.values(QUICK_COMPETITION).find(({ en }) => en === competition);
  return quick ? textFor(lang, quick.en, quick.ar) : competition;
}
