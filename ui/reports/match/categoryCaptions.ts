/*
 * Decides what a category's page calls its actions and which of its markers turn grey.
 * categoryPageCaptions picks the texts by category key and language, with general wording for keys
 * that have no entry. categoryMarks gives the matching colour rule, or none where the outcome
 * itself decides. The two are keyed alike and must agree, since the legend prints the captions
 * beside the colours.
 */
import type { Language, MatchEvent } from '../../core/data/records';
import type { CategorySpec } from '../../model/data/matchReportCategories';
import { isGoalOrShotOnTarget } from '../../model/shotOnTarget';
import type { OutcomeClass } from '../../model/stats/outcomes';
import { hasSubTagText } from '../../model/stats/subTagText';
import { isInOpponentHalf } from '../../model/stats/zones';

interface CategoryCaptions {
  /** Beside the blue and the grey markers. */
  ok: string;
  /**
   * A dash where no marker turns grey, as for fouls won.
   */
  fail: string;
  /** Head of the numbers in the players' table. */
  col: string;
  /** Titles of the two zone grids. */
  zoneCount: string;
  zoneRate: string;
}

/**
 * The order counts: categoryPageCaptions unpacks the five texts by position, and all are strings,
 * so a swap would go unnoticed by the type check.
 */
type Captions = readonly [ok: string, fail: string, col: string, zoneCount: string, zoneRate: string];

const CAPTIONS: Readonly<Record<string, Record<Language, Captions>>> = {
  shots: {
    en: [
      'Shots on target',
      'Wide shot, blocked',
      'Shots / on target',
      'SHOTS / ON GOAL FROM ZONES',
      '% SHOTS ACCURACY',
    ],
    ar: [
      'تسديدة على المرمى',
      'بعيدة / مصدودة',
      'تسديدات / على المرمى',
      'تسديدات / على المرمى من المناطق',
      '% دقة التسديد',
    ],
  },
  'fouls-won': {
    en: ['Fouls Won', '—', 'Foul Won', 'Fouls Won In ZONES', '% ZONES'],
    ar: ['خطأ مكتسب', '—', 'أخطاء مكتسبة', 'أخطاء مكتسبة في المناطق', '% المناطق'],
  },
  'fouls-committed': {
    en: ['Fouls Committed', 'Fouls Tactical', 'Foul Committed', 'Fouls Committed In ZONES', '% ZONES'],
    ar: ['خطأ مرتكب', 'تكتيكي', 'أخطاء مرتكبة', 'أخطاء مرتكبة في المناطق', '% المناطق'],
  },
  dribbles: {
    en: [
      'Dribbles Successful',
      'Dribbles Unsuccessful',
      'Dribbles / Successful',
      'Dribbles / Successful In ZONES',
      '% OF SUCCESSFULL DRIBBLES',
    ],
    ar: ['مراوغة ناجحة', 'مراوغة فاشلة', 'مراوغات / ناجحة', 'مراوغات ناجحة في المناطق', '% نجاح المراوغات'],
  },
  tackles: {
    en: [
      'Tackles Successful',
      'Tackles Unsuccessful',
      'Tackles / Successful',
      'Tackles / Successful In ZONES',
      '% OF SUCCESSFULL Tackles',
    ],
    ar: ['تدخل ناجح', 'تدخل فاشل', 'تدخلات / ناجحة', 'تدخلات ناجحة في المناطق', '% نجاح التدخلات'],
  },
  aerial: {
    en: [
      'Air Challenges Won',
      'Air Challenges Lost',
      'Air Challenges / Won',
      'Air Challenges In ZONES',
      '% SUCCESS',
    ],
    ar: ['التحام مكتسب', 'التحام مفقود', 'التحامات / مكتسبة', 'التحامات في المناطق', '% النجاح'],
  },
  recovery: {
    en: ['Ball Recovery', 'In Opp Half', 'Ball Recovery / In Opp Half', 'Ball Recovery In ZONES', '% ZONES'],
    ar: ['استعادة', 'في نصف الخصم', 'استعادة / نصف الخصم', 'استعادة في المناطق', '% المناطق'],
  },
};

/** What a page calls the actions of its category; `label` is the category's name in the language of the report. */
export function categoryPageCaptions(
  { key, secondaryLabel }: CategorySpec,
  label: string,
  lang: Language,
): CategoryCaptions {
  // Serves only as the column head of categories without captions of their own; the zone title
  // keeps the plain label.
  const heading = secondaryLabel?.[lang] ?? label;
  const others: Captions =
    lang === 'ar'
      ? ['ناجح', 'فاشل', heading, `${label} في المناطق`, '% النجاح']
      : ['Successful', 'Unsuccessful', heading, `${label} In ZONES`, '% SUCCESS'];
  // A key without an entry yields undefined at the first lookup, and the general wording steps in.
  const [ok, fail, col, zoneCount, zoneRate] = CAPTIONS[key]?.[lang] ?? others;
  return { ok, fail, col, zoneCount, zoneRate };
}

type Marks = (event: MatchEvent) => OutcomeClass;

/**
 * Takes the test for grey, as most captions single out the exception; "success" and "fail" are
 * here just names of colours.
 */
const blueUnless =
  (isGrey: (event: MatchEvent) => boolean): Marks =>
  (event) =>
    isGrey(event) ? 'fail' : 'success';

/**
 * What the blue and the grey markers stand for, where the captions say something else than how an event ended: a saved
 * shot was on target, and a foul did not fail.
 */
export function categoryMarks({ key }: CategorySpec, attackRight: boolean): Marks | undefined {
  if (key === 'shots') return blueUnless((event) => !isGoalOrShotOnTarget(event));
  // Grey marks the opponent's half whatever the outcome: for a team attacking right, a successful
  // recovery at x 70 is grey and a failed one at x 30 is blue.
  if (key === 'recovery') return blueUnless((event) => isInOpponentHalf(event, attackRight));
  if (key === 'fouls-won') return blueUnless(() => false);
  // The sub-tag text is searched in both languages, so "Tactical foul" is grey and a foul without
  // sub-tags stays blue.
  if (key === 'fouls-committed') return blueUnless((event) => hasSubTagText(event, /tactical|تكتيكي/i));
  // Callers also read this as "no rule": the page then shows its legend only if some outcomes were
  // judged.
  return undefined;
}
