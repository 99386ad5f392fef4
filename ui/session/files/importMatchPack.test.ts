// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { loadKitColors, saveKitColors } from '../../model/kitColors';
import { addImportedPlaylists, readKeptPlaylists } from '../playlists/playlistSaving';
import { data, MATCH, openMatch, refused, setUpTestMatch, tag, USER, VIDEO } from '../testMatch';
import { loadMatchVideoFile, storeMatchVideoFile } from '../videos/videoStorage';
import { importMatchPack, relinkPackVideo } from './importMatchPack';
import { buildMatchPack, matchPackName, parseMatchPackFile } from './matchPack';

setUpTestMatch();

const E1 = '00000000-0000-4000-8000-0000000000e1';
const E2 = '00000000-0000-4000-8000-0000000000e2';
/**
 * Going through JSON drops fields that are undefined, which is how the case 'without its videos'
 * loses its list.
 */
const fileOf = (content: unknown) => new File([JSON.stringify(content)], 'a.brellik.json');
/**
 * Ids from the whole table, so events of other matches are included.
 */
const eventIds = () => [...data.table('match_events').keys()].sort();

/**
 * The two events are made here and go only into the pack. Match, players and videos come from the
 * open device.
 */
async function packOf(device: Awaited<ReturnType<typeof openMatch>>) {
  const { match, homePlayers, awayPlayers, video } = device.match();
  const events = [tag(E1, 5, { playerId: 'p' }), tag(E2, 6)];
  return buildMatchPack({ match, homePlayers, awayPlayers, events, videos: video.videos });
}

/**
 * Runs the content through the parser first, as a chosen file would, so a file that is refused
 * there never reaches the import. Real timers are needed because file reading and storage finish
 * asynchronously.
 */
async function importInto(matchId: string, content: unknown) {
  vi.useRealTimers();
  return importMatchPack(await parseMatchPackFile(fileOf(content)), { matchId, userId: USER });
}

test('a pack that comes back restores its match, also on the open screen', async () => {
  const device = await openMatch();
  const pack = await packOf(device);
  expect(matchPackName(pack)).toMatch(/^Brellik_Project_Reds_vs_Blues_\d{4}-\d\d-\d\d\.brellik\.json$/);
  // The import also replaces the events of the open match, so act lets React apply that before the
  // screen is checked.
  await act(async () => {
    const result = await importInto(MATCH, pack);
    expect(result).toMatchObject({ events: 2, videos: 1, leftOut: 0, pendingVideos: [{ id: VIDEO }] });
  });
  expect(eventIds()).toEqual([E1, E2]);
  expect(device.shown().map(([id]) => id)).toEqual([E1, E2]);
  // After a reload the same two events must still be there, so they do not depend on what the
  // import put on the screen.
  await device.do((match) => match.reloadMatch());
  expect(device.shown().map(([id]) => id)).toEqual([E1, E2]);
});

test('ground, logos and colours of the match stay, also where the file tells of others', async () => {
  const pack = await packOf(await openMatch());
  const row = { venue: 'Old Park', home_team_logo: 'data:image/png;base64,A', away_team_logo: null };
  data.table('matches').set(MATCH, { ...data.table('matches').get(MATCH)!, ...row });
  const colors = { home: '#00FF88', away: '#FFFFFF' };
  saveKitColors(MATCH, colors);
  const look = { venue: null, homeTeamLogo: null, kitColors: { home: '#111111', away: '#222222' } };
  // Venue, logo and colours in the file differ from those kept here, but only the competition may
  // change: the import updates just competition, date, team names and scores of the match row.
  await importInto(MATCH, { ...pack, match: { ...pack.match, ...look, competition: 'Cup' } });
  expect(data.table('matches').get(MATCH)).toMatchObject({ ...row, competition: 'Cup' });
  expect(loadKitColors(MATCH)).toEqual(colors);
});

test('a match whose film was removed gets its own file back as it was, and no playlist twice', async () => {
  const pack = await packOf(await openMatch());
  // Events and clips point to a video that the pack does not list. Since the pack returns to its
  // own match, that reference must survive unchanged.
  const removed = { videoId: '00000000-0000-4000-8000-0000000000f1' };
  const clips = [{ id: 'c', eventId: E1, start: 1, end: 2, label: 'Goal', ...removed }];
  const own = {
    ...pack,
    videos: [],
    events: pack.events.map((event) => ({ ...event, ...removed })),
    playlists: [{ id: 'l', name: 'Best', clips }],
  };
  const scope = { matchId: MATCH, userId: USER };
  // The playlist is already kept before the import, so finding exactly one afterwards shows that
  // it was not added again.
  addImportedPlaylists((await parseMatchPackFile(fileOf(own))).contents.playlists, scope);
  await importInto(MATCH, own);
  expect(data.table('match_events').get(E1)).toMatchObject({ video_id: removed.videoId });
  expect(readKeptPlaylists(scope)).toHaveLength(1);
});

