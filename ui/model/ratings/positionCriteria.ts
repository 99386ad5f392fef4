import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import type { PositionGroup } from '../data/positionTables';
import { type KeepingInput, keepingOfMatch } from '../stats/goalsAgainst';
import {
  aerialsWon,
  countOf,
  crossesCompleted,
  dribblesWon,
  eventsOfTypes,
  goals,
  inverted,
  keyPasses,
  losses,
  lossesAndFailedPasses,
  type Measure,
  type Measured,
  outcomeSubTagValue,
  type PositionCriterion,
  passesCompleted,
  pressing,
  ratio,
  scorePercent,
  shots,
  shotsOnTarget,
  tacklesWon,
  volume,
  volumeScore,
} from './positionMeasures';
import { qualityAverage } from './scoutTags';

type Events = readonly MatchEvent[];

interface CriterionRow extends InBothLanguages {
  id: string;
  weight: number;
  measure: Measure;
}

/** Goals are missing. */
const UNKNOWN: Measured = { value: 0, raw: '—', score: 50, inverted: false };

/** On whichever button the save was tagged: a goalkeeper's block can be one, too. */
function saveRate(events: Events, kept: KeepingInput) {
  const { match, knowsAllGoals } = keepingOfMatch(kept);
  if (!knowsAllGoals) return UNKNOWN;
  const { saves, faced } = match;
  const blocked = eventsOfTypes(events, 'block').filter((event) =>
    /save/i.test(`${outcomeSubTagValue(event) ?? ''} ${event.notes ?? ''}`),
  ).length;
  const value = scorePercent(saves.length + blocked, faced + blocked);
  return { value, raw: `${saves.length + blocked}/${faced + blocked}`, score: value, inverted: false };
}

function decisionQuality(events: Events) {
  const { avg, n } = qualityAverage(events, 'Decision');
  const value = Math.round(avg);
  return n > 0
    ? { value, raw: `${value}/100 (${n})`, score: avg, inverted: false }
    : { value, raw: '—', score: 50, inverted: false };
}

function goalsAndKeyPasses(events: Events) {
  const scored = goals(events);
  const made = keyPasses(events);
  return {
    value: scored + made,
    raw: `${scored}G ${made}KP`,
    score: volumeScore(2 * scored + made, 5),
    inverted: false,
  };
}

function goalsConceded(events: Events, kept: KeepingInput) {
  const { match, knowsAllGoals } = keepingOfMatch(kept);
  if (!knowsAllGoals) return { ...UNKNOWN, inverted: true };
  return inverted(() => match.conceded.length, 4)(events, kept);
}

const claimsAndClearances = countOf('clearance', 'gk-cross-saved');

/** Shots count, and beside them stands how many of them were on target. */
const shooting = volume(shots, 4, (events) => `${shotsOnTarget(events)[0]}/${shots(events)}`);
const passing = ratio(passesCompleted, 50, 'percent');

const GOALKEEPER: readonly CriterionRow[] = [
  { id: 'save-rate', weight: 0.3, en: 'Save %', ar: 'نسبة التصديات', measure: saveRate },
  {
    id: 'goals-against',
    weight: 0.2,
    en: 'Goals Conceded',
    ar: 'الأهداف المستقبلة',
    measure: goalsConceded,
  },
  { id: 'pass-quality', weight: 0.15, en: 'Pass Accuracy', ar: 'دقة التمرير', measure: passing },
  {
    id: 'cross-claim',
    weight: 0.1,
    en: 'Aerial Claims / Clearances',
    ar: 'الخروج وتشتيت الكرات العالية',
    measure: volume(claimsAndClearances, 6),
  },
  { id: 'decision', weight: 0.15, en: 'Decision Quality', ar: 'جودة القرار', measure: decisionQuality },
  {
    id: 'errors',
    weight: 0.1,
    en: 'Errors Leading to Goal',
    ar: 'أخطاء أدت لهدف',
    measure: inverted(countOf('def-error'), 3),
  },
];

const dribbledPast: CriterionRow = {
  id: 'dribbled-past',
  weight: 0.1,
  en: 'Dribbled Past',
  ar: 'تم تخطيه بالمراوغة',
  measure: inverted(countOf('dribbled-past'), 5),
};
const goalContribution: CriterionRow = {
  id: 'goal-contrib',
  weight: 0.05,
  en: 'Goal Contribution',
  ar: 'المساهمة بالأهداف',
  measure: volume(countOf('goal-for'), 1),
};
const successfulPress: CriterionRow = {
  id: 'press',
  weight: 0.1,
  en: 'Successful Press',
  ar: 'الضغط الناجح',
  measure: volume(pressing, 8),
};

