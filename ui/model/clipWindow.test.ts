/*
 * Checks the edge cases of the clip bounds: the start of the video, a stored zero and an end
 * before the start.
 */
import { expect, test } from 'vitest';
import { eventClipWindow } from './clipWindow';

// At 2 s the margin of 5 would give -3, which is raised to 0. A stored end of 3 lies before the
// start of 20, so the end becomes 20 + 0.4.
test.each([
  { name: 'never starts before the video', event: { timestamp: 2 }, clip: { start: 0, end: 7 } },
  { name: 'a stored start of 0 counts', event: { timestamp: 9, startClip: 0 }, clip: { start: 0, end: 14 } },
  {
    name: 'never shorter than 0.4 s',
    event: { timestamp: 20, startClip: 20, endClip: 3 },
    clip: { start: 20, end: 20.4 },
  },
])('eventClipWindow: $name', ({ event, clip }) => expect(eventClipWindow(event)).toEqual(clip));
