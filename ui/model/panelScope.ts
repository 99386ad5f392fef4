import type { MatchEvent, TeamSide } from '../core/data/records';
import { isHalfStartMarker } from './stats/halves';
import type { TagButtonConfig } from './tagPanel';
import { TEAM_STATS_CATEGORY } from './teamStats';

type ButtonFields = Pick<TagButtonConfig, 'label' | 'eventType'>;
type MatchedFields = Pick<MatchEvent, 'type' | 'eventLabel' | 'subTags'>;

/** The stat that an event of the Teams Stats board counts for. */
export function teamsStatValue({ subTags }: Pick<MatchEvent, 'subTags'>): string | undefined {
  for (const { category, value } of subTags ?? []) {
    const name = category === TEAM_STATS_CATEGORY && String(value ?? '').trim();
    if (name) return name;
  }
  return undefined;
}

type ScopeRule = (event: MatchEvent) => boolean;

const fromPanel =
  (...ids: string[]): ScopeRule =>
  ({ panelId = '' }) =>
    ids.includes(panelId);

const fromPhases =
  (panelId: string, typePrefix: string): ScopeRule =>
  (event) =>
    event.panelId === panelId || event.panelKind === 'phases' || event.type.startsWith(typePrefix);

const fromLiveTag = fromPanel('panel-handball-live');

/** Boards whose events are known by more than their name: boards were renamed and imported under new ids. */
const SCOPE_BY_PANEL_NAME: ReadonlyMap<string, ScopeRule> = new Map([
  ['Individual', fromPanel('panel-individual', 'panel-individual-2')],
  ['Individual 2', fromPanel('panel-individual-2')],
  ['Scouting', fromPanel('panel-scouting')],
  ['Game Phases', fromPhases('panel-game-phases', 'phase-')],
  ['Handball Individual', fromPanel('panel-handball-individual')],
  ['Handball Phases', fromPhases('panel-handball-phases', 'hb-phase-')],
  ['Handball Live', fromLiveTag],
  ['Handball Live Tag', fromLiveTag],
  ['Teams Stats', (event) => event.panelKind === 'team' || teamsStatValue(event) !== undefined],
]);

/** The events of one board, in their order. */
export function eventsInPanelScope(
  events: readonly MatchEvent[],
  panelName: string | null | undefined,
  panelId: string | null | undefined,
): MatchEvent[] {
  const name = panelName?.trim();
  const id = panelId?.trim();
  if (!name && !id) return [];
  const alias = SCOPE_BY_PANEL_NAME.get(name ?? '');
  return events.filter((event) => {
    if (isHalfStartMarker(event)) return false;
    if (id && event.panelId === id) return true;
    // Another board can have the same name: then the id decides, and no alias may overrule it.
    if (name && event.panelName?.trim() === name) return !id || !event.panelId;
    return alias?.(event) ?? false;
  });
}

/** A label made of digits only names nothing, so it matches nothing. */
function buttonMatcher(button: ButtonFields): (event: MatchedFields) => boolean {
  const label = button.label.trim().toLowerCase();
  if (/^\d*$/.test(label)) return () => false;
  const eventType = button.eventType?.trim();
  return (event) =>
    (!!eventType && event.type === eventType) ||
    event.eventLabel?.trim().toLowerCase() === label ||
    teamsStatValue(event)?.toLowerCase() === label;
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
