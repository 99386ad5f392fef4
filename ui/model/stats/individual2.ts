import type { MatchEvent, Player } from '../../core/data/records';
import { asUuidOrNull } from '../../core/uuid';
import { REPORT_DEFENCE_TYPES, REPORT_GK_TYPES, typesIn, typesOf, without } from '../data/eventTypeSets';
import { isPassType } from '../eventTypes';
import { toTenth } from '../format';
import type { RadarAxis } from '../radarAxis';
import { isDisplayableSubTag, isSubTagged } from '../subTagStats';
import { playerRows } from './byPlayer';
import { outcomeStats } from './outcomes';
import { isShot } from './shots';
import { asText, valueText } from './subTagText';
import { isLocated } from './zones';

interface Individual2Totals {
  total: number;
  home: number;
  away: number;
  atk: number;
  def: number;
  gk: number;
  located: number;
  withSubs: number;
  success: number;
  fail: number;
  successPct: number;
}

export interface SquadMatrixRow<P = Player> {
  player: P;
  total: number;
  atk: number;
  def: number;
  gk: number;
  pass: number;
  shot: number;
  drib: number;
  success: number;
  fail: number;
  located: number;
}

interface EventTypeShare {
  type: string;
  label: string;
  home: number;
  away: number;
  total: number;
}

interface SubTagValueCount {
  category: string;
  value: string;
  n: number;
}

/** Attack, defence and goalkeeping have one colour on all pages, printed or not. */
export const CLASS_COLORS = {
  all: '#AEE51A',
  attack: '#34d399',
  defence: '#a78bfa',
  keeping: '#60a5fa',
  success: '#4ade80',
  fail: '#f87171',
  rate: '#a3e635',
};

type Events = readonly MatchEvent[];

// What is left out has no button on the Individual boards: it counts in the total alone.
const ATTACK = [
  ...without(typesIn('attacking'), ['won-foul', 'ball-loss', 'miscontrol', 'off-ball-run', 'touch-in-box']),
  ...typesOf('set-shot'),
];
const DEFENCE = without(REPORT_DEFENCE_TYPES, [
  'duel-ground',
  'fifty-fifty',
  'second-ball',
  'dribbled-past',
  'goal-against',
  'def-error',
]);

export const isIndividual2AttackType = (type: string): boolean => ATTACK.includes(type);

export const isIndividual2DefenceType = (type: string): boolean => DEFENCE.includes(type);

export const isIndividual2GoalkeeperType = (type: string): boolean =>
  type.startsWith('gk-') || REPORT_GK_TYPES.includes(type);

const countOf = (events: Events, test: (event: MatchEvent) => boolean) => events.filter(test).length;
const typeCount = (events: Events, test: (type: string) => boolean) =>
  countOf(events, ({ type }) => test(type));

/** What the totals and a player's row both tell. */
function classCounts(events: Events) {
  const { success, fail } = outcomeStats(events);
  return {
    total: events.length,
    atk: typeCount(events, isIndividual2AttackType),
    def: typeCount(events, isIndividual2DefenceType),
    gk: typeCount(events, isIndividual2GoalkeeperType),
    located: countOf(events, isLocated),
    success,
    fail,
  };
}

/** 0 to `scale`, of all events and not only of the judged ones. */
function successOf(events: Events, scale: number): number {
  const { total, success } = outcomeStats(events);
  return total > 0 ? Math.round((success / total) * scale) : 0;
}

export const individual2Totals = (events: Events): Individual2Totals => ({
  ...classCounts(events),
  home: countOf(events, ({ teamId }) => teamId === 'home'),
  away: countOf(events, ({ teamId }) => teamId === 'away'),
  withSubs: countOf(events, isSubTagged),
  successPct: successOf(events, 100),
});

/** The rates beside single maps and tables leave out what nobody judged: this one says that it doesn't. */
export const SUCCESS_OF_ALL = { en: 'Succ / all', ar: 'نجاح / الكل' };

/** "—" where nobody judged: nothing failed there. */
export const successOfAllText = (events: Events): string =>
  outcomeStats(events).rate === null ? '—' : `${successOf(events, 100)}%`;

/** The players with events, the busiest first. */
export const squadMatrixRows = <P extends Pick<Player, 'id'>>(
  events: Events,
  players: readonly P[],
): SquadMatrixRow<P>[] =>
  playerRows(players, events, (player, own) => ({
    player,
    ...classCounts(own),
    pass: typeCount(own, isPassType),
    shot: own.filter(isShot).length,
    drib: typeCount(own, (type) => type === 'dribble' || type === 'carry'),
  })).sort((a, b) => b.total - a.total);

/** The most frequent types first. */
export function eventTypeDistribution(
  events: Events,
  labelOf: (type: string, first: MatchEvent) => string,
): EventTypeShare[] {
  const shares = new Map<string, EventTypeShare>();
  for (const event of events) {
    const type = asText(event.type);
    const share = shares.get(type) ?? { type, label: labelOf(type, event), home: 0, away: 0, total: 0 };
    shares.set(type, share);
    share[event.teamId === 'away' ? 'away' : 'home'] += 1;
    share.total += 1;
  }
  return [...shares.values()].sort((a, b) => b.total - a.total);
}

/** What was said most often about the events; players, places and halves are shown elsewhere. */
export function topSubTagValues(events: Events, limit = 40): SubTagValueCount[] {
  const counts = new Map<string, SubTagValueCount>();
  for (const tag of events.flatMap(({ subTags }) => subTags ?? [])) {
    const category = asText(tag?.category).trim();
    const value = valueText(tag);
    if (!isDisplayableSubTag(category, value) || /^_+receiver$/i.test(category) || asUuidOrNull(value))
      continue;
    const key = JSON.stringify([category, value]);
    const count = counts.get(key) ?? { category, value, n: 0 };
    counts.set(key, count);
    count.n += 1;
  }
  return [...counts.values()].sort((a, b) => b.n - a.n).slice(0, limit);
}

const RADAR: readonly (readonly [en: string, ar: string, measure: (events: Events) => number])[] = [
  ['Pass', 'تمرير', (events) => typeCount(events, isPassType)],
  ['Shot', 'تسديد', (events) => events.filter(isShot).length],
  ['1v1', '1v1', (events) => typeCount(events, (type) => ['dribble', 'carry'].includes(type))],
  ['Press', 'ضغط', (events) => typeCount(events, (type) => type === 'pressure')],
  [
    'Disrupt',
    'قطع',
    (events) => typeCount(events, (type) => ['tackle', 'interception', 'block'].includes(type)),
  ],
  [
    'Recover',
    'استعادة',
    (events) => typeCount(events, (type) => ['ball-recovery', 'clearance'].includes(type)),
  ],
  ['Aerial', 'هوائي', (events) => typeCount(events, (type) => ['aerial-duel', 'duel'].includes(type))],
  ['GK', 'حراسة', (events) => typeCount(events, isIndividual2GoalkeeperType)],
  ['Success%', 'نجاح %', (events) => successOf(events, 10)],
];

/** Each axis against the longest one, from 0 to 10; empty when there is nothing to draw. */
export function individual2RadarAxes(events: Events, isArabic: boolean): RadarAxis[] {
  const values = RADAR.map(([, , measure]) => measure(events));
  if (values.every((value) => value === 0)) return [];
  const largest = Math.max(1, ...values);
  return RADAR.map(([en, ar], index) => ({
    axis: isArabic ? ar : en,
    value: toTenth((values[index]! / largest) * 10),
  }));
}
