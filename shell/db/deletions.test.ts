/*
 * Plays out deletions between two computers that share one test backend. The tests change rows on
 * one computer, sync the computers in a chosen order and compare what they and the backend hold.
 * That order is part of each case: a deletion reaches the other computer only when the first has
 * sent it and the other syncs after that. Single tags and players follow a deletion made
 * elsewhere, while matches, projects and teams stay until somebody works in them again. The last
 * test mixes work on matches and tags at random over a failing line.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { deletedVideosKey } from '../../bridge/deletedVideo';
import { getSetting } from './storeSettings';
import { type Computer, startTestCloud } from './testCloud';

vi.setConfig({ testTimeout: 60_000 });

const cloud = startTestCloud();
const { newComputer, cloudRows } = cloud;
beforeEach(cloud.emptyCloud);

const MATCH = { project_id: 'p', home_team_name: 'A', away_team_name: 'B' };

/** Two computers that hold the same match with the events a, b and c. */
async function twoComputers(): Promise<[Computer, Computer]> {
  const [one, two] = [await newComputer(), await newComputer()];
  one.save('projects', { id: 'p', name: 'Season' });
  one.save('matches', { id: 'm', ...MATCH });
  for (const id of ['a', 'b', 'c']) one.save('match_events', { id });
  await syncAll(one, two);
  return [one, two];
}

/**
 * Runs the passes one after another in the order given and fails on a reported error. What the
 * last computer sends reaches an earlier one only if that is named again, hence calls such as
 * syncAll(two, one, two, one).
 */
async function syncAll(...computers: Computer[]) {
  for (const computer of computers) expect((await computer.sync()).errors).toEqual([]);
}

const idsOf = (rows: unknown) => (rows as { id: string }[]).map(({ id }) => id).join('');
const events = (computer: Computer) => idsOf(computer.rows('match_events'));
const eventsInCloud = async () => idsOf(await cloudRows('match_events'));

describe('a tag that was deleted on one computer', () => {
  test('goes from the others, and stays away when they tag on', async () => {
    const [one, two] = await twoComputers();
    one.remove('match_events', 'b');
    await one.sync();
    two.save('match_events', { id: 'd' });
    expect(await two.sync()).toMatchObject({ pulled: 2, errors: [] });
    await one.sync();
    expect([events(one), events(two), await eventsInCloud()]).toEqual(['acd', 'acd', 'acd']);
  });

  test('stays where it has unsent changes, and comes back from there to stay', async () => {
    const [one, two] = await twoComputers();
    one.remove('match_events', 'b');
    await one.sync();
    // This edit comes before two has heard of the deletion, so b is unsent there and
    // deleteUnchanged leaves it. The second round of passes shows that the old note does not take
    // it away later.
    two.save('match_events', { id: 'b', notes: 'offside' });
    await syncAll(two, one, two, one);
    expect(await cloudRows('match_events')).toContainEqual({ id: 'b', notes: 'offside' });
    expect([events(one), events(two)]).toEqual(['abc', 'abc']);
  });

  test('stays with an operator who clears up, and in a backend from before there were notes', async () => {
    const [one, two] = await twoComputers();
    // Deletes straight in the database, not through a computer. A row that is merely missing there
    // is no reason to delete it here: pullDeletions goes by notes alone.
    await cloud.backend().database.exec("delete from match_events where id = 'a'");
    await syncAll(two);
    expect(events(two)).toBe('abc');

    const realFetch = globalThis.fetch;
    // Sends the request for notes to a table that does not exist. pullDeletions swallows a status
    // from 400 to 499, so the passes still report no errors, and b stays on two for want of a
    // note.
    vi.stubGlobal('fetch', (address: string, init: RequestInit) =>
      realFetch(address.replace('/deleted_rows', '/no_such_table'), init),
    );
    one.remove('match_events', 'b');
    await syncAll(one, two);
    expect(events(two)).toBe('abc');
  });
});

test('a player who was removed and brought back is there again on the others, for his tags', async () => {
  const [one, two] = await twoComputers();
  const player = { id: 'sami', team: 'home', name: 'Sami' };
  one.save('players', player);
  await syncAll(one, two);
  one.remove('players', 'sami');
  await syncAll(one, two);
  expect(two.rows('players', 'id')).toEqual([]);
  // The same id is stored anew after its deletion, so the older note must no longer apply to it.
  // The last pass of one checks this on the computer that made the deletion.
  one.save('players', { ...player, _deleted: 0 });
  await syncAll(one, two, one);
  for (const computer of [one, two])
    expect(computer.rows('players', 'id, name')).toEqual([{ id: 'sami', name: 'Sami' }]);
});

