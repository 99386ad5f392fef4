/*
 * Checks how markers are spread over rows, how the pointer finds them and which event the picture
 * shows. Small helpers build markers from times and teams and look at them at a scale of one pixel
 * a second, so times can be read as x positions.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../../core/data/records';
import { createMarkerPlaces } from './markerPlaces';
import { markerOnShow, markersOf } from './markers';
import { clampTimelineView } from './timelineView';

/** One pixel a second, and two rows in each lane. */
const LANES = { width: 1000, height: 100 };
const view = (start: number, length = 1000) => clampTimelineView(start, length, 0, 5000);

const places = (...events: [time: number, team?: string][]) =>
  createMarkerPlaces(
    markersOf(
      events.map(([timestamp, teamId = 'home'], index) => {
        return { id: `${index}`, type: 'shot', timestamp, teamId } as MatchEvent;
      }),
    ),
  );

/**
 * Rows 0 and 1 belong to the home team, 2 and 3 to the away team.
 */
const rows = (found: ReturnType<typeof places>, start = 0) =>
  found.placesIn(view(start), LANES).shown.map(({ row }) => row);

// 105 is only 5 pixels after 100, less than the 12 a marker needs, and goes to row 1; 113 is 13
// after it and fits row 0 again.
test('each marker takes the first row of its team that has room', () => {
  expect(rows(places([100], [105], [106, 'away'], [113], [300]))).toEqual([0, 1, 2, 0, 0]);
});

// From 104 on, the marker at 100 is out of sight, yet 105 stays in row 1.
test('markers keep their rows while the timeline moves', () => {
  const found = places([100], [105], [113], [300]);
  expect([rows(found, 0), rows(found, 104)]).toEqual([
    [0, 1, 0, 0],
    [1, 0, 0],
  ]);
});

// Crowding counts once more than half the markers find no room. Of the five, only the third at 5
// finds none.
test('a crowd becomes thin, and one close pair does not', () => {
  const crowd = places(...Array.from({ length: 900 }, (_, index): [number] => [index]));
  expect(crowd.placesIn(view(0), LANES).isDense).toBe(true);
  expect(places([5], [5], [5], [400], [800]).placesIn(view(0), LANES).isDense).toBe(false);
});

// The rows of the home lane have their middles at 15.5 and 34.5. The reach is 6 pixels sideways,
// so 94 still hits and 92 does not.
test.each([
  { name: 'on the marker', x: 100, y: 15, found: 100 },
  { name: 'beside it', x: 94, y: 8, found: 100 },
  { name: 'in the row below, where another stands', x: 104, y: 34, found: 105 },
  { name: 'in the lane of the other team', x: 100, y: 65, found: undefined },
  { name: 'too far away', x: 92, y: 15, found: undefined },
])('the pointer $name', ({ x, y, found }) => {
  const hit = places([100], [105]).markerAt(view(0), LANES, x, y);
  expect(hit?.marker.time).toBe(found);
});

test('the picture has the name of its clip, else of the event that has just begun', () => {
  const markers = markersOf(
    [100, 106, 140].map((timestamp) => ({ id: `e${timestamp}`, timestamp, type: 'shot' }) as MatchEvent),
  );
  // Without an event on show the place is -1, which reads as undefined here.
  const named = (time: number, clip?: string) => markers[markerOnShow(markers, time, clip)]?.event.id;
  // At 117 the event of 106 is more than 10 seconds old and no longer names the picture. At 103
  // the clip wins over the event of 100.
  expect([named(95), named(103), named(107), named(117), named(103, 'e106')]).toEqual([
    undefined,
    'e100',
    'e106',
    undefined,
    'e106',
  ]);
});
