import type { PlayerRow } from '../../core/data/records';
import { readStoredLanguage } from '../../core/texts/lang';
import { normalizeSport } from '../../model/matchSport';
import { liveLineupPositions } from '../../model/sport';
import { translatePositionWord } from '../../model/uiLabels';

const LONGEST_NAME = 12;

interface DefaultSquad {
  matchId: string;
  userId: string;
  homeTeam: string;
  awayTeam: string;
  sport: string;
  newId: () => string;
  insertMany: (table: 'players', rows: Partial<PlayerRow>[]) => Promise<unknown>;
  countPlayers: () => Promise<number>;
}

/** Players to tag with at once. True when the match had none; its own are kept. */
export async function seedDefaultSquad(squad: DefaultSquad): Promise<boolean> {
  if ((await squad.countPlayers()) > 0) return false;
  const positions = liveLineupPositions(normalizeSport(squad.sport));
  const playersOf = (team: 'home' | 'away', given: string) => {
    // Teams without a name are shown as "Home" and "Away" in every language; names of players are never translated.
    const teamName = given.trim() || (team === 'home' ? 'Home' : 'Away');
    const name = translatePositionWord(teamName, readStoredLanguage()).slice(0, LONGEST_NAME).trimEnd();
    return positions.map((position, index) => ({
      id: squad.newId(),
      match_id: squad.matchId,
      user_id: squad.userId,
      team,
      name: `${name} ${index + 1}`,
      number: index + 1,
      position,
    }));
  };
  await squad.insertMany('players', [
    ...playersOf('home', squad.homeTeam),
    ...playersOf('away', squad.awayTeam),
  ]);
  return true;
}