test('the slot of a live recording stays until the recording is saved', async () => {
  const [one, two] = await twoComputers();
  for (const [id, file_name] of [
    ['live', 'LIVE_CAMERA'],
    ['file', 'final.mp4'],
  ] as const) {
    two.save('match_videos', { id, file_name });
  }
  await syncAll(two, one);
  for (const id of ['live', 'file']) one.remove('match_videos', id);
  await syncAll(one, two);
  expect(two.rows('match_videos', 'id')).toEqual([{ id: 'live' }]);
  // The file may be picked again here, and then belongs to the same events.
  const remembered = getSetting(two.store, deletedVideosKey('m')) ?? '';
  // takeNotes calls rememberVideo before it deletes; afterwards there would be no row to copy the
  // file name from.
  expect(JSON.parse(remembered)).toContainEqual(
    expect.objectContaining({ id: 'file', fileName: 'final.mp4' }),
  );
});

describe('a match that was deleted on one computer', () => {
  test('stays on the others, whole, and out of the backend until somebody tags it', async () => {
    const [one, two] = await twoComputers();
    // Tag c is deleted by itself before the match, yet two has to keep it as well: the match stays
    // there with 'abc'.
    one.remove('match_events', 'c');
    one.remove('matches', 'm');
    one.remove('projects', 'p');
    await syncAll(one, two, two);
    expect([events(one), events(two), await eventsInCloud()]).toEqual(['', 'abc', '']);

    // The new tag puts the match in use. sendWhole then sends the project, the match and its
    // contents in that order, though a, b and c have no changes that a push would pick up.
    two.save('match_events', { id: 'd' });
    await syncAll(two, one);
    expect(await cloudRows('matches', 'id')).toEqual([{ id: 'm' }]);
    expect(one.rows('projects', 'id')).toEqual([{ id: 'p' }]);
    expect([events(one), events(two), await eventsInCloud()]).toEqual(['abcd', 'abcd', 'abcd']);
  });

  test('comes back whole when the tag went out before the deletion was known', async () => {
    const [one, two] = await twoComputers();
    two.save('match_events', { id: 'd' });
    const realFetch = globalThis.fetch;
    // Lets one delete the match while the tag of two is on its way. Once d counts as sent, only an
    // updated_at later than the deletion can show isInUse that somebody works in the match.
    vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
      if (init.method === 'POST') {
        // Has to come before the sync of one, whose own requests would otherwise run into this
        // stub and start the deletion again.
        vi.unstubAllGlobals();
        one.remove('matches', 'm');
        await one.sync();
      }
      return realFetch(address, init);
    });
    await syncAll(two, two, one);
    expect([events(one), await eventsInCloud()]).toEqual(['abcd', 'abcd']);
    expect(one.rows('matches', 'id')).toEqual([{ id: 'm' }]);
  });
});

describe('a project that was deleted on one computer', () => {
  test('stays on the others, and goes back to the backend with a new match in it', async () => {
    const [one, two] = await twoComputers();
    one.remove('projects', 'p');
    await syncAll(one, two);
    expect(two.rows('projects', 'id')).toEqual([{ id: 'p' }]);
    // Deleting a match is no work in its project: isInUse skips rows with _deleted = 1, so the
    // project stays out of the backend.
    two.remove('matches', 'm');
    await syncAll(two);
    expect(await cloudRows('projects', 'id')).toEqual([]);

    two.save('matches', { id: 'new', ...MATCH });
    await syncAll(two, one);
    expect(one.rows('projects', 'id, name')).toEqual([{ id: 'p', name: 'Season' }]);
    // Only two deleted m, and a match does not follow a deletion made elsewhere, so one still has
    // it.
    expect(one.rows('matches', 'id')).toEqual([{ id: 'm' }, { id: 'new' }]);
  });
});

describe('the library of teams', () => {
  async function twoSquads(): Promise<[Computer, Computer]> {
    const [one, two] = [await newComputer(), await newComputer()];
    one.save('teams', { id: 't', name: 'Home' });
    for (const id of ['a', 'b', 'c']) one.save('team_players', { id, team_id: 't', name: id });
    await syncAll(one, two);
    return [one, two];
  }
  const squad = (computer: Computer) => idsOf(computer.rows('team_players', 'id'));

  test('a player who was deleted on one computer goes from the others', async () => {
    const [one, two] = await twoSquads();
    one.remove('team_players', 'b');
    await syncAll(one, two);
    expect(squad(two)).toBe('ac');
  });

  test('a deleted team stays on the others, whole, and comes back from there when it is worked on', async () => {
    const [one, two] = await twoSquads();
    one.remove('teams', 't');
    // The players are deleted one by one along with their team, and two still has to keep them, as
    // they belong to a team that stays whole.
    for (const id of ['a', 'b', 'c']) one.remove('team_players', id);
    await syncAll(one, two, two);
    expect([squad(one), squad(two)]).toEqual(['', 'abc']);

    two.save('team_players', { id: 'd', team_id: 't', name: 'd' });
    await syncAll(two, one);
    expect(one.rows('teams', 'name')).toEqual([{ name: 'Home' }]);
    expect(squad(one)).toBe('abcd');
  });
});

