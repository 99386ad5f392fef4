// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { createFakeMatchData } from '../../session/testMatchData';
import {
  type EditedPlayer,
  loadEditedMatch,
  markedAsSent,
  newPlayer,
  saveEditedMatch,
  withLibrarySquad,
  withoutPlayer,
} from './editedMatch';

let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);

const stored = (number: number, name = `P${number}`) => ({
  id: `${number}`,
  match_id: 'm1',
  team: 'home',
  name,
  number,
  position: 'CB',
});

beforeEach(() => {
  data = createFakeMatchData({
    matches: [
      { id: 'm1', home_team_name: 'Reds', away_team_name: 'Blues', home_score: 2, competition: 'Cup' },
    ],
    players: [5, 4, 3, 2, 1].map((number) => stored(number)),
  });
});

const state = (players: EditedPlayer[]) =>
  players.map(({ id, name, number, deleted }) => `${deleted ? '-' : ''}${id.slice(0, 1)}:${name}#${number}`);

test('a library squad keeps the players who are in both', async () => {
  const { home } = await loadEditedMatch('m1');
  const player = { id: 'x', user_id: 'u', team_id: 't', position: null, nationality: null };
  const players = withLibrarySquad(
    [...home.players, { ...newPlayer(), name: 'Typed' }],
    [
      { ...player, name: 'Two', number: 2 },
      { ...player, name: 'Nine', number: 9 },
      { ...player, name: ' p4 ', number: null },
    ],
  );
  expect(players[1]).toMatchObject({ name: 'Nine', number: '9', state: 'new' });
  expect(state(players.toSpliced(1, 1))).toEqual(['2:Two#2', '4: p4 #', '-1:P1#1', '-3:P3#3', '-5:P5#5']);
});

test('a name goes before a number, and tells two of one name apart by theirs', async () => {
  const { home } = await loadEditedMatch('m1');
  const named = home.players.map((player, index) => ({
    ...player,
    name: ['Ali', 'Ali', 'Omar', 'Sami', 'Zaki'][index]!,
  }));
  const player = { id: 'x', user_id: 'u', team_id: 't', position: null, nationality: null };
  const players = withLibrarySquad(named, [
    { ...player, name: 'New', number: 4 },
    { ...player, name: 'Sami', number: 3 },
    { ...player, name: 'Omar', number: 9 },
    { ...player, name: 'Ali', number: 2 },
    { ...player, name: 'Ali', number: 5 },
  ]);
  expect(players[0]).toMatchObject({ name: 'New', state: 'new' });
  expect(state(players.slice(1))).toEqual(['4:Sami#3', '3:Omar#9', '2:Ali#2', '1:Ali#5', '-5:Zaki#5']);
});

test('passes to a player who is renamed name him as he is called now', async () => {
  const pass = (id: string, receiver: string, notes: string) =>
    data.table('match_events').set(id, {
      id,
      match_id: 'm1',
      player_id: '1',
      notes,
      sub_tags: [{ category: '__receiver', value: receiver }],
    });
  pass('to him', '2', '→ 2 P2 • @ (10,20)');
  pass('written otherwise', '2', 'to the left');
  pass('to another', '3', '→ 3 P3 late → 2 P2');
  const match = await loadEditedMatch('m1');
  const players = match.home.players.map((player) =>
    player.id === '2' ? { ...player, name: 'Omar', number: '9' } : player,
  );
  await saveEditedMatch('u1', { ...match, home: { ...match.home, players } }, match);
  expect([...data.table('match_events').values()].map(({ notes }) => notes)).toEqual([
    '→ 9 Omar • @ (10,20)',
    'to the left',
    '→ 3 P3 late → 2 P2',
  ]);
});

test('a removed player leaves at once when never stored, else with the next save', async () => {
  const { home } = await loadEditedMatch('m1');
  const added = newPlayer();
  const players = withoutPlayer(withoutPlayer([...home.players, added], added.id), '3');
  expect(state(players)).toEqual(['1:P1#1', '2:P2#2', '-3:P3#3', '4:P4#4', '5:P5#5']);
});

test('a save repeated after half a failure stores every player once', async () => {
  const match = await loadEditedMatch('m1');
  const added = { ...newPlayer(), name: 'New', number: '٧' };
  const regretted = { ...newPlayer(), name: 'Regretted' };
  const edited = {
    ...match,
    competition: '',
    home: { ...match.home, players: [...withoutPlayer(match.home.players, '1'), added, regretted] },
  };
  data.faults.onWrite = (kind, rows) => {
    if (kind === 'update' && rows[0]?.id === '4') throw new Error('offline');
  };
  await expect(saveEditedMatch('u1', edited)).rejects.toThrow('offline');

  data.faults.onWrite = () => {};
  const sent = { ...edited.home, players: withoutPlayer(markedAsSent(edited.home.players), regretted.id) };
  await saveEditedMatch('u1', { ...edited, home: sent });
  const names = [...data.table('players').values()].map((player) => `${player.name}#${player.number}`);
  expect(names.sort()).toEqual(['New#7', 'P2#2', 'P3#3', 'P4#4', 'P5#5']);
  expect(data.table('matches').get('m1')).toMatchObject({ competition: null, home_score: 2, away_score: 0 });
});

test('what another computer has changed since the form was opened stays', async () => {
  const opened = await loadEditedMatch('m1');
  data.table('matches').set('m1', { ...data.table('matches').get('m1')!, home_score: 3 });
  data.table('players').set('2', { ...stored(2, 'Renamed there'), id: '2' });
  const players = opened.home.players.map((player) =>
    player.id === '2' ? { ...player, position: 'GK' } : player,
  );
  await saveEditedMatch('u1', { ...opened, venue: 'Arena', home: { ...opened.home, players } }, opened);
  expect(data.table('matches').get('m1')).toMatchObject({ home_score: 3, venue: 'Arena' });
  expect(data.table('players').get('2')).toMatchObject({ name: 'Renamed there', position: 'GK' });
  // Untouched rows are not sent again: they would go over what lies in the backend.
  expect(data.requests.flatMap(({ ids }) => ids)).toEqual(['m1', '2']);
});

test('a backend without a sport column takes the other changes', async () => {
  const match = await loadEditedMatch('m1');
  const update = vi.spyOn(data.adapter, 'update').mockRejectedValueOnce({ message: "no column 'sport'" });
  await saveEditedMatch('u1', { ...match, sport: 'handball', venue: 'Arena' });
  expect(update.mock.calls[1]?.[2]).not.toHaveProperty('sport');
  expect((await loadEditedMatch('m1')).sport).toBe('handball');
});
