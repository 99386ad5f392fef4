/*
 * Checks what sharing a match, a project or a clip opens to others, by sending requests to a
 * running backend through the ordinary client library. One `beforeAll` signs up the accounts,
 * fills two matches and hands out the shares; the tests then act as one account or another and
 * compare what comes back. They share that one backend, so order matters: a test removes or
 * restores what later ones would trip over, and the test that deletes the match and the project
 * has to stay last.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from './testBackend';

type Account = Awaited<ReturnType<TestBackend['signUp']>>;

let backend: TestBackend;
let owner: Account;
let clipPath: string;
/**
 * Keyed by the names used in the tests. 'signed out' has a client too, but no account behind it.
 */
const clients = new Map<string, SupabaseClient>();

const BUCKET = 'shared-clips';
/**
 * The default text is 8 bytes long, which the registration states as `p_size` and the test of
 * partial playback finds as the total.
 */
const clip = (text = 'pictures', type = 'video/mp4') => new Blob([text], { type });
const as = (who: string) => clients.get(who)!;
/**
 * Shares in the owner's name, whoever the test is about. Callers name either a match or a project;
 * the other id goes out as null.
 */
const share = (target: { match?: string; project?: string }, email: string, role = 'coach') =>
  owner.client.rpc('share_create', {
    p_match_id: target.match ?? null,
    p_project_id: target.project ?? null,
    p_email: email,
    p_role: role,
  });
const match = (id: string, project_id: string) => ({
  id,
  project_id,
  home_team_name: 'Lions',
  away_team_name: 'Falcons',
});
/**
 * The type 'pass' matters: the test of live goals clears its own events by deleting all of
 * 'second' that are not passes.
 */
const tag = (id: string, match_id = 'match') => ({ id, match_id, event_type: 'pass', team: 'home' });

const registration = (path: string, match = 'match') => ({
  p_match_id: match,
  p_event_id: null,
  p_label: 'Goal',
  p_start: 1,
  p_end: 9,
  p_storage_path: path,
  p_mime: 'video/mp4',
  p_size: 8,
  p_audience: 'coach',
});

beforeAll(async () => {
  backend = await startTestBackend();
  // This account is not used again. It only sees to it that none of the accounts under test is the
  // first one on the backend.
  await backend.signUp('administrator');
  owner = await backend.signUp('owner');
  clients.set('owner', owner.client);
  clients.set('signed out', backend.client());
  for (const name of ['coach', 'analyst', 'other', 'removed', 'suspended', 'stranger']) {
    clients.set(name, (await backend.signUp(name)).client);
  }
  await owner.client.from('projects').insert({ id: 'project', name: 'Season' });
  // 'second' lies outside 'project', so a share of the project must not open it. That lets the
  // tests tell followers of the one match from those of the other.
  await owner.client.from('matches').insert([match('match', 'project'), match('second', 'elsewhere')]);
  await owner.client.from('players').insert({ id: 'ann', match_id: 'match', team: 'home', name: 'Ann' });
  await owner.client.from('match_events').insert([tag('own'), tag('of second', 'second')]);
  // The path is the owner's user id, the match id and a file name. Uploads that name another
  // owner's folder or an unknown match are refused further down.
  clipPath = `${owner.userId}/match/1-goal.mp4`;
  await owner.client.storage.from(BUCKET).upload(clipPath, clip());
  await owner.client.rpc('share_clip_create', registration(clipPath));

  for (const who of ['removed', 'suspended']) {
    expect((await share({ match: 'match' }, `${who}@example.org`)).error).toBeNull();
  }
  const { data: first } = await owner.client
    .from('match_shares')
    .select()
    .eq('viewer_email', 'removed@example.org');
  // Revoked before the coach is added, so the match never has more than two shares at a time.
  // Those of 'suspended' and 'coach' remain, and a third address is later refused with
  // `share_limit`.
  await owner.client.rpc('share_revoke', { p_share_id: first![0].id });
  expect((await share({ match: 'match' }, ' Coach@Example.org ')).error).toBeNull();
  await share({ project: 'project' }, 'analyst@example.org', 'analyst');
  await share({ match: 'second' }, 'other@example.org');
  // Suspended only after being given a share, so it is the suspension that keeps this account out
  // and not a lack of sharing. The query goes straight to the database, past the row rules.
  await backend.database.query(
    `insert into account_status (user_id, suspended) select id, true from auth.users where email like 'suspended@%'`,
  );

  // What a stranger plants into the match stays his own.
  await as('stranger')
    .from('match_events')
    .insert([tag('planted')]);
  await as('stranger').from('players').insert({ id: 'eve', match_id: 'match', team: 'home', name: 'Eve' });
}, 60_000);
afterAll(async () => {
  // Channels opened by the tests are left before the server under them closes. The `?.` below
  // covers a backend that never came up.
  for (const client of clients.values()) await client.removeAllChannels();
  await backend?.close();
});

