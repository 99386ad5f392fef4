import { REPORT_BUTTON_GROUPS, type ReportButton } from '../../boards/reportButtons';
import type { MatchEvent } from '../../core/data/records';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';

const MOST_TYPES = 10;

/** What a team's players did in attack and in defence, by the buttons of the board, and what these call it. */
export function typesOfSides(buttons: readonly ReportButton[], teamEvents: readonly MatchEvent[]) {
  // What nobody is named for has no row, and needs no column.
  const tagged = new Set(teamEvents.flatMap(({ type, playerId }) => (playerId ? type : [])));
  const typesOf = (isAttack: boolean) =>
    buttons
      .filter(({ groupId }) => (groupId === REPORT_BUTTON_GROUPS.attack) === isAttack)
      .map(({ eventType }) => eventType)
      .filter((type) => tagged.has(type))
      .slice(0, MOST_TYPES);
  return {
    attack: typesOf(true),
    defence: typesOf(false),
    labels: new Map([
      ...EVENT_TYPE_LABELS,
      ...buttons.map(({ eventType, label }) => [eventType, label] as const),
    ]),
  };
}
