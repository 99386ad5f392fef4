/*
 * Checks the minutes played before a video, found from the half markers, the sport and the video
 * of a single pass.
 */
import { expect, test } from 'vitest';
import { event } from '../model/samples/testEvents';
import { minutesBeforeVideo } from './minutesBeforeVideo';

/**
 * Markers lie in video b, that of the pass, unless told otherwise. The first row puts its first
 * half in video a, so b opens with the second half, after 45 minutes.
 */
const start = (half: string, timestamp: number, videoId = 'b') =>
  event('match-start', { Half: half }, { timestamp, videoId });

test.each([
  ['a video of the second half', 'football', [start('1st Half', 30, 'a'), start('2nd Half', 12)], 45],
  ['of handball', 'handball', [start('2nd Half', 12)], 30],
  ['of the extra time', 'football', [start('Extra 1', 12), start('Extra 2', 1000)], 90],
  ['a video of the whole match', 'football', [start('1st Half', 30), start('2nd Half', 3700)], 0],
  ['whose first half nobody tagged', 'football', [start('2nd Half', 3700)], 0],
  ['a match without markers', 'football', [], 0],
])('%s begins with its minute: %s', (_, sport, markers, minutes) => {
  expect(minutesBeforeVideo([event('pass', {}, { videoId: 'b' })], markers, sport)).toBe(minutes);
});
