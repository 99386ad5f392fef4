import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import {
  formatHbClock,
  formatHbClockShort,
  type HbClockMark,
  hbClockAt,
  hbClockInNextVideo,
  hbHalfStarts,
  hbMatchClock,
  marksThatHold,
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
const halfEnd = mark(2000, 0, false, { half: 2, isHalfEnd: true });

test.each([
  { name: 'before the start', at: 50, reads: '1 0:00' },
  { name: 'while it runs', at: 160, reads: '1 1:00 runs' },
  { name: 'paused', marks: [mark(160, 60, false)], at: 400, reads: '1 1:00' },
  { name: 'back before the pause', marks: [mark(160, 60, false)], at: 130, reads: '1 0:30 runs' },
  { name: 'going on', marks: [mark(160, 60, false), mark(200, 60, true)], at: 230, reads: '1 1:30 runs' },
  { name: 'at the end of the half', at: 1950, reads: '1 30:00' },
  { name: 'waiting for the second half', marks: [halfEnd], at: 2100, reads: '2 0:00' },
  {
    name: 'started where the first half ended',
    marks: [halfEnd],
    starts: [start(2000, '2nd Half')],
    at: 2010,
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
  { name: 'in a video without marks', at: 80, videoId: 'v3', reads: null },
])('the clock, $name', ({ at, marks = [], starts = [], videoId = 'v1', reads }) => {
  const known = hbHalfStarts([start(100, '1st Half'), ...starts], 'v1');
  const reading = hbClockAt({ videoId, at }, marks, known);
  const text =
    reading && `${reading.half} ${formatHbClockShort(reading.seconds)}${reading.runs ? ' runs' : ''}`;
  expect(text).toBe(reads);
});

test('a timeout that is taken back has never paused the clock', () => {
  const marks = [mark(160, 60, false, { timeoutId: 'timeout' })];
  const starts = hbHalfStarts([start(100, '1st Half')], 'v1');
  const secondsWith = (events: { id: string }[]) =>
    hbClockAt({ videoId: 'v1', at: 300 }, marksThatHold(marks, events), starts)!.seconds;
  expect([secondsWith([{ id: 'timeout' }]), secondsWith([])]).toEqual([60, 200]);
});

test('a new mark takes the place of the later ones of its half', () => {
  const marks = [mark(100, 10, false), mark(200, 20, true), halfEnd];
  expect(withClockMark(marks, mark(150, 15, false)).map(({ at }) => at)).toEqual([100, 2000, 150]);
});

test.each([
  { name: 'goes on where a half was cut in two', half: 1, seconds: 900, next: [1, 900, true] },
  {
    name: 'waits for the second half after the file of the first',
    half: 1,
    seconds: 1774,
    next: [2, 0, false],
  },
  { name: 'stays in the second half', half: 2, seconds: 1774, next: [2, 1774, true] },
] as const)('in the next video the clock $name', ({ half, seconds, next }) => {
  const reading = hbClockInNextVideo({ half, seconds, runs: true });
  expect([reading.half, reading.seconds, reading.runs]).toEqual(next);
});

test('clock texts', () => {
  expect([-5, 75.9, 6000, Number.NaN].map(formatHbClock)).toEqual(['00:00', '01:15', '100:00', '00:00']);
  expect(formatHbClockShort(75)).toBe('1:15');
  expect([hbMatchClock(2, -3), hbMatchClock(3, 10)]).toEqual([1800, 10]);
});
