import { expect, test } from 'vitest';
import { fastTagClip } from '../fastTag/fastTag';
import { boardOf } from '../press/testPresses';
import { stoppageEvent, substitutionEvent } from './periodEvents';

const board = boardOf([], { id: 'p', name: 'Individual', kind: 'individual' });
const players = [
  { id: 'x', name: 'A', number: 7, position: '', teamId: 'home' },
  { id: 'y', name: 'B', number: 14, position: '', teamId: 'home' },
];

test('a substitution names both players and the half', () => {
  const event = substitutionEvent(
    { teamId: 'home', playerOffId: 'x', playerOnId: 'y', minute: 63, reason: 'Injury', impact: 'Neutral' },
    { board, half: '2nd Half', players },
  );
  expect(event.notes).toBe("OFF 7 A → ON 14 B @ 63' (Injury)");
  expect(event.subTags?.map(({ category }) => category)).toEqual([
    'PlayerOff',
    'PlayerOn',
    'Reason',
    'Impact',
    'Minute',
    'Half',
  ]);
  expect(event.extras).toMatchObject({ eventLabel: 'Sub · Injury', playerId: 'x', panelKind: 'individual' });
});

test('a stoppage outside any half has no half', () => {
  const event = stoppageEvent(
    { minute: 0, duration: 30, category: 'Law-Based', type: 'Throw-in' },
    { board },
  );
  expect(event.notes).toBe("Law-Based · Throw-in @ 0' (30s)");
  expect(event.subTags?.at(-1)).toEqual({ category: 'Duration', value: '30' });
});

test.each([
  ['forwards', 10, 15, [10, 15]],
  ['at once', 10, 10, [10, 10.4]],
  ['after going back', 100, 60, [60, 100]],
])('a Fast Tag that is stopped %s', (_, startTime, time, clip) => {
  const { startClip, endClip } = fastTagClip(
    { step: 'running', eventId: 'event', startTime, videoId: 'v', teamId: 'home' },
    time,
  );
  expect([startClip, endClip]).toEqual(clip);
});
