import type { MatchEvent, TeamSide } from '../core/data/records';
import { stripSequenceSuffix } from './eventSequence';
import { knownBoards } from './knownBoards';
import { isHalfStartMarker } from './stats/halfMarkers';
import { valueText } from './stats/subTagText';
import type { TagButtonConfig } from './tagPanel';
import { TEAM_STATS_CATEGORY } from './teamStats';

type ButtonFields = Pick<TagButtonConfig, 'label' | 'eventType'>;
type MatchedFields = Pick<MatchEvent, 'type' | 'eventLabel' | 'subTags'>;

/** The stat that an event of the Teams Stats board counts for. */
export function teamsStatValue({ subTags }: Pick<MatchEvent, 'subTags'>): string | undefined {
  for (const tag of subTags ?? []) {
    const name = tag?.category === TEAM_STATS_CATEGORY && valueText(tag);
    if (name) return name;
  }
  return undefined;
}

/** A clip cut with one key belongs to no board. */
export const isFastTag = ({ panelKind, panelName, subTags }: MatchEvent): boolean =>
  panelKind === 'fast-tag' ||
  panelName === 'Fast Tag' ||
  (subTags ?? []).some((tag) => valueText(tag) === 'FastTag');

type ScopeRule = (event: MatchEvent) => boolean;

const fromTeamStats: ScopeRule = (event) => event.panelKind === 'team' || teamsStatValue(event) !== undefined;

/** Some boards are known by more than their name: they were renamed, or imported under new ids. */
function scopeRuleOf(name: string | undefined): ScopeRule | undefined {
  const [board] = knownBoards({ name });
  if (!board) return undefined;
  if (board.countsTeamStats) return fromTeamStats;
  const { typePrefix } = board;
  const ids = [board.id, board.successorId].filter((id) => id !== undefined);
  return ({ panelId = '', panelKind, type }) =>
    ids.includes(panelId) || (!!typePrefix && (panelKind === 'phases' || type.startsWith(typePrefix)));
}

/** The events of one board, in their order. */
export function eventsInPanelScope(
  events: readonly MatchEvent[],
  panelName: string | null | undefined,
  panelId: string | null | undefined,
): MatchEvent[] {
  const name = panelName?.trim();
  const id = panelId?.trim();
  if (!name && !id) return [];
  const alias = scopeRuleOf(name);
  return events.filter((event) => {
    if (isHalfStartMarker(event)) return false;
    if (id && event.panelId === id) return true;
    // Another board can have the same name: then the id decides, and no alias may overrule it.
    if (name && event.panelName?.trim() === name) return !id || !event.panelId;
    return alias?.(event) ?? false;
  });
}

/** Tells which events a button made. A label of digits only names nothing, so it matches nothing. */
export function buttonMatcher(button: ButtonFields): (event: MatchedFields) => boolean {
  const label = button.label.trim().toLowerCase();
  if (/^\d*$/.test(label)) return () => false;
  const eventType = button.eventType?.trim();
  return (event) =>
    (!!eventType && event.type === eventType) ||
    event.eventLabel?.trim().toLowerCase() === label ||
    teamsStatValue(event)?.toLowerCase() === label;
}

/** As names are compared. One of digits only names nothing. */
export function nameKey(name: string | undefined): string {
  const key = (name ?? '').trim().replace(/\s+/g, ' ').toLowerCase();
  return /^\d*$/.test(key) ? '' : key;
}

/**
 * The events that each button made. Copies of a button make events of one type: an event with the name of a button is that
 * one's alone. For the others the type decides: their button was renamed, or they never had a name. Which of several copies
 * had an old name nobody knows, so that none of them counts it.
 */
export function eventsOfButtons<Event extends MatchedFields>(
  events: readonly Event[],
  buttons: readonly ButtonFields[],
): Event[][] {
  const byName = new Map<string, Event[][]>();
  const byType = new Map<string, Event[][]>();
  const made = buttons.map(({ label, eventType }) => {
    const list: Event[] = [];
    const name = nameKey(label);
    const type = eventType?.trim();
    if (name) byName.set(name, [...(byName.get(name) ?? []), list]);
    if (name && type) byType.set(type, [...(byType.get(type) ?? []), list]);
    return list;
  });
  for (const event of events) {
    const { type, eventLabel } = event;
    const named =
      byName.get(nameKey(teamsStatValue(event))) ??
      byName.get(nameKey(eventLabel)) ??
      byName.get(nameKey(stripSequenceSuffix(eventLabel)));
    const ofType = byType.get(type) ?? [];
    const isClear = ofType.length === 1 || !nameKey(eventLabel);
    for (const list of named ?? (isClear ? ofType : [])) list.push(event);
  }
  return made;
}

/** Whether the button made the event. */
export const eventMatchesButton = (event: MatchedFields, button: ButtonFields): boolean =>
  buttonMatcher(button)(event);

export function countButtonEvents(
  events: readonly (MatchedFields & Pick<MatchEvent, 'teamId'>)[],
  button: ButtonFields,
  teamId?: TeamSide,
): number {
  const matches = buttonMatcher(button);
  let count = 0;
  for (const event of events) {
    if ((!teamId || event.teamId === teamId) && matches(event)) count += 1;
  }
  return count;
}
