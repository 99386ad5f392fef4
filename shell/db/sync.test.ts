/*
 * Runs synchronisation passes between local stores and one shared test backend, then compares the
 * rows that each side holds. A test prepares rows in the cloud, on a computer or on both, runs
 * `sync` in a chosen order and reads the two sides back. Failures, late answers and edits made in
 * the middle of a pass come from replacing the global fetch, so a stub has to be in place before
 * the pass that it is meant for. The order of the passes matters just as much: what one computer
 * sent can reach another only in a later pass of that other one.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { Row, SyncReport } from '../../bridge/channels';
import { syncHandlers } from './sync';
import { type Computer, startTestCloud } from './testCloud';

// Thousands of rows through a real database take their time on a busy machine.
vi.setConfig({ testTimeout: 60_000 });

const cloud = startTestCloud();
const { newComputer, cloudRows, inCloud, emptyCloud } = cloud;
// One backend serves the whole file, so rows left by one test would show up in the counts of the
// next.
beforeEach(emptyCloud);

/**
 * The match 'm' need not exist: several tests store events without ever creating it.
 */
const cloudEvent = (id: string, notes: string | null = null) => ({
  id,
  notes,
  match_id: 'm',
  event_type: 'pass',
  team: 'home',
});

/** Runs `fault` instead of the nth request about events and drawings; it may pass the request through first. */
function breakRequest(nth: number, fault: (send: () => Promise<Response>) => Promise<Response>) {
  // Taken before the stub goes in. Read inside the stub, it would be the stub itself, which would
  // then call itself without end.
  const realFetch = globalThis.fetch;
  let count = 0;
  vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) => {
    const send = () => realFetch(...request);
    // Requests about other tables pass uncounted, so `nth` does not shift when those change in
    // number.
    if (!/match_events|event_drawings/.test(String(request[0]))) return send();
    count += 1;
    // The count has already been raised, so the first request has index 0. Just one request meets
    // the fault; those after it go through again.
    return count - 1 === nth ? fault(send) : send();
  });
  // To be asked after the pass. With `nth` 2, three requests must have been counted; fewer mean
  // that the pass ended before the fault could strike, which ends the loops that try one request
  // after another.
  return () => count > nth;
}

test('a new computer receives every row, however many there are', async () => {
  const events = Array.from({ length: 2500 }, (_, index) => cloudEvent(`e${index}`));
  await inCloud('match_events', events);
  const computer = await newComputer();
  expect(await computer.sync()).toMatchObject({ pulled: 2500, errors: [] });
  expect(computer.rows('match_events', 'count(*) AS count')).toEqual([{ count: 2500 }]);
  // Rows just received must not count as local changes, nor be reported as pulled again.
  expect(await computer.sync()).toMatchObject({ pushed: 0, pulled: 0, errors: [] });
});

test('a match is listed only once its events are there', async () => {
  await inCloud('matches', { id: 'm', project_id: 'p', home_team_name: 'A', away_team_name: 'B' });
  await inCloud('match_events', [cloudEvent('e')]);
  const computer = await newComputer();
  const seen: unknown[] = [];
  const realFetch = globalThis.fetch;
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    // Samples the tables before each request goes out, as a pair of match count and event count.
    // This shows the states in between that a user could see during the pass.
    seen.push([computer.rows('matches', 'id').length, computer.rows('match_events', 'id').length]);
    return realFetch(...request);
  });
  await computer.sync();
  // What the last answer brought is written after the last request went out, so it needs a sample
  // of its own.
  seen.push([computer.rows('matches', 'id').length, computer.rows('match_events', 'id').length]);
  // [1, 0] would be a match listed without its event. [0, 1] may occur on the way, since nothing
  // shows that event yet.
  expect(seen).not.toContainEqual([1, 0]);
  expect(seen.at(-1)).toEqual([1, 1]);
});

test('matches arrive a few at a time: the logos of a season are too much for one answer', async () => {
  const logo = 'x'.repeat(100_000);
  const match = { project_id: 'p', home_team_name: 'A', away_team_name: 'B', home_team_logo: logo };
  await inCloud(
    'matches',
    Array.from({ length: 45 }, (_, index) => ({ ...match, id: `m${index}` })),
  );
  let largest = 0;
  const realFetch = globalThis.fetch;
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const text = await (await realFetch(...request)).text();
    largest = Math.max(largest, text.length);
    // A body can be read only once, and measuring has used it up, so the pass gets a fresh
    // response with the same text.
    return new Response(text || null);
  });
  const computer = await newComputer();
  expect(await computer.sync()).toMatchObject({ pulled: 45, errors: [] });
  // All 45 logos together make 4.5 million characters, and the limit is 2.5 million. One answer
  // with everything fails, while pages of up to 24 matches leave room for the other columns.
  expect(largest).toBeLessThan(25 * logo.length);
});