// The same three tests run for each kind of visitor. `role` is compared only for those who see the
// match, so the others leave it out; for the owner it is null.
describe.each([
  { who: 'owner', sees: true, role: null },
  { who: 'coach', sees: true, role: 'coach' },
  { who: 'analyst', sees: true, role: 'analyst' },
  { who: 'other', sees: false },
  { who: 'removed', sees: false },
  { who: 'suspended', sees: false },
  { who: 'stranger', sees: false },
  { who: 'signed out', sees: false },
])('$who', ({ who, sees, role }) => {
  test('rows, functions and clips', async () => {
    const client = as(who);
    // A refused request has null as its data and becomes an empty list here, so being refused and
    // finding nothing count as the same.
    const ids = async (table: string, column = 'match_id') =>
      ((await client.from(table).select('id').eq(column, 'match')).data ?? []).map(({ id }) => id);
    const ownPlants = who === 'stranger';
    expect(await ids('matches', 'id')).toEqual(sees ? ['match'] : []);
    expect(await ids('players')).toEqual(sees ? ['ann'] : ownPlants ? ['eve'] : []);
    expect(await ids('match_events')).toEqual(sees ? ['own'] : ownPlants ? ['planted'] : []);
    // The owner counts the shares of 'suspended' and 'coach'. The analyst's hangs on the project
    // and has no match id, and viewers are not shown even their own row.
    expect(await ids('match_shares')).toHaveLength(who === 'owner' ? 2 : 0);

    const context = await client.rpc('shared_match_context', { p_match_id: 'match' });
    const clips = await client.rpc('share_clip_list', { p_match_id: 'match' });
    if (sees) {
      expect(context.data).toMatchObject({ role, owner_email: 'owner@example.org', project_name: 'Season' });
      expect(clips.data).toEqual([expect.objectContaining({ label: 'Goal', storage_path: clipPath })]);
    } else {
      expect(context.error).not.toBeNull();
      expect(clips.error).not.toBeNull();
    }
    const address = await client.storage.from(BUCKET).createSignedUrl(clipPath, 60);
    expect(Boolean(address.data)).toBe(sees);
    // Asked for several paths, the storage client answers with one entry for each, so a refusal
    // shows in the missing address of the entry and not in missing data.
    const list = await client.storage.from(BUCKET).createSignedUrls([clipPath], 60);
    expect(Boolean(list.data?.[0]?.signedUrl)).toBe(sees);
  });

  test.skipIf(who === 'owner')('changes nothing', async () => {
    const client = as(who);
    // The answers to these four requests are not looked at, since a change that reaches no visible
    // row need not be an error. What the owner still finds afterwards is the proof.
    await client.from('match_events').update({ notes: 'x' }).eq('id', 'own');
    await client.from('match_events').delete().eq('id', 'own');
    await client.from('matches').delete().eq('id', 'match');
    await client.storage.from(BUCKET).remove([clipPath]);
    const { data: rows } = await owner.client.from('match_events').select().eq('id', 'own');
    // One row with empty notes shows both that the update did not take and that the delete did
    // not.
    expect(rows).toEqual([expect.objectContaining({ notes: null })]);
    expect((await owner.client.storage.from(BUCKET).createSignedUrl(clipPath, 60)).data).not.toBeNull();

    const { data: clips } = await owner.client.from('shared_clips').select();
    expect((await client.rpc('share_clip_revoke', { p_clip_id: clips![0].id })).error).not.toBeNull();
    expect((await client.rpc('share_clip_create', registration(`x/match/y`))).error).not.toBeNull();
    const foreign = await client.storage.from(BUCKET).upload(`${owner.userId}/match/2.mp4`, clip());
    expect(foreign.error).not.toBeNull();
    expect((await client.from('match_shares').insert({ viewer_email: 'x' })).error).not.toBeNull();
  });

  test('changes as they happen', async () => {
    const heard: unknown[] = [];
    const client = as(who);
    const filter = 'match_id=eq.match';
    // Settles with the first status reported. Nothing may be written before that, or the changes
    // would come before anyone listens.
    const status = await new Promise((resolve) => {
      client
        .channel(`watch-${who}`)
        .on(
          'postgres_changes',
          { event: 'INSERT', schema: 'public', table: 'match_events', filter },
          (change) => heard.push(change.new.id),
        )
        .on(
          'postgres_changes',
          { event: 'UPDATE', schema: 'public', table: 'matches', filter: 'id=eq.match' },
          () => heard.push('score'),
        )
        .subscribe(resolve);
    });
    expect(status).toBe('SUBSCRIBED');
    const id = `for ${who}`;
    await as('stranger')
      .from('match_events')
      .insert(tag(`planted ${id}`));
    // The second event belongs to the other match and must be held back by the filter.
    await owner.client.from('match_events').insert([tag(id), tag(`elsewhere ${id}`, 'second')]);
    // Written last, so that whoever has heard 'score' has had time to hear the insert before it.
    // Later rounds set 1 where 1 already stands, which still counts as an update.
    await owner.client.from('matches').update({ home_score: 1 }).eq('id', 'match');
    // Those who may see nothing have no event to wait for; the pause gives a wrongly sent one time
    // to arrive.
    if (sees) await vi.waitFor(() => expect(heard).toContain('score'));
    else await new Promise((resolve) => setTimeout(resolve, 150));
    const planted = who === 'stranger' ? [`planted ${id}`] : [];
    // For the coach this is 'for coach' and 'score'. The stranger hears only his own 'planted for
    // stranger', and the others hear nothing.
    expect(heard.sort()).toEqual(sees ? [id, 'score'].sort() : planted);
    // The next visitor's first test expects 'own' as the only event of the match, so both rows
    // have to go.
    await owner.client.from('match_events').delete().eq('id', id);
    await as('stranger').from('match_events').delete().eq('id', `planted ${id}`);
  });
});

