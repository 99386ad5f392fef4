import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { readMatch } from '../samples/matchText';
import { event, times } from '../samples/testEvents';
import { computeGoalkeeperMetrics } from './goalkeeping';
import { keptMatchOf } from './goalsAgainst';
import { playerActionData } from './playerActions';
import { outcomeCell, type StatRow } from './statCells';

const marker = (half: string, minute: number) =>
  event('match-start', { Half: half }, { timestamp: minute * 60, playerId: '' });
const PLAYERS = ['p1', 'p2', 'p3'].map((id) => ({ id, position: '' }));
const MARKERS = [marker('1st Half', 0), marker('2nd Half', 50), marker('Extra 1', 110)];

const dataOf = (events: MatchEvent[], { attackRight = true, sport = 'football' } = {}) =>
  playerActionData({
    ...keptMatchOf([...MARKERS, ...events], sport),
    playerId: 'p1',
    events,
    allPlayers: PLAYERS,
    attackRight,
  });

const lines = (rows: StatRow[]) =>
  Object.fromEntries(
    rows.map(({ key, match, h1, h2 }) => [key, [match, h1, h2].map(({ line }) => line).join(' | ')]),
  );

test('each row counts its own events, for the match and each half', () => {
  const { actions } = dataOf([
    ...times(2, 'shot', { Outcome: 'On Target' }, { timestamp: 60 }),
    event('shot', { Outcome: 'Blocked' }, { timestamp: 3600 }),
    event('interception', {}, { x: 50, timestamp: 3600 }),
    event('interception', {}, { timestamp: 7000 }),
    event('clearance', {}, { timestamp: 60 }),
    event('pass', {}, { playerId: 'p2' }),
  ]);
  expect(lines(actions)).toEqual({
    actions: '6 / 2 67% | 3 / 2 100% | 2 / 0 0%',
    shots: '3 / 2 67% | 2 / 2 100% | 1 / 0 0%',
    interceptions: '2 / 1 50% | - | 1 / 1 100%',
    defensive: '2 | — | 1',
    clearance: '1 | 1 | -',
  });
});

test('the half-way line is the opponent half, also for the side that attacks left', () => {
  const events = [50, 20, 80].map((x) => event('ball-recovery', {}, { x }));
  const line = (attackRight: boolean) => dataOf(events, { attackRight }).actions.at(-1)?.match.line;
  expect([line(true), line(false)]).toEqual(['3 / 2 67%', '3 / 2 67%']);
});

test('a pass stands in the rows that its form, direction and quality name, and in no other', () => {
  const rowsOf = (type: string, tags: Record<string, string>, fields = {}) =>
    dataOf([event(type, tags, fields)]).passes.map(({ key }) => key);
  expect(rowsOf('pass', { Direction: 'Forward', Impact: 'High', Pressure: 'Low' })).toEqual(['passes']);
  expect(rowsOf('pass', { Height: 'High' })).toEqual(['passes', 'high']);
  expect(rowsOf('hb-pass', { Type: 'Bounce' })).toEqual(['passes', 'ground']);
  expect(rowsOf('pass', { Quality: 'Key Pass', 'Body part': 'Left' })).toEqual([
    'passes',
    'key-pass-accurate',
    'key-pass',
    'body-left',
    'quality-key',
  ]);
  expect(rowsOf('cross', {}, { x: 80, y: 10, endX: 90, endY: 13 })).toEqual([
    'passes',
    'forward',
    'cross',
    'average-length',
  ]);
});

test('those he passed to, without the passes that failed', () => {
  const { passTargets } = dataOf([
    event('pass', {}, { receiverId: 'p2' }),
    event('pass', { Outcome: 'Incomplete' }, { receiverId: 'p2' }),
    ...times(2, 'pass', { Outcome: 'Complete' }, { receiverId: 'p3' }),
    event('carry', {}, { receiverId: 'p2' }),
  ]);
  expect(passTargets).toEqual([
    { player: PLAYERS[2], count: 2 },
    { player: PLAYERS[1], count: 1 },
  ]);
});

test('a saved 7m throw is none that succeeded, as wherever outcomes are counted', () => {
  const throws = [...times(4, 'hb-7m', { Outcome: 'Goal' }), event('hb-7m', { Outcome: 'Saved' })];
  const { line } = outcomeCell(throws);
  expect(line).toBe('5 / 4 80%');
  expect(lines(dataOf(throws, { sport: 'handball' }).actions)['7m']).toBe(`${line} | ${line} | —`);
});

test('handball has rows of its own; without events there is no row', () => {
  expect(lines(dataOf([event('hb-goal')], { sport: 'handball' }).actions)).toMatchObject({
    goals: '1 | 1 | -',
  });
  expect(dataOf([])).toEqual({ actions: [], passes: [], passTargets: [] });
});

test.each([
  [
    'handball',
    '10 home hb-save 1 Outcome=Save, 20 home hb-save 1 Outcome=Goal, 30 home hb-save 1, 40 home hb-gk-conceded 1',
    '4 / 2 50%',
  ],
  [
    'football',
    '10 home gk-saved-shot 1 Outcome=Goal, 20 home gk-saved-shot 1, 30 home gk-conceded-goal 1',
    '1',
  ],
])('a keeper of %s has saved as many as on his own page', (sport, text, line) => {
  const { events, homePlayers } = readMatch(text);
  const shared = { ...keptMatchOf(events, sport), events };
  const { actions } = playerActionData({
    ...shared,
    playerId: 'home-1',
    allPlayers: homePlayers,
    attackRight: true,
  });
  const row = actions.find(({ label }) => label.en.toLowerCase() === 'gk saves')!;
  expect(row.match.line).toBe(line);
  expect(row.match.success).toBe(computeGoalkeeperMetrics(shared).totals.saves);
});
