import type { Language, Match, MatchEvent, SubTag, TeamSide } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { asText } from '../stats/subTagText';

/*
 * What is tagged on the live board. Home is always our team: "Goal for us" is a goal of the home side, "Goal against
 * us" one of the away side.
 */

export const HANDBALL_LIVE_PANEL_ID = 'panel-handball-live';
export const HANDBALL_LIVE_PANEL_NAME = 'Handball Live Tag';

export type HbLiveResult =
  | 'goal'
  | 'save'
  | 'miss'
  | 'post'
  | 'block'
  | 'turnover'
  | 'offensive_foul'
  | 'steal'
  | 'seven_m_won'
  | 'yellow'
  | 'red'
  | 'two_min'
  | 'timeout';

export type HbPhase = 'attack' | 'defense';
export type HbHalf = 1 | 2;

export const HB_LIVE_EVENT_TYPES: Readonly<Record<HbLiveResult, string>> = {
  goal: 'hb-live-goal',
  save: 'hb-live-save',
  miss: 'hb-live-miss',
  post: 'hb-live-post',
  block: 'hb-live-block',
  turnover: 'hb-live-turnover',
  offensive_foul: 'hb-live-offensive-foul',
  steal: 'hb-live-steal',
  seven_m_won: 'hb-live-7m-won',
  yellow: 'hb-live-yellow',
  red: 'hb-live-red',
  two_min: 'hb-live-2min',
  timeout: 'hb-live-timeout',
};

export const HB_LIVE_RESULTS = Object.keys(HB_LIVE_EVENT_TYPES) as HbLiveResult[];

export const HB_LIVE_RESULT_LABELS: Readonly<Record<HbLiveResult, InBothLanguages>> = {
  goal: { en: 'Goal', ar: 'هدف' },
  save: { en: 'Saved', ar: 'تصدي' },
  miss: { en: 'Miss', ar: 'خارج المرمى' },
  post: { en: 'Post', ar: 'القائم' },
  block: { en: 'Blocked', ar: 'صدّ دفاعي' },
  turnover: { en: 'Lost ball', ar: 'فقدان الكرة' },
  offensive_foul: { en: 'Offensive foul', ar: 'خطأ هجومي' },
  steal: { en: 'Steal', ar: 'سرقة الكرة' },
  seven_m_won: { en: '7m won', ar: '7م لنا' },
  yellow: { en: 'Yellow', ar: 'صفراء' },
  red: { en: 'Red', ar: 'حمراء' },
  two_min: { en: '2 min', ar: 'دقيقتان' },
  timeout: { en: 'Timeout', ar: 'وقت مستقطع' },
};

/** As seen from our attack or our defence, where that is another word. */
export const HB_LIVE_PHASE_LABELS: Readonly<Record<HbPhase, Partial<Record<HbLiveResult, InBothLanguages>>>> =
  {
    attack: {
      goal: { en: 'Goal for us', ar: 'هدف لنا' },
      save: { en: 'Saved (their GK)', ar: 'تصدي حارسهم' },
    },
    defense: {
      goal: { en: 'Goal against us', ar: 'هدف علينا' },
      save: { en: 'Our GK save', ar: 'تصدي حارسنا' },
      miss: { en: 'Their miss', ar: 'تسديدتهم خارج المرمى' },
      post: { en: 'Their post', ar: 'القائم لهم' },
      block: { en: 'We blocked', ar: 'صدّينا' },
      turnover: { en: 'They lost the ball', ar: 'فقدوا الكرة' },
      offensive_foul: { en: 'Their offensive foul', ar: 'خطأ هجومي لهم' },
      seven_m_won: { en: '7m against us', ar: '7م علينا' },
    },
  };

export const HB_ATTACK_RESULTS: readonly HbLiveResult[] = [
  'goal',
  'save',
  'miss',
  'post',
  'block',
  'turnover',
  'offensive_foul',
];
export const HB_DEFENSE_RESULTS: readonly HbLiveResult[] = [
  'goal',
  'save',
  'miss',
  'post',
  'block',
  'steal',
  'offensive_foul',
];
/** Can be noted at any time, in both phases. */
export const HB_EXTRA_RESULTS: readonly HbLiveResult[] = [
  'seven_m_won',
  'two_min',
  'yellow',
  'red',
  'turnover',
  'timeout',
];
export const HB_SHOT_RESULTS: readonly HbLiveResult[] = ['goal', 'save', 'miss', 'post', 'block'];
export const HB_LOSS_RESULTS: readonly HbLiveResult[] = ['turnover', 'offensive_foul'];

