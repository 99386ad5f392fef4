/*
 * Decides how events look on a map: which symbol, which fill and which rim. An event's type is
 * first turned into a kind, a shot that scored is then raised to a goal, and the colours follow
 * from kind and outcome. The items to draw and the legend both go through the same kind function,
 * so the legend names the kinds that the items carry. Everything here is a pure lookup over
 * constant tables, with no state between calls.
 */
import type { MatchEvent } from '../../core/data/records';
import { isPassType, isShotType } from '../../model/eventTypes';
import { isIndividual2DefenceType, isIndividual2GoalkeeperType } from '../../model/stats/individual2';
import { type OutcomeClass, outcomeClassOf } from '../../model/stats/outcomes';
import { shotOutcomeOf } from '../../model/stats/shots';

/** How an event is drawn on the maps of the Individual reports. */
export type MarkerKind =
  | 'pass'
  | 'cross'
  | 'shot'
  | 'goal'
  | 'carry'
  | 'dribble'
  | 'pressure'
  | 'tackle'
  | 'intercept'
  | 'block'
  | 'recovery'
  | 'clearance'
  | 'aerial'
  | 'save'
  | 'claim'
  | 'sweeper'
  | 'conceded'
  | 'foul'
  | 'dot';

/**
 * One event with its kind and outcome already worked out, so that drawing code need not derive
 * them again.
 */
export interface MarkerItem {
  e: MatchEvent;
  kind: MarkerKind;
  outcome: OutcomeClass;
}

/** None is like the red of what failed. */
export const MARKER_KIND_COLORS: Readonly<Record<MarkerKind, string>> = {
  pass: '#10b981',
  cross: '#14b8a6',
  shot: '#fef08a',
  goal: '#facc15',
  carry: '#84cc16',
  dribble: '#f59e0b',
  pressure: '#a5f3fc',
  tackle: '#8b5cf6',
  intercept: '#a78bfa',
  block: '#6366f1',
  recovery: '#22d3ee',
  clearance: '#38bdf8',
  aerial: '#c084fc',
  save: '#3b82f6',
  claim: '#60a5fa',
  sweeper: '#93c5fd',
  conceded: '#b91c1c',
  foul: '#fdba74',
  dot: '#fbbf24',
};

interface MarkerLegendRow {
  kind: MarkerKind;
  labelEn: string;
  labelAr: string;
}

const legendRow = (kind: MarkerKind, labelEn: string, labelAr: string): MarkerLegendRow => ({
  kind,
  labelEn,
  labelAr,
});

/**
 * The order here is the order on screen, since markerLegendRows only filters this list. The kind
 * 'dot' has no row, so events that fall back to it add nothing to the legend.
 */
export const MARKER_LEGEND: readonly MarkerLegendRow[] = [
  legendRow('pass', 'Pass arrow', 'سهم تمرير'),
  legendRow('cross', 'Cross arrow', 'سهم عرضية'),
  legendRow('shot', 'Shot arrow', 'سهم تسديد'),
  legendRow('goal', 'Goal ★', 'هدف ★'),
  legendRow('carry', 'Carry / progress', 'حمل الكرة'),
  legendRow('dribble', 'Dribble', 'مراوغة'),
  legendRow('pressure', 'Pressure ring', 'حلقة ضغط'),
  legendRow('tackle', 'Tackle ×', 'تدخل ×'),
  legendRow('intercept', 'Interception', 'اعتراض'),
  legendRow('block', 'Block', 'صدّ'),
  legendRow('recovery', 'Ball recovery', 'استعادة'),
  legendRow('clearance', 'Clearance', 'تشتيت'),
  legendRow('aerial', 'Aerial duel ▲', 'صراع هوائي ▲'),
  legendRow('save', 'GK save ◆', 'تصدّي حارس ◆'),
  legendRow('claim', 'GK claim', 'امساك عرضية'),
  legendRow('sweeper', 'Sweeper', 'خروج مرمى'),
  legendRow('conceded', 'Goal conceded', 'هدف مستقبَل'),
  legendRow('foul', 'Foul', 'خطأ'),
];

export const OUTCOME_RIM_LEGEND: readonly { key: OutcomeClass; en: string; ar: string; fill: string }[] = [
  { key: 'success', en: 'Successful (green rim)', ar: 'ناجح (إطار أخضر)', fill: '#10b981' },
  { key: 'fail', en: 'Unsuccessful (red rim / fill)', ar: 'غير ناجح (إطار/تعبئة حمراء)', fill: '#ef4444' },
  { key: 'neutral', en: 'No outcome tagged (neutral)', ar: 'بدون نتيجة مصنّفة', fill: '#AEE51A' },
];