const FAULTS = {
  'the backend answers 500': async () => new Response('out of order', { status: 500 }),
  'the connection drops after the request was applied': async (send: () => Promise<Response>) => {
    // The backend has the change, but the sender sees only a failure. It has to send again, and
    // the repetition must not alter the outcome.
    await send();
    throw new TypeError('fetch failed');
  },
};

test.each(Object.entries(FAULTS))(
  '%s, at any request: both sides end with the same rows',
  async (_, fault) => {
    // Breaks request 0, then 1, then 2, each time from a fresh start, until a pass needs fewer
    // requests than the index. That last round runs undisturbed and therefore expects no error.
    for (let request = 0, hit = true; hit; request += 1) {
      await emptyCloud();
      const computer = await computerWithWork();
      const wasHit = breakRequest(request, fault);
      const broken = await computer.sync();
      hit = wasHit();
      // The repairing passes need the real fetch, and the next round would otherwise wrap its stub
      // around this one.
      vi.unstubAllGlobals();
      expect(broken.errors).toHaveLength(hit ? 1 : 0);
      await expectSameRowsEverywhere(computer);
    }
  },
  60_000,
);

test('the process dies before it notes what it pushed: the next start sends it again', async () => {
  for (let request = 0, hit = true; hit; request += 1) {
    await emptyCloud();
    const computer = await computerWithWork();
    // The restart opens the file at this path, so the unsent work must be saved before the pass
    // begins.
    computer.store.flushSave();
    const wasHit = breakRequest(request, async (send) => {
      await send();
      throw new Error('process ended');
    });
    await computer.sync();
    hit = wasHit();
    vi.unstubAllGlobals();
    // Nothing of the pass reached the disk: the restart finds the file as it was before.
    await expectSameRowsEverywhere(await newComputer(computer.path));
  }
});

/** New, changed and deleted rows here, and others that are still to come from the backend. */
async function computerWithWork() {
  const computer = await newComputer();
  await inCloud('match_events', [cloudEvent('changed', 'old'), cloudEvent('deleted')]);
  // Both rows must be known here first, so that the edit and the removal below concern rows that
  // the two sides share.
  await computer.sync();
  // Stored after the pass above, so it is still waiting to be pulled when the caller takes over.
  await inCloud('match_events', [cloudEvent('from elsewhere')]);
  computer.save('match_events', { id: 'new' });
  computer.save('match_events', { id: 'changed', notes: 'new' });
  computer.remove('match_events', 'deleted');
  // The drawing belongs to an event that is itself unsent, so one pass has to deliver both.
  computer.save('event_drawings', { id: 'drawing', event_id: 'new' });
  return computer;
}

async function expectSameRowsEverywhere(computer: Awaited<ReturnType<typeof newComputer>>) {
  const other = await newComputer();
  // This computer goes first: it makes up for what the broken pass left undone, and the other one
  // can receive only what has reached the cloud by then.
  expect((await computer.sync()).errors).toEqual([]);
  expect((await other.sync()).errors).toEqual([]);
  // The row 'deleted' is missing on purpose. If a removal got lost, it would turn up as a fourth
  // entry in one of the three comparisons.
  const events = [
    { id: 'changed', notes: 'new' },
    { id: 'from elsewhere', notes: null },
    { id: 'new', notes: null },
  ];
  expect(await cloudRows('match_events')).toEqual(events);
  expect(computer.rows('match_events')).toEqual(events);
  expect(other.rows('match_events')).toEqual(events);
  expect(other.rows('event_drawings', 'id, event_id')).toEqual([{ id: 'drawing', event_id: 'new' }]);
  // `_dirty` = 1 marks a change not yet sent. Equal rows are not enough: a mark left behind would
  // send the row again.
  expect(computer.store.all('SELECT id FROM match_events WHERE _dirty = 1')).toEqual([]);
}

