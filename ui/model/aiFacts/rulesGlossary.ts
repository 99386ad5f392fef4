import type { Language } from '../../core/data/records';
import { FOOTBALL_ROLE_AR } from '../data/rolesArabic';

/** Phrases of the ratings. Those that hold others come first: "Physical Presence" before "Physical". */
export const RULES_TEXT_GLOSSARY_AR: readonly (readonly [english: string, arabic: string])[] = [
  ['Technical Quality', 'الجودة التقنية'],
  ['Tactical Intelligence', 'الذكاء التكتيكي'],
  ['Physical Presence', 'الحضور البدني'],
  ['Mental / Discipline', 'الذهنية والانضباط'],
  ['Progressive Passing', 'التمرير التقدمي'],
  ['1v1 Dribbling', 'المراوغة'],
  ['Aerial Duels', 'الالتحامات الهوائية'],
  ['Ball Recovery', 'استعادة الكرة'],
  ['Sign Immediately', 'التعاقد فوراً'],
  ['Strong Buy', 'صفقة قوية'],
  ['Monitor Closely', 'متابعة عن قرب'],
  ['Squad Option', 'خيار للتشكيلة'],
  ['Pass', 'عدم التعاقد'],
  ['Physical', 'البدني'],
  ['Limited', 'محدود'],
  ...[...FOOTBALL_ROLE_AR].sort(([a], [b]) => b.length - a.length),
  ['Technically gifted, ball-focused operator', 'لاعب موهوب تقنياً يحب الكرة'],
  ['Smart positional reader of the game', 'قارئ ذكي للعب وللتمركز'],
  ['Athletic, duel-winning physical profile', 'لاعب قوي بدنياً يكسب الالتحامات'],
  ['Composed decision-maker with high game IQ', 'هادئ في قراراته وذكي في اللعب'],
  ['Limited sample — style not yet established', 'عينة محدودة — الأسلوب لم يتضح بعد'],
  ['Limited data', 'بيانات محدودة'],
  ['Rated', 'التقييم'],
  ['Stands out in', 'يتميز في'],
  ['Needs work on', 'يحتاج إلى تحسين'],
  ['as a', 'في دور'],
];

/** Strengths and the like as ratings word them, in the reader's language; numbers stay as they are. */
export function translateRulesText(text: string, lang: Language): string {
  if (lang !== 'ar') return text;
  return RULES_TEXT_GLOSSARY_AR.reduce(
    (translated, [english, arabic]) => translated.replaceAll(english, arabic),
    text,
  );
}
