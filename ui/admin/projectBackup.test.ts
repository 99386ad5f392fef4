/*
 * Checks how a project backup gets new ids, which values count as a backup and how a project name
 * becomes part of a file name. One fixture feeds the first and third tests and lends its format to
 * the second. Its ids collide on purpose: "9" is a player twice, a video, a clip, a name and a
 * note, so a remap that swapped text blindly would be caught.
 */
import { expect, test } from 'vitest';
import {
  type AdminProjectBackup,
  backupFileNamePart,
  isProjectBackup,
  remapBackupIds,
} from './projectBackup';

const MATCH = '6f1d3a52-0000-4000-8000-0000000000ab';
const OWNER = '6f1d3a52-0000-4000-8000-00000000000f';
/**
 * Takes lower-case version 4 UUIDs, so a kept "season", "9" or "e1" fails. MATCH itself would
 * pass.
 */
const UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/;

/** As the backend exports it, with ids of several forms: player and video share one. */
const backup = {
  format: 'zorvane-admin-project',
  project: { id: 'season', user_id: OWNER, name: 'season' },
  matches: [{ id: MATCH, project_id: 'season', venue: `see ${MATCH}` }],
  players: [
    { id: '9', match_id: MATCH, name: '9' },
    { id: '9', match_id: MATCH, name: 'twin' },
  ],
  match_events: [
    {
      id: 'e1',
      match_id: MATCH.toUpperCase(),
      player_id: '9',
      video_id: '9',
      panel_id: '9',
      notes: '9',
      sub_tags: [
        { category: '__receiver', value: '9' },
        { category: 'Zone', value: '9' },
      ],
    },
  ],
  event_drawings: [{ id: 'd1', event_id: 'e1', elements: [{ text: '9', tactical: { playerId: '9' } }] }],
  player_tracks: [],
  match_videos: [{ id: '9', match_id: MATCH }],
  user_playlists: [{ id: MATCH, match_id: MATCH, clips: [{ id: '9', eventId: 'e1', videoId: '9' }] }],
} as unknown as AdminProjectBackup;

test('every record gets a new id, and all that names one follows', () => {
  const before = structuredClone(backup);
  const copy = remapBackupIds(backup);
  // The remap builds new objects, so the input must equal the clone taken before the call.
  expect(backup).toEqual(before);

  const [player, twin] = copy.players;
  const [game] = copy.matches;
  const [event] = copy.match_events;
  const [video] = copy.match_videos;
  const records = [
    copy.project,
    game,
    player,
    twin,
    event,
    copy.event_drawings[0],
    video,
    copy.user_playlists[0],
  ];
  for (const record of records) expect(record!.id).toMatch(UUID);
  // Eight records, eight ids: the twins that share "9" must part, and so must the match and the
  // playlist that both begin with MATCH.
  expect(new Set(records.map((record) => record!.id)).size).toBe(records.length);

  // OWNER is a UUID too, but no record has it as its id, so it stays.
  expect(copy.project).toMatchObject({ user_id: OWNER, name: 'season' });
  expect(game).toMatchObject({ project_id: copy.project.id, venue: `see ${game!.id}` });
  expect(player).toMatchObject({ match_id: game!.id, name: '9' });
  // The upper-case match id is still found, as UUIDs are looked up in lower case. "9" becomes the
  // first player's id in player_id and in the receiver tag, and the video's in video_id. It stays
  // in panel_id, notes and the Zone tag, which aren't known to hold ids.
  expect(event).toMatchObject({
    match_id: game!.id,
    player_id: player!.id,
    video_id: video!.id,
    panel_id: '9',
    notes: '9',
    sub_tags: [{ value: player!.id }, { value: '9' }],
  });
  expect(copy.event_drawings[0]).toMatchObject({
    event_id: event!.id,
    elements: [{ text: '9', tactical: { playerId: player!.id } }],
  });
  // A clip's own id is no record's id and no known reference, so "9" stays while its eventId and
  // videoId follow.
  expect(copy.user_playlists[0]).toMatchObject({
    match_id: game!.id,
    clips: [{ id: '9', eventId: event!.id, videoId: video!.id }],
  });
});

test('a file that lacks lists or holds strange rows is read as far as it goes', () => {
  const strange = {
    format: backup.format,
    project: { id: 'a' },
    matches: [null, 7, { name: 'x' }],
    players: 'none',
  };
  // A list that is no array is passed on as it is. The rows null and 7 spread to nothing and end
  // up as objects with just a new id.
  expect(remapBackupIds(strange as never)).toMatchObject({
    players: 'none',
    matches: [{ id: expect.stringMatching(UUID) }, {}, { name: 'x', id: expect.stringMatching(UUID) }],
  });
});

test('what is a backup', () => {
  expect(isProjectBackup(backup)).toBe(true);
  for (const other of [null, [], 'x', { ...backup, format: 'other' }, { ...backup, project: { id: 7 } }])
    expect(isProjectBackup(other)).toBe(false);
});

test.each([
  ['A/B', 'A_B'],
  ['Cup: <final>?', 'Cup_ _final_'],
  ['  ', 'project'],
  ['x'.repeat(100), 'x'.repeat(60)],
])('the name %j in a file name', (name, part) => {
  // A blank name trims to nothing and falls back to "project"; 100 letters are cut to 60.
  expect(backupFileNamePart(name)).toBe(part);
});
