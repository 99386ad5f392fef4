import type { PlayerRow } from '../../core/data/records';
import { newUuid } from '../../core/uuid';
import { parseShirtNumber, type RosterRow } from '../teams/rosterFile';
import { type LibraryPlayer, playerKey } from '../teams/teamsLibrary';

/** A player as typed into a form. */
export interface SquadPlayer {
  /** Also the id of the stored player. */
  id: string;
  name: string;
  /** Empty when there is none. */
  number: string;
  position: string;
}

export const emptyPlayer = (): SquadPlayer => ({ id: newUuid(), name: '', number: '', position: '' });

export const isNamed = (player: SquadPlayer) => player.name.trim() !== '';

/** Has a number but no name, and so is not saved. One that is stored already stays. */
export const isLeftOut = (player: SquadPlayer & { state?: string }) =>
  player.number !== '' && !isNamed(player) && player.state !== 'stored';

type PlayerFields = Pick<PlayerRow, 'name' | 'number' | 'position'>;

export const fieldsOfPlayer = ({ name, number, position }: SquadPlayer): PlayerFields => ({
  name,
  number: parseShirtNumber(number),
  position: position || null,
});

export const textsOfPlayer = ({ name, number, position }: PlayerFields | LibraryPlayer) => ({
  name,
  number: String(number ?? ''),
  position: position ?? '',
});

/** A pasted list takes the place of the rows that wait to be filled. Who is there already does not come twice. */
export function withPastedPlayers<Player extends SquadPlayer & { state?: string; deleted?: boolean }>(
  players: Player[],
  pasted: RosterRow[],
  newPlayer: () => Player,
): Player[] {
  const kept = players.filter(
    (player) => isNamed(player) || player.number !== '' || (player.state ?? 'new') !== 'new',
  );
  const shown = kept.filter(({ deleted }) => !deleted);
  const known = new Set(shown.map((player) => playerKey(fieldsOfPlayer(player))));
  const added = pasted.filter((player) => !known.has(playerKey(player)));
  return [...kept, ...added.map((player) => ({ ...newPlayer(), ...textsOfPlayer(player) }))];
}