test('a refused row is named and holds back no other', async () => {
  const computer = await newComputer();
  for (const id of ['a', 'b', 'c', 'd', 'e']) computer.save('match_events', { id });
  // The local table takes this text in a column for seconds, and the backend refuses it. So the
  // fault appears only during the push, in the middle of five waiting rows.
  computer.save('match_events', { id: 'c', timestamp_seconds: 'half past two' });
  await inCloud('match_events', [cloudEvent('from elsewhere')]);

  const report = await computer.sync();
  expect(report).toMatchObject({ pushed: 4, errors: [{ table: 'match_events' }] });
  expect(report.errors[0]?.message).toMatch(/^row c: HTTP 400: .*half past two/);
  // Four accepted rows and the one from elsewhere make 5 in the cloud. Here it is 6, because the
  // refused row stays as well.
  expect((await cloudRows('match_events', 'id'))?.length).toBe(5);
  // The refused row keeps its mark, so the edit is not mistaken for one that was delivered.
  expect(computer.rows('match_events', 'id, _dirty').filter((row) => row._dirty)).toEqual([
    { id: 'c', _dirty: 1 },
  ]);
  expect(computer.rows('match_events', 'count(*) AS count')).toEqual([{ count: 6 }]);
});

test('a deleted match takes along what hangs on it, also what was never sent', async () => {
  const computer = await newComputer();
  const match = { id: 'm', project_id: 'p', home_team_name: 'A', away_team_name: 'B' };
  computer.save('matches', match);
  computer.save('match_events', { id: 'sent' });
  await computer.sync();
  // Saved after the pass, so the cloud has never heard of it, and removing the match there could
  // not clear it here.
  computer.save('match_events', { id: 'unsent' });
  // Counts as the control: a removal that reached too far would take this event too.
  computer.save('match_events', { id: 'of another match', match_id: 'other' });
  computer.remove('matches', 'm');
  await computer.sync();
  expect(await cloudRows('match_events', 'id')).toEqual([{ id: 'of another match' }]);
  expect(computer.rows('match_events', 'id')).toEqual([{ id: 'of another match' }]);
});

test('two computers that draw on the same event both keep syncing, and end with the last drawing', async () => {
  const [one, two] = [await newComputer(), await newComputer()];
  const draw = (computer: typeof one, id: string, elements: string) =>
    computer.save('event_drawings', { id, event_id: 'e', elements });
  draw(one, 'one', '[1]');
  draw(two, 'two', '[2]');
  // The first computer sends its drawing, the second replaces it with its own for the same event,
  // and the first needs another pass to learn that. Its row 'one' then gives way to 'two'.
  for (const computer of [one, two, one]) expect((await computer.sync()).errors).toEqual([]);
  expect(one.rows('event_drawings', 'id, elements')).toEqual([{ id: 'two', elements: '[2]' }]);

  draw(one, 'two', '[3]');
  draw(two, 'two', '[4]');
  // Now both have changed the same row. [4] was saved after [3], but the second computer sends
  // first, so [3] arrives last and stands. The third pass brings it back to the second computer.
  for (const computer of [two, one, two]) expect((await computer.sync()).errors).toEqual([]);
  expect(two.rows('event_drawings', 'elements')).toEqual([{ elements: '[3]' }]);
});

test.each([
  { name: 'gives way to the one in the cloud', dirty: 0, kept: [{ id: 'cloud', panels: '["cloud"]' }] },
  { name: 'stays when it has unsent changes', dirty: 1, kept: [{ id: 'local', panels: '["local"]' }] },
])('a handball board that the cloud knows by another id $name', async ({ dirty, kept }) => {
  const computer = await newComputer();
  await inCloud('user_tag_panels', { id: 'cloud', sport: 'handball', panels: ['cloud'] });
  // Changed while the pull is under way: a push beforehand would have settled it.
  const panels = { id: 'local', sport: 'handball', panels: '["local"]', _dirty: dirty };
  const realFetch = globalThis.fetch;
  vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
    const response = await realFetch(address, init);
    // Saved when the backend has answered but before the pass sees the answer, so the local board
    // appears between the question and the writing of its result.
    if (address.includes('/user_tag_panels')) computer.save('user_tag_panels', panels);
    return response;
  });
  expect((await computer.sync()).errors).toEqual([]);
  // Either way a single handball board remains. One without unsent changes can go without losing
  // an edit; one with them has to stay.
  expect(computer.rows('user_tag_panels', 'id, panels')).toEqual(kept);
});

