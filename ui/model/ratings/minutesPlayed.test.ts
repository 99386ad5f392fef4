import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { readMatch } from '../samples/matchText';
import { event } from '../samples/testEvents';
import { withMatchTime } from '../stats/matchTime';
import { estimateMinutesPlayed, minutesInMatch, playedMinutes } from './minutesPlayed';

const at = (timestamp: number, fields: Partial<MatchEvent> = {}): MatchEvent => ({
  ...event('pass'),
  timestamp,
  ...fields,
});

test.each<[string, MatchEvent[], number | null]>([
  ['a whole match', [at(0), at(5400)], 91],
  ['one event', [at(600)], 1],
  ['longer than any match', [at(0), at(9000)], 120],
  ['nothing that counts', [at(0, { type: 'match-start' }), at(9, { type: 'stoppage' })], null],
  ['times that are no numbers', [at(Number.NaN), at(0), at(60)], 2],
])('without a substitution it is the time from the first event to the last: %s', (_, own, minutes) => {
  expect(estimateMinutesPlayed('p1', own, own)).toBe(minutes);
});

type Change = readonly [minute: number, off: string, on: string];

/** A match from its first minute to its last, with a break in the film and some added time. */
function match(lastMinute: number, changes: readonly Change[], own: readonly number[] = []): MatchEvent[] {
  const half = lastMinute / 2;
  const inMinute = (minute: number, fields: Partial<MatchEvent>, added = 0) =>
    at(minute * 60 + (minute > half ? 1200 : 0), {
      ...fields,
      matchTime: { half: minute > half ? 2 : 1, minute, added },
    });
  return [
    inMinute(1, { playerId: 'other' }),
    inMinute(lastMinute, { playerId: 'other' }, 4),
    ...own.map((minute) => inMinute(minute, {})),
    ...changes.map(([minute, off, on]) => ({
      ...inMinute(minute, { playerId: off, type: 'substitution' }),
      subTags: [
        { category: 'PlayerOff', value: off },
        { category: 'PlayerOn', value: on },
      ],
    })),
  ];
}

test.each<[string, number, Change[], number[], number | null]>([
  ['played through', 90, [], [1, 90], 90],
  ['came on and stayed, without a touch', 90, [[60, 'x', 'p1']], [], 30],
  ['came on and touched the ball once', 90, [[60, 'x', 'p1']], [62], 30],
  [
    'came on and went off again',
    90,
    [
      [60, 'x', 'p1'],
      [80, 'p1', 'y'],
    ],
    [],
    20,
  ],
  ['went off, though first seen late', 90, [[60, 'p1', 'x']], [20], 60],
  [
    'handball: on three times',
    60,
    [
      [10, 'p1', 'x'],
      [20, 'x', 'p1'],
      [30, 'p1', 'x'],
      [50, 'x', 'p1'],
    ],
    [],
    30,
  ],
  ['others were changed', 90, [[60, 'x', 'y']], [10, 19], 90],
  ['others were changed, and he stayed on the bench', 90, [[60, 'x', 'y']], [], null],
  ['came on in the last minute', 90, [[90, 'x', 'p1']], [], 1],
])('minutes of the match: %s', (_, lastMinute, changes, own, minutes) => {
  expect(minutesInMatch(match(lastMinute, changes, own)).minutesOf('p1')).toBe(minutes);
});

const HALVES = '0 home match-start 1st_Half, 3000 home match-start 2nd_Half, 5690 away pass 5';
const CHANGE = '3900 home substitution 8 PlayerOff=home-8 PlayerOn=home-14';
const ACTIONS = '630 home pass 2, 690 home pass 2, 630 away pass 2, 690 away pass 2';

test.each([
  ['his team has changed', 'football', CHANGE, 'home-2', [90, false]],
  ['he was changed', 'football', CHANGE, 'home-8', [61, false]],
  ['he was sent off', 'football', `${CHANGE}, 1170 home foul-committed 2 Card=Red`, 'home-2', [20, false]],
  ['only the other team has changed', 'football', CHANGE, 'away-2', [2, true]],
  ['nobody was changed', 'football', '10 home pass 8', 'home-2', [2, true]],
  ['in handball one change tells nothing of the others', 'handball', CHANGE, 'home-2', [2, true]],
] as const)('minutes, and whether they are estimated: %s', (_, sport, text, playerId, told) => {
  const events = withMatchTime(readMatch(`${HALVES}, ${ACTIONS}, ${text}`).events, [], 'football');
  const { minutesOf, areMinutesEstimated } = minutesInMatch(events, { sport });
  expect([minutesOf(playerId), areMinutesEstimated(playerId)]).toEqual(told);
});

test('a film of handball runs on while the clock stands: nobody has played longer than the match', () => {
  const { events } = readMatch('10 home hb-shot 2, 5390 home hb-shot 2');
  const timed = withMatchTime(events, [], 'handball');
  expect(minutesInMatch(timed, { sport: 'handball' }).minutesOf('home-2')).toBe(60);
});

test("a substitution in the second half's video tells that the others played the first", () => {
  const { events } = readMatch(`
    a:200 home match-start 1st_Half, a:800 home pass 2, a:2890 away pass 5
    b:30 home match-start 2nd_Half, b:900 home substitution 8 PlayerOff=home-8 PlayerOn=home-14`);
  const allEvents = withMatchTime(events, [{ id: 'a' }, { id: 'b' }], 'football');
  const first = allEvents.filter(({ videoId }) => videoId === 'a');
  expect(minutesInMatch(first, { allEvents }).minutesOf('home-2')).toBe(45);
});

test.each([
  ['75', 20, 75],
  ['', 20, 20],
  ['0', 20, 20],
  ['-5', 20, 20],
  ['', null, null],
  ['150', null, 150],
])('typed "%s" with an estimate of %s are %s minutes', (typed, estimate, minutes) => {
  expect(playedMinutes(typed, estimate)).toBe(minutes);
});