test('the list of what is shared names matches, projects and the latest event', async () => {
  const listOf = async (who: string) => (await as(who).rpc('shared_with_me')).data;
  const summary = { id: 'match', home_team_name: 'Lions', last_event_at: expect.any(String) };
  expect(await listOf('coach')).toEqual([
    expect.objectContaining({ owner_email: 'owner@example.org', match: expect.objectContaining(summary) }),
  ]);
  expect(await listOf('analyst')).toEqual([
    expect.objectContaining({
      project_id: 'project',
      project_name: 'Season',
      matches: [expect.objectContaining(summary)],
    }),
  ]);
  expect(await listOf('stranger')).toEqual([]);
  // The share was made for a mere address; by now it also holds the viewer's id and a time of last
  // sight.
  const { data } = await owner.client.from('match_shares').select().eq('viewer_email', 'coach@example.org');
  expect(data).toEqual([
    expect.objectContaining({ viewer_id: expect.any(String), last_seen_at: expect.any(String) }),
  ]);
});

/**
 * Undefined as long as the account has no such row, which `told` can compare like any other value.
 */
const toldAt = async (who: string) => (await as(who).from('ended_access').select()).data?.[0]?.ended_at;

test('lists show the goals that were tagged live, where they are more than those of the entered result', async () => {
  // Asks as 'other', whose one share is 'second', so the first entry of the list is the match
  // under test.
  const scores = async () => {
    const { data } = await as('other').rpc('shared_with_me');
    const { home_score, away_score, is_result_unknown } = data[0].match;
    return is_result_unknown ? 'unknown' : [home_score, away_score];
  };
  const goal = (id: string, team: string) => ({ ...tag(id, 'second'), event_type: 'hb-live-goal', team });
  const matches = () => owner.client.from('matches');
  const events = () => owner.client.from('match_events');
  await events().insert([goal('1', 'home'), goal('2', 'home'), goal('3', 'away')]);
  expect(await scores()).toEqual([2, 1]);
  // Totals are compared, not sides. Three goals are tagged: an entered 0:7 or 0:3 is not exceeded
  // and stays, although the home side has two tagged goals against 0. With 0:2 or 0:0 entered,
  // three are more and 2:1 is shown.
  for (const [entered, shown] of [
    [7, [0, 7]],
    [3, [0, 3]],
    [2, [2, 1]],
    [0, [2, 1]],
  ]) {
    await matches().update({ away_score: entered }).eq('id', 'second');
    expect(await scores()).toEqual(shown);
  }

  // Other boards can tag one goal as several events, which nobody can add up.
  const takeBack = () => events().delete().eq('match_id', 'second').neq('event_type', 'pass');
  await takeBack();
  // The loop left 0 as the away score, and with the tagged goals gone the entered result shows
  // again.
  expect(await scores()).toEqual([0, 0]);
  const shot = {
    ...tag('4', 'second'),
    event_type: 'shot',
    sub_tags: [{ category: 'Outcome', value: 'Goal' }],
  };
  // Either way of tagging a goal is enough by itself to make the result unknown, so each is tried
  // alone and taken back.
  for (const scored of [shot, { ...tag('5', 'second'), event_type: 'goal-for' }]) {
    await events().insert(scored).throwOnError();
    expect(await scores()).toBe('unknown');
    await takeBack();
  }
});

