/*
 * Runs followMatch against a test backend with two accounts: the analyst writes and shares a
 * match, the coach follows it. Each change replaces the shown state, and the tests wait until it
 * looks as expected, since changes arrive in their own time. All tests use the same match and
 * share. The last one revokes that share, so it has to stay last.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from '../../../backend/testBackend';
import { type FollowedMatch, followMatch, NOTHING_YET } from './followMatch';

let backend: TestBackend;
let analyst: SupabaseClient;
let coach: SupabaseClient;
let shown: FollowedMatch;
let clipsAsked: number;
/**
 * Does nothing at first, so that afterEach can call it even if a test fails before it follows
 * anything.
 */
let close = () => {};

const MATCH = '6f1d3a52-0000-4000-8000-000000000001';
/**
 * Tags left at second 1 tie in the order of the match; the sort is stable and keeps them as they
 * came.
 */
const tag = (id: string, timestamp_seconds = 1) => ({
  id,
  match_id: MATCH,
  event_type: 'pass',
  team: 'home',
  timestamp_seconds,
});
const ids = () => shown.events.map(({ id }) => id);

/**
 * Without an argument, now is undefined and followMatch falls back to Date.now.
 */
function follow(now?: () => number) {
  shown = NOTHING_YET;
  clipsAsked = 0;
  const following = followMatch({
    matchId: MATCH,
    client: coach,
    now,
    onChange(next) {
      shown = next;
    },
    onClips: () => clipsAsked++,
  });
  close = following.close;
  return following;
}
/**
 * Both are needed: the channel can be live before the first load has brought data, and the other
 * way round.
 */
const isLive = () =>
  vi.waitFor(() => expect(shown).toMatchObject({ line: 'live', data: expect.anything() }), 5000);

beforeAll(async () => {
  backend = await startTestBackend();
  // followMatch listens on window and document and reads visibilityState. Bare event targets are
  // enough for that, and let a test send the events itself.
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('document', Object.assign(new EventTarget(), { visibilityState: 'visible' }));
  ({ client: analyst } = await backend.signUp('analyst'));
  ({ client: coach } = await backend.signUp('coach'));
  // The huge logo makes each changed row of this match heavy. followMatch takes such a change only
  // as a sign to read the match again.
  await analyst.from('matches').insert({
    id: MATCH,
    project_id: 'p',
    home_team_name: 'Lions',
    away_team_name: 'Falcons',
    home_team_logo: 'x'.repeat(2_000_000),
  });
  const share = { p_project_id: null, p_match_id: MATCH, p_email: 'coach@example.org', p_role: 'coach' };
  await analyst.rpc('share_create', share);
}, 60_000);
afterEach(async () => {
  // Closed first, so that the clean-up below isn't followed as well.
  close();
  await analyst.from('match_events').delete().eq('match_id', MATCH);
});
afterAll(async () => {
  await coach.removeAllChannels();
  await backend?.close();
  vi.unstubAllGlobals();
});

test('each tag arrives once, in its place, and is news; a correction is not', async () => {
  await analyst.from('match_events').insert(tag('first', 5));
  follow();
  await isLive();
  expect(ids()).toEqual(['first']);
  // What the first load brings is not news: only ids that come after it count as fresh.
  expect(shown.fresh.size).toBe(0);

  // Written in the wrong order on purpose: the place comes from the timestamp, 7 before 9, not
  // from the arrival.
  await analyst.from('match_events').insert([tag('third', 9), tag('second', 7)]);
  await vi.waitFor(() => expect(ids()).toEqual(['first', 'second', 'third']), 3000);
  // Rows that come together are gathered for a moment and merged once. Merged one by one, fresh
  // would hold only the later id.
  expect([...shown.fresh].sort()).toEqual(['second', 'third']);
  const { fresh, lastEventAt } = shown;

  await analyst.from('match_events').update({ notes: 'corner' }).eq('id', 'third');
  await vi.waitFor(() => expect(shown.events[2]?.notes).toBe('corner'), 3000);
  expect(shown).toMatchObject({ fresh, lastEventAt });
});

