/*
 * Measures how much a player or a team did, as an index from 0 to 100 with a grade. Each event's
 * type is mapped to a metric, the counts are scaled to 90 minutes, and each rate is compared with
 * its full marks and weighted; the share of duels won adds the rest. Players, teams and squads all
 * go through computeEnduranceIndex and differ in which events and minutes they hand over. The
 * metric and grade tables drive the sums as well as the labels, so a change there reaches both.
 */
import type { Language, MatchEvent, Player, TeamSide } from '../../core/data/records';
import { DUEL_LOST_VALUES, DUEL_WON_VALUES } from '../data/ratingWords';
import { toTenth } from '../format';
import type { RadarAxis } from '../radarAxis';
import { playerRows } from '../stats/byPlayer';
import { categoryKey, valueText } from '../stats/subTagText';
import { limitMinutes, type MinutesOf, matchSpanMinutes, minutesInMatch } from './minutesPlayed';
import { clampScore } from './scoreTools';

/**
 * These keys tie the tables together: counts, rates, full marks and labels are all looked up by
 * them.
 */
type Metric = 'volume' | 'groundDuels' | 'aerialDuels' | 'press' | 'recoveries' | 'highIntensity';

/**
 * Used for plain counts and for rates per 90 minutes alike, so check which of the two a value
 * holds.
 */
type MetricCounts = Record<Metric, number>;

/**
 * The inherited metric fields are plain counts; their rates sit under the same keys in per90, and
 * the index is made of the rates.
 */
export interface EnduranceIndex extends MetricCounts {
  /**
   * Won and lost together can be fewer than the ground and aerial duels, because a duel without a
   * deciding word is in neither.
   */
  duelWon: number;
  duelLost: number;
  /** Percent with one decimal; null when no duel was judged. */
  duelWinPct: number | null;
  /**
   * The minutes that the rates were divided by, after the default and the limits were applied.
   */
  minutes: number;
  per90: MetricCounts;
  /** 0 to 100, a whole number. */
  index: number;
  grade: string;
}

/**
 * The order here is the order of the radar axes. Scaling and scoring loop over this list too, so a
 * metric left out would keep its plain count in per90 and add nothing to the index. The keys "en"
 * and "ar" have to match the languages, as the axes read their label with metric[lang].
 */
export const ENDURANCE_METRICS: readonly {
  key: Metric;
  per90Key: Metric;
  en: string;
  ar: string;
  hintEn: string;
  hintAr: string;
}[] = [
  {
    key: 'volume',
    per90Key: 'volume',
    en: 'Workload',
    ar: 'حجم المشاركة',
    hintEn: 'All tagged Scouting actions',
    hintAr: 'كل أحداث لوحة السكوتينج',
  },
  {
    key: 'groundDuels',
    per90Key: 'groundDuels',
    en: 'Ground duels',
    ar: 'التحامات أرضية',
    hintEn: 'Tackles + dribbled past',
    hintAr: 'تدخلات + تجاوز بالمراوغة',
  },
  {
    key: 'aerialDuels',
    per90Key: 'aerialDuels',
    en: 'Aerial duels',
    ar: 'التحامات هوائية',
    hintEn: 'Aerial contests',
    hintAr: 'صراعات هوائية',
  },
  {
    key: 'press',
    per90Key: 'press',
    en: 'Pressing',
    ar: 'ضغط',
    hintEn: 'Pressure actions',
    hintAr: 'أحداث الضغط',
  },
  {
    key: 'recoveries',
    per90Key: 'recoveries',
    en: 'Recoveries',
    ar: 'استعادة الكرة',
    hintEn: 'Ball recovery + second ball',
    hintAr: 'استعادة الكرة + الكرة الثانية',
  },
  {
    key: 'highIntensity',
    per90Key: 'highIntensity',
    en: 'High intensity',
    ar: 'حركات عالية الشدة',
    hintEn: 'Dribbles, carries, runs, crosses',
    hintAr: 'مراوغة، حمل، ركض، عرضيات',
  },
];

/** What is full marks for 90 minutes, and how much of the index it makes up. */
const FULL_MARKS: Readonly<Record<Metric, { per90: number; weight: number }>> = {
  volume: { per90: 42, weight: 0.22 },
  groundDuels: { per90: 8, weight: 0.18 },
  aerialDuels: { per90: 6, weight: 0.12 },
  press: { per90: 10, weight: 0.16 },
  recoveries: { per90: 6, weight: 0.14 },
  highIntensity: { per90: 12, weight: 0.1 },
};
/**
 * The six weights above add up to 0.92, and this makes it 1, so full marks everywhere with every
 * judged duel won give exactly 100.
 */
