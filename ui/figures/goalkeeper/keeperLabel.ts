import type { Player } from '../../core/data/records';
import { shirtNumberOf } from '../../model/playerLabel';

/** "1.Name"; a dash for a missing number. */
export const keeperLabel = (player: Pick<Player, 'name' | 'number'>) =>
  `${shirtNumberOf(player)}.${player.name}`;