const CENTRE_BACK: readonly CriterionRow[] = [
  {
    id: 'ground-duels',
    weight: 0.2,
    en: 'Ground Duels Won %',
    ar: 'نسبة الالتحامات الأرضية المكسوبة',
    measure: ratio(tacklesWon, 50, 'both'),
  },
  {
    id: 'aerial-duels',
    weight: 0.2,
    en: 'Aerial Duels Won %',
    ar: 'نسبة الالتحامات الهوائية المكسوبة',
    measure: ratio(aerialsWon, 50, 'both'),
  },
  {
    id: 'interceptions',
    weight: 0.2,
    en: 'Interceptions + Clearances',
    ar: 'الاعتراضات والتشتيتات',
    measure: volume(countOf('interception', 'clearance', 'block'), 8),
  },
  successfulPress,
  dribbledPast,
  { id: 'pass-accuracy', weight: 0.1, en: 'Pass Accuracy', ar: 'دقة التمرير', measure: passing },
  {
    id: 'errors',
    weight: 0.05,
    en: 'Errors / Fouls',
    ar: 'الأخطاء',
    measure: inverted(countOf('def-error', 'foul-committed'), 4),
  },
  goalContribution,
];

const FULL_BACK: readonly CriterionRow[] = [
  {
    id: 'duels',
    weight: 0.2,
    en: 'Tackles Won %',
    ar: 'نسبة الالتحامات المكسوبة',
    measure: ratio(tacklesWon, 50),
  },
  {
    id: 'interceptions',
    weight: 0.15,
    en: 'Interceptions',
    ar: 'الاعتراضات',
    measure: volume(countOf('interception', 'clearance'), 7),
  },
  {
    id: 'crosses',
    weight: 0.15,
    en: 'Successful Crosses',
    ar: 'العرضيات الناجحة',
    measure: ratio(crossesCompleted, 40),
  },
  {
    id: 'dribbles',
    weight: 0.15,
    en: 'Successful Dribbles',
    ar: 'المراوغات الناجحة',
    measure: ratio(dribblesWon, 40),
  },
  successfulPress,
  { id: 'pass-accuracy', weight: 0.1, en: 'Pass Accuracy', ar: 'دقة التمرير', measure: passing },
  dribbledPast,
  goalContribution,
];

const MIDFIELDER: readonly CriterionRow[] = [
  {
    id: 'recoveries',
    weight: 0.25,
    en: 'Recoveries + Interceptions',
    ar: 'الاعتراضات واستعادة الكرة',
    measure: volume(countOf('ball-recovery', 'interception'), 10),
  },
  {
    id: 'duels',
    weight: 0.2,
    en: 'Duels Won %',
    ar: 'نسبة الالتحامات المكسوبة',
    measure: ratio(tacklesWon, 50),
  },
  {
    id: 'pass-accuracy',
    weight: 0.2,
    en: 'Pass Accuracy',
    ar: 'دقة التمرير',
    measure: ratio(passesCompleted, 50),
  },
  { id: 'press', weight: 0.15, en: 'Press Intensity', ar: 'كثافة الضغط', measure: volume(pressing, 10) },
  {
    id: 'losses',
    weight: 0.1,
    en: 'Ball Losses',
    ar: 'فقدان الكرة',
    measure: inverted(lossesAndFailedPasses, 10),
  },
  dribbledPast,
];

const ATTACKING_MIDFIELDER: readonly CriterionRow[] = [
  { id: 'pass-accuracy', weight: 0.25, en: 'Pass Accuracy', ar: 'دقة التمرير', measure: passing },
  {
    id: 'key-passes',
    weight: 0.2,
    en: 'Key Passes / Assists',
    ar: 'التمريرات المفتاحية والحاسمة',
    measure: volume(keyPasses, 5),
  },
  {
    id: 'dribbles',
    weight: 0.15,
    en: 'Successful Dribbles',
    ar: 'المراوغات الناجحة',
    measure: ratio(dribblesWon, 40),
  },
  { id: 'shots', weight: 0.15, en: 'Shots (on Target)', ar: 'التسديد (على المرمى)', measure: shooting },
  { id: 'goals', weight: 0.1, en: 'Goals', ar: 'الأهداف', measure: volume(goals, 1) },
  { id: 'press', weight: 0.1, en: 'Defensive Press', ar: 'الضغط الدفاعي', measure: volume(pressing, 6) },
  {
    id: 'losses',
    weight: 0.05,
    en: 'Ball Losses',
    ar: 'فقدان الكرة',
    measure: inverted(lossesAndFailedPasses, 10),
  },
];

