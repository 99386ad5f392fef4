import type { MatchEvent, Player } from '../../core/data/records';
import { ATTACK_MATRIX_TYPES, DEFENCE_MATRIX_TYPES } from '../data/matchReportCategories';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import { playerRows } from './byPlayer';
import { outcomeCell, type StatCell } from './statCells';

export interface ActionMatrixCell extends StatCell {
  type: string;
}

export interface ActionMatrixRow<P = Player> {
  player: P;
  cells: ActionMatrixCell[];
  /** All events of the player, also of types without a column. */
  total: number;
}

interface MatrixButton {
  label: string;
  eventType: string;
  groupId?: string | null;
}

const MOST_COLUMNS = 10;
const DEFENCE_GROUPS = ['grp-ind-defense', 'grp-ind-gk'];

/** A row for each player who did anything of the given types, the busiest first. */
export function actionMatrixRows<P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
  types: readonly string[],
): ActionMatrixRow<P>[] {
  return playerRows(players, events, (player, own) => ({
    player,
    cells: types.map((type) => ({ type, ...outcomeCell(own.filter((event) => event.type === type)) })),
    total: own.length,
  }))
    .filter(({ cells }) => cells.some(({ total }) => total > 0))
    .sort((a, b) => b.total - a.total);
}

const occurring = (types: readonly string[], events: readonly MatchEvent[]) => {
  // What nobody is named for has no row, and needs no column.
  const seen = new Set(events.flatMap(({ type, playerId }) => (playerId ? type : [])));
  return types.filter((type) => seen.has(type)).slice(0, MOST_COLUMNS);
};

export const attackMatrixTypes = (events: readonly MatchEvent[]): string[] =>
  occurring(ATTACK_MATRIX_TYPES, events);

export const defenceMatrixTypes = (events: readonly MatchEvent[]): string[] =>
  occurring(DEFENCE_MATRIX_TYPES, events);

/** The columns of a team's two matrices, as its board groups the buttons. */
export function matrixTypesOfButtons(
  events: readonly MatchEvent[],
  buttons: readonly MatrixButton[],
): { attack: string[]; defence: string[] } {
  const typesOf = (isInGroup: (groupId: string) => boolean) =>
    occurring(
      [...new Set(buttons.filter(({ groupId }) => isInGroup(groupId ?? '')).map((one) => one.eventType))],
      events,
    );
  const attack = typesOf((groupId) => groupId === '' || groupId === 'grp-ind-attack');
  const defence = typesOf((groupId) => DEFENCE_GROUPS.includes(groupId));
  return {
    attack: attack.length > 0 ? attack : attackMatrixTypes(events),
    defence: defence.length > 0 ? defence : defenceMatrixTypes(events),
  };
}

/** The heads of the columns: a button's own label before that of the event type. */
export const matrixTypeLabels = (buttons: readonly MatrixButton[]): ReadonlyMap<string, string> =>
  new Map([...EVENT_TYPE_LABELS, ...buttons.map(({ eventType, label }) => [eventType, label] as const)]);
