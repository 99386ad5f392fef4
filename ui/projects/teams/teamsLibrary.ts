import { queryOptions } from '@tanstack/react-query';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchRow, PlayerRow, TeamPlayerRow, TeamRow } from '../../core/data/records';
import { inThisOrder, sortByShirtNumber, sortNewestFirst } from '../../core/data/sortRows';
import { newUuid } from '../../core/uuid';
import { saveEdits } from '../saveEdits';
import { type DerivedTeam, deriveTeamsFromRows, nameKey } from './derivedTeams';
import type { RosterRow } from './rosterFile';

export type LibraryTeam = Pick<
  TeamRow,
  'id' | 'user_id' | 'name' | 'country' | 'primary_color' | 'logo_url' | 'created_at'
>;
export type LibraryPlayer = Pick<
  TeamPlayerRow,
  'id' | 'user_id' | 'team_id' | 'name' | 'number' | 'position' | 'nationality'
>;

/** What the user fills in of a team. */
export type TeamDetails = Pick<TeamRow, 'name' | 'country' | 'primary_color' | 'logo_url'>;

/** Newest first. */
export const listTeams = async (userId: string): Promise<LibraryTeam[]> =>
  sortNewestFirst(await getDataAdapter().select<LibraryTeam>('teams', { user_id: userId }));

/** By shirt number. */
export const listTeamPlayers = async (teamId: string): Promise<LibraryPlayer[]> =>
  sortByShirtNumber(await getDataAdapter().select<LibraryPlayer>('team_players', { team_id: teamId }));

export const libraryTeams = (userId: string) =>
  queryOptions({ queryKey: ['libraryTeams', userId], queryFn: () => listTeams(userId) });

export const teamSquad = (teamId: string) =>
  queryOptions({ queryKey: ['teamSquad', teamId], queryFn: () => listTeamPlayers(teamId) });

/** Within a team the same name with another number is another player. */
export const playerKey = ({ name, number }: Pick<RosterRow, 'name' | 'number'>) =>
  `${nameKey(name)}#${number ?? ''}`;

/** Answers how many were added. Does not look for players that the team already has. */
export async function addTeamPlayers(userId: string, teamId: string, players: RosterRow[]): Promise<number> {
  const rows = players
    .filter((player) => player.name.trim())
    .map(({ name, number, position, nationality }) => ({
      id: newUuid(),
      user_id: userId,
      team_id: teamId,
      name: name.trim(),
      number,
      position,
      nationality,
    }));
  if (rows.length > 0) await getDataAdapter().insertMany<TeamPlayerRow>('team_players', inThisOrder(rows));
  return rows.length;
}

interface StoredTeam {
  teamId: string;
  created: boolean;
  /** Players that the team did not have yet. */
  added: number;
}

/** Brings a squad into the team of that name; a team that is there already keeps its own name and logo. */
export const upsertTeamWithPlayers = async (
  userId: string,
  name: string,
  players: RosterRow[],
  logo?: string | null,
): Promise<StoredTeam> => upsertInto(await listTeams(userId), userId, name, players, logo);

async function upsertInto(
  teams: Pick<LibraryTeam, 'id' | 'name'>[],
  userId: string,
  name: string,
  players: RosterRow[],
  logo: string | null = null,
): Promise<StoredTeam> {
  const known = teams.find((team) => nameKey(team.name) === nameKey(name));
  const team = known ?? { id: newUuid(), name: name.trim() };
  if (!known) await getDataAdapter().insert('teams', { ...team, user_id: userId, logo_url: logo });
  const squad = new Set(known ? (await listTeamPlayers(team.id)).map(playerKey) : []);
  const missing = players.filter((player) => !squad.has(playerKey(player)));
  return { teamId: team.id, created: !known, added: await addTeamPlayers(userId, team.id, missing) };
}

export async function deriveTeamsFromMatches(userId: string): Promise<DerivedTeam[]> {
  const [matches, players] = await Promise.all([
    getDataAdapter().select<MatchRow>('matches', { user_id: userId }),
    getDataAdapter().select<PlayerRow>('players', { user_id: userId }),
  ]);
  return deriveTeamsFromRows(matches, players);
}

export async function importDerivedTeams(userId: string, teams: DerivedTeam[]) {
  const report = { teamsCreated: 0, teamsUpdated: 0, playersAdded: 0 };
  const library = await listTeams(userId);
  for (const { name, players, logo } of teams) {
    const { created, added } = await upsertInto(library, userId, name, players, logo);
    if (created) report.teamsCreated += 1;
    else if (added > 0) report.teamsUpdated += 1;
    report.playersAdded += added;
  }
  return report;
}

/** `opened` is the team before it was edited. Without one it is new; stored twice, it is still one team. */
export const saveLibraryTeam = (
  userId: string,
  teamId: string,
  details: TeamDetails,
  opened: LibraryTeam | null,
): Promise<unknown> =>
  opened
    ? saveEdits<TeamDetails>('teams', teamId, opened, details, opened)
    : getDataAdapter().upsert<LibraryTeam>('teams', { id: teamId, user_id: userId, ...details });

/** The row first: a team that can't be deleted keeps its players, and other computers keep their copy whole. */
export async function deleteLibraryTeam(teamId: string): Promise<void> {
  const adapter = getDataAdapter();
  await adapter.remove('teams', { id: teamId });
  // Players without a team show up nowhere.
  await adapter.remove('team_players', { team_id: teamId }).catch(() => {});
}

/** Adds the players that the team does not have yet. */
export async function importRosterIntoTeam(
  userId: string,
  teamId: string,
  squad: Pick<LibraryPlayer, 'name' | 'number'>[],
  rows: RosterRow[],
): Promise<{ added: number; skipped: number }> {
  const known = new Set(squad.map(playerKey));
  const added = await addTeamPlayers(
    userId,
    teamId,
    rows.filter((row) => !known.has(playerKey(row))),
  );
  return { added, skipped: rows.length - added };
}
