import { expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import { event } from '../samples/testEvents';
import {
  isInOpponentHalf,
  isInOwnHalf,
  passDirection,
  passMatrix,
  passStats,
  regainLossStats,
} from './passes';
import { zoneGridCounts, zoneIndex } from './zones';

const pass = (x: number, y: number, endX: number, endY: number) => event('pass', {}, { x, y, endX, endY });

test.each([
  { name: 'forward', of: pass(40, 50, 80, 52), is: ['forward'] },
  { name: 'back when attacking left', of: pass(40, 50, 80, 52), attackRight: false, is: ['back'] },
  { name: 'forward and right', of: pass(40, 50, 50, 60), is: ['forward', 'right'] },
  { name: 'nowhere within 3 percent', of: pass(40, 50, 43, 47), is: [] },
  { name: 'into the box', of: pass(83, 21, 85, 21), is: ['intoBox'] },
  { name: 'past the box', of: pass(83, 20, 85, 20), is: [] },
  { name: 'into the left box', of: pass(15, 79, 17, 79), attackRight: false, is: ['intoBox'] },
])('a pass goes $name', ({ of, attackRight, is }) => {
  const { length, ...flags } = passDirection(of, attackRight);
  expect(length).toBeGreaterThan(0);
  expect(Object.entries(flags).flatMap(([name, set]) => (set ? [name] : []))).toEqual(is);
});

test('passStats counts each direction with its successes', () => {
  const { events } = readMatch(`
    10 home pass 7 Complete @40,50→50,50
    12 home pass 7 Outcome=Out @40,50→45.25,50
    20 home pass 7
    25 home shot 7 Outcome=Complete`);
  const stats = passStats(events);
  expect(stats).toMatchObject({ total: 3, judged: 2, accurate: 1, forward: 2, forwardOk: 1, avgLen: 7.6 });
  expect(passStats([]).avgLen).toBeNull();
});

test('passMatrix counts passes between the listed players', () => {
  const { events } = readMatch(`
    10 home pass 7→9, 12 home pass 9→7, 14 home pass 7→9, 16 home pass 7→11
    18 home shot 7→9`);
  expect(passMatrix(events, ['home-7', 'home-9'])).toEqual([
    [0, 2],
    [1, 0],
  ]);
});

test.each([true, false])('the half-way line is in the opponent half (attacking right: %s)', (attackRight) => {
  expect(isInOpponentHalf({ x: 50 }, attackRight)).toBe(true);
  expect(isInOwnHalf({ x: 50 }, attackRight)).toBe(false);
  expect(isInOwnHalf({}, attackRight)).toBe(false);
});

test('regains and losses are counted by half of the pitch', () => {
  const { events } = readMatch(`
    10 home ball-recovery 6 @60,50, 20 home ball-recovery 6
    30 home miscontrol 8 @30,50, 40 home interception 6 @30,50`);
  expect(regainLossStats(events, true)).toEqual({
    recovery: { total: 2, opp: 1 },
    loss: { total: 1, own: 1 },
    interception: { total: 1, opp: 0 },
  });
});

test('the zone grid follows the direction of attack and keeps the edges', () => {
  expect([zoneIndex(100, 100), zoneIndex(0, 0, false), zoneIndex(50, 34)]).toEqual([11, 3, 6]);
  expect(zoneGridCounts([{ x: 0, y: 0 }, { x: 0, y: 1 }, { x: 5 }])).toEqual([2, ...Array(11).fill(0)]);
});
