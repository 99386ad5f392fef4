/*
 * Checks that the seeded demo match stays the same down to its counts. The first test pins the
 * opening numbers of the generator; the second builds the match twice, then compares event counts
 * by board and player, goals against the score, and coordinates against the pitch. A changed table
 * in the builder shows up here as a changed count.
 */
import { expect, test } from 'vitest';
import { eventsInPanelScope } from '../panelScope';
import { buildAllReportsDemo } from './allReportsDemo';
import { seededRandom } from './seededRandom';

test('the generator gives the numbers of the published one', () => {
  const next = seededRandom(1);
  expect([next(), next(), next()]).toEqual([0.6270739405881613, 0.002735721180215478, 0.5274470399599522]);
});

test('the demo match is tagged on all three boards, the same each time', () => {
  const { events, homePlayers, match } = buildAllReportsDemo();
  expect(buildAllReportsDemo().events).toEqual(events);
  const individual = eventsInPanelScope(events, 'Individual', 'panel-individual-2');
  expect([
    events.length,
    eventsInPanelScope(events, 'Game Phases', 'panel-game-phases').length,
    individual.length,
    eventsInPanelScope(events, 'Scouting', 'panel-scouting').length,
  ]).toEqual([1278, 139, 598, 541]);
  const countOf = (id: string) => individual.filter(({ playerId }) => playerId === id).length;
  expect(homePlayers.map(({ id }) => countOf(id))).toEqual([29, 45, 45, 45, 45, 50, 52, 52, 41, 41, 43]);

  // Goals are counted on the Individual board alone, because the Scouting board tags a further
  // goal for the home striker, which would make three against a score of two.
  const goals = individual.filter(({ subTags }) => subTags?.some(({ value }) => value === 'Goal'));
  expect(goals.filter(({ teamId }) => teamId === 'home')).toHaveLength(match.homeScore);
  expect(goals.filter(({ teamId }) => teamId === 'away')).toHaveLength(match.awayScore);
  for (const { x, y, endX, endY } of events) {
    for (const percent of [x, y, endX, endY]) {
      expect(percent === undefined || (Number.isInteger(percent) && percent >= 0 && percent <= 100)).toBe(
        true,
      );
    }
  }
});
