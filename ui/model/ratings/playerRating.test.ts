import { describe, expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { event, times } from '../samples/testEvents';
import { keptMatchOf } from '../stats/goalsAgainst';
import { ratedBoard, ratePlayer } from './playerRating';

const rate = (events: MatchEvent[], position: string, isScouting: boolean, sport = 'football') =>
  ratePlayer(events, { position }, { sport, isScouting, minutes: sport === 'handball' ? 60 : 90 });

describe.each([
  ['scouted', true],
  ['on another board', false],
])('a player %s', (_, isScouting) => {
  test('has the same rating for his goals, whichever button tagged them', () => {
    const passes = times(6, 'pass', { Outcome: 'Complete' });
    const scored = (type: string, tags?: Record<string, string>) =>
      rate([...passes, ...times(10, type, tags), event('shot', { Outcome: 'Saved' })], 'ST', isScouting);
    const { overall, fair } = scored('shot', { Outcome: 'Goal' });
    expect(scored('goal-for').overall).toBe(overall);
    expect(fair.fairness).toMatchObject({ successRate: 94, failRate: 6 });
    expect(overall).toBeGreaterThan(
      rate([...passes, ...times(11, 'shot', { Outcome: 'Off Target' })], 'ST', isScouting).overall!,
    );
  });

  test('is judged by his saves when he keeps the goal', () => {
    const saved = rate(times(8, 'gk-saved-shot', { Outcome: 'Caught' }), 'GK', isScouting);
    const conceded = rate(times(8, 'gk-conceded-goal'), 'GK', isScouting);
    expect(saved.overall).toBeGreaterThan(6.5);
    expect(conceded.overall).toBeLessThan(5);
    expect(JSON.stringify(saved)).toContain('8 of 8 shots saved');
  });

  test('whom nobody tagged has no rating', () => {
    expect(rate([], 'GK', isScouting)).toMatchObject({ overall: null, tier: 'N/A', minutes: 90 });
  });
});

test.each([
  [13, 'above', 5.8, 10],
  [5, 'below', 0, 5],
])('in handball %i saves of 40 are a day %s the middle', (saves, _, from, to) => {
  const day = [...times(saves, 'hb-save'), ...times(40 - saves, 'hb-gk-conceded')];
  const { overall } = rate(day, 'GK', false, 'handball');
  expect(overall).toBeGreaterThan(from);
  expect(overall).toBeLessThan(to);
});

test('a board rates each player once, and ranks those with events: the best first, of equal ones the busier', () => {
  const passes = (playerId: string, count: number, Outcome: string) =>
    times(count, 'pass', { Outcome }, { playerId });
  const events = [
    ...passes('a', 10, 'Incomplete'),
    ...passes('b', 10, 'Complete'),
    ...passes('d', 10, 'Complete'),
  ];
  const players = ['a', 'b', 'c', 'd'].map((id) => ({ id, position: 'CM' }));
  const rules = { ...keptMatchOf(events), isScouting: false, minutesOf: () => 90 };
  const board = ratedBoard(events, rules);
  expect(board.ranked(players).map(({ player }) => player.id)).toEqual(['b', 'd', 'a']);
  expect(ratedBoard(events, { ...rules }).ratingOf(players[0]!)).toBe(board.ratingOf(players[0]!));
  const shorter = ratedBoard(events, { ...rules, minutesOf: () => 20 });
  expect(shorter.ratingOf(players[1]!).fair.fairness.minutes).toBe(20);
});