const DUEL_WEIGHT = 0.08;
/**
 * Worth 55 × 0.08 = 4.4 points. A player whose duels were all judged lost gets 0 for this part.
 */
const UNJUDGED_DUEL_PERCENT = 55;

/** Every type but these counts in the volume only. */
const METRIC_BY_TYPE: ReadonlyMap<string, Exclude<Metric, 'volume'>> = new Map([
  ['tackle', 'groundDuels'],
  ['dribbled-past', 'groundDuels'],
  ['duel', 'groundDuels'],
  ['duel-ground', 'groundDuels'],
  ['fifty-fifty', 'groundDuels'],
  ['aerial-duel', 'aerialDuels'],
  ['pressure', 'press'],
  ['ind-press', 'press'],
  ['press', 'press'],
  ['ball-recovery', 'recoveries'],
  ['second-ball', 'recoveries'],
  ['dribble', 'highIntensity'],
  ['carry', 'highIntensity'],
  ['off-ball-run', 'highIntensity'],
  ['cross', 'highIntensity'],
]);

/**
 * Searched from the top for the first limit that is reached, so the limits must fall from row to
 * row. The last row has an infinite limit: no finite index reaches it, and it is there for looking
 * up its label and colour by name.
 */
const GRADES: readonly { grade: string; from: number; ar: string; color: string }[] = [
  { grade: 'Elite', from: 88, ar: 'نخبة', color: '#22d3ee' },
  { grade: 'Strong', from: 74, ar: 'قوي', color: '#34d399' },
  { grade: 'Solid', from: 58, ar: 'جيد', color: '#60a5fa' },
  { grade: 'Developing', from: 42, ar: 'قيد التطور', color: '#fbbf24' },
  { grade: 'Limited', from: 0, ar: 'محدود', color: '#f87171' },
  { grade: 'N/A', from: Number.POSITIVE_INFINITY, ar: '—', color: '#94a3b8' },
];

/**
 * An index of 58 is "Solid" and 57 "Developing". Without events the search is skipped, otherwise
 * an index of 0 would read "Limited".
 */
export const enduranceGrade = (index: number, volume: number): string =>
  (volume > 0 && GRADES.find(({ from }) => index >= from)?.grade) || 'N/A';

/**
 * The grade itself is the English label, so an unknown grade passes through in English but becomes
 * an empty text in Arabic.
 */
export const enduranceGradeLabel = (grade: string, lang: Language): string =>
  lang === 'ar' ? (GRADES.find((row) => row.grade === grade)?.ar ?? '') : grade;

/**
 * An unknown grade gets the same grey as "N/A".
 */
export const enduranceGradeColor = (grade: string): string =>
  GRADES.find((row) => row.grade === grade)?.color ?? '#94a3b8';

/** Boards write these as outcomes; in other categories they describe. */
const WON_AS_OUTCOME = ['Progressive', 'Retained', 'Forced Turnover'];

/** One word for "won" outweighs any for "lost", unless the outcome itself is "Failed". */
function duelResult({ subTags }: MatchEvent): 'won' | 'lost' | null {
  // Stays null when no tag holds a deciding word; the duel then counts as unjudged.
  let result: 'won' | 'lost' | null = null;
  for (const tag of subTags ?? []) {
    const value = valueText(tag);
    const isOutcome = categoryKey(tag) === 'outcome';
    // Returns at once, so a failed outcome stands whatever the tags before or after it say.
    if (isOutcome && value === 'Failed') return 'lost';
    // "Won" overwrites an earlier "lost", while "lost" is set just where nothing was found yet.
    // The order of the tags therefore makes no difference.
    if (DUEL_WON_VALUES.has(value) || (isOutcome && WON_AS_OUTCOME.includes(value))) result = 'won';
    else if (DUEL_LOST_VALUES.has(value)) result ??= 'lost';
  }
  return result;
}

/**
 * Uses the same type table as the metrics, so a type newly mapped to ground or aerial duels is
 * judged here without further changes.
 */
