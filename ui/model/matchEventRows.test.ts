// @vitest-environment happy-dom
import { afterEach, describe, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '../../bridge/channels';
import type { MatchEvent } from '../core/data/records';
import { webAdapter } from '../core/data/webAdapter';
import { asUuidOrNull } from '../core/uuid';
import { createMatch } from '../session/match/createMatch';
import { matchEventFromRow, matchEventToRow, parseSubTags } from './matchEventRows';
import { matchSport } from './matchSport';

const ID = '0b8a6a0e-7c5a-4a87-9f0e-3f6b2d1c4e5f';
const RECEIVER = '2c1d5c0e-1111-4222-8333-444455556666';
/**
 * The player id is deliberately no UUID: the web cases expect it to become null, the desktop case
 * expects it to stay.
 */
const pass: MatchEvent = { id: ID, type: 'pass', timestamp: 12.5, playerId: 'keeper', teamId: 'away' };

// A leftover bridge would make the later web cases run as if in the desktop shell.
afterEach(() => {
  delete window.zvDesktop;
});

const enterShell = () => {
  window.zvDesktop = { isDesktop: true } as DesktopBridge;
};

test('an event survives its way through the row, and its receiver travels once', () => {
  enterShell();
  // Required makes the compiler demand every field of MatchEvent but the two left out, so a newly
  // added field has to join this round trip.
  const event: Required<Omit<MatchEvent, 'matchTime' | 'repeatsShot'>> = {
    ...pass,
    notes: 'Duration: 12s',
    subTags: [
      { category: 'Outcome', value: 'Success' },
      { category: '__receiver', value: 'someone before' },
    ],
    receiverId: RECEIVER,
    x: 0,
    y: 40,
    endX: 30,
    endY: 50,
    startClip: 0,
    endClip: 20,
    panelId: 'panel',
    panelName: 'Individual',
    panelKind: 'individual',
    eventLabel: 'Pass',
    videoId: 'v',
  };
  const row = matchEventToRow(event, 'm', 'u');
  // The stale receiver tag is replaced by one built from receiverId, not kept beside it.
  const subTags = [
    { category: 'Outcome', value: 'Success' },
    { category: '__receiver', value: RECEIVER },
  ];
  expect(row).toMatchObject({
    match_id: 'm',
    user_id: 'u',
    team: 'away',
    player_id: 'keeper',
    sub_tags: subTags,
  });
  // Feeds the tags back as JSON text, a form the reader must accept too; the receiver then shows
  // up both as receiverId and as a tag.
  expect(matchEventFromRow({ ...row, sub_tags: JSON.stringify(subTags) })).toEqual({ ...event, subTags });
});

// No case here enters the shell, so the rules for a web page apply.
test.each([
  {
    name: 'a web page sends only UUIDs of players and videos',
    event: { videoId: 'v' },
    row: { player_id: null, video_id: null },
  },
  { name: 'a receiver that is no UUID is dropped', event: { receiverId: 'r' }, row: { sub_tags: [] } },
  { name: 'a time written as text counts as none', event: { timestamp: '5' }, row: { timestamp_seconds: 0 } },
  { name: 'an id with blanks is trimmed', event: { id: ` ${ID} ` }, row: { id: ID } },
  { name: 'an id of another form stays', event: { id: ' e1 ' }, row: { id: ' e1 ' } },
  {
    name: 'no type and no side',
    event: { type: '', teamId: '' },
    row: { event_type: 'other', team: 'home' },
  },
])('matchEventToRow: $name', ({ event, row }) =>
  expect(matchEventToRow({ ...pass, ...event } as MatchEvent, 'm', 'u')).toMatchObject(row),
);

// Reading is more lenient than writing: '31.5' becomes a number here, while matchEventToRow counts
// a time in text as 0.
test('a row with missing and malformed values still gives an event', () => {
  const row = {
    id: 7,
    event_type: 'shot',
    timestamp_seconds: '31.5',
    sub_tags: 'not JSON',
    team: '',
    start_x: '4',
  };
  // toEqual ignores keys that are undefined, but the null of videoId has to be there.
  expect(matchEventFromRow(row)).toEqual({
    id: '7',
    type: 'shot',
    timestamp: 31.5,
    playerId: '',
    teamId: 'home',
    x: 4,
    videoId: null,
  });
  // Members of the list that are not tags are dropped without losing the good one.
  expect(parseSubTags('[{"category":"a","value":"b"}, null, 3]')).toEqual([{ category: 'a', value: 'b' }]);
});

// Blanks are trimmed and upper case is kept. The last two cases spoil the version digit, 4 to 9,
// and the variant digit, 9 to 7.
test.each([
  [` ${ID.toUpperCase()} `, ID.toUpperCase()],
  ['null', null],
  [undefined, null],
  [ID.replace('-4a87', '-9a87'), null],
  [ID.replace('-9f0e', '-7f0e'), null],
])('asUuidOrNull(%j) is %j', (value, expected) => expect(asUuidOrNull(value)).toBe(expected));

describe('createMatch', () => {
  const match = { id: 'm1', project_id: 'p', home_team_name: 'A', away_team_name: 'B', sport: 'handball' };

  test('a backend without a sport column still gets the match; its sport stays on the device', async () => {
    const upsert = vi.spyOn(webAdapter, 'upsert');
    // Only the first call fails, so the last recorded call is the second attempt, which must come
    // without the sport.
    upsert.mockRejectedValueOnce({ message: "Could not find the 'sport' column" }).mockResolvedValue({});
    await createMatch(match);
    expect(upsert.mock.lastCall?.[1]).not.toHaveProperty('sport');
    expect(matchSport('m1')).toBe('handball');
    // A sport passed in outranks the one stored on the device, and this capitalised spelling
    // counts as football.
    expect(matchSport('m1', 'Handball')).toBe('football');
  });

  test('any other failure reaches the caller at once', async () => {
    const upsert = vi.spyOn(webAdapter, 'upsert').mockRejectedValue(new Error('permission denied'));
    await expect(createMatch(match)).rejects.toThrow('permission denied');
    // One call proves that an error not about the sport column triggers no second attempt.
    expect(upsert).toHaveBeenCalledOnce();
  });
});