describe('who follows is told to ask again', () => {
  const followers = ['coach', 'analyst', 'other'];
  // Gives the followers whose `ended_at` changed through `act`, in the order of `followers`. The
  // request comes as a function so that it is sent only after the first reading.
  async function told(act: () => PromiseLike<{ error: unknown }>) {
    const before = await Promise.all(followers.map(toldAt));
    expect((await act()).error).toBeNull();
    const after = await Promise.all(followers.map(toldAt));
    return followers.filter((_, index) => before[index] !== after[index]);
  }
  beforeAll(async () => {
    // From here on the backend knows who is behind the addresses.
    for (const who of followers) await as(who).rpc('shared_with_me');
  });

  test('when events are taken back, and when a clip comes or goes', async () => {
    const events = () => owner.client.from('match_events');
    // New events reach followers by themselves, so adding some tells nobody; only taking them away
    // does.
    expect(await told(() => events().insert([tag('gone'), tag('gone, too')]))).toEqual([]);
    expect(await told(() => events().delete().like('id', 'gone%'))).toEqual(['coach', 'analyst']);
    // Only passes are left in 'second' by now, among them those from the tests of live changes.
    expect(await told(() => events().delete().eq('match_id', 'second'))).toEqual(['other']);
    const path = `${owner.userId}/match/2-told.mp4`;
    const send = () => owner.client.rpc('share_clip_create', registration(path));
    expect(await told(send)).toEqual(['coach', 'analyst']);
    const { data: sent } = await owner.client.from('shared_clips').select('id').eq('storage_path', path);
    const takeBack = () => owner.client.rpc('share_clip_revoke', { p_clip_id: sent![0]!.id });
    expect(await told(takeBack)).toEqual(['coach', 'analyst']);
  });

  test('when a match leaves the project', async () => {
    const matches = () => owner.client.from('matches');
    // Returns a function, so the update waits until `told` has read the earlier times.
    const moveTo = (project_id: string) => () =>
      matches().update({ home_score: 2, project_id }).eq('id', 'moved');
    await matches().insert([match('moved', 'project'), match('deleted', 'project')]);
    // The score changes but the project stays the same, so nobody loses anything.
    expect(await told(moveTo('project'))).toEqual([]);
    // Only the analyst reached this match, through the project. Once it has left, deleting it in
    // the next step concerns no follower.
    expect(await told(moveTo('elsewhere'))).toEqual(['analyst']);
    expect(await told(() => matches().delete().eq('id', 'moved'))).toEqual([]);
    expect(await told(() => matches().delete().eq('id', 'deleted'))).toEqual(['analyst']);
  });
});

