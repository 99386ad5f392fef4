/*
 * Builds teams out of the names and players typed into matches. Players are grouped by match, then
 * the matches are walked newest first and each named side is folded into the team of its
 * normalised name. Because of that order, the first value met is the newest one.
 */
import type { MatchRow, PlayerRow, TeamSide } from '../../core/data/records';
import { sortByShirtNumber, sortNewestFirst } from '../../core/data/sortRows';
import type { RosterRow } from './rosterFile';

/** A team that the user has typed into matches. */
export interface DerivedTeam {
  name: string;
  /** An image as a data URL. */
  logo: string | null;
  /** How many matches it played in. */
  matches: number;
  players: RosterRow[];
}

/** What matches are called when nobody names the sides. */
const GENERIC_TEAM_NAMES = new Set([
  'home',
  'away',
  'home team',
  'away team',
  'الفريق الأول',
  'الفريق الثاني',
  'الفريق المضيف',
  'الفريق الضيف',
  '?',
]);

/**
 * Makes "AL AHLY" and " Al Ahly " the same key, for teams and players alike; null becomes an empty
 * key.
 */
export const nameKey = (name: string | null | undefined) => (name ?? '').trim().toLowerCase();

type MatchTeams = Pick<MatchRow, 'id' | 'home_team_name' | 'away_team_name'> &
  Partial<Pick<MatchRow, 'home_team_logo' | 'away_team_logo' | 'created_at'>>;
type MatchPlayer = Pick<PlayerRow, 'match_id' | 'team' | 'name' | 'number' | 'position'>;

const SIDES: TeamSide[] = ['home', 'away'];

/** Name, logo, and each player's number and position are those of the newest match that has them. */
export function deriveTeamsFromRows(matches: MatchTeams[], players: MatchPlayer[]): DerivedTeam[] {
  const playersByMatch = new Map<string, MatchPlayer[]>();
  for (const player of players) {
    const squad = playersByMatch.get(player.match_id);
    if (squad) squad.push(player);
    else playersByMatch.set(player.match_id, [player]);
  }
  const teams = new Map<string, DerivedTeam & { known: Set<string> }>();
  for (const match of sortNewestFirst(matches)) {
    for (const side of SIDES) {
      const name = match[`${side}_team_name`]?.trim();
      const key = nameKey(name);
      if (!name || GENERIC_TEAM_NAMES.has(key)) continue;
      // The spelling of the newest match becomes the display name, since later matches find the
      // team already there.
      const team = teams.get(key) ?? { name, logo: null, matches: 0, players: [], known: new Set() };
      teams.set(key, team);
      team.matches += 1;
      // An older logo fills in only while no newer match has given one; an empty string counts as
      // none.
      team.logo ||= match[`${side}_team_logo`] || null;
      for (const player of playersByMatch.get(match.id) ?? []) {
        const playerKey = nameKey(player.name);
        // A player already known from a newer match is skipped: afsha with 19 there keeps out
        // Afsha with 8 from an older one.
        if (player.team !== side || !playerKey || team.known.has(playerKey)) continue;
        team.known.add(playerKey);
        team.players.push({
          name: player.name.trim(),
          number: player.number ?? null,
          position: player.position || null,
          nationality: null,
        });
      }
    }
  }
  // Drops the helper set known; teams with more matches come first, and ties go by name.
  return [...teams.values()]
    .map(({ known, ...team }) => ({ ...team, players: sortByShirtNumber(team.players) }))
    .sort((a, b) => b.matches - a.matches || a.name.localeCompare(b.name));
}