/**
 * Keys must match the type exactly, including case. Several types may share a kind: 'duel' and
 * 'aerial-duel' both give 'aerial'. A type that passes the pass or shot test never reaches this
 * table.
 */
const KIND_BY_TYPE: ReadonlyMap<string, MarkerKind> = new Map([
  ['carry', 'carry'],
  ['dribble', 'dribble'],
  ['pressure', 'pressure'],
  ['tackle', 'tackle'],
  ['interception', 'intercept'],
  ['block', 'block'],
  ['ball-recovery', 'recovery'],
  ['clearance', 'clearance'],
  ['aerial-duel', 'aerial'],
  ['duel', 'aerial'],
  ['gk-saved-shot', 'save'],
  ['gk-cross-saved', 'claim'],
  ['gk-sweeper', 'sweeper'],
  ['gk-conceded-goal', 'conceded'],
  ['foul-committed', 'foul'],
  ['foul-conceded', 'foul'],
  // The same actions in handball.
  ['hb-breakthrough', 'dribble'],
  ['hb-steal', 'recovery'],
  ['hb-interception', 'intercept'],
  ['hb-block', 'block'],
  ['hb-foul', 'foul'],
  ['hb-offensive-foul', 'foul'],
  ['hb-gk-sweeper', 'sweeper'],
  ['hb-gk-conceded', 'conceded'],
]);

/**
 * The order of the checks matters. 'cross' comes first so that it keeps its own kind whatever the
 * pass test says, and the exact table comes before the two broad tests at the end. A missing type
 * is turned into a string first. The result is never 'goal', because that needs the whole event
 * and not just its type.
 */
export function eventMarkerKind(type: string | null | undefined): MarkerKind {
  const text = String(type ?? '');
  if (text === 'cross') return 'cross';
  if (isPassType(text)) return 'pass';
  if (isShotType(text)) return 'shot';
  const kind = KIND_BY_TYPE.get(text);
  if (kind) return kind;
  // Goalkeeper types without an entry in the table count as saves. This stands before the defence
  // test, so a type that satisfies both becomes 'save' and not 'tackle'.
  if (isIndividual2GoalkeeperType(text)) return 'save';
  return isIndividual2DefenceType(text) ? 'tackle' : 'dot';
}

/** A shot that went in is a kind of its own, which its type does not tell. */
const kindOf = (event: MatchEvent): MarkerKind => {
  // The outcome is looked up only for events whose kind is already 'shot', so no other kind can
  // turn into a goal.
  const kind = eventMarkerKind(event.type);
  return kind === 'shot' && shotOutcomeOf(event) === 'Goal' ? 'goal' : kind;
};

/**
 * Kinds left out of this list, such as 'tackle' or 'save', count as happening at one spot.
 */
const ARROWS: readonly MarkerKind[] = ['pass', 'cross', 'shot', 'goal', 'carry', 'dribble', 'clearance'];

/** Whether the ball travels: such an event is drawn from its start to its end. */
export const isArrowMarkerKind = (kind: MarkerKind): boolean => ARROWS.includes(kind);

/**
 * Failure overrides the colour of the kind: a failed pass is filled '#ef4444', while a successful
 * or neutral one keeps '#10b981'. The rim has to tell those last two apart.
 */
export const markerFillColor = (kind: MarkerKind, outcome: OutcomeClass): string =>
  outcome === 'fail' ? '#ef4444' : MARKER_KIND_COLORS[kind];

/**
 * Typed as a full record, so a new outcome class does not compile until it has a colour here.
 */
const RIM_COLORS: Readonly<Record<OutcomeClass, string>> = {
  success: '#4ade80',
  fail: '#f87171',
  neutral: '#e4e4e7',
};

export const outcomeRimColor = (outcome: OutcomeClass): string => RIM_COLORS[outcome];

/**
 * Gives one item per event, in the order of the input, and keeps a reference to the event itself.
 */
export const markerItemsOf = (events: readonly MatchEvent[]): MarkerItem[] =>
  events.map((e) => ({ e, kind: kindOf(e), outcome: outcomeClassOf(e) }));

/** The kinds that occur, in the order of the legend. */
export function markerLegendRows(events: readonly MatchEvent[]): MarkerLegendRow[] {
  // Uses kindOf and not the type alone. With two shots of which one scored, both the shot and the
  // goal row appear; if both scored, only the goal row does.
  const kinds = new Set(events.map(kindOf));
  return MARKER_LEGEND.filter(({ kind }) => kinds.has(kind));
}