test('shares are refused with the word for the reason', async () => {
  // Undefined means that the share was accepted.
  const refusal = async (...args: Parameters<typeof share>) => (await share(...args)).error?.message;
  expect(await refusal({ match: 'match' }, 'no-dot@example')).toBe('invalid_email');
  expect(await refusal({ match: 'match' }, 'a b@example.org')).toBe('invalid_email');
  expect(await refusal({ match: 'match' }, 'OWNER@example.org')).toBe('share_self');
  expect(await refusal({ match: 'unknown' }, 'a@example.org')).toBe('not_synced');
  expect(await refusal({ match: 'match' }, 'third@example.org')).toBe('share_limit');
  // The same person again gets another role.
  expect(await refusal({ match: 'match' }, 'coach@example.org', 'analyst')).toBeUndefined();
  expect(await refusal({ match: 'match' }, 'coach@example.org', 'coach')).toBeUndefined();
  const foreign = await as('stranger').rpc('share_create', {
    p_match_id: 'match',
    p_project_id: null,
    p_email: 'a@example.org',
    p_role: 'coach',
  });
  // The same word as for a match that does not exist, so a stranger does not learn from it that
  // this one does.
  expect(foreign.error?.message).toBe('not_synced');
});

test('an address that its owner has not confirmed opens nothing', async () => {
  await backend.database.query(
    `update auth.users set email_confirmed_at = null where email = 'coach@example.org'`,
  );
  // The coach still uses the sign-in from the setup, so the confirmation counts at each request
  // and not just when signing in. It is restored below because later tests need the coach's
  // access.
  expect((await as('coach').from('matches').select()).data).toEqual([]);
  await backend.database.query(
    `update auth.users set email_confirmed_at = now() where email = 'coach@example.org'`,
  );
});