test('boards edited on two computers meanwhile are joined board by board, also after a restart', async () => {
  const board = (id: string, name = id) => ({ id, name, buttons: [{ id: `${id}-1`, label: name }] });
  const one = await newComputer();
  const save = (computer: typeof one, ...boards: object[]) =>
    computer.save('user_tag_panels', { id: 'boards', panels: JSON.stringify(boards) });
  // Panels are JSON text in a local row and a list in a cloud row; both are brought down to the
  // names of their boards.
  const names = (rows: unknown) =>
    [rows].flat().flatMap((row) => {
      const { panels } = row as { panels: string | { name: string }[] };
      return (typeof panels === 'string' ? JSON.parse(panels) : panels).map(({ name }: Row) => name);
    });
  save(one, board('phases'), board('scouting'), board('old'), board('own'));
  await one.sync();
  const two = await newComputer();
  await two.sync();

  // Against the four boards both computers know, this one renames 'phases', drops 'old' and adds
  // 'new'.
  save(one, board('phases', 'Phases at home'), board('scouting'), board('own'), board('new'));
  await one.sync();
  two.store.flushSave();
  // Opens the second computer's file anew. What it last had in common with the cloud must have
  // been saved too, or the join could not tell a removed board from one it never knew.
  const train = await newComputer(two.path);
  // Renames 'scouting', drops 'own' and knows nothing of 'new', while 'phases' and 'old' are as
  // they were.
  save(train, board('phases'), board('scouting', 'Scouting in the train'), board('old'));
  expect(await train.sync()).toMatchObject({ pulled: expect.any(Number), errors: [] });
  await one.sync();

  // Each board follows the side that changed it: 'phases' from the first computer, 'scouting' from
  // the train. 'old' and 'own' are gone because one side dropped them and the other left them
  // alone.
  const joined = ['Phases at home', 'Scouting in the train', 'new'];
  expect(names(await cloudRows('user_tag_panels', 'id, panels'))).toEqual(joined);
  for (const computer of [one, train])
    expect(names(computer.rows('user_tag_panels', 'panels'))).toEqual(joined);

  // What was joined is seen: an edit taken back stays taken back.
  save(train, board('phases', 'Phases at home'), board('scouting'), board('new'));
  await train.sync();
  await one.sync();
  expect(names(one.rows('user_tag_panels', 'panels'))).toEqual(['Phases at home', 'scouting', 'new']);
});

test('what the user changes while a push is under way goes out with the next one', async () => {
  const computer = await newComputer();
  computer.save('match_events', { id: 'a', notes: 'first' }, 1000);
  computer.save('match_events', { id: 'b' }, 1000);
  breakRequest(0, async (send) => {
    const response = await send();
    // The backend already holds 'first', and the pass does not know it yet. When the answer
    // arrives, the row must not be noted as sent, or 'second' would never go out.
    computer.save('match_events', { id: 'a', notes: 'second' }, 2000);
    computer.remove('match_events', 'b');
    return response;
  });
  await computer.sync();
  // The empty object stands for row 'b': its values do not matter, but the lengths must agree, so
  // the removed row is still in the table until its removal has been sent.
  expect(computer.rows('match_events', 'notes, _dirty')).toMatchObject([{ notes: 'second', _dirty: 1 }, {}]);
  await computer.sync();
  expect(await cloudRows('match_events')).toEqual([{ id: 'a', notes: 'second' }]);
  expect(computer.rows('match_events')).toEqual([{ id: 'a', notes: 'second' }]);
});

test('a page that a network shows instead of the backend counts as no answer', async () => {
  const computer = await newComputer();
  for (const id of ['new', 'old']) computer.save('match_events', { id });
  await computer.sync();
  computer.save('match_events', { id: 'new', notes: 'edited' });
  computer.remove('match_events', 'old');
  const realFetch = globalThis.fetch;
  // The page comes with status 200, so the status alone looks like success. Reads still work,
  // which leaves the pushes as the only thing to fail.
  vi.stubGlobal('fetch', (address: string, init: RequestInit) =>
    init.method === 'GET' ? realFetch(address, init) : Promise.resolve(new Response('<html>Blocked</html>')),
  );
  expect((await computer.sync()).errors).not.toEqual([]);
  vi.unstubAllGlobals();
  await computer.sync();
  // Had the page counted as an answer, the edit and the removal would have been noted as sent, and
  // 'old' would still be here.
  expect(await cloudRows('match_events')).toEqual([{ id: 'new', notes: 'edited' }]);
});

