// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { loadTrackDuration, trackingEnd, trackingTimes } from './trackingWindow';

// A stored 0 is a choice of its own and is kept, while 7 and a text fall back to 5.
test.each([
  [null, 5],
  ['10', 10],
  ['0', 0],
  ['7', 5],
  ['abc', 5],
])('a stored duration of %s is %s', (stored, seconds) => {
  localStorage.clear();
  // Null leaves the storage empty; the text '0' counts as true and is stored.
  if (stored) localStorage.setItem('zv_track_duration_v1', stored);
  expect(loadTrackDuration()).toBe(seconds);
});

// A duration of 0 means up to the end of the video, though no more than 120 s: 10 becomes 130.
test.each([
  ['for some seconds', 10, 5, 90, 15],
  ['no further than the video', 88, 5, 90, 90],
  ['until its end', 25, 0, 30, 30],
  ['for two minutes at most', 10, 0, 5400, 130],
  ['for two minutes where its length is unknown', 10, 0, Number.NaN, 130],
  ['for a moment at its end', 90, 5, 90, 90.2],
] as const)('players are followed %s', (_, start, duration, videoSeconds, end) =>
  expect(trackingEnd(start, duration, videoSeconds)).toBe(end),
);

test('the video is looked at twelve times a second, and at the end where that tells something new', () => {
  expect(trackingTimes(0, 1)).toHaveLength(13);
  expect(trackingTimes(0, 1).at(-1)).toBe(1);
  // The last step, 2/12, is only 0.033 s before the end, so the end is left out; at 0.22 the gap
  // is 0.053 s and it is added.
  expect(trackingTimes(0, 0.2).at(-1)).toBeCloseTo(1 / 6);
  expect(trackingTimes(0, 0.22).at(-1)).toBe(0.22);
});
