/*
 * Splits a player's events into rows for attack and defence. In scouting the rows come from two
 * fixed lists of types, otherwise from the board's buttons and their group. Both ways give the
 * same row shape and drop rows without events. The two type predicates answer the same question
 * for a single type and may both say yes.
 */
import { classifyButtonGroup, REPORT_BUTTON_GROUPS, type ReportButton } from '../../boards/reportButtons';
import type { Language, MatchEvent } from '../../core/data/records';
import { eventTypeEntry } from '../../model/eventTypes';
import { buttonMatcher } from '../../model/panelScope';
import { eventTypeDisplayLabel } from '../../model/subTagStats';
import { translateCleanLabel } from '../../model/uiLabels';

/**
 * The order here is the order of the rows. A type that stands in neither scouting list gets no row
 * in scouting.
 */
export const SCOUTING_ATTACK_TYPES: readonly string[] = [
  'pass',
  'shot',
  'dribble',
  'cross',
  'carry',
  'won-foul',
  'goal-for',
];
export const SCOUTING_DEFENCE_TYPES: readonly string[] = [
  'tackle',
  'interception',
  'aerial-duel',
  'clearance',
  'block',
  'ball-recovery',
  'pressure',
  'foul-committed',
  'dribbled-past',
];

const ATTACKING = ['attack', 'possession', 'build-up', 'chance-creation'];
const DEFENDING = ['defending', 'press', 'ball-won', 'ball-lost', 'def-set-piece'];

const groupOf = (type: string) => eventTypeEntry(type)?.group;
const isAttackButton = (group: string) => group === REPORT_BUTTON_GROUPS.attack;

/** What no list knows is attack. Some types belong to both sides. */
export const isAttackingType = (type: string): boolean =>
  ['attacking', 'set-piece'].includes(groupOf(type) ?? '') ||
  ATTACKING.includes(type) ||
  isAttackButton(classifyButtonGroup(type));

/**
 * The last condition is the opposite of the one in isAttackingType, so a type falls on at least
 * one side. 'press' is defending by the list above, and attacking too if classifyButtonGroup puts
 * it in the attack group.
 */
export const isDefendingType = (type: string): boolean =>
  ['defending', 'goalkeeper'].includes(groupOf(type) ?? '') ||
  DEFENDING.includes(type) ||
  !isAttackButton(classifyButtonGroup(type));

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
  // Types are compared exactly, with no change of case or spaces.
  const ofTypes = (types: readonly string[]) =>
    types.map((type) => ({
      key: type,
      label: eventTypeDisplayLabel(type, lang),
      events: events.filter((event) => event.type === type),
    }));
  // A button goes to one side only, as any group other than attack counts as defence. Each button
  // filters the full list on its own, so an event that matches two buttons is counted in both
  // rows.
  const ofButtons = (isAttack: boolean) =>
    buttons
      .filter(({ groupId }) => isAttackButton(groupId) === isAttack)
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