test('two computers that edit different columns of one row meanwhile keep both edits', async () => {
  const [one, two] = [await newComputer(), await newComputer()];
  const events = (computer: Computer) => computer.rows('match_events', 'id, team, notes, event_type');
  for (const id of ['a', 'b']) one.save('match_events', { id });
  await one.sync();
  await two.sync();

  one.edit('match_events', 'a', 'notes', 'offside');
  one.edit('match_events', 'b', 'team', 'away');
  await one.sync();
  two.edit('match_events', 'a', 'team', 'away');
  two.edit('match_events', 'b', 'notes', 'late');
  // Steps through another value, so that the next line is a real change although it ends at the
  // value the row had before.
  two.edit('match_events', 'b', 'team', 'away');
  // Taken back: also that is an edit, whatever stood there before.
  two.edit('match_events', 'b', 'team', 'home');
  // The second computer sends its edits on top of the first one's, the first fetches the result,
  // and the last pass shows that nothing moves any more.
  for (const computer of [two, one, two]) await computer.sync();
  expect(events(one)).toEqual([
    { id: 'a', team: 'away', notes: 'offside', event_type: 'pass' },
    { id: 'b', team: 'home', notes: 'late', event_type: 'pass' },
  ]);
  expect(events(two)).toEqual(events(one));
  expect(await cloudRows('match_events', 'id, team, notes, event_type')).toEqual(events(one));
});

test('a clock that runs a day ahead hides no later change of another computer', async () => {
  const [ahead, other] = [await newComputer(), await newComputer()];
  // 86,400,000 milliseconds are one day. By the clocks alone, the edit made later on the other
  // computer would look older than this one and lose.
  ahead.save('match_events', { id: 'a', notes: 'mine' }, Date.now() + 86_400_000);
  await ahead.sync();
  await other.sync();
  other.save('match_events', { id: 'a', notes: 'theirs' });
  await other.sync();
  await ahead.sync();
  expect(ahead.rows('match_events')).toEqual([{ id: 'a', notes: 'theirs' }]);
});

test('a row that becomes visible after later ones still arrives', async () => {
  const computer = await newComputer();
  await inCloud('match_events', cloudEvent('slow'));
  await inCloud('match_events', cloudEvent('quick'));
  breakRequest(0, async (send) => {
    const response = await send();
    const rows: Row[] = await response.json();
    // Leaves 'slow' out of the first answer, as if its writing had not been completed when 'quick'
    // was already visible. The new response has no date of its own, so the backend's is carried
    // over.
    return Response.json(
      rows.filter((row) => row.id !== 'slow'),
      { headers: { date: response.headers.get('date') ?? '' } },
    );
  });
  await computer.sync();
  expect(computer.rows('match_events', 'id')).toEqual([{ id: 'quick' }]);
  // 'slow' was stored before 'quick'. A pull that went on strictly from the newest row received
  // would pass it by for good.
  await computer.sync();
  expect(computer.rows('match_events', 'id')).toEqual([{ id: 'quick' }, { id: 'slow' }]);
});

test('an event that is as new as the one in the cloud stays, an older one is replaced', async () => {
  const computer = await newComputer();
  await inCloud('match_events', [cloudEvent('newer', 'cloud'), cloudEvent('older', 'cloud')]);
  // Without the dirty mark neither row is pushed, so only the times decide: one lies a minute
  // ahead of the cloud's row, the other far in the past.
  computer.save('match_events', { id: 'newer', notes: 'local', _dirty: 0 }, Date.now() + 60_000);
  computer.save('match_events', { id: 'older', notes: 'local', _dirty: 0 }, 1000);
  await computer.sync();
  expect(computer.rows('match_events')).toEqual([
    { id: 'newer', notes: 'local' },
    { id: 'older', notes: 'cloud' },
  ]);
});

test('the path of a video stays on its machine and outlives a pull', async () => {
  const computer = await newComputer();
  // The id contains characters that have a meaning in a web address. The removal further down
  // finds its row only if they are escaped.
  computer.save('match_videos', { id: 'v/1?a=b&c', local_path: '/videos/final.mp4' });
  await computer.sync();
  // The cloud's version lacks the path. The pull has to take over the label without clearing the
  // column it was not given.
  await inCloud('match_videos', { id: 'v/1?a=b&c', match_id: 'm', label: 'Final' });
  await computer.sync();
  expect(computer.rows('match_videos', 'label, local_path')).toEqual([
    { label: 'Final', local_path: '/videos/final.mp4' },
  ]);
  expect((await cloudRows('match_videos', '*'))?.[0]).not.toHaveProperty('local_path');

  computer.remove('match_videos', 'v/1?a=b&c');
  await computer.sync();
  expect(await cloudRows('match_videos', 'id')).toEqual([]);
});

