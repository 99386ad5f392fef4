import type { MatchEvent, Player } from '../../core/data/records';
import { shirtNumberOf } from '../../model/subTagStats';

/** "1.Name"; a dash for a missing number. */
export const keeperLabel = (player: Pick<Player, 'name' | 'number'>) =>
  `${shirtNumberOf(player)}.${player.name}`;

export const isGoalAgainst = ({ type }: Pick<MatchEvent, 'type'>) => /conceded|goal-against/i.test(type);
