// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import type { Player } from '../../core/data/records';
import { hbPlayersOf, noteHbLineup, readHbLineup, readHbLineupTimeline } from './lineups';

const home = (...ids: string[]) => ({ home: ids, away: [] });
const SEVEN = ['1', '2', '3', '4', '5', '6', '7'];

// One new id is a substitution, so the seven shown before keep the time from 0 to 600. Six new ids
// are more than MOST_CHANGED, and the new line-up itself is dated back to 0. No new id, or a clock
// at 0, also leaves a single entry at 0.
test.each([
  {
    name: 'a substitution keeps the minutes of who was shown before',
    clock: 600,
    after: ['1', '2', '3', '4', '5', '6', '8'],
    history: [
      [0, '1234567'],
      [600, '1234568'],
    ],
  },
  {
    name: 'who plays at all is told late, and holds from the start',
    clock: 600,
    after: ['1', '12', '13', '14', '15', '16', '17'],
    history: [[0, '1121314151617']],
  },
  { name: 'the seven are confirmed', clock: 600, after: SEVEN, history: [[0, '1234567']] },
  {
    name: 'they are chosen before the match',
    clock: 0,
    after: ['1', '2', '3', '4', '5', '6', '8'],
    history: [[0, '1234568']],
  },
])('the first line-up: $name', ({ name, clock, after, history }) => {
  // The case name serves as the match key, so the cases do not find each other's stored history.
  noteHbLineup(name, clock, home(...SEVEN), home(...after));
  expect(readHbLineupTimeline(name).map((one) => [one.clockSec, one.home.join('')])).toEqual(history);
  expect(readHbLineup(name)).toEqual(home(...after));
});

test('later line-ups hold from their moment on', () => {
  noteHbLineup('later', 0, home(...SEVEN), home(...SEVEN));
  // The history is no longer empty, so the clock counts, rounded from 900.4 to 900.
  noteHbLineup('later', 900.4, home(...SEVEN), home('1'));
  expect(readHbLineupTimeline('later').map(({ clockSec }) => clockSec)).toEqual([0, 900]);
});

test('who is entered during the match, without a position, takes nobody from the court', () => {
  const player = (id: string, position = ''): Player => ({
    id,
    name: id,
    number: Number(id),
    teamId: 'home',
    position,
  });
  const seven = ['1', '2', '3', '4', '5', '6', '17'].map((id) => player(id, 'LB'));
  // Number 8 stands seventh in the squad, before 17, but has no position and so comes after those
  // who have one.
  const squad = [...seven.slice(0, 6), player('8'), seven[6]!];
  expect(hbPlayersOf(squad)).toEqual(seven);
  // With no positions at all, the squad order alone decides.
  expect(hbPlayersOf([...squad, player('9')].map(({ id }) => player(id))).map(({ id }) => id)).toEqual([
    ...SEVEN.slice(0, 6),
    '8',
  ]);
});
