// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { loadKitColors } from '../../model/kitColors';
import { createFakeMatchData } from '../../session/testMatchData';
import { type MatchDraft, newMatchDraft, storeNewMatch, withLibraryTeam, withSport } from './newMatch';

let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);

beforeEach(() => {
  data = createFakeMatchData();
});

const named = (draft: MatchDraft, ...names: string[]): MatchDraft => ({
  ...draft,
  home: {
    ...draft.home,
    players: draft.home.players.map((player, index) => ({ ...player, name: names[index] ?? '' })),
  },
});
const homeNames = (draft: MatchDraft) => draft.home.players.map((player) => player.name);

test('a change of sport drops empty rows only', () => {
  const football = named(newMatchDraft('football'), 'A', '', '', '', '', '', '', 'H', '', 'J');
  const handball = withSport(football, 'handball');
  expect(homeNames(handball)).toEqual(['A', '', '', '', '', '', '', 'H', 'J']);
  expect(handball.away.players).toHaveLength(7);
  expect(withSport(handball, 'football').home.players).toHaveLength(11);
});

test('a library team brings its name, its logo or none, and its players if it has any', () => {
  const draft = named(newMatchDraft('football'), 'A');
  const logo = withLibraryTeam(draft, 'home', { name: 'Reds', logo_url: 'data:' }, []);
  expect([logo.home.name, logo.home.logo, homeNames(logo)[0]]).toEqual(['Reds', 'data:', 'A']);
  const player = { id: 'p', user_id: 'u', team_id: 't', nationality: null };
  const full = withLibraryTeam(logo, 'home', { name: 'Blues', logo_url: null }, [
    { ...player, name: 'B', number: 0, position: null },
  ]);
  expect(full.home).toMatchObject({ logo: null, players: [{ name: 'B', number: '0', position: '' }] });
});

test('creating again after half a failure goes on with the same match', async () => {
  const place = { projectId: 'p1', userId: 'u1', unnamed: { home: 'Home', away: 'Away' }, isRetry: false };
  const draft = named(newMatchDraft('handball'), ' Ana ', 'Eva', '  ');
  data.faults.onWrite = (_, rows) => {
    if (rows.some((row) => 'match_id' in row)) throw new Error('offline');
  };
  await expect(storeNewMatch(draft, place)).rejects.toThrow('offline');

  data.faults.onWrite = () => {};
  await storeNewMatch(draft, place);
  // Its answer got lost, and the user has changed the form since.
  const changed = named({ ...draft, competition: ' ' }, 'Ana');
  changed.home.color = '#FFFFFF';
  await storeNewMatch(changed, { ...place, isRetry: true });

  expect([...data.table('matches').values()]).toEqual([
    expect.objectContaining({
      id: draft.id,
      home_team_name: 'Home',
      competition: ' ',
      venue: null,
      sport: 'handball',
    }),
  ]);
  expect([...data.table('players').values()]).toMatchObject([{ name: 'Ana', team: 'home', number: null }]);
  expect(loadKitColors(draft.id).home).toBe('#FFFFFF');
});
