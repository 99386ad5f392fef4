/*
 * Checks the arithmetic behind the timeline without rendering it: how long the strip is, which
 * second or marker a pointer means, how two presses become a range, and what the file of a clip
 * holds. Events are built by one helper and turned into markers as in the app.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { buildEventSequences } from '../../model/eventSequence';
import { markersOf } from '../player/timeline/markers';
import { lastEventSecond, matchLength } from '../player/timeline/timelineView';
import { clipFileName, NO_RANGE, timelineClipFile, withMark } from './timelineClip';
import { apartMarkers, markerNear, secondAt } from './timelineScale';

/**
 * A shot of the home team without a player; each test gives only what it is about.
 */
const event = (id: string, timestamp: number, more: Partial<MatchEvent> = {}): MatchEvent => ({
  id,
  type: 'shot',
  timestamp,
  playerId: '',
  teamId: 'home',
  ...more,
});

// Lengths come out in steps of 600: 6650 becomes 7200, and 6000.5 becomes 6600. The half of 2900
// seconds still gets the regular 5400.
test.each([
  ['a half', 2900, [0], 5400],
  ['a match in one file, with the break', 6650, [0], 7200],
  ['an event after the end of the file', 5000, [6000.5], 6600],
  ['a match, though one event has a time in milliseconds', 5000, [6000.5, 2_700_000], 6600],
])('the strip holds %s', (_, video, times, length) => {
  const events = times.map((time) => event(`e${time}`, time));
  expect(matchLength([video, lastEventSecond(events)], 'football')).toBe(length);
});

test('a handball match lasts 60 minutes, and longer with its video', () =>
  expect([matchLength([1800], 'handball'), matchLength([4000], 'handball')]).toEqual([3600, 4200]));

// 650 of 1300 pixels is half of 5400, so 2700. Places outside the lane count as its ends.
test('a press marks the second under it, at any zoom and outside the lane', () => {
  expect([secondAt(650, 1300, 5400), secondAt(-5, 1300, 5400), secondAt(9999, 1300, 5400)]).toEqual([
    2700, 0, 5400,
  ]);
});

test('two presses mark a range in any order, and a third changes nothing', () => {
  // reduce feeds the presses to withMark one by one, each on the range that the last one left.
  const marked = (...seconds: number[]) => seconds.reduce(withMark, NO_RANGE);
  expect(marked(1800, 600)).toEqual({ start: 600, end: 1800 });
  // The same second twice is a range of no length, and it counts as complete, so 900 is ignored.
  expect(marked(600, 600, 900)).toEqual({ start: 600, end: 600 });
});

test('of crowded markers the nearest is meant, and none that is out of reach', () => {
  const markers = markersOf([event('a', 10), event('b', 14), event('c', 300)]);
  // One pixel is 10 seconds and the reach is 6 pixels, so 60 seconds. At 10 pixels, second 100 is
  // 86 away from b, and nothing is found; at 31, c is only 10 away.
  const near = (x: number) => markerNear(markers, x, { width: 540, length: 5400 })?.event.id;
  expect([near(1), near(1.4), near(10), near(31)]).toEqual(['a', 'b', undefined, 'c']);
});

test('a match full of events fills its lane from end to end', () => {
  const markers = markersOf(Array.from({ length: 5400 }, (_, second) => event(`e${second}`, second)));
  const times = apartMarkers(markers, { width: 540, length: 5400 }).map(({ time }) => time);
  // Spots are 1.5 pixels wide, so 540 pixels hold 360 of them, 15 seconds each. The last marker of
  // a spot is kept: 14 in the first one and 5399 in the final one.
  expect([times.length, times[0], times.at(-1)]).toEqual([360, 14, 5399]);
});

test('the file of a clip says of each event what is known', () => {
  const events = [
    event('a', 5, {
      notes: 'late',
      subTags: [
        { category: 'Outcome', value: 'Goal' },
        { category: '__receiver', value: 'q' },
      ],
      playerId: 'p',
    }),
    event('b', 10, { subTags: [] }),
    event('c', 10.5),
  ];
  const players = [{ id: 'p', name: 'Omar', number: 9, position: '', teamId: 'home' }];
  const clip = { id: 'clip-1', videoId: null, label: 'Clip  3', start: 5, end: 10 };
  const file = timelineClipFile(clip, events, players, buildEventSequences(events));
  // Both ends belong to the clip, so b at 10 is in and c at 10.5 is out. JSON drops undefined
  // values, which leaves b without player and notes, while its empty list of sub-tags stays. The
  // receiver is not written.
  expect(JSON.parse(JSON.stringify(file))).toEqual({
    clip: { label: 'Clip  3', start: '00:05', end: '00:10', durationSeconds: 5 },
    events: [
      { time: '00:05', type: 'Shot 0', player: 'Omar', subTags: ['Goal'], notes: 'late' },
      { time: '00:10', type: 'Shot 01', subTags: [] },
    ],
  });
  expect(clipFileName(clip.label)).toBe('Clip_3.json');
});