test('a deleted playlist does not come back with its match', async () => {
  const [one, two] = await twoComputers();
  for (const id of ['kept', 'deleted']) one.save('user_playlists', { id });
  await syncAll(one, two);
  one.remove('user_playlists', 'deleted');
  // This pass makes the playlist's deletion known before the match goes. When two later sends the
  // whole match, it no longer has that playlist to send.
  await syncAll(one, two);
  one.remove('matches', 'm');
  await syncAll(one, two);
  two.save('match_events', { id: 'd' });
  await syncAll(two);
  expect(await cloudRows('user_playlists', 'id')).toEqual([{ id: 'kept' }]);
});

/** The same numbers for the same seed (a linear congruential generator). */
function createRandom(seed: number) {
  let state = seed;
  return () => {
    // The shift keeps the state between 0 and 2 ** 32 - 1, so the result is below 1 and oneOf
    // never reaches past the end of its list. Seed 0 first gives 1013904223, which is about 0.236.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/**
 * Unset, 0 or no number means 6 rounds. The title of a test shows its seed, with which the same
 * draws can be repeated.
 */
const ROUNDS = Number(process.env.ZV_SYNC_ROUNDS) || 6;

test.each(Array.from({ length: ROUNDS }, (_, seed) => seed))(
  'two computers work on the same matches over a failing line and end up equal (%i)',
  async (seed) => {
    const random = createRandom(seed);
    const oneOf = <Item>(items: Item[]) => items[Math.floor(random() * items.length)]!;
    const computers = [await newComputer(), await newComputer()];
    let made = 0;

    function work(computer: Computer) {
      made += 1;
      const matches = computer.store.all('SELECT id FROM matches WHERE _deleted = 0');
      if (matches.length === 0 || random() < 0.05) {
        return computer.save('matches', { id: `m${seed}-${made}`, ...MATCH });
      }
      const match_id = String(oneOf(matches).id);
      const tags = computer.store.all('SELECT id FROM match_events WHERE match_id = ? AND _deleted = 0', [
        match_id,
      ]);
      const tag = tags.length > 0 && String(oneOf(tags).id);
      // One draw decides by ascending limits. With a tag at hand, 6 % delete the match, 6 % change
      // it, 18 % delete the tag, 5 % save it whole, 25 % edit one column and 40 % add a tag.
      // Without one, the remaining 88 % add a tag.
      const action = random();
      if (action < 0.06) computer.remove('matches', match_id);
      else if (action < 0.12) computer.save('matches', { id: match_id, ...MATCH, venue: `${made}` });
      else if (tag && action < 0.3) computer.remove('match_events', tag);
      else if (tag && action < 0.35) computer.save('match_events', { id: tag, match_id, notes: `${made}` });
      else if (tag && action < 0.6) {
        computer.edit('match_events', tag, oneOf(['notes', 'event_label']), `${made}`);
      } else computer.save('match_events', { id: `e${seed}-${made}`, match_id });
    }

    // While one computer waits for an answer, the line may break and the other computer goes on.
    const realFetch = globalThis.fetch;
    // The passes started inside the stub go through it themselves; without this flag they could
    // start further ones within each other.
    let isBusy = false;
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      const fate = random();
      if (fate < 0.05) throw new TypeError('fetch failed');
      if (fate < 0.08) return new Response('out of order', { status: 500 });
      const response = await realFetch(...request);
      // The backend has already done its work here, so the computer must cope with sending the
      // same thing twice.
      if (fate < 0.13) throw new TypeError('the answer is lost');
      if (fate < 0.2) work(oneOf(computers));
      if (fate > 0.97 && !isBusy) {
        isBusy = true;
        for (const computer of computers) await computer.syncNow();
        isBusy = false;
      }
      return response;
    });
    for (let step = 0; step < 60; step += 1) {
      const computer = oneOf(computers);
      // Errors are not checked here, as the line is meant to fail; the passes after the loop have
      // to make up for it.
      if (random() < 0.25) await computer.sync();
      else work(computer);
    }
    vi.unstubAllGlobals();

    for (let pass = 0; pass < 3; pass += 1) await syncAll(...computers);
    const matches = idsInCloud(await cloudRows('matches', 'id'));
    const inCloud = await cloudRows('match_events', 'id, match_id, notes, event_label');
    // No tag may lie in the backend without its match.
    expect(idsInCloud(inCloud, 'match_id').filter((id) => !matches.includes(id))).toEqual([]);
    // Only matches that the backend holds are compared, as a computer may rightly keep one that
    // was deleted elsewhere. The query does not filter on _deleted, so a tag that is still merely
    // marked as deleted would show up as a difference.
    for (const { store } of computers) {
      const places = matches.map(() => '?');
      const stored = store.all(
        `SELECT id, match_id, notes, event_label FROM match_events WHERE match_id IN (${places}) ORDER BY id`,
        matches,
      );
      expect(stored).toEqual(inCloud);
      expect(store.all(`SELECT id FROM matches WHERE id IN (${places})`, matches)).toHaveLength(
        matches.length,
      );
    }
  },
);

const idsInCloud = (rows: unknown, column = 'id') =>
  (rows as Record<string, string>[]).map((row) => String(row[column]));
