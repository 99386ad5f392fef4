// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import {
  hasStoredTagPanels,
  loadPanelsFromLocalStorage,
  persistPanelsLocal,
} from '../../boards/panelStorage';
import { replaceBackendClient } from '../../core/data/backendClient';
import type { TableName } from '../../core/data/dataAdapter';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchEventRow } from '../../core/data/records';
import { sortOldestFirst } from '../../core/data/sortRows';
import { isBusy } from '../../core/page/busyCheck';
import { dismissNotice, type Notice, noticeInLine, openNoticeLine } from '../../core/texts/notice';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { addImportedPlaylists, readKeptPlaylists } from '../../session/playlists/playlistSaving';
import { createFakeMatchData } from '../../session/testMatchData';
import { exportProject } from './exportProject';
import { importProject } from './importProject';
import { safePicture, workspaceFileName } from './workspaceFile';

/**
 * Pads the number to twelve digits, so id(1) ends in 000000000001 and has the 36 characters of a
 * UUID. A fixed number gives a fixed id, which lets the rows below refer to each other and lets a
 * test search for old ids after an import.
 */
const id = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;
const OWNER = { user_id: 'ana' };
const [PROJECT, MATCH, PASSER, RECEIVER, VIDEO, EVENT, HANDBALL] = [1, 2, 3, 4, 5, 6, 7].map(id) as string[];

/**
 * Builds new objects at each call, so a change that one test makes to its rows does not reach the
 * next. The rows are tied together on purpose: the passer stands in player_id, in a sub tag and
 * deep inside a drawing element, the receiver in two sub tags. An import that gives out new ids
 * has to follow them into each of these places.
 */
const league = () => ({
  projects: [{ id: PROJECT, ...OWNER, name: 'League', description: null }],
  matches: [
    {
      id: MATCH,
      ...OWNER,
      project_id: PROJECT,
      home_team_name: 'Reds',
      away_team_name: 'Blues',
      home_team_logo: 'https://example.org/logo.png',
      away_team_logo: 'data:image/png;base64,AA',
      home_score: 2,
      away_score: 1,
      match_date: '2026-05-01',
      competition: 'Cup',
      status: 'active',
      sport: 'football',
    },
    {
      id: HANDBALL,
      ...OWNER,
      project_id: PROJECT,
      home_team_name: 'A',
      away_team_name: 'B',
      sport: 'handball',
    },
  ],
  players: [
    { id: PASSER, ...OWNER, match_id: MATCH, team: 'home', name: 'Omar', number: 9, position: 'ST' },
    { id: RECEIVER, ...OWNER, match_id: MATCH, team: 'home', name: 'Sami', number: 7, position: 'LW' },
  ],
  match_videos: [
    {
      id: VIDEO,
      ...OWNER,
      match_id: MATCH,
      label: 'Video 1',
      file_name: 'a.mp4',
      file_size: 9,
      duration: 60.5,
    },
  ],
  match_events: [
    {
      id: EVENT,
      ...OWNER,
      match_id: MATCH,
      event_type: 'pass',
      team: 'home',
      player_id: PASSER,
      video_id: VIDEO,
      timestamp_seconds: 12.5,
      start_x: 10,
      sub_tags: [
        { category: 'PlayerOff', value: PASSER },
        { category: 'PlayerOn', value: RECEIVER },
        { category: '__receiver', value: RECEIVER },
      ],
    },
  ],
  event_drawings: [
    {
      id: id(8),
      ...OWNER,
      match_id: MATCH,
      event_id: EVENT,
      video_id: VIDEO,
      elements: [{ id: 'el-1', tool: 'tactical', tactical: { kind: 'player', playerId: PASSER } }],
      canvas_width: 1920,
      canvas_height: 1080,
    },
  ],
  player_tracks: [
    {
      id: id(9),
      ...OWNER,
      match_id: MATCH,
      video_id: VIDEO,
      label: 'element:el-1|Omar | 9',
      color: '#ff0000',
      frames: { elementId: 'el-1', startT: 1, endT: 2, samples: [{ t: 1, x: 5, y: 6 }] },
    },
  ],
});

/**
 * What the fake backend answers. A test that lets this mock reject makes order() reject as well,
 * so the failure arrives as a thrown error and not in the error field.
 */
const playlistsOfAccount = vi.fn();
/**
 * A query chain that leads back to itself: select and eq ignore their arguments, and only order
 * gives a promise. A query that ended in another call would get this object in place of an answer.
 */
