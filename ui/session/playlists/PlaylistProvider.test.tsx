// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../../core/data/backendClient';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { MatchProvider, useMatchData } from '../MatchContext';
import { createFakeMatchData, type FakeMatchData } from '../testMatchData';
import { useVideoSource, VideoSourceProvider } from '../videos/VideoSourceProvider';
import { PlaylistProvider, usePlaylist } from './PlaylistProvider';
import { addImportedPlaylists } from './playlistSaving';
import type { NewPlaylistClip } from './playlists';

interface Row {
  id: string;
  user_id: string;
  name: string;
  clips: unknown[];
  match_id: string | null;
}

let data: FakeMatchData;
const rows = new Map<string, Row>();
/**
 * While false, a request fails with status 0 before it touches the rows.
 */
let isOnline = true;
/** What is asked is done, and nobody hears of it. */
let losesAnswers = false;
/**
 * A refusal is an answer of the account itself, with status 403. removeSavedPlaylist remembers an
 * id for another try only at status 0 or from 500 up, so the two kinds of failure must stay
 * distinct here.
 */
let refusal: Error | null = null;

/** The account's table, as far as the store asks it. */
function userPlaylists() {
  // A row is found only if it passes all of these. They belong to one request, since each call of
  // userPlaylists starts with an empty list.
  const tests: ((row: Row) => boolean)[] = [];
  // What the request does with the rows it found. Reading is the default, and update, upsert and
  // delete put their own step here; inside this function the name hides the imported act.
  let act = (found: Row[]) => found;
  const request = {
    select: () => request,
    order: () => request,
    eq(column: keyof Row, value: unknown) {
      tests.push((row) => row[column] === value);
      return request;
    },
    or(conditions: string) {
      // From "match_id.eq.m1,match_id.is.null" the match stops at the comma and gives "m1". Rows
      // without a match pass for every match.
      const matchId = /match_id\.eq\.([^,]+)/.exec(conditions)?.[1];
      tests.push((row) => row.match_id === null || row.match_id === matchId);
      return request;
    },
    update(patch: Partial<Row>) {
      // Object.assign changes the row objects held in the map, so the update lasts beyond this
      // request.
      act = (found) => found.map((row) => Object.assign(row, patch));
      return request;
    },
    upsert(row: Row) {
      // The found rows are ignored here. The row is written under its own id, so storing the same
      // id twice leaves one row.
      act = () => {
        rows.set(row.id, { ...row });
        return [row];
      };
      return request;
    },
    delete() {
      // Map.delete gives true for a row that was there, so the filter removes the rows and returns
      // them in one go.
      act = (found) => found.filter((row) => rows.delete(row.id));
      return request;
    },
    // biome-ignore lint/suspicious/noThenProperty: requests of the client are awaited themselves
    then(done: (answer: { data: Row[] | null; error: Error | null; status: number }) => void) {
      // The work starts when the request is awaited and is done 20 ms later on the fake clock, so
      // a test sees no effect until it lets time pass.
      setTimeout(() => {
        if (!isOnline) return done({ data: null, error: new Error('Failed to fetch'), status: 0 });
        if (refusal) return done({ data: null, error: refusal, status: 403 });
        const found = [...rows.values()].filter((row) => tests.every((passes) => passes(row)));
        // The rows are changed before losesAnswers is looked at, so the caller can see a failure
        // although the change was made. The clone keeps callers from sharing clip arrays with the
        // table.
        const answer = structuredClone(act(found));
        if (losesAnswers) return done({ data: null, error: new Error('Failed to fetch'), status: 0 });
        done({ data: answer, error: null, status: 200 });
      }, 20);
    },
  };
  return request;
}

replaceBackendClient({ from: userPlaylists });
// The adapter is looked up at each call, because data is replaced before every test while this
// registration happens once.
replaceDataAdapter(() => data.adapter);

/**
 * Every clip lasts five seconds: clip('b', 20) runs from 20 to 25.
 */
