import { expect, test } from 'vitest';
import { isHalfStartMarker, markedHalf } from './halfMarkers';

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

test.each([
  [{ subTags: [{ category: 'Half', value: '2nd Half' }] }, 2],
  [{ notes: 'Half started: Extra 1' }, 3],
  [{ notes: 'Half started: Extra 2' }, 4],
  [{ eventLabel: 'Start · 1st Half' }, 1],
  [{}, undefined],
])('%j begins half %s', (event, half) => {
  expect(markedHalf(event)).toBe(half);
});
