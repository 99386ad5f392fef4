import { REPORT_BUTTON_GROUPS, type ReportButton } from '../../boards/reportButtons';
import type { Language, MatchEvent } from '../../core/data/records';
import { inOrder, type SideOfPlay, sideOfPlay, without } from '../../model/data/eventTypeSets';
import { SCOUTING_TYPES } from '../../model/data/footballBoards';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { eventTypeEntry } from '../../model/eventTypes';
import { buttonMatcher } from '../../model/panelScope';
import { translateCleanLabel } from '../../model/uiLabels';

const scoutingTypes = (side: SideOfPlay) => SCOUTING_TYPES.filter((type) => sideOfPlay(type) === side);

// The rows of scouts' tables: what their board has, save a few types.
export const SCOUTING_ATTACK_TYPES = inOrder(
  ['pass', 'shot', 'dribble', 'cross', 'carry'],
  without(scoutingTypes('attack'), ['off-ball-run', 'ball-loss', 'offside']),
);
export const SCOUTING_DEFENCE_TYPES = inOrder(
  ['tackle', 'interception'],
  without(scoutingTypes('defense'), ['second-ball', 'goal-against', 'def-error', 'fifty-fifty']),
);

/** All phases are attack; these are defence as well. */
const DEFENDING_PHASES = ['defending', 'press', 'ball-won', 'ball-lost', 'def-set-piece'];

/** What no list knows is attack. Some types belong to both sides. */
export const isAttackingType = (type: string): boolean => sideOfPlay(type) === 'attack';

export const isDefendingType = (type: string): boolean =>
  !isAttackingType(type) || eventTypeEntry(type)?.group === 'defending' || DEFENDING_PHASES.includes(type);

export interface ActionRow {
  key: string;
  label: string;
  events: MatchEvent[];
}

/** A player's actions in attack and in defence: by the buttons of the board, or by type where scouts tag on any board. */
export function actionsBySide(
  events: readonly MatchEvent[],
  buttons: readonly ReportButton[],
  isScouting: boolean,
  lang: Language,
): Record<'attack' | 'defence', ActionRow[]> {
  const ofTypes = (types: readonly string[]) =>
    types.map((type) => ({
      key: type,
      label: eventTypeDisplayLabel(type, lang),
      events: events.filter((event) => event.type === type),
    }));
  const ofButtons = (isAttack: boolean) =>
    buttons
      .filter(({ groupId }) => (groupId === REPORT_BUTTON_GROUPS.attack) === isAttack)
      .map((button) => ({
        key: button.id,
        label: translateCleanLabel(button.label, lang),
        events: events.filter(buttonMatcher(button)),
      }));
  const tagged = (rows: ActionRow[]) => rows.filter((row) => row.events.length > 0);
  return isScouting
    ? { attack: tagged(ofTypes(SCOUTING_ATTACK_TYPES)), defence: tagged(ofTypes(SCOUTING_DEFENCE_TYPES)) }
    : { attack: tagged(ofButtons(true)), defence: tagged(ofButtons(false)) };
}
