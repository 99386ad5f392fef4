/*
 * Checks how a pass is sorted by direction, how passes are summed up for a list of events, and how
 * they are counted between pairs of players. Coordinates are percentages of the pitch, and the
 * cases sit close to the limits at which a result changes.
 */
import { expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import { event } from '../samples/testEvents';
import { passDirection, passMatrix, passStats } from './passes';

const pass = (x: number, y: number, endX: number, endY: number) => event('pass', {}, { x, y, endX, endY });

// The box cases move by only 2 percent, too little for a direction, so intoBox stands alone. A row
// without attackRight relies on the default, under which a growing x is forward.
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
  // Lists the names of the flags that are set, so an unexpected extra one fails the case as well.
  expect(Object.entries(flags).flatMap(([name, set]) => (set ? [name] : []))).toEqual(is);
});

test('passStats counts each direction with its successes', () => {
  const { events } = readMatch(`
    10 home pass 7 Complete @40,50→50,50
    12 home pass 7 Outcome=Out @40,50→45.25,50
    20 home pass 7
    25 home shot 7 Outcome=Complete`);
  const stats = passStats(events);
  // The lengths 10 and 5.25 average 7.625, given as 7.6. The pass without places or outcome counts
  // in the total alone, and the shot nowhere.
  expect(stats).toMatchObject({ total: 3, judged: 2, accurate: 1, forward: 2, forwardOk: 1, avgLen: 7.6 });
  expect(passStats([]).avgLen).toBeNull();
});

test('passMatrix counts passes between the listed players', () => {
  const { events } = readMatch(`
    10 home pass 7→9, 12 home pass 9→7, 14 home pass 7→9, 16 home pass 7→11
    18 home shot 7→9`);
  // Rows are passers and columns receivers, in the order of the ids given. The pass to 11 is left
  // out because he is not listed, and the shot because it is no pass.
  expect(passMatrix(events, ['home-7', 'home-9'])).toEqual([
    [0, 2],
    [1, 0],
  ]);
});