test('a player without a number comes back without one', async () => {
  const pack = await packOf(await openMatch());
  // In a file 0 stands for no number, while the stored row holds null.
  const player = { id: E1, name: 'Omar', number: 0, position: '', team: 'home' };
  await importInto(MATCH, { ...pack, players: [player] });
  expect(data.table('players').get(E1)).toMatchObject({ name: 'Omar', number: null });
});

test('the copy of a video goes with its slot, and no other', async () => {
  const pack = await packOf(await openMatch());
  vi.useRealTimers();
  data.table('match_videos').set(E1, { id: E1, match_id: MATCH, user_id: USER, label: 'Old' });
  // Both slots get a stored copy. The pack knows only VIDEO, so the import removes the slot E1
  // together with its file and leaves the other.
  for (const id of [E1, VIDEO]) await storeMatchVideoFile(MATCH, id, new File(['film'], 'a.mp4'));
  await importInto(MATCH, pack);
  const files = await Promise.all([E1, VIDEO].map((id) => loadMatchVideoFile(MATCH, id)));
  expect(files.map(Boolean)).toEqual([false, true]);
});

test('what another match has by now stays there', async () => {
  const pack = await packOf(await openMatch());
  const taken = { id: E1, match_id: 'other', user_id: USER, event_type: 'goal' };
  data.table('match_events').set(E1, taken);
  // E1 now belongs to another match, so the pack's event is stored under a new id. That makes
  // three rows: the taken E1, E2 and the new one.
  await importInto(MATCH, pack);
  expect(data.table('match_events').get(E1)).toEqual(taken);
  expect(eventIds()).toHaveLength(3);

  // Into another match nothing keeps its id.
  await importInto('other', pack);
  // The pack names MATCH as its match, so an import into 'other' gets no id rules. Had the ids
  // been kept, these rows would have moved away from MATCH.
  expect(data.table('match_events').get(E2)!.match_id).toBe(MATCH);
  expect(data.table('match_videos').get(VIDEO)!.match_id).toBe(MATCH);
});

test('a failure leaves the match as it was', async () => {
  const pack = await packOf(await openMatch());
  const before = [eventIds(), data.table('matches').get(MATCH)];
  // Every write that contains one of the two events fails, so none of the events is stored. The
  // import then throws before it updates the match row or removes anything, which is why 'Greens'
  // must not show up.
  data.faults.onWrite = (_, rows) => {
    if (rows.some(({ id }) => id === E1 || id === E2)) throw refused;
  };
  const renamed = { ...pack, match: { ...pack.match, homeTeamName: 'Greens' } };
  await expect(importInto(MATCH, renamed)).rejects.toThrow('Nothing of the file could be stored');
  expect([eventIds(), data.table('matches').get(MATCH)]).toEqual(before);
});

test('fields of the wrong kind reach no screen', async () => {
  const pack = await packOf(await openMatch());
  // Each field has a kind that its reader cannot use as it is: an object and a list become empty
  // text, the number 5 becomes '5'.
  const event = { ...pack.events[0], notes: {}, panelName: 5, subTags: [{ value: ['x'] }] };
  // The second clip has no finite start, so it is dropped and its playlist keeps one clip.
  const clips = [{ start: 1, end: 2, label: {} }, { start: 'soon' }];
  const file = fileOf({ ...pack, events: [event], playlists: [{ name: 'Best', clips }] });
  const { contents } = await parseMatchPackFile(file);
  expect(contents.events[0]).toMatchObject({
    notes: '',
    panelName: '5',
    subTags: [{ category: '', value: '' }],
  });
  expect(contents.playlists[0]!.clips).toMatchObject([{ start: 1, end: 2, label: '', videoId: null }]);
});

// The third entry is the advice that follows the common message. Only a whole project has one, the
// others expect the message alone.
test.each([
  ['without its videos', { videos: undefined }],
  ['with players that are no list', { players: {} }],
  ['of another kind', { format: 'brellik-workspace' }],
  ['of a whole project', { matches: [] }, ' of one match. Import whole projects'],
])('a file %s is refused before anything is written', async (_, change, advice = '') => {
  const pack = await packOf(await openMatch());
  await expect(importInto(MATCH, { ...pack, ...change })).rejects.toThrow(
    `Not a Brellik System project file${advice}`,
  );
});

test('a video is linked to the file with its name and size only', () => {
  const source = { selectVideo: vi.fn(), setVideoFile: vi.fn() };
  const video = { id: 'v', label: '', fileName: 'a.mp4', fileSize: 3, duration: null, signature: null };
  const link = (name: string, text: string, slot = video) =>
    relinkPackVideo(source, slot, new File([text], name));
  // In turn: four bytes instead of three, another name, and an empty file for a slot of size 0,
  // which is refused although name and size agree.
  expect([link('a.mp4', 'four'), link('b.mp4', 'abc'), link('a.mp4', '', { ...video, fileSize: 0 })]).toEqual(
    [false, false, false],
  );
  expect(source.setVideoFile).not.toHaveBeenCalled();
  // 'abc' has the three bytes the slot expects, so its slot 'v' is selected.
  expect([link('a.mp4', 'abc'), source.selectVideo.mock.calls]).toEqual([true, [['v']]]);
});
