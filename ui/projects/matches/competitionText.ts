import type { Language } from '../../core/data/records';

/** What quick matches are stored with as their competition. */
export const QUICK_COMPETITION: Record<'tag' | 'analysis', { en: string; ar: string }> = {
  tag: { en: 'Quick tag', ar: 'تاج سريع' },
  analysis: { en: 'Quick analysis', ar: 'تحليل سريع' },
};

export const competitionText = (competition: string | null | undefined, lang: Language) =>
  Object.values(QUICK_COMPETITION).find(({ en }) => en === competition)?.[lang] ?? competition;