test('a column that only newer versions know keeps no row back', async () => {
  await inCloud('match_events', cloudEvent('a', 'new'));
  await cloud.backend().database.exec('alter table match_events add column mood text');
  // The backend outlives this test, so the extra column must go again, even when an expectation
  // fails.
  onTestFinished(
    async () => void (await cloud.backend().database.exec('alter table match_events drop column mood')),
  );
  const computer = await newComputer();
  expect((await computer.sync()).errors).toEqual([]);
  expect(computer.rows('match_events')).toEqual([{ id: 'a', notes: 'new' }]);
});

test('lists arrive as lists, not as their text', async () => {
  const computer = await newComputer();
  computer.save('match_events', { id: 'a', sub_tags: '[{"category":"Outcome","value":"Goal"}]' });
  let sent = '';
  const realFetch = globalThis.fetch;
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => {
    // Keeps the body of a push and lets reads pass unnoted.
    if (init.method === 'POST') sent = String(init.body);
    return realFetch(address, init);
  });
  await computer.sync();
  // The column holds JSON text locally. Sent as it is, it would arrive as one string and not equal
  // this list.
  expect(JSON.parse(sent)[0].sub_tags).toEqual([{ category: 'Outcome', value: 'Goal' }]);
});

test('the watermark that once served all users hides nothing from this one', async () => {
  const computer = await newComputer();
  // Lies a second ahead of now, so a pull that went by it would leave out the match stored next.
  computer.store.run('INSERT INTO app_settings VALUES(?, ?)', [
    'last_pull_matches',
    String(Date.now() + 1000),
  ]);
  await inCloud('matches', { id: 'm', project_id: 'p', home_team_name: 'A', away_team_name: 'B' });
  await computer.sync();
  expect(computer.rows('matches', 'id')).toEqual([{ id: 'm' }]);
  // The old entry is not merely ignored: the pass removes it.
  expect(computer.store.get("SELECT * FROM app_settings WHERE key = 'last_pull_matches'")).toBeUndefined();
});

test('one pass at a time, and none without credentials', async () => {
  const computer = await newComputer();
  // Not awaited, so that the second call meets a pass still under way. That call returns a reason
  // instead of waiting or failing.
  const running: Promise<SyncReport> = computer.syncNow();
  expect(await computer.syncNow()).toEqual({ skipped: true, reason: 'already running' });
  expect(await running).toMatchObject({ errors: [] });
  const { 'sync:now': syncNow } = syncHandlers(computer.store);
  expect(await syncNow({ url: cloud.backend().url, anonKey: 'k', accessToken: '' }, 'u')).toEqual({
    skipped: true,
    reason: 'missing credentials',
  });
});

/** A line that has died: requests go out, and nothing comes back, until the caller gives up. */
const deadLine = (_address: string, { signal }: RequestInit) =>
  new Promise((_, fail) => signal?.addEventListener('abort', () => fail(signal.reason)));

test('a pass on a dead line ends soon, by itself or for a new one', async () => {
  const computer = await newComputer();
  computer.save('match_events', { id: 'a' });
  vi.stubGlobal('fetch', deadLine);
  // Must come before the pass starts, since a timer already set would run on real time. Advancing
  // by 30 seconds then takes no waiting.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const silent = computer.syncNow();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await silent).toMatchObject({ errors: [{ message: expect.stringContaining('dead') }] });

  vi.useRealTimers();
  // Starts while fetch is still the dead line, and with real timers, so the restart below ends it
  // long before its own time limit.
  const hanging = computer.syncNow();
  vi.unstubAllGlobals();
  // With `restart` the call does not return as skipped: it ends the running pass and sends the row
  // itself, while the abandoned pass reports nothing pushed and one error.
  expect(await computer.syncNow({ restart: true })).toMatchObject({ pushed: 1, errors: [] });
  expect(await hanging).toMatchObject({ pushed: 0, errors: [{}] });
});

test('the access token goes to no address that others can listen to', async () => {
  const { store } = await newComputer();
  const asked = vi.fn();
  vi.stubGlobal('fetch', asked);
  const { 'sync:now': syncNow } = syncHandlers(store);
  const report = await syncNow({ url: 'http://example.org', anonKey: 'k', accessToken: 't' }, 'u');
  expect(report).toMatchObject({ errors: { length: 1, 0: { message: expect.stringContaining('https') } } });
  // The error alone would not do: the refusal has to come before the first request, because that
  // would already carry the token.
  expect(asked).not.toHaveBeenCalled();
});
