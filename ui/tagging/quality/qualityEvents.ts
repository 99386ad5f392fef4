import type { Language, MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { ofSport, typesIn, without } from '../../model/data/eventTypeSets';
import { isPassType } from '../../model/eventTypes';
import { isFastTag } from '../../model/panelScope';
import { isAction } from '../../model/stats/actions';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import { categoryKey, valueText } from '../../model/stats/subTagText';
import { factorySubTagGroups } from '../../model/subTagGroups';
import { translateLabel } from '../../model/uiLabels';
import { QC_RULES, type QcLayer, type QcRuleId, type QcSeverity } from './rules';

/** One finding of the quality check. */
export interface TagQcIssue {
  id: string;
  ruleId: QcRuleId;
  severity: QcSeverity;
  layer: QcLayer;
  /** The event's id and time; missing where the whole match is meant. */
  eventId?: string;
  timestamp?: number;
  title: InBothLanguages;
  detail: InBothLanguages;
}

/** They stand between two actions that belong together. */
export const QC_NEIGHBOUR_SKIP_TYPES: ReadonlySet<string> = new Set([
  'pressure',
  'ind-press',
  'block',
  'def-error',
  'stoppage',
]);

/** They can come between a pass and what its receiver does with the ball. */
export const QC_NEXT_ACTOR_SKIP_TYPES: ReadonlySet<string> = new Set([
  'foul-committed',
  'foul-conceded',
  'won-foul',
  'offside',
]);

export const QC_RECOVERY_TYPES: ReadonlySet<string> = new Set([
  'ball-recovery',
  'clearance',
  'interception',
  'gk-saved-shot',
  'gk-cross-saved',
  'gk-smother',
  'gk-sweeper',
  'foul-conceded',
  'won-foul',
  'tackle',
  'duel',
]);

/** The rules are football's. These types have their buttons on the Scouting board, which is not checked. */
export const QC_PLAYER_REQUIRED_TYPES: ReadonlySet<string> = new Set(
  without(ofSport('football', typesIn('attacking', 'defending', 'goalkeeper')), [
    'off-ball-run',
    'ball-loss',
    'second-ball',
  ]),
);

export const QC_LOCATION_REQUIRED_TYPES: ReadonlySet<string> = new Set(
  without([...QC_PLAYER_REQUIRED_TYPES], ['offside', 'carry', 'touch-in-box', 'goal-for', 'goal-against']),
);

/** Whether the check looks at the event: the Individual boards, and what every board marks in the match. */
export function isQcEvent(event: MatchEvent): boolean {
  const { type, panelId, panelName, panelKind } = event;
  if (isFastTag(event)) return false;
  return (
    type === 'substitution' ||
    type === 'stoppage' ||
    panelId === 'panel-individual' ||
    panelName?.trim() === 'Individual' ||
    (panelKind === 'individual' && panelName !== 'Scouting') ||
    isHalfStartMarker(event)
  );
}

/** The first value of the category; empty when there is none. */
export function qcSubTagValue({ subTags }: MatchEvent, category: string): string {
  const key = category.toLowerCase();
  const tag = subTags?.find((one) => categoryKey(one) === key);
  return tag ? valueText(tag) : '';
}

export const qcHasPlayer = (playerId: string | null | undefined): boolean =>
  Boolean(playerId) && playerId !== 'unknown';

export const qcOutcome = (event: MatchEvent): string => qcSubTagValue(event, 'Outcome');

export const qcIsCompletePass = (event: MatchEvent): boolean =>
  isPassType(event.type) && /^(?!.*incomplete).*(complete|assist)/i.test(qcOutcome(event));

export const qcIsIncompletePass = (event: MatchEvent): boolean =>
  isPassType(event.type) && /incomplete/i.test(qcOutcome(event));

export const qcHasStart = ({ x, y }: MatchEvent): boolean => x != null && y != null;
export const qcHasEnd = ({ endX, endY }: MatchEvent): boolean => endX != null && endY != null;

export const qcTeamsDiffer = (one: MatchEvent, other: MatchEvent): boolean =>
  Boolean(one.teamId) && Boolean(other.teamId) && one.teamId !== other.teamId;

export const qcTypeIs = (event: MatchEvent | undefined, types: readonly string[]): boolean =>
  event !== undefined && types.includes(event.type);

/** The nearest action of the list in one direction whose type is not skipped. */
export function qcFindNeighbour(
  events: readonly MatchEvent[],
  index: number,
  step: -1 | 1,
  skip: ReadonlySet<string>,
): MatchEvent | undefined {
  for (let at = index + step; at >= 0 && at < events.length; at += step) {
    const event = events[at]!;
    if (!skip.has(event.type) && isAction(event)) return event;
  }
  return undefined;
}

export const qcNeighbours = (events: readonly MatchEvent[], index: number) => ({
  prev: qcFindNeighbour(events, index, -1, QC_NEIGHBOUR_SKIP_TYPES),
  next: qcFindNeighbour(events, index, 1, QC_NEIGHBOUR_SKIP_TYPES),
});

export const qcNextAction = (events: readonly MatchEvent[], index: number, skip: ReadonlySet<string>) =>
  qcFindNeighbour(events, index, 1, skip);

function offered(eventType: string, category: string, lang: Language): string {
  const values = factorySubTagGroups(eventType).find((group) => group.category === category)?.values ?? [];
  const words = values.filter((value) => value !== 'Other').map((value) => translateLabel(value, lang));
  return words.join(' / ') || translateLabel(category, lang);
}

/** The texts of a rule in the words that stand on the buttons. */
function worded(texts: InBothLanguages, { type, eventLabel }: MatchEvent): InBothLanguages {
  const wordIn = (lang: Language, word: string) => {
    if (word === 'label') return translateLabel(eventLabel?.trim() || type, lang);
    return word.endsWith(':') ? offered(type, word.slice(0, -1), lang) : translateLabel(word, lang);
  };
  const inWords = (lang: Language) => texts[lang].replace(/\{(.+?)\}/g, (_, word) => wordIn(lang, word));
  return { en: inWords('en'), ar: inWords('ar') };
}

export function qcIssue(
  ruleId: QcRuleId,
  event?: MatchEvent,
  severity: QcSeverity = QC_RULES[ruleId].severity,
): TagQcIssue {
  const { layer, title, detail } = QC_RULES[ruleId];
  return {
    id: `${ruleId}:${event?.id ?? 'file'}`,
    ruleId,
    severity,
    layer,
    eventId: event?.id,
    timestamp: event?.timestamp,
    title,
    detail: event ? worded(detail, event) : detail,
  };
}
