/*
 * Tests the team library against an in-memory data adapter: saving sides and teams, importing
 * rosters, deleting, and deriving teams from matches. Each test starts from one team with one
 * player and checks both the returned counts and the stored rows. Running an import twice shows
 * that it adds nothing the second time.
 */
import { beforeEach, expect, test } from 'vitest';
import type { TableName } from '../../core/data/dataAdapter';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { createFakeMatchData } from '../../session/testMatchData';
import { deriveTeamsFromRows } from './derivedTeams';
import {
  deleteLibraryTeam,
  deriveTeamsFromMatches,
  importDerivedTeams,
  importRosterIntoTeam,
  listTeamPlayers,
  saveLibraryTeam,
  upsertTeamWithPlayers,
} from './teamsLibrary';

let data = createFakeMatchData();
// The callback reads data when it is called, so the library can get the adapter of the fresh data
// that beforeEach assigns.
replaceDataAdapter(() => data.adapter);

const USER = 'u1';
const player = (name: string, number: number | null = null) => ({
  name,
  number,
  position: null,
  nationality: null,
});
const names = (table: TableName) => [...data.table(table).values()].map((row) => row.name);

beforeEach(() => {
  data = createFakeMatchData({
    teams: [{ id: 't1', user_id: USER, name: 'Al Ahly', logo_url: 'old' }],
    team_players: [{ id: 'p1', user_id: USER, team_id: 't1', name: 'Shenawy', number: 1 }],
  });
});

test('a side saved again adds only new players and leaves the team as it is', async () => {
  // Case and outer spaces are ignored, so the first entry is the stored Shenawy with number 1.
  // Number 16 makes another player, the blank name is dropped, and both Twins count although they
  // are equal: 3 added.
  const side = [
    player(' shenawy', 1),
    player('Shenawy', 16),
    player(' '),
    player('Twin', 5),
    player('Twin', 5),
  ];
  expect(await upsertTeamWithPlayers(USER, ' al ahly ', side, 'new')).toEqual({
    teamId: 't1',
    created: false,
    added: 3,
  });
  expect(data.table('teams').get('t1')).toMatchObject({ name: 'Al Ahly', logo_url: 'old' });
  expect(await upsertTeamWithPlayers(USER, ' Zamalek ', [], 'new')).toMatchObject({
    created: true,
    added: 0,
  });
  expect(names('teams')).toEqual(['Al Ahly', 'Zamalek']);
});

test('an edited team keeps what another computer has changed, and without edits nothing is written', async () => {
  const details = { name: 'Al Ahly', country: 'Egypt', primary_color: null, logo_url: 'old' };
  const opened = { id: 't1', user_id: USER, ...details };
  // Details equal to the opened row must cause no request at all.
  await saveLibraryTeam(USER, 't1', details, opened);
  expect(data.requests).toEqual([]);
  // Stands for a change made elsewhere after the team was opened. The next save edits only the
  // country, so this logo has to survive.
  data.table('teams').set('t1', { ...opened, logo_url: 'new' });
  await saveLibraryTeam(USER, 't1', { ...details, country: null }, opened);
  expect(data.table('teams').get('t1')).toMatchObject({ country: null, logo_url: 'new' });
  // Deleted there: the edit must not go nowhere.
  data.table('teams').clear();
  // The row is gone, so the save has to store a whole team: the unedited country is expected back
  // along with the new name.
  await saveLibraryTeam(USER, 't1', { ...details, name: 'Ahly' }, opened);
  expect(data.table('teams').get('t1')).toMatchObject({ user_id: USER, name: 'Ahly', country: 'Egypt' });
});

test('the same roster twice adds nothing the second time', async () => {
  const roster = [player('Shenawy', 1), player('Shenawy', 16), player('Afsha', 19)];
  // Reads afresh before each import, so the second one is given the two players that the first one
  // added.
  const read = () => listTeamPlayers('t1');
  expect(await importRosterIntoTeam(USER, 't1', await read(), roster)).toEqual({ added: 2, skipped: 1 });
  expect(await importRosterIntoTeam(USER, 't1', await read(), roster)).toEqual({ added: 0, skipped: 3 });
  expect((await read()).map(({ number }) => number)).toEqual([1, 16, 19]);
});

test('a deleted team takes its players along', async () => {
  await deleteLibraryTeam('t1');
  expect([...names('teams'), ...names('team_players')]).toEqual([]);
});

/**
 * The id doubles as created_at, so match 3 is the newest; more comes last and can override any
 * field.
 */
const match = (id: string, home: string, away: string, more = {}) => ({
  id,
  user_id: USER,
  home_team_name: home,
  away_team_name: away,
  home_team_logo: null,
  away_team_logo: null,
  created_at: id,
  ...more,
});
const inMatch = (match_id: string, team: string, name: string, number: number | null) => ({
  id: crypto.randomUUID(),
  user_id: USER,
  match_id,
  team,
  name,
  number,
  position: '',
});

test('teams of matches: the newest match decides, generic names are no teams', () => {
  const matches = [
    match('1', 'AL AHLY', 'Zamalek', { home_team_logo: 'older logo' }),
    match('2', 'Home', ' ? '),
    match('3', 'الفريق الأول', ' Al Ahly '),
  ];
  // Al Ahly is away in match 3 and at home in match 1, which makes 2 matches. Afsha gets 19 from
  // the newer one, while Maaloul and the logo come from the older. Nobody plays for a side with a
  // generic name and so belongs to no team.
  const players = [
    inMatch('1', 'home', 'Afsha', 8),
    inMatch('1', 'home', 'Maaloul', 21),
    inMatch('3', 'away', ' afsha ', 19),
    inMatch('3', 'away', ' ', 4),
    inMatch('3', 'home', 'Nobody', 4),
  ];
  expect(deriveTeamsFromRows(matches, players)).toEqual([
    {
      name: 'Al Ahly',
      logo: 'older logo',
      matches: 2,
      players: [player('afsha', 19), player('Maaloul', 21)],
    },
    { name: 'Zamalek', logo: null, matches: 1, players: [] },
  ]);
});

test('importing teams of matches counts a team without new players as neither new nor changed', async () => {
  data.table('matches').set('1', match('1', 'AL AHLY', 'Zamalek'));
  for (const row of [inMatch('1', 'home', 'Shenawy', 1), inMatch('1', 'away', 'Zizo', 25)])
    data.table('players').set(row.id, row);
  const found = await deriveTeamsFromMatches(USER);
  // Al Ahly already has Shenawy with number 1, so it counts as neither created nor updated;
  // Zamalek is created with Zizo as the one added player.
  expect(await importDerivedTeams(USER, found)).toEqual({
    teamsCreated: 1,
    teamsUpdated: 0,
    playersAdded: 1,
  });
  expect(await importDerivedTeams(USER, found)).toEqual({
    teamsCreated: 0,
    teamsUpdated: 0,
    playersAdded: 0,
  });
});