const request = {
  select: () => request,
  eq: () => request,
  order: async () => ({ data: await playlistsOfAccount(), error: null }),
};
// The table name is ignored, so each query sent to this client gets the playlists.
replaceBackendClient({ from: () => request });

/**
 * Tests put a new store here between export and import. The arrow function reads the variable at
 * each call, so the code under test sees the new store without another replaceDataAdapter.
 */
let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);
const saved: Blob[] = [];
/**
 * A copy of the rows in the order the table yields them. The tests take rows by position, such as
 * the passer before the receiver, and so rely on rows being stored in the order of the file.
 */
const rows = (table: TableName) => [...data.table(table).values()] as Record<string, unknown>[];
/**
 * The user says no unless a test decides otherwise. Own tag boards therefore stay in place by
 * default.
 */
const ask = vi.fn(async () => false);
/**
 * Text goes into the file as it is, which makes room for broken JSON; anything else is stringified
 * first. An imported object has thus passed through JSON, as a real file would.
 */
const imported = (content: unknown, user: string | null = 'ben') =>
  importProject(
    new File([typeof content === 'string' ? content : JSON.stringify(content)], 'a.json'),
    user,
    ask,
  );
/**
 * Keeps each notice that the line has shown. The line itself gives only the current one, and the
 * notice of an import may already have been followed by another when the test looks, so
 * importNotice searches this list from its end.
 */
let notices: (Notice | null)[] = [];
noticeInLine.subscribe(() => notices.push(noticeInLine.get()));
const notice = () => noticeInLine.get();
const importNotice = () => notices.findLast((shown) => shown?.en === 'Project imported');

beforeEach(() => {
  localStorage.clear();
  saved.length = 0;
  // Also takes back the rejection that the playlist test leaves behind.
  playlistsOfAccount.mockResolvedValue([]);
  // Forgets the calls but keeps the answer false.
  ask.mockClear();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.stubGlobal('CSS', { supports: () => true });
  // Catches the file on its way to a download. The blob lands in saved, where a test can read its
  // text or see that nothing was offered.
  vi.spyOn(URL, 'createObjectURL').mockImplementation((file) => {
    saved.push(file as Blob);
    return 'blob:file';
  });
  // Each test starts with the league in the store. Those that import as another account swap in an
  // empty one after the export.
  data = createFakeMatchData(league());
  openNoticeLine();
  // The list of notices is emptied after this, because dismissing can itself tell the subscriber
  // and would leave an entry behind.
  dismissNotice();
  notices = [];
});

/**
 * Exports the league and reads the file back as JSON. It takes the first blob, which is the right
 * one because saved is emptied before each test; a second call within one test would read the
 * first file again.
 */
async function exported() {
  await exportProject(PROJECT!, 'ana');
  return JSON.parse(await saved[0]!.text());
}

test('a project comes to another account whole, with ids of its own that agree with each other', async () => {
  const file = await exported();
  // The pattern is bound only to the start, so the detail may go on after the counts.
  expect(notice()).toMatchObject({
    en: 'Project exported',
    detail: { en: expect.stringMatching(/^2 matches · 1 event/) },
  });
  // The rows of the first account are somebody else's now, and can't be written.
  const theirs = data;
  // From here on the store is empty, so each row found later was written by the import. The former
  // store is kept for comparing ids.
  data = createFakeMatchData();
  const projectId = await imported(file);

  expect(rows('projects')).toMatchObject([{ id: projectId, name: 'League (مستورد)', user_id: 'ben' }]);
  const [match, handball] = rows('matches');
  expect(match).toMatchObject({ home_team_name: 'Reds', home_score: 2, sport: 'football', status: 'active' });
  // The home logo is a web address outside the backend and is dropped; the away logo carries its
  // picture within itself and stays.
  expect(match).toMatchObject({ home_team_logo: null, away_team_logo: 'data:image/png;base64,AA' });
  expect(handball!.sport).toBe('handball');
  const [passer, receiver] = rows('players');
  const [video] = rows('match_videos');
  const [event] = rows('match_events') as unknown as [MatchEventRow];
  // The expected ids are read from the new rows, not written down. This checks that the references
  // agree with each other, whatever ids the import gave out.
  expect(event).toMatchObject({
    match_id: match!.id,
    user_id: 'ben',
    player_id: passer!.id,
    video_id: video!.id,
    timestamp_seconds: 12.5,
    start_x: 10,
    sub_tags: [
      { category: 'PlayerOff', value: passer!.id },
      { category: 'PlayerOn', value: receiver!.id },
      { category: '__receiver', value: receiver!.id },
    ],
  });
  expect(rows('event_drawings')).toMatchObject([
    { event_id: event.id, video_id: video!.id, elements: [{ tactical: { playerId: passer!.id } }] },
  ]);
  // The track hangs on a drawing element by 'el-1', in its label and in its frames. Ids of
  // elements are not renewed, so both must come through letter for letter.
  const [track] = league().player_tracks;
  expect(rows('player_tracks')).toMatchObject([
    { video_id: video!.id, label: track!.label, color: track!.color, frames: track!.frames },
  ]);
  // Two players, one video and one event give four old ids. Joined with | they form one pattern,
  // which works unescaped because they consist of digits and hyphens. Searching the stringified
  // rows also finds an old id that is buried in a sub tag.
  const oldIds = (['players', 'match_videos', 'match_events'] as const).flatMap((table) => [
    ...theirs.table(table).keys(),
  ]);
  expect(JSON.stringify([passer, receiver, video, event])).not.toMatch(new RegExp(oldIds.join('|')));
  expect(importNotice()?.detail?.en).toBe('2 matches · 1 event · re-link 1 video(s) by name + size');
});

