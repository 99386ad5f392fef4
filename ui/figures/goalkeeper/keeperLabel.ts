import type { Match, MatchEvent, Player } from '../../core/data/records';
import { shirtNumberOf } from '../../model/subTagStats';

/** "1.Name"; a dash for a missing number. */
export const keeperLabel = (player: Pick<Player, 'name' | 'number'>) =>
  `${shirtNumberOf(player)}.${player.name}`;

/** What the sheet is about, under its title. */
export const matchLine = ({ competition, date, homeTeam, awayTeam }: Match): string[] =>
  [competition, date, `${homeTeam.name} vs ${awayTeam.name}`].filter((part): part is string => Boolean(part));

export const isGoalAgainst = ({ type }: Pick<MatchEvent, 'type'>) => /conceded|goal-against/i.test(type);