test('what is taken back goes, and what is put back comes again; a new clip is asked for', async () => {
  await analyst.from('match_events').insert([tag('goal'), tag('miss', 2)]);
  follow();
  await isLive();
  const events = () => analyst.from('match_events');
  // No deletion of events is subscribed to. A note in ended_access makes followMatch ask which ids
  // are left and drop the others.
  await events().delete().eq('id', 'goal');
  await vi.waitFor(() => expect(ids()).toEqual(['miss']), 3000);
  await events().insert(tag('goal'));
  await vi.waitFor(() => expect(ids()).toEqual(['goal', 'miss']), 3000);

  // Connecting and the deletion above ask for clips too, so only a rise from here on counts.
  const asked = clipsAsked;
  const { data } = await analyst.auth.getUser();
  await analyst.rpc('share_clip_create', {
    p_match_id: MATCH,
    p_event_id: 'goal',
    p_label: 'Goal',
    p_start: 1,
    p_end: 9,
    p_storage_path: `${data.user!.id}/${MATCH}/goal.mp4`,
    p_mime: 'video/mp4',
    p_size: 8,
  });
  await vi.waitFor(() => expect(clipsAsked).toBeGreaterThan(asked), 3000);
});

test('who is entered during the match has his name, and is renamed', async () => {
  follow();
  await isLive();
  const names = () => shown.data?.players.map(({ number, name }) => `${number} ${name}`);
  const squad = () => analyst.from('players');
  // Players have no subscription of their own either: each of these three steps shows through the
  // same note and a new reading of the squad.
  await squad().insert({ id: 'new', match_id: MATCH, team: 'home', name: 'Sami', number: 8 });
  await vi.waitFor(() => expect(names()).toEqual(['8 Sami']), 3000);
  await squad().update({ name: 'Samir' }).eq('id', 'new');
  await vi.waitFor(() => expect(names()).toEqual(['8 Samir']), 3000);
  await squad().delete().eq('id', 'new');
  await vi.waitFor(() => expect(names()).toEqual([]), 3000);
});

test('a new score leaves the names of the teams', async () => {
  follow();
  await isLive();
  await analyst.from('matches').update({ home_score: 2 }).eq('id', MATCH);
  const match = { homeScore: 2, homeTeam: { name: 'Lions' } };
  await vi.waitFor(() => expect(shown.data?.match).toMatchObject(match), 3000);
});

test('what is tagged or taken back while the channel is down shows when it is back, also with a wrong clock', async () => {
  await analyst.from('match_events').insert(tag('gone'));
  // A clock five minutes ahead. Reckoned from it, the overlap of two minutes would begin three
  // minutes in the future and miss both new tags; followMatch reckons from the newest row it knows
  // instead.
  follow(() => Date.now() + 5 * 60_000);
  await isLive();
  await coach.realtime.disconnect();
  await analyst.from('match_events').insert([tag('one'), tag('two')]);
  await analyst.from('match_events').delete().eq('id', 'gone');
  await vi.waitFor(() => expect(shown.line).toBe('polling'), 3000);
  coach.realtime.connect();
  // Leaves time for the channel to return or for a poll, which comes every ten seconds.
  await vi.waitFor(() => expect(ids()).toEqual(['one', 'two']), 12_000);
}, 20_000);

test('a line that fails keeps the match on the screen, and says so; a match that is no longer shared goes', async () => {
  follow();
  await isLive();
  const { data } = await analyst.from('match_shares').select();
  const rest = vi
    .spyOn(coach, 'rpc')
    .mockReturnValue(Promise.reject(new TypeError('Failed to fetch')) as never);
  // Starts a quiet load, which now fails: nobody waits for it, so the match must stay.
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(() => expect(rest).toHaveBeenCalled());
  window.dispatchEvent(new Event('offline'));
  expect(shown).toMatchObject({ line: 'cut', problem: null, data: expect.anything() });
  // The real answer must come through again, because not_shared is the one failure that empties
  // the screen even after a quiet load.
  rest.mockRestore();

  await analyst.rpc('share_revoke', { p_share_id: data![0].id });
  await vi.waitFor(() => expect(shown).toMatchObject({ data: null, problem: { code: 'not_shared' } }), 3000);
});