test('the parts of a match come back in their order, whatever order the store gives', async () => {
  const file = await exported();
  const [match] = file.matches;
  const labels = ['1st half', '2nd half', 'Extra time'];
  // Makes three videos out of one, each with its own id and label. Their order in the list is all
  // that tells which part comes first.
  match.videos = labels.map((label) => ({ ...match.videos[0], id: label, label }));
  await imported({ ...file, matches: [match] });
  // The store still holds the league's own video, which belongs to ana, so the rows are narrowed
  // to those of the import.
  const stored = rows('match_videos').filter(({ user_id }) => user_id === 'ben');
  // Reversing plays the part of a store that answers in another order. Only creation times that
  // rise in the order of the file can bring the halves back into place; equal times would leave
  // them reversed.
  const read = sortOldestFirst(stored.reverse() as { created_at: string; label: string }[]);
  expect(read.map(({ label }) => label)).toEqual(labels);
});

test('each match takes its playlists along, those of the account too', async () => {
  const clip = { id: 'c', eventId: EVENT, videoId: VIDEO, label: 'Pass', start: 1, end: 5 };
  const playlist = (name: string, match_id: string | null) => ({
    id: id(name.length),
    name,
    match_id,
    clips: [clip],
  });
  // One list belongs to the football match and one to no match. The second has match_id null and
  // should travel with neither.
  playlistsOfAccount.mockResolvedValue([playlist('Team talk', MATCH!), playlist('Of all matches', null)]);
  // This list lies only in ana's browser and not in the account, so the export has to gather from
  // both places.
  addImportedPlaylists([{ id: 'x', name: 'Not sent yet', clips: [] }], { userId: 'ana', matchId: HANDBALL! });
  const file = await exported();
  // Without this the list could be found in ana's leftovers although the file lacked it.
  localStorage.clear();
  data = createFakeMatchData();
  await imported(file);
  // Reads back the lists for each new match and keeps those tied to that very match, so a list
  // without a match would not be counted.
  const [first, second] = rows('matches').map(({ id }) =>
    readKeptPlaylists({ userId: 'ben', matchId: String(id) }).filter(({ matchId }) => matchId === id),
  );
  const [event] = rows('match_events');
  expect(first).toMatchObject([
    { name: 'Team talk', clips: [{ eventId: event!.id, videoId: event!.video_id }] },
  ]);
  expect(second).toMatchObject([{ name: 'Not sent yet' }]);
  expect([first, second].map((list) => list!.length)).toEqual([1, 1]);

  // Lost playlists do not stop an export: the file is still offered, with a warning. Unreadable
  // drawings do stop it, as a later test shows.
  playlistsOfAccount.mockRejectedValue(new Error('away'));
  data = createFakeMatchData(league());
  await exportProject(PROJECT!, 'ana');
  expect(notice()).toMatchObject({
    kind: 'warning',
    detail: { en: expect.stringContaining('playlists may be missing') },
  });
});

