/*
 * Checks how clips are derived from events, how collected clips follow later corrections, and how
 * labels become file names. The helper event supplies a shot at 14 seconds, and each case
 * overrides only what it is about.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { buildEventSequences } from '../../model/eventSequence';
import { eventsToPlaylistClips, safeClipFileName, upToDateClips } from './playlists';

const event = (more: Partial<MatchEvent>): MatchEvent => ({
  id: 'e1',
  type: 'shot',
  eventLabel: 'Shot',
  timestamp: 14,
  playerId: '',
  teamId: 'home',
  ...more,
});

// With no end given, the clip ends 5 seconds after the timestamp: 14 gives 19 and 3 gives 8. A
// start before the video becomes 0, and a window from 20 to 20 is widened to 20.4 so that there is
// something to play.
test.each([
  { name: 'a start without an end', more: { startClip: 12 }, clip: { start: 12, end: 19 } },
  { name: 'near the start of the video', more: { timestamp: 3 }, clip: { start: 0, end: 8 } },
  { name: 'an empty window', more: { startClip: 20, endClip: 20 }, clip: { start: 20, end: 20.4 } },
  {
    name: 'a known player',
    more: { playerId: 'p1', videoId: 'v1' },
    clip: { label: 'Shot 0 · Sara', playerName: 'Sara', videoId: 'v1', eventId: 'e1' },
  },
])('the clip of an event: $name', ({ more, clip }) => {
  const events = [event(more)];
  const players = [{ id: 'p1', name: 'Sara', number: 9, position: 'ST', teamId: 'home' }];
  // No event has the id "gone", so the single expected clip also shows that unknown ids are
  // dropped.
  const clips = eventsToPlaylistClips(['gone', 'e1'], events, players, buildEventSequences(events));
  expect(clips).toEqual([expect.objectContaining(clip)]);
});

test('a collected clip follows what is corrected on its event, and outlives it', () => {
  const collected = { id: 'c1', eventId: 'e1', videoId: 'v1', label: 'Shot 0 · Omar', start: 9, end: 19 };
  const now = [event({ startClip: 12, endClip: 16, playerId: 'p1', videoId: 'v1' })];
  const players = [{ id: 'p1', name: 'Sara', number: 9, position: 'ST', teamId: 'home' }];
  const clipsAmong = (events: MatchEvent[]) =>
    upToDateClips([collected], events, players, buildEventSequences(events));
  // The clip keeps its own id while label and times come from the event.
  expect(clipsAmong(now)).toMatchObject([{ id: 'c1', label: 'Shot 0 · Sara', start: 12, end: 16 }]);
  // Without the event, the clip comes back just as it was collected.
  expect(clipsAmong([])).toEqual([collected]);
});

// Signs and spaces in a row shrink to one dash, Arabic letters stay, and 100 letters are cut to
// 72.
test.each([
  ['', 'clip'],
  ['Shot 01 · سارة', 'Shot-01-·-سارة'],
  ['a / b: "c"?', 'a-b-c-'],
  ['x'.repeat(100), 'x'.repeat(72)],
])('file name of %j', (label, name) => expect(safeClipFileName(label)).toBe(name));