export type HbAttackEnd = 'goal' | 'save' | 'miss' | 'lost' | 'other';

/** How an attack ended. "other" ends none: a steal, a 7 m throw that was won, a suspension. */
export function hbAttackEnd(result: HbLiveResult): HbAttackEnd {
  if (result === 'goal' || result === 'save') return result;
  if (HB_SHOT_RESULTS.includes(result)) return 'miss';
  return HB_LOSS_RESULTS.includes(result) ? 'lost' : 'other';
}

/** Left and right are those of the attacker who faces the goal. */
export const HB_LIVE_ZONE_LABELS: Readonly<Record<string, InBothLanguages>> = {
  left_wing: { en: 'Left wing', ar: 'الجناح الأيسر' },
  right_wing: { en: 'Right wing', ar: 'الجناح الأيمن' },
  left_9m: { en: '9m left', ar: '9م يسار' },
  center_9m: { en: '9m center', ar: '9م وسط' },
  right_9m: { en: '9m right', ar: '9م يمين' },
  left_6m: { en: '6m left', ar: '6م يسار' },
  center_6m: { en: '6m', ar: '6م' },
  right_6m: { en: '6m right', ar: '6م يمين' },
  seven_m: { en: '7m', ar: '7م' },
  long: { en: 'Long shot', ar: 'تسديد بعيد' },
};

const NO_ZONE: InBothLanguages = { en: 'No location', ar: 'بلا موقع' };

export function hbZoneText(zone: string): InBothLanguages {
  if (!zone || zone === 'none') return NO_ZONE;
  return Object.hasOwn(HB_LIVE_ZONE_LABELS, zone) ? HB_LIVE_ZONE_LABELS[zone]! : { en: zone, ar: zone };
}

export const hbZoneLabel = (zone: string, ar: boolean): string => hbZoneText(zone)[ar ? 'ar' : 'en'];

const RESULT_BY_TYPE = new Map(
  Object.entries(HB_LIVE_EVENT_TYPES).map(([result, type]) => [type, result as HbLiveResult]),
);

export const hbResultOfEventType = (type: string): HbLiveResult | null => RESULT_BY_TYPE.get(type) ?? null;

/** The type alone decides, whatever board the event names. */
export const isHandballLiveEvent = (event: Pick<MatchEvent, 'type'>): boolean =>
  hbResultOfEventType(asText(event.type)) !== null;

export const hbResultLabel = (result: HbLiveResult, ar: boolean): string =>
  HB_LIVE_RESULT_LABELS[result][ar ? 'ar' : 'en'];

export const hbResultLabelForPhase = (result: HbLiveResult, ar: boolean, phase: HbPhase = 'attack'): string =>
  (HB_LIVE_PHASE_LABELS[phase]?.[result] ?? HB_LIVE_RESULT_LABELS[result])[ar ? 'ar' : 'en'];

export function hbSubTagValue(event: Pick<MatchEvent, 'subTags'>, category: string): string | undefined {
  const tag = event.subTags?.find((one) => one && asText(one.category) === category);
  return tag && asText(tag.value);
}

export interface HbLiveEventMeta {
  result: HbLiveResult;
  /** The empty text where none was tagged. */
  zone: string;
  attackSystem: string;
  defenseSystem: string;
  fastBreak: boolean;
  emptyGoal: boolean;
  /** Of a goal in three rows of three, from the top left. */
  goalCorner: number | null;
  half: HbHalf;
  /** Seconds of the match: those of the second half begin at 1800. */
  clockSec: number;
}

const firstNumber = (...values: unknown[]): number => {
  const found = values.find((value) => value != null && value !== '' && Number.isFinite(Number(value)));
  return Number(found ?? 0);
};

export function decodeHbLiveEvent(
  event: Pick<MatchEvent, 'type' | 'timestamp' | 'subTags'>,
): HbLiveEventMeta | null {
  const result = hbResultOfEventType(asText(event.type));
  if (!result) return null;
  const value = (category: string) => hbSubTagValue(event, category) ?? '';
  const flags = value('HbFlags');
  const corner = value('HbGoalCorner');
  return {
    result,
    zone: value('HbLiveZone'),
    attackSystem: value('HbAttackSystem'),
    defenseSystem: value('HbDefenseSystem'),
    fastBreak: flags.includes('fast_break'),
    emptyGoal: flags.includes('empty_goal'),
    goalCorner: /^[0-8]$/.test(corner) ? Number(corner) : null,
    half: Number(value('HbHalf')) === 2 ? 2 : 1,
    clockSec: firstNumber(value('HbClock'), event.timestamp),
  };
}