test('what the store refuses, and what is no record, is left out and told', async () => {
  const file = await exported();
  // Three bad entries join the good event: one that is no record, one without a type, and one that
  // is well formed but turned down by the store. The first two fail on reading and the third on
  // writing, yet they add up to one count of 3.
  file.matches[0].events.push(null, { timestamp: 5 }, { ...file.matches[0].events[0], type: 'refused' });
  data = createFakeMatchData();
  // Collects what isBusy said at each write. The expected [false] means that there was at least
  // one write and that the page was busy during each; with no write the set would be empty and the
  // test would fail.
  const mayReload = new Set<boolean>();
  data.faults.onWrite = (_, written) => {
    mayReload.add(!isBusy());
    // 23514 is the PostgreSQL code for a violated check constraint. The throw turns down the whole
    // write, so the good event must reach the store in a write without the bad one.
    if (written.some((row) => row.event_type === 'refused'))
      throw Object.assign(new Error('no'), { code: '23514' });
  };
  expect(await imported(file)).not.toBeNull();
  expect([[...mayReload], isBusy()]).toEqual([[false], false]);
  expect(rows('match_events')).toHaveLength(1);
  expect(importNotice()?.detail?.en).toContain(
    '1 event · re-link 1 video(s) by name + size · 3 damaged records left out',
  );
});

// The last two cases differ in kind. Entries that are no records are merely counted as left out,
// which here leaves no match to import; a match whose events are an object and not a list makes
// the whole file invalid.
test.each([
  ['no JSON', 'hello', 'Invalid JSON file'],
  ['another kind of file', { format: 'x', matches: [] }, 'Invalid project file'],
  [
    'matches that are none',
    { format: 'brellik-workspace', project: {}, matches: [null, 5] },
    'None of the matches in this file can be read',
  ],
  [
    'a list that is none',
    { format: 'brellik-workspace', project: {}, matches: [{ events: {} }] },
    'Invalid project file',
  ],
])('%s writes nothing', async (_, content, message) => {
  data = createFakeMatchData();
  expect(await imported(content)).toBeNull();
  // The list of requests is empty, so the file is judged before the store is asked for anything.
  expect([notice()?.en, data.requests]).toEqual([message, []]);
});

test('a project whose drawings can not be read is not exported without them', async () => {
  // Taken before the spy is set, so that the other tables are still read through the real
  // function. Calling data.adapter.select inside the mock would call the mock again.
  const { select } = data.adapter;
  vi.spyOn(data.adapter, 'select').mockImplementation((table, ...rest) =>
    table === 'event_drawings' ? Promise.reject(new Error('away')) : select(table, ...rest),
  );
  await exportProject(PROJECT!, 'ana');
  expect([notice()?.en, saved]).toEqual(['Export failed', []]);
});

test('the first project files, and files of one match, become projects too', async () => {
  data = createFakeMatchData();
  const { matches, players, match_events } = league();
  // A file with version 1 and no format is read as rows of the store. It lists no videos, although
  // its event names one.
  await imported({
    version: 1,
    project: { name: 'Old' },
    matches: [{ match: matches[0], players, events: match_events }],
  });
  // A file of one match, with short ids and a timestamp written as text. It arrives as the number
  // 7, and 'v1' becomes the id of the new video.
  await imported({
    format: 'zorvane-project',
    match: { id: MATCH, homeTeamName: 'Reds', awayTeamName: 'Blues', sport: 'handball' },
    events: [{ id: 'e1', type: 'shot', timestamp: '7', videoId: 'v1' }],
    videos: [{ id: 'v1', label: 'Half', fileName: 'h.mp4', fileSize: 5 }],
  });
  // A match file has no project name, so the two teams supply it. Its description ends in the dot
  // because the date is missing.
  expect(rows('projects').map(({ name, description }) => [name, description])).toEqual([
    ['Old (مستورد)', null],
    ['Reds vs Blues (مستورد)', 'Imported match pack ·'],
  ]);
  // The first match brings its status along, while one from a match file starts in setup.
  expect(rows('matches').map(({ sport, status }) => [sport, status])).toEqual([
    ['football', 'active'],
    ['handball', 'setup'],
  ]);
  expect(rows('match_events').map((row) => row.timestamp_seconds)).toEqual([12.5, 7]);
  // Where a match comes without its film, the first one that is chosen takes the events.
  const [{ id: video }] = rows('match_videos') as [{ id: string }];
  expect(rows('match_events').map(({ video_id }) => video_id)).toEqual([null, video]);
});

