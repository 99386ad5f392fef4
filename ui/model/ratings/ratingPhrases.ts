import type { Language } from '../../core/data/records';
import { RATING_PHRASES_AR } from '../data/ratingPhrasesArabic';
import { tenthText } from '../format';
import { roleIn } from '../positionGroups';
import type { FairRating } from './fairRating';

/** Highlights, strengths and the like in the reader's language; figures alone stay as they are. */
export function ratingPhraseIn(lang: Language, phrase: string): string {
  const found = lang === 'ar' && RATING_PHRASES_AR.find(([english]) => english.test(phrase));
  return found ? phrase.replace(...found) : phrase;
}

/** The verdict of a rating in a few sentences. */
export function verdictSummaryIn(
  lang: Language,
  { overall, sample, fairness, verdict }: Pick<FairRating, 'overall' | 'sample' | 'fairness' | 'verdict'>,
  sport?: string | null,
): string {
  if (lang === 'en') return verdict.summary;
  if (sample === 0) return fairness.noteAr;
  if (sample < 5) return `بيانات محدودة (الأحداث: ${sample}) — لا تكفي لحكم نهائي.`;
  const { role, playStyle, strengths, weaknesses } = verdict;
  const inArabic = (phrase: string) => ratingPhraseIn('ar', phrase);
  return [
    fairness.capped && `عينة محدودة (الأحداث: ${sample}).`,
    `تقييم ${tenthText(overall)} من 10 في دور ${roleIn('ar', role, sport)}.`,
    `${inArabic(playStyle)}.`,
    strengths.length > 0 && `يتميز في ${strengths.slice(0, 2).map(inArabic).join(' و')}.`,
    weaknesses.length > 0 && `يحتاج إلى تحسين ${inArabic(weaknesses[0]!)}.`,
  ]
    .filter(Boolean)
    .join(' ');
}
