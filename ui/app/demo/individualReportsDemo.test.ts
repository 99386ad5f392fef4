/*
 * Pins the sample squad and its summaries to exact numbers, so a change in the generator or in the
 * counting shows up here.
 */
import { expect, test } from 'vitest';
import { buildIndividualReportsDemo } from '../../model/samples/individualReportsDemo';
import { playerSummaries, summaryOf } from './playerSummaries';

test('a whole squad is tagged, the same each time', () => {
  const { events, homePlayers, match } = buildIndividualReportsDemo();
  // A second build must give equal events.
  expect(buildIndividualReportsDemo().events).toEqual(events);
  const home = events.filter(({ teamId }) => teamId === 'home');
  expect([events.length, home.length]).toEqual([511, 479]);
  const rows = playerSummaries(homePlayers, home);
  // These add up to 479, so no home event lacks a squad player.
  expect(rows.map(({ count }) => count)).toEqual([30, 45, 43, 43, 45, 51, 53, 53, 38, 38, 40]);
  expect(rows.map(({ saves }) => saves)).toEqual([10, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
  const { goals, accuracy } = summaryOf(home);
  // The tagged goals must agree with the score shown beside them.
  expect(goals).toBe(match.homeScore);
  expect(accuracy).toBeGreaterThan(75);
  expect(accuracy).toBeLessThan(100);

  // Nobody receives their own pass, and positions keep clear of the pitch edges.
  for (const { playerId, receiverId, subTags, x, y } of home) {
    expect(receiverId).not.toBe(playerId);
    if (subTags?.some(({ value }) => value === 'Key Pass')) expect(receiverId).toBeUndefined();
    expect(x! >= 2 && x! <= 98 && y! >= 4 && y! <= 96).toBe(true);
  }
});
