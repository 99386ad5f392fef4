/*
 * Checks the arithmetic of views with plain numbers, then runs one sequence through the timeline
 * store that builds on it. The tables cover clamping, zooming about an anchor, following the
 * playhead and finding the neighbouring event.
 */
import { expect, test } from 'vitest';
import { createTimeline } from './timelineState';
import { adjacentEvent, clampTimelineView, followTimelineView, zoomTimelineView } from './timelineView';

// The range is 0 to 100 s. A view of 20 s can start at 80 at the latest, so a start of 90 is
// pulled back.
test.each([
  { name: 'never shorter than 6 s', view: [50, 2], seen: [50, 6] },
  { name: 'never beyond the end', view: [90, 20], seen: [80, 20] },
  { name: 'never before the start', view: [-5, 20], seen: [0, 20] },
  { name: 'never longer than there is to see', view: [10, 500], seen: [0, 100] },
])('a view is $name', ({ view: [start = 0, length = 0], seen }) => {
  const view = clampTimelineView(start, length, 0, 100);
  expect([view.start, view.length]).toEqual(seen);
});

// In the last row 7 / 1.55 is about 4.5 s, which is raised to 6. The anchor is one seventh into
// the view before and after, so the start becomes about 100.14.
test.each([
  { name: 'in', view: [100, 60], anchor: 130, factor: 1 / 1.55 },
  { name: 'out', view: [100, 60], anchor: 112, factor: 1.55 },
  { name: 'in as far as it goes', view: [100, 7], anchor: 101, factor: 1 / 1.55 },
])(
  'what lies under the pointer stays there while zooming $name',
  ({ view: [start = 0, length = 0], anchor, factor }) => {
    const view = zoomTimelineView(start, length, 0, 600, anchor, factor);
    expect(view.length).toBeCloseTo(Math.max(6, length * factor));
    expect((anchor - view.start) / view.length).toBeCloseTo((anchor - start) / length);
  },
);

// The margin is 12 % of 20 s, so 2.4 s: 105 - 2.4 gives 102.6, and 124 + 2.4 - 20 gives 106.4.
test.each([
  { playhead: 105, start: 102.6, name: 'inside the left margin pulls the view back' },
  { playhead: 115, start: 105, name: 'in the middle leaves the view alone' },
  { playhead: 124, start: 106.4, name: 'inside the right margin takes the view along' },
])('a playhead $name', ({ playhead, start }) =>
  expect(followTimelineView(105, 20, playhead)).toBeCloseTo(start),
);

test.each([
  { time: 10, direction: 1, found: 10.3 },
  { time: 10.1, direction: 1, found: 30 },
  { time: 10, direction: -1, found: 5 },
  { time: 5, direction: -1, found: undefined },
  { time: 30, direction: 1, found: undefined },
])('from $time s in direction $direction the next event is at $found', ({ time, direction, found }) => {
  // Out of order on purpose: the search must not rely on sorted events.
  const events = [30, 10.3, 5, 9.8].map((timestamp) => ({ timestamp }));
  expect(adjacentEvent(events, time, direction)?.timestamp).toBe(found);
});

test('a view that nearly shows everything shows everything, and grows with the video', () => {
  const timeline = createTimeline();
  timeline.setRange({ start: 0, end: 100, length: 100 });
  timeline.zoom(1 / 1.55, 0);
  // 100 / 1.55 * 1.549 is about 99.94 s, within 0.08 s of the whole range.
  timeline.zoom(1.549, 0);
  expect(timeline.state.get().isZoomed).toBe(false);
  timeline.setRange({ start: 0, end: 300, length: 300 });
  expect(timeline.state.get().view.length).toBe(300);
});
