import { expect, test } from 'vitest';
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { event, times } from '../samples/testEvents';
import { mentalAttributes } from './mentalAttributes';
import { computeMatchMomentum, momentumWeightOf } from './momentum';

const at = (minute: number, type: string, teamId: TeamSide = 'home', tags = {}): MatchEvent =>
  event(type, tags, { timestamp: minute * 60, teamId, eventLabel: type });

test('one event lifts its team for seven minutes', () => {
  const { points, homeDominantMin, awayDominantMin } = computeMatchMomentum([at(20, 'pass')]);
  expect(points).toHaveLength(46);
  expect(points.filter(({ home }) => home === 1).map(({ minute }) => minute)).toEqual([
    17, 18, 19, 20, 21, 22, 23,
  ]);
  expect([homeDominantMin, awayDominantMin]).toEqual([7, 0]);
  const [first, , , fourth] = computeMatchMomentum([at(0, 'pass')]).points;
  expect([first?.home, fourth?.home]).toEqual([1, 4 / 7]);
});

test('a goal counts for the side that scored it, whoever tagged it', () => {
  const momentum = computeMatchMomentum([
    at(10, 'goal-against', 'home'),
    at(30, 'shot', 'home', { Outcome: 'Goal' }),
    at(50, 'gk-conceded-goal', 'away'),
  ]);
  expect(momentum.goals).toEqual([
    { minute: 10, teamId: 'away', label: 'goal-against' },
    { minute: 30, teamId: 'home', label: 'shot' },
  ]);
  expect([10, 30, 50].map((minute) => Math.sign(momentum.points[minute]!.delta))).toEqual([-1, 1, 1]);
});

test('a goal that two buttons tell is one', () => {
  const { goals } = computeMatchMomentum([
    at(10, 'shot', 'home', { Outcome: 'Goal' }),
    at(10.1, 'goal-for'),
    at(30, 'shot', 'away', { Outcome: 'Goal' }),
    at(30.2, 'goal-against'),
    at(40, 'goal-for'),
  ]);
  expect(goals.map(({ minute, teamId }) => [minute, teamId])).toEqual([
    [10, 'home'],
    [30, 'away'],
    [40, 'home'],
  ]);
});

test('a goal that both teams tell weighs once', () => {
  const tagged = [at(5, 'pass'), at(30, 'shot', 'away', { Outcome: 'Goal' })];
  const { points } = computeMatchMomentum(tagged);
  expect(computeMatchMomentum([...tagged, at(30.2, 'goal-against')]).points).toEqual(points);
});

test('a handball match has its goals too', () => {
  const momentum = computeMatchMomentum([
    at(10, 'hb-goal'),
    at(20, 'hb-7m', 'away', { Outcome: 'Goal' }),
    at(30, 'hb-shot', 'home', { Outcome: 'Saved' }),
    at(40, 'hb-gk-conceded', 'home'),
  ]);
  expect(momentum.goals.map(({ minute, teamId }) => [minute, teamId])).toEqual([
    [10, 'home'],
    [20, 'away'],
  ]);
  expect([10, 20, 40].map((minute) => Math.sign(momentum.points[minute]!.delta))).toEqual([1, -1, -1]);
  expect(momentumWeightOf(event('hb-goal'))).toBe(momentumWeightOf(event('goal-for')));
});

test('what is no play of a team changes nothing', () => {
  const noise = [
    at(90, 'match-start'),
    at(90, 'stoppage'),
    at(90, 'substitution'),
    at(Number.NaN, 'shot'),
    event('shot', {}, { teamId: undefined }),
  ];
  expect(computeMatchMomentum(noise)).toMatchObject({
    points: [],
    goals: [],
    homeDominantMin: 0,
    awayDominantMin: 0,
  });
  expect(computeMatchMomentum([...noise, at(140, 'pass')]).points).toHaveLength(131);
});

test.each([
  ['shot', { Outcome: 'Goal' }, 6],
  ['corner', { Outcome: 'On Target' }, 3],
  ['pass', { Outcome: 'Complete' }, 1.15],
  ['highlight', {}, 0.8],
])('%s with %j weighs %d', (type, tags, weight) => {
  expect(momentumWeightOf(event(type, tags))).toBeCloseTo(weight);
});

test('mental attributes read cards of any spelling and the own end of the pitch', () => {
  const raw = (events: MatchEvent[]) =>
    Object.fromEntries(mentalAttributes(events).map((row) => [row.label, row.raw]));
  expect(
    raw([event('foul-committed', { Card: 'Red' }), event('foul-conceded', { Card: 'Red' })]).Discipline,
  ).toBe('1F · 1C');
  expect(
    raw([
      ...times(4, 'hb-foul'),
      event('hb-offensive-foul'),
      ...times(3, 'hb-2min', { Card: '2min' }),
      event('hb-red', { Card: 'Red' }),
    ]).Discipline,
  ).toBe('5F · 4C');
  const clearances = (teamId: TeamSide) =>
    [20, 80, undefined].map((x) => event('clearance', {}, { teamId, x }));
  expect([raw(clearances('home')).Leadership, raw(clearances('away')).Leadership]).toEqual(['1', '1']);
  expect(raw([event('clearance', {}, { teamId: 'away', x: 20 })]).Leadership).toBe('0');
  const composure = mentalAttributes(times(3, 'pass', { Pressure: 'High' }))[3];
  expect(composure).toMatchObject({ value: 2, raw: '0% (3)' });
});
