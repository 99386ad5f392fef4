import { expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import {
  halfBoundaries,
  halfOfEvent,
  isHalfStartMarker,
  matchMidpoint,
  splitByHalf,
  withHalvesOfVideos,
} from './halves';

const event = (timestamp: number, more: object = {}) => ({
  type: 'pass',
  playerId: 'p1',
  timestamp,
  ...more,
});

test.each([
  { name: 'its type', event: { type: 'match-start' }, marker: true },
  { name: 'its notes', event: { notes: ' HALF started : 1st Half' }, marker: true },
  { name: 'a start label', event: { playerId: 'p1', eventLabel: 'Start · Extra 2' }, marker: true },
  { name: 'a bare half without player or place', event: { eventLabel: '2nd half' }, marker: true },
  {
    name: 'not a half named on a player event',
    event: { playerId: 'p1', eventLabel: '2nd half' },
    marker: false,
  },
  { name: 'not a half named on a place', event: { x: 0, eventLabel: '2nd half' }, marker: false },
  { name: 'not a longer label', event: { eventLabel: '2nd half shot' }, marker: false },
])('a half-start marker is known by $name', ({ event, marker }) => {
  expect(isHalfStartMarker({ type: 'other', playerId: '', ...event })).toBe(marker);
});

test('boundaries come from sub-tags, notes or labels, in time order', () => {
  const events = [
    event(2800, { type: 'match-start', subTags: [{ category: 'Half', value: '2nd Half' }] }),
    event(5400, { notes: 'Half started: Extra 1' }),
    event(10, { eventLabel: 'Start · 1st Half' }),
    event(20, { type: 'match-start' }),
  ];
  expect(halfBoundaries(events)).toEqual([
    { t: 10, half: '1st' },
    { t: 2800, half: '2nd' },
    { t: 5400, half: 'extra' },
  ]);
});

test.each([
  { name: 'no events', times: [], mid: 2700 },
  { name: 'no usable time', times: [Number.NaN], mid: 2700 },
  { name: 'one half on video', times: [3000, 0], mid: 1500 },
  { name: 'a whole match', times: [100, 4200], mid: 2700 },
])('matchMidpoint with $name', ({ times, mid }) => {
  expect(matchMidpoint(times.map((timestamp) => ({ timestamp })))).toBe(mid);
});

const BOTH = [
  { t: 10, half: '1st' },
  { t: 2800, half: '2nd' },
] as const;

test.each([
  { name: 'before the first marker', at: 5, boundaries: BOTH, half: '1st' },
  { name: 'at the press that starts the half', at: 2799.96, boundaries: BOTH, half: '2nd' },
  { name: 'just before it', at: 2799.9, boundaries: BOTH, half: '1st' },
  { name: 'with a marker of the 2nd half only', at: 100, boundaries: BOTH.slice(1), half: '2nd' },
  { name: 'without markers', at: 1500, boundaries: [], half: '2nd' },
  { name: 'without markers or a time', at: Number.NaN, boundaries: [], half: '1st' },
  { name: 'with a half of its own', at: 5, boundaries: BOTH, own: 'Extra 1', half: 'extra' },
])('halfOfEvent $name', ({ at, boundaries, own, half }) => {
  const subTags = own ? [{ category: 'half', value: own }] : undefined;
  expect(halfOfEvent({ timestamp: at, subTags }, boundaries, 1500)).toBe(half);
});

test("a player's events are split by the markers of the whole match", () => {
  const match = readMatch(`
    0 home match-start 1st_Half, 100 home pass 7
    900 home match-start 2nd_Half, 1000 home pass 7`).events;
  const [, early, , late] = match;
  expect(splitByHalf([early!, late!], match)).toMatchObject({ h1: [early], h2: [late], extra: [] });
  expect(splitByHalf(match)).toMatchObject({ h1: [early], h2: [late], extra: [] });
});

test('halves with a video each begin at the marker of their own video', () => {
  const match = readMatch(`
    a:10 home match-start 1st_Half, a:1000 home pass 7
    b:5 home match-start 2nd_Half, b:1000 home pass 7`).events;
  const [, first, , second] = match;
  expect(splitByHalf(match)).toMatchObject({ h1: [first], h2: [second] });
});

const inVideos = (...places: [timestamp: number, videoId: string][]) =>
  places.map(([timestamp, videoId], index) => ({
    id: String(index),
    type: 'pass',
    playerId: 'p1',
    teamId: 'home' as const,
    timestamp,
    videoId,
  }));

test.each([
  { name: 'two halves', videos: [2800, 2900], split: [2, 1] },
  { name: 'two halves whose length nobody knows', videos: [null, null], split: [2, 1] },
  { name: 'only the first of them is tagged', videos: [2800, 2900], second: [], split: [2, 0] },
  { name: 'a whole match and its clips', videos: [6000, 300], second: [2700], split: [1, 2] },
  { name: 'one video', videos: [2800], second: [], split: [1, 1] },
  { name: 'the first half of a whole match', videos: [6000], second: [], split: [2, 0] },
])('videos tell the halves that nobody marked: $name', ({ videos, second = [60], split }) => {
  const events = inVideos([100, 'a'], [2600, 'a'], ...second.map((at): [number, string] => [at, 'b']));
  const scope = withHalvesOfVideos(
    events,
    videos.map((duration, index) => ({ id: 'ab'[index]!, duration })),
  );
  const { h1, h2 } = splitByHalf(events, scope);
  expect([h1.length, h2.length]).toEqual(split);
});

test('a marker of the analyst comes before what the videos tell', () => {
  const [first, ...others] = inVideos([0, 'a'], [100, 'a'], [100, 'b']);
  const events = [{ ...first!, type: 'match-start', notes: 'Half started: 2nd Half' }, ...others];
  expect(withHalvesOfVideos(events, [{ id: 'a' }, { id: 'b' }])).toBe(events);
});