export interface DecodedLiveEvent {
  event: MatchEvent;
  meta: HbLiveEventMeta;
}

/** The live events in the order of the match. */
export const liveEventsInOrder = (events: readonly MatchEvent[]): DecodedLiveEvent[] =>
  events
    .flatMap((event) => {
      const meta = decodeHbLiveEvent(event);
      return meta ? [{ event, meta }] : [];
    })
    .sort((a, b) => a.meta.clockSec - b.meta.clockSec || a.event.timestamp - b.event.timestamp);

export const sideOf = ({ teamId }: Pick<MatchEvent, 'teamId'>): TeamSide =>
  teamId === 'away' ? 'away' : 'home';

/** Goals alone: what stands above every screen must not wait for a whole report. */
export function hbLiveScore(events: readonly MatchEvent[]): Record<TeamSide, number> | null {
  const score = { home: 0, away: 0 };
  let isLive = false;
  for (const event of events) {
    isLive ||= isHandballLiveEvent(event);
    if (event.type === HB_LIVE_EVENT_TYPES.goal) score[sideOf(event)] += 1;
  }
  return isLive ? score : null;
}

/** How the match stands: as it was entered, until more goals are tagged live: a result can be that of half-time. */
export function hbShownScore(
  { homeScore, awayScore }: Pick<Match, 'homeScore' | 'awayScore'>,
  events: readonly MatchEvent[],
): Record<TeamSide, number> {
  const live = hbLiveScore(events);
  return live && live.home + live.away > homeScore + awayScore ? live : { home: homeScore, away: awayScore };
}

const SHIRT_ID = /^(?:own|opp)-shirt-(.+)$/;

/** Who is in no squad is known by his side and his shirt. */
export const shirtPlayerId = (side: TeamSide, shirt: string) =>
  `${side === 'home' ? 'own' : 'opp'}-shirt-${shirt}`;

/** The empty text for any other id. */
export const shirtOfPlayerId = (playerId: string): string => SHIRT_ID.exec(playerId)?.[1] ?? '';

const LIVE_CATEGORIES: ReadonlySet<string> = new Set([
  'HbLiveZone',
  'HbAttackSystem',
  'HbDefenseSystem',
  'HbHalf',
  'HbClock',
  'HbPhase',
  'HbFlags',
  'HbGoalCorner',
]);

export const isLiveSubTag = (category: string): boolean => LIVE_CATEGORIES.has(category);

/** A live event's zone and flags as a reader sees them; null for what only figures need. */
export function shownLiveSubTag({ category, value }: SubTag, lang: Language): SubTag | null {
  if (category === 'HbLiveZone')
    return value ? { category: lang === 'ar' ? 'المنطقة' : 'Zone', value: hbZoneText(value)[lang] } : null;
  if (category !== 'HbFlags' || !value) return null;
  const flags = [
    value.includes('fast_break') && HB_FLAG_LABELS.fastBreak[lang],
    value.includes('empty_goal') && HB_FLAG_LABELS.emptyGoal[lang],
  ].filter(Boolean);
  return { category: lang === 'ar' ? 'الهجمة' : 'Attack', value: flags.join(lang === 'ar' ? '، ' : ', ') };
}

export const HB_FLAG_LABELS = {
  fastBreak: { en: 'Fast break', ar: 'هجمة مرتدة' },
  emptyGoal: { en: 'Empty goal', ar: 'مرمى خالٍ' },
} satisfies Record<string, InBothLanguages>;

/** English and Arabic of each stored label. */
export const HB_LIVE_LABELS_AR: readonly (readonly [string, string])[] = [
  HB_LIVE_RESULT_LABELS,
  HB_LIVE_PHASE_LABELS.attack,
  HB_LIVE_PHASE_LABELS.defense,
].flatMap((labels) => Object.values(labels).map(({ en, ar }) => [en, ar] as const));

/** What each live type is called. The catalogue of types does not hold them, or menus would offer them. */
export const HB_LIVE_TYPE_LABELS = Object.entries(HB_LIVE_EVENT_TYPES).map(
  ([result, type]) => [type, HB_LIVE_RESULT_LABELS[result as HbLiveResult]] as const,
);
