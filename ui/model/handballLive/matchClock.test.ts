import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { matchFilmWith } from '../stats/matchFilm';
import {
  formatHbClock,
  formatHbClockShort,
  type HbClockMark,
  hbClockAt,
  hbMatchClock,
  marksThatHold,
  readHbClock,
  withClockMark,
} from './matchClock';

const start = (at: number, half: string, videoId = 'v1'): MatchEvent => ({
  id: `${half}-${at}`,
  type: 'match-start',
  timestamp: at,
  playerId: '',
  teamId: 'home',
  panelId: 'panel-handball-live',
  subTags: [{ category: 'Half', value: half }],
  videoId,
});
const mark = (at: number, seconds: number, runs: boolean, more: Partial<HbClockMark> = {}): HbClockMark => ({
  videoId: 'v1',
  at,
  half: 1,
  seconds,
  runs,
  ...more,
});
const halfEnd = mark(2000, 0, false, { half: 2 });

const filmOf = (events: readonly MatchEvent[], videoId = 'v1', duration = 1000) =>
  matchFilmWith(videoId, events, [{ id: 'v1', duration }], 'handball');

test.each([
  { name: 'before the start', at: 50, reads: '1 0:00' },
  { name: 'while it runs', at: 160, reads: '1 1:00 runs' },
  { name: 'paused', marks: [mark(160, 60, false)], at: 400, reads: '1 1:00' },
  { name: 'paused as the other half', marks: [mark(160, 60, false, { half: 2 })], at: 400, reads: '1 1:00' },
  { name: 'back before the pause', marks: [mark(160, 60, false)], at: 130, reads: '1 0:30 runs' },
  { name: 'going on', marks: [mark(160, 60, false), mark(200, 60, true)], at: 230, reads: '1 1:30 runs' },
  { name: 'at the end of the half', at: 1950, reads: '1 30:00' },
  {
    name: 'waiting for the second half',
    marks: [halfEnd],
    starts: [start(2000, '2nd Half')],
    at: 2100,
    reads: '2 0:00',
  },
  {
    name: 'started after it has waited',
    marks: [halfEnd],
    starts: [start(2300, '2nd Half')],
    at: 2310,
    reads: '2 0:10 runs',
  },
  {
    name: 'paused in a half that was taken back',
    marks: [mark(2100, 90, false, { half: 2 })],
    at: 2200,
    reads: '1 30:00',
  },
  {
    name: 'in a video of its own',
    starts: [start(20, '2nd Half', 'v2')],
    at: 80,
    videoId: 'v2',
    reads: '2 1:00 runs',
  },
  {
    name: 'in a video whose first picture is the kick-off',
    starts: [start(0, '2nd Half', 'v2')],
    marks: [mark(0, 900, true, { videoId: 'v2', isCarried: true })],
    at: 60,
    videoId: 'v2',
    reads: '2 1:00 runs',
  },
  {
    name: 'in the second file of a half, where it was named again',
    starts: [start(10, '1st Half', 'v2')],
    marks: [mark(0, 900, true, { videoId: 'v2', isCarried: true })],
    at: 60,
    videoId: 'v2',
    reads: '1 16:00 runs',
  },
  {
    name: 'where a half was cut in two',
    marks: [mark(0, 900, true, { videoId: 'v2', isCarried: true })],
    at: 10,
    videoId: 'v2',
    reads: '1 15:10 runs',
  },
  {
    name: 'after the file of the first half',
    marks: [mark(0, 1774, true, { videoId: 'v2', isCarried: true })],
    length: 1874,
    at: 10,
    videoId: 'v2',
    reads: null,
  },
  {
    name: 'in the next file, after the first half was ended',
    starts: [start(2000, '2nd Half')],
    marks: [halfEnd],
    length: 2100,
    at: 80,
    videoId: 'v2',
    reads: '2 0:00',
  },
  { name: 'in the next file of a half, without marks', at: 80, videoId: 'v3', reads: '1 16:20 runs' },
])('the clock, $name', ({ at, marks = [], starts = [], videoId = 'v1', length = 1000, reads }) => {
  const film = filmOf([start(100, '1st Half'), ...starts], videoId, length);
  const reading = hbClockAt({ videoId, at }, marks, film);
  const text =
    reading && `${reading.half} ${formatHbClockShort(reading.seconds)}${reading.runs ? ' runs' : ''}`;
  expect(text).toBe(reads);
});

test('a timeout that is taken back has never paused the clock', () => {
  const marks = [mark(160, 60, false, { timeoutId: 'timeout' })];
  const film = filmOf([start(100, '1st Half')]);
  const secondsWith = (events: { id: string }[]) =>
    hbClockAt({ videoId: 'v1', at: 300 }, marksThatHold(marks, events), film)!.seconds;
  expect([secondsWith([{ id: 'timeout' }]), secondsWith([])]).toEqual([60, 200]);
});

test.each([
  { name: 'after the pause', at: 700, marks: [], reads: 300 },
  { name: 'before it', at: 300, marks: [], reads: 200 },
  { name: 'between its tags, no further than the next', at: 500, marks: [], reads: 240 },
  { name: 'but not of those that waited for the start', at: 320, marks: [], reads: 220 },
  { name: 'with a pause of its own', at: 700, marks: [mark(650, 550, false)], reads: 550 },
])('a computer that lacks the pauses reads the clock of the tags: $name', ({ at, marks, reads }) => {
  const tag = (timestamp: number, clock: number) => ({
    ...start(timestamp, ''),
    type: 'hb-live-goal',
    subTags: [{ category: 'HbClock', value: String(clock) }],
  });
  const ranOut = tag(2300, 1800);
  const events = [start(100, '1st Half'), tag(310, 0), tag(340, 240), tag(640, 240), ranOut];
  const reading = readHbClock({ videoId: 'v1', at }, marks, events, filmOf(events));
  expect(reading).toEqual({ half: 1, seconds: reads, runs: marks.length === 0 });
});

test('a new mark takes the place of the later ones of its half', () => {
  const marks = [mark(100, 10, false), mark(200, 20, true), halfEnd];
  expect(withClockMark(marks, mark(150, 15, false)).map(({ at }) => at)).toEqual([100, 2000, 150]);
});

test('clock texts', () => {
  expect([-5, 75.9, 6000, Number.NaN].map(formatHbClock)).toEqual(['00:00', '01:15', '100:00', '00:00']);
  expect(formatHbClockShort(75)).toBe('1:15');
  expect([hbMatchClock(2, -3), hbMatchClock(3, 10)]).toEqual([1800, 10]);
});
