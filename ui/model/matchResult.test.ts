/*
 * Runs resultOf and resultSides as one chain: an entered score and tagged events go in, and the
 * home, sign and away parts come out joined as one text.
 */
import { expect, test } from 'vitest';
import type { Match, MatchEvent } from '../core/data/records';
import { resultOf, resultSides } from './matchResult';

const events = (...types: string[]): MatchEvent[] =>
  types.map((type, index) => ({
    id: `${index}`,
    type,
    teamId: 'home',
    playerId: '',
    timestamp: index,
    subTags: [],
  }));

test.each([
  ['nobody scored', [0, 0], events('pass'), '0–0'],
  ['goals are tagged, and nobody entered the result', [0, 0], events('goal-for'), '–'],
  ['what was entered holds, whatever is tagged', [2, 1], events('goal-for'), '2–1'],
  ['a live handball match stands as it was tagged', [0, 0], events('hb-live-goal', 'hb-live-goal'), '2–0'],
  [
    'a result of half-time gives way to more live goals',
    [0, 1],
    events('hb-live-goal', 'hb-live-goal'),
    '2–0',
  ],
  [
    'a result with as many goals corrects the live tags',
    [1, 1],
    events('hb-live-goal', 'hb-live-goal'),
    '1–1',
  ],
] as const)('%s', (_, [homeScore, awayScore], tagged, told) => {
  const match = { homeScore, awayScore } as Match;
  // The result is set even when it is null, since resultSides falls back to the entered scores
  // only on undefined; null leaves both sides empty, so just the sign is told.
  expect(resultSides({ ...match, result: resultOf(match, tagged) }).join('')).toBe(told);
});