const clip = (eventId: string, start = 0): NewPlaylistClip => ({
  eventId,
  videoId: 'v1',
  label: eventId,
  start,
  end: start + 5,
});
/**
 * Going through act lets React apply the updates that the timers cause before the test looks at
 * them.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const saved = () => [...rows.values()].map(({ name, clips, match_id }) => [name, clips.length, match_id]);

async function open({ matchId = 'm1', userId = 'u1' } = {}) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <VideoSourceProvider matchId={matchId} userId={userId}>
      <MatchProvider matchId={matchId} userId={userId}>
        <PlaylistProvider matchId={matchId} userId={userId}>
          {children}
        </PlaylistProvider>
      </MatchProvider>
    </VideoSourceProvider>
  );
  const { result, unmount } = renderHook(
    () => ({ ...usePlaylist(), match: useMatchData(), video: useVideoSource() }),
    { wrapper },
  );
  // Longer than the 20 ms an answer takes, so the first load is done when a test gets the page.
  await wait(50);
  return {
    // Read again at each call, since every render replaces result.current.
    now: () => result.current,
    do: (change: (now: typeof result.current) => void) => act(async () => change(result.current)),
    names: () => result.current.playlists.map(({ name }) => name),
    close: unmount,
  };
}

beforeEach(() => {
  // The clock must be fake before a test opens a page; otherwise the first requests would wait on
  // real timers.
  vi.useFakeTimers({ now: 1_800_000_000_000 });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  localStorage.clear();
  rows.clear();
  isOnline = true;
  losesAnswers = false;
  refusal = null;
  // Two videos, so that a test can leave v1 for v2.
  data = createFakeMatchData({
    match_videos: [
      { id: 'v1', match_id: 'm1' },
      { id: 'v2', match_id: 'm1' },
    ],
  });
});
afterEach(() => {
  // Unmounting comes first, so that whatever it schedules still lands on the fake clock.
  cleanup();
  vi.useRealTimers();
});

test('clips added to a playlist before and after it got its final id are all saved', async () => {
  const page = await open();
  let id = '';
  await page.do((now) => {
    id = now.createPlaylist('Press');
  });
  await page.do((now) => now.addClip(id, clip('a')));
  await wait(1000);
  // The id is still the temporary one from createPlaylist, used after the playlist was stored.
  // Clip a is already there, so three clips are expected and not four.
  await page.do((now) => now.addClipsBulk(id, [clip('a'), clip('b'), clip('c')]));
  await wait(1000);
  expect(saved()).toEqual([['Press', 3, 'm1']]);
  expect(page.now().activePlaylistId).toBe([...rows.keys()][0]);
});

test('success is reported only when there was a playlist', async () => {
  const [success, error] = [vi.spyOn(toast, 'success'), vi.spyOn(toast, 'error')];
  const page = await open();
  await page.do((now) => now.addClip('pl-unknown', clip('a')));
  expect(success).not.toHaveBeenCalled();
  expect(error).toHaveBeenCalledWith('Playlist not found', expect.anything());
});

test('what was made and changed offline is there at the next opening, and is saved once', async () => {
  rows.set('r1', { id: 'r1', user_id: 'u1', name: 'Corners', clips: [], match_id: null });
  const page = await open();
  isOnline = false;
  await page.do((now) => now.renamePlaylist('r1', 'Set pieces'));
  await page.do((now) => void now.createPlaylist('Offline'));
  await wait(1000);
  // The page closes while the changes are still unsaved, so the next opening can know them from
  // the device only.
  page.close();

  isOnline = true;
  const next = await open();
  expect(next.names()).toEqual(['Set pieces', 'Offline']);
  await wait(1000);
  // The playlist for all matches stays one for all matches.
  expect(saved()).toEqual([
    ['Set pieces', 0, null],
    ['Offline', 0, 'm1'],
  ]);
});

test('playlists stay with their match and their user', async () => {
  rows.set('r1', { id: 'r1', user_id: 'u1', name: 'First', clips: [], match_id: 'm1' });
  const page = await open();
  expect(page.names()).toEqual(['First']);
  page.close();

  isOnline = false;
  // Offline, only the device's copy could fill the list. An empty one shows that the copy is not
  // handed to another match or user.
  for (const other of [{ matchId: 'm2' }, { userId: 'u2' }]) {
    const elsewhere = await open(other);
    expect(elsewhere.names()).toEqual([]);
    elsewhere.close();
  }
  isOnline = true;
  await wait(1000);
  expect(saved()).toEqual([['First', 0, 'm1']]);
});

test('imported playlists come to those that are there', async () => {
  rows.set('r1', { id: 'r1', user_id: 'u1', name: 'Own', clips: [], match_id: 'm1' });
  const page = await open();
  // The import carries the id of a row that exists. addImportedPlaylists gives new ids, so the
  // result is two playlists and not one replaced.
  await act(async () =>
    addImportedPlaylists([{ id: 'r1', name: 'Imported', clips: [] }], { userId: 'u1', matchId: 'm1' }),
  );
  expect(page.names()).toEqual(['Own', 'Imported']);
  await wait(1000);
  expect(saved()).toHaveLength(2);
});

test('a playlist plays clip after clip, until it ends or the user goes to another video', async () => {
  const page = await open();
  let id = '';
  await page.do((now) => {
    id = now.createPlaylist();
    now.addClipsBulk(id, [clip('a', 1), clip('b', 20)]);
  });
  await wait(1000);
  // Clears the clip as at its end, then waits longer than the 200 ms that playback leaves before
  // the next clip.
  const endClip = async () => {
    await page.do((now) => now.match.clearClipPlayback());
    await wait(250);
  };

  await page.do((now) => now.startPlayback(id));
  expect(page.now()).toMatchObject({ playingIndex: 0, hasNext: true, hasPrev: false });
  await endClip();
  expect(page.now().match.clipPlayback).toMatchObject({ start: 20, eventId: 'b' });
  expect(page.now()).toMatchObject({ playingIndex: 1, hasNext: false, hasPrev: true });
  await endClip();
  expect(page.now()).toMatchObject({ playingPlaylistId: null, playingIndex: -1 });

  await page.do((now) => now.startPlayback(id));
  // Removes the very clip that is playing. One clip is left, so hasNext can be true only with the
  // index at -1; the next step then lands on 0, which is clip b.
  await page.do((now) => now.removeClip(id, now.playlists[0]!.clips[0]!.id));
  expect(page.now()).toMatchObject({ hasNext: true, hasPrev: false });
  await endClip();
  expect(page.now()).toMatchObject({ playingIndex: 0, match: { clipPlayback: { eventId: 'b' } } });
  // The clip that goes away belongs to v1 while v2 is now active, so the provider stops the
  // playlist and does not go on.
  await page.do((now) => now.video.selectVideo('v2'));
  await wait(250);
  expect(page.now().playingPlaylistId).toBeNull();
  expect(page.now().match.clipPlayback).toBeNull();
});

test('a playlist passes over clips whose video was deleted', async () => {
  const page = await open();
  await page.do((now) => {
    const id = now.createPlaylist();
    // No video has the id "gone", so the first clip cannot play and playback moves on after its
    // usual delay. The wait of 250 ms covers that delay.
    now.addClipsBulk(id, [{ ...clip('a'), videoId: 'gone' }, clip('b', 20)]);
    now.startPlayback(id);
  });
  await wait(250);
  expect(page.now()).toMatchObject({ playingIndex: 1, match: { clipPlayback: { eventId: 'b' } } });
});

test('the user hears of a playlist that could not be deleted', async () => {
  rows.set('p1', { id: 'p1', user_id: 'u1', name: 'Press', clips: [], match_id: 'm1' });
  const page = await open();
  const told = vi.spyOn(toast, 'error');
  refusal = new Error('Not yours');
  await page.do((now) => now.deletePlaylist('p1'));
  await wait(50);
  expect(told).toHaveBeenCalledWith('Failed to delete playlist', { description: 'Not yours' });
});

test('a new playlist stays deleted, also when the answer to its storing never came', async () => {
  const page = await open();
  losesAnswers = true;
  await page.do((now) => now.createPlaylist('Press'));
  await wait(50);
  // The row is in the table although the page was told that storing failed. Deleting must
  // therefore reach the account too, or the playlist would return at the next opening.
  expect(saved()).toEqual([['Press', 0, 'm1']]);
  losesAnswers = false;
  await page.do((now) => now.deletePlaylist(now.playlists[0]!.id));
  await wait(50);
  page.close();
  expect((await open()).names()).toEqual([]);
});

test('a playlist deleted without a line stays deleted, also in the account once that is back', async () => {
  rows.set('p1', { id: 'p1', user_id: 'u1', name: 'Press', clips: [], match_id: 'm1' });
  const page = await open();
  const told = vi.spyOn(toast, 'error');
  isOnline = false;
  await page.do((now) => now.deletePlaylist('p1'));
  await wait(50);
  page.close();
  isOnline = true;
  // The row was still in the account when this opening began. loadPlaylists leaves remembered ids
  // out of the list and sends their deletion again, which the wait below lets finish.
  expect((await open()).names()).toEqual([]);
  await wait(50);
  expect([...rows.keys()]).toEqual([]);
  expect(told).not.toHaveBeenCalled();
});
