import type { PlayerRow } from '../../core/data/records';
import { newUuid } from '../../core/uuid';
import { parseShirtNumber } from '../teams/rosterFile';
import type { LibraryPlayer } from '../teams/teamsLibrary';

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