const WINGER: readonly CriterionRow[] = [
  {
    id: 'dribbles',
    weight: 0.25,
    en: 'Successful Dribbles %',
    ar: 'نسبة المراوغات الناجحة',
    measure: ratio(dribblesWon, 40),
  },
  {
    id: 'crosses',
    weight: 0.2,
    en: 'Crosses + Key Passes',
    ar: 'العرضيات والتمريرات المفتاحية',
    measure: ratio(crossesCompleted, 40),
  },
  { id: 'shots', weight: 0.2, en: 'Shots', ar: 'التسديد', measure: shooting },
  { id: 'goals', weight: 0.15, en: 'G + Assists', ar: 'أهداف وصناعة أهداف', measure: goalsAndKeyPasses },
  {
    id: 'press',
    weight: 0.1,
    en: 'Defensive Work',
    ar: 'المساهمة الدفاعية',
    measure: volume(countOf('ind-press', 'pressure', 'tackle'), 6),
  },
  { id: 'losses', weight: 0.1, en: 'Ball Losses', ar: 'فقدان الكرة', measure: inverted(losses, 8) },
];

const STRIKER: readonly CriterionRow[] = [
  { id: 'goals', weight: 0.3, en: 'Goals (Goal For)', ar: 'الأهداف', measure: volume(goals, 2) },
  {
    id: 'shot-accuracy',
    weight: 0.2,
    en: 'Shots on Target %',
    ar: 'نسبة التسديد على المرمى',
    measure: ratio(shotsOnTarget, 40),
  },
  {
    id: 'aerials',
    weight: 0.15,
    en: 'Aerial Duels Won %',
    ar: 'نسبة الالتحامات الهوائية',
    measure: ratio(aerialsWon, 50),
  },
  {
    id: 'box-touches',
    weight: 0.15,
    en: 'Touches in Box',
    ar: 'لمسات داخل المنطقة',
    measure: volume(countOf('touch-in-box'), 6),
  },
  {
    id: 'assists',
    weight: 0.1,
    en: 'Key Passes / Assists',
    ar: 'تمريرات مفتاحية',
    measure: volume(keyPasses, 3),
  },
  {
    id: 'press',
    weight: 0.05,
    en: 'Press on Defenders',
    ar: 'الضغط على المدافعين',
    measure: volume(pressing, 5),
  },
  { id: 'losses', weight: 0.05, en: 'Ball Losses', ar: 'فقدان الكرة', measure: inverted(losses, 8) },
];

type CriteriaBuilder = (kept: KeepingInput) => PositionCriterion[];

const criteriaOf =
  (rows: readonly CriterionRow[]): CriteriaBuilder =>
  (kept) =>
    rows.map(({ id, weight, en, ar, measure }) => ({
      id,
      weight,
      label: { en, ar },
      ...measure(kept.events, kept),
    }));

export const goalkeeperCriteria = criteriaOf(GOALKEEPER);
export const centreBackCriteria = criteriaOf(CENTRE_BACK);
export const fullBackCriteria = criteriaOf(FULL_BACK);
export const midfielderCriteria = criteriaOf(MIDFIELDER);
export const attackingMidfielderCriteria = criteriaOf(ATTACKING_MIDFIELDER);
export const wingerCriteria = criteriaOf(WINGER);
export const strikerCriteria = criteriaOf(STRIKER);

/** Whoever has no known position is judged as a midfielder. */
export const POSITION_CRITERIA: Readonly<Record<PositionGroup, CriteriaBuilder>> = {
  GK: goalkeeperCriteria,
  DEF: centreBackCriteria,
  FB: fullBackCriteria,
  MID: midfielderCriteria,
  AM: attackingMidfielderCriteria,
  WIN: wingerCriteria,
  FWD: strikerCriteria,
  GEN: midfielderCriteria,
};