export function countDuelOutcomes(events: readonly MatchEvent[]): { won: number; lost: number } {
  const counts = { won: 0, lost: 0 };
  for (const event of events) {
    const metric = METRIC_BY_TYPE.get(event.type);
    // False for events that are no duels and null for unjudged ones; both are skipped below.
    const result = (metric === 'groundDuels' || metric === 'aerialDuels') && duelResult(event);
    if (result) counts[result] += 1;
  }
  return counts;
}

/**
 * Less than one minute counts as one, which avoids a division by zero: 2 events in 0 minutes give
 * 180.
 */
export const perNinety = (count: number, minutes: number): number =>
  toTenth((count * 90) / Math.max(1, minutes));

/**
 * Capped at 100, so a surplus in one metric can't make up for a lack in another: 21 actions are 50
 * of 100, and 84 are still 100.
 */
const percentOfFullMarks = (per90: MetricCounts, metric: Metric) =>
  Math.min(100, (per90[metric] / FULL_MARKS[metric].per90) * 100);

/**
 * Example: 21 actions and 4 ground duels per 90, half of the duels won, give 50 × 0.22 + 50 × 0.18
 * + 50 × 0.08 = 11 + 9 + 4 = 24.
 */
export function enduranceScore(per90: MetricCounts, duelWinPct: number | null): number {
  let score = (duelWinPct ?? UNJUDGED_DUEL_PERCENT) * DUEL_WEIGHT;
  for (const { key } of ENDURANCE_METRICS) score += percentOfFullMarks(per90, key) * FULL_MARKS[key].weight;
  return clampScore(Math.round(score), 0, 100);
}

/** How much a player or a team ran and fought, for 90 minutes. */
export function computeEnduranceIndex(
  events: readonly MatchEvent[],
  minutesPlayed?: number | null,
): EnduranceIndex {
  // Null, zero, negative and NaN minutes all fall back to a full 90 before the limits apply.
  const minutes = limitMinutes(minutesPlayed && minutesPlayed > 0 ? minutesPlayed : 90);
  const counts: MetricCounts = {
    volume: events.length,
    groundDuels: 0,
    aerialDuels: 0,
    press: 0,
    recoveries: 0,
    highIntensity: 0,
  };
  for (const { type } of events) {
    // A mapped event counts twice, in its own metric and in the volume, which is simply the number
    // of events.
    const metric = METRIC_BY_TYPE.get(type);
    if (metric) counts[metric] += 1;
  }
  // A copy, because the plain counts are returned as well; the loop then replaces each value by
  // its rate.
  const per90 = { ...counts };
  for (const { key } of ENDURANCE_METRICS) per90[key] = perNinety(counts[key], minutes);
  const { won, lost } = countDuelOutcomes(events);
  // 2 won and 1 lost give 66.7. Unjudged duels are left out of the division.
  const duelWinPct = won + lost > 0 ? toTenth((won / (won + lost)) * 100) : null;
  // Without this check a player with no events would get 4 points for duels that nobody judged.
  const index = counts.volume > 0 ? enduranceScore(per90, duelWinPct) : 0;
  return {
    ...counts,
    duelWon: won,
    duelLost: lost,
    duelWinPct,
    minutes,
    per90,
    index,
    grade: enduranceGrade(index, counts.volume),
  };
}

/** 0 to 100 on each axis. */
export const enduranceRadarAxes = (
  { per90 }: Pick<EnduranceIndex, 'per90'>,
  lang: Language = 'en',
): RadarAxis[] =>
  ENDURANCE_METRICS.map((metric) => ({
    axis: metric[lang],
    value: Math.round(percentOfFullMarks(per90, metric.key)),
  }));

/** The minutes are those of both teams, so that a team with few events has played as long. */
export const teamEnduranceIndex = (events: readonly MatchEvent[], teamId: TeamSide): EnduranceIndex =>
  computeEnduranceIndex(
    events.filter((event) => event.teamId === teamId),
    matchSpanMinutes(events),
  );

/** The hardest working players first. */
export const squadEnduranceIndex = <P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
  minutesOf: MinutesOf = minutesInMatch(events).minutesOf,
): ({ player: P } & EnduranceIndex)[] =>
  playerRows(players, events, (player, own) => ({
    player,
    ...computeEnduranceIndex(own, minutesOf(player.id)),
  })).sort((a, b) => b.index - a.index || b.volume - a.volume);