describe('files', () => {
  test('a clip is played in parts, from its signed address alone', async () => {
    const { data } = await as('coach').storage.from(BUCKET).createSignedUrl(clipPath, 60);
    const whole = await fetch(data!.signedUrl);
    expect(await whole.text()).toBe('pictures');
    expect(whole.headers.get('content-type')).toBe('video/mp4');
    expect(whole.headers.get('x-content-type-options')).toBe('nosniff');
    // Both ends of the range are included: counted from 0, bytes 2 to 4 of 'pictures' are 'ctu'.
    const part = await fetch(data!.signedUrl, { headers: { Range: 'bytes=2-4' } });
    expect([part.status, await part.text(), part.headers.get('content-range')]).toEqual([
      206,
      'ctu',
      'bytes 2-4/8',
    ]);
    // The token stays while the path changes, so it must be good for no other file.
    const other = data!.signedUrl.replace('goal', 'other');
    expect((await fetch(other)).status).toBe(400);
    const late = await as('coach').storage.from(BUCKET).createSignedUrl(clipPath, 0.001);
    expect((await fetch(late.data!.signedUrl)).status).toBe(400);
  });

  test('an address is good for six hours, however long it was asked for', async () => {
    const { data } = await as('coach')
      .storage.from(BUCKET)
      .createSignedUrl(clipPath, 30 * 365 * 24 * 3600);
    expect((await fetch(data!.signedUrl)).status).toBe(200);
    // Moves only the clock, not the timers, so requests go on as usual. Thirty years were asked
    // for, yet after six hours the address has run out.
    vi.setSystemTime(Date.now() + 6 * 3600 * 1000);
    expect((await fetch(data!.signedUrl)).status).toBe(400);
    vi.useRealTimers();
  });

  test('what signs addresses signs nobody in, nor the other way round', async () => {
    const { data } = await as('coach').storage.from(BUCKET).createSignedUrl(clipPath, 60);
    // The token of a signed address is tried as a sign-in, then the owner's access token in place
    // of it. Both have to fail.
    const token = new URL(data!.signedUrl).searchParams.get('token')!;
    const headers = { apikey: backend.anonKey, Authorization: `Bearer ${token}` };
    expect((await fetch(`${backend.url}/rest/v1/matches`, { headers })).status).toBe(401);
    const withAccess = data!.signedUrl.replace(token, owner.accessToken);
    expect((await fetch(withAccess)).status).toBe(400);
  });

  // The uploads are functions because this table is built before `beforeAll` has run, when `owner`
  // and `clipPath` are still unset.
  test.each([
    ['a page', () => ({ path: `${owner.userId}/match/x.mp4`, file: clip('<script>', 'text/html') }), 415],
    ['a path that is taken', () => ({ path: clipPath, file: clip() }), 409],
    ['a match that is not there', () => ({ path: `${owner.userId}/unknown/x.mp4`, file: clip() }), 403],
    ['a way out of the folder', () => ({ path: `..%2F..%2F${owner.userId}/match/x.mp4`, file: clip() }), 403],
  ])('%s is refused', async (_, upload, status) => {
    const { path, file } = upload();
    const { error } = await owner.client.storage.from(BUCKET).upload(path, file);
    expect(error).toMatchObject({ status });
  });

  test('a bucket that is missing is named', async () => {
    const { error } = await owner.client.storage.from('none').upload('a/b', clip());
    expect(error?.message).toBe('Bucket not found');
  });
});

test('a deleted match takes its shares and clips along, and its owner finds the files that stay', async () => {
  const needed = `${owner.userId}/second/1.mp4`;
  // Stands for an upload whose clip was never registered; `needed` gets its registration below.
  const cutShort = `${owner.userId}/second/2.mp4`;
  const unused = async (who = 'owner') => (await as(who).rpc('share_unused_files')).data;
  for (const path of [needed, cutShort]) await owner.client.storage.from(BUCKET).upload(path, clip());
  await owner.client.rpc('share_clip_create', registration(needed, 'second'));
  // Fetched once while the match exists, so that the 404 after the deletion comes from the
  // deletion and not from a bad address.
  const { data: address } = await as('coach').storage.from(BUCKET).createSignedUrl(clipPath, 60);
  expect((await fetch(address!.signedUrl)).status).toBe(200);
  await owner.client.from('matches').delete().eq('id', 'match');
  // Takes the analyst's share along, which hung on the project. Only that of 'other' for 'second'
  // is left.
  await owner.client.from('projects').delete().eq('id', 'project');
  expect((await owner.client.from('match_shares').select('match_id')).data).toEqual([{ match_id: 'second' }]);
  expect((await owner.client.from('shared_clips').select('match_id')).data).toEqual([{ match_id: 'second' }]);
  expect((await fetch(address!.signedUrl)).status).toBe(404);

  // What was uploaded just now may still get its clip.
  expect(await unused()).toEqual([]);
  // Makes all files two hours old, since fresh uploads are not yet listed as unused.
  await backend.database.exec("update storage.objects set created_at = now() - interval '2 hours'");
  expect(await unused('coach')).toEqual([]);
  const files: string[] = await unused();
  // Its clip went with the match, but the file itself stayed behind. Removing it is left to the
  // owner, who does so below with the list he was given.
  expect(files).toContain(clipPath);
  expect(files).toContain(cutShort);
  expect(files).not.toContain(needed);
  await owner.client.storage.from(BUCKET).remove(files);
  expect(await unused()).toEqual([]);
});