test('events of two films that the file lacks stay apart', async () => {
  data = createFakeMatchData();
  // Two events share 'v1' and one has 'v2', and the file describes neither film. If both became
  // null, as with a single lost film, the events could no longer be told apart.
  const events = ['v1', 'v2', 'v1'].map((videoId, at) => ({
    id: `e${at}`,
    type: 'shot',
    timestamp: at,
    videoId,
  }));
  await imported({ format: 'brellik-project', match: {}, events, videos: [] });
  const [first, second, third] = rows('match_events').map(({ video_id }) => video_id);
  expect([first === third, first === second]).toEqual([true, false]);
  // In another account the old ids may be those of its videos.
  expect([first, second]).toEqual([expect.stringMatching(/^.{36}$/), expect.stringMatching(/^.{36}$/)]);
});

test('own tag boards stay unless the user gives them up', async () => {
  const file = await exported();
  // Reads the boards anew at each call, so it shows what the last import left in the browser.
  const names = () => loadPanelsFromLocalStorage('football').map(({ name }) => name);
  // The factory's boards plus one custom board whose id and name come from the argument. Two calls
  // with one name give equal boards, and different names give boards that compete.
  const boards = (name: string) => [
    ...createDefaultPanelsForSport('football'),
    {
      ...createDefaultPanelsForSport('football')[0]!,
      id: `panel-${name}`,
      name,
      kind: 'custom' as const,
      buttons: [],
    },
  ];
  const withBoards = { ...file, tagPanelsBySport: { football: boards('Theirs'), handball: null } };

  // The factory's are nobody's work.
  await imported(withBoards);
  expect([ask.mock.calls.length, names()]).toEqual([0, expect.arrayContaining(['Theirs'])]);
  // The boards in the browser are now those of the file, so replacing them would lose nothing and
  // no question is due.
  await imported(withBoards);
  expect(ask).not.toHaveBeenCalled();

  // A browser that has none may only be unable to ask the account.
  localStorage.clear();
  // Lets only the reading of tag boards fail. With an empty browser and a silent account nobody
  // knows whether ben has boards of his own, so the import must ask; the answer is no and nothing
  // is stored.
  const { select } = data.adapter;
  const reading = vi
    .spyOn(data.adapter, 'select')
    .mockImplementation((table, ...rest) =>
      table === 'user_tag_panels' ? Promise.reject(new Error('away')) : select(table, ...rest),
    );
  await imported(withBoards);
  reading.mockRestore();
  expect([ask.mock.calls.length, hasStoredTagPanels('football')]).toEqual([1, false]);
  ask.mockClear();

  persistPanelsLocal(boards('Mine'), 'football', { userId: 'ben' });
  await imported(withBoards);
  expect([ask.mock.calls.length, names()]).toEqual([1, expect.arrayContaining(['Mine'])]);
  // Tags of the file keep their board all the same: once, and not under the name of another.
  const [match] = withBoards.matches;
  // The file's custom board now bears the name Mine, which ben's own board has too, but keeps the
  // id panel-Theirs, to which the events point. Taking index 3 relies on the factory giving
  // football three boards, so that the fourth is the custom one.
  const tagged = {
    ...withBoards,
    tagPanelsBySport: {
      football: [...boards('Theirs').slice(0, 3), { ...boards('Theirs')[3]!, name: 'Mine' }],
    },
    matches: [
      { ...match, events: match.events.map((event: object) => ({ ...event, panelId: 'panel-Theirs' })) },
    ],
  };
  const before = names();
  // The answer is no both times. The first pass adds the board under a free name, 'Mine (2)', and
  // the second must recognise it and not add a third.
  for (let time = 0; time < 2; time += 1) await imported(tagged);
  expect(names()).toEqual([...before, 'Mine (2)']);
  // Yes to one question only; after that the mock says no again.
  ask.mockResolvedValueOnce(true);
  await imported(withBoards);
  expect(names()).toContain('Theirs');
});

test('names of files and pictures of strangers', () => {
  // An hour before midnight in UTC, so a name built from the local day would differ in zones east
  // of it.
  const nameOf = (project: string) => workspaceFileName(project, new Date('2026-05-01T23:00:00Z'));
  expect(nameOf('Cup / 2026')).toBe('ZV_Cup_2026_2026-05-01.zvworkspace.json');
  // A name of nothing but signs shrinks to one underscore, which stands between the two of the
  // pattern and gives three in a row.
  expect(nameOf('!?')).toBe('ZV___2026-05-01.zvworkspace.json');
  expect(nameOf('كأس')).toBe('ZV_كأس_2026-05-01.zvworkspace.json');
  // The number stands for a field of the wrong type, which must give null and not throw.
  expect(['data:image/png;base64,A', 'http://x/a.png', 'data:text/html,A', 5].map(safePicture)).toEqual([
    'data:image/png;base64,A',
    null,
    null,
    null,
  ]);
});
