/*
 * Pins down three things about the endurance index: which words on a contest make it won, lost or
 * unjudged, what a handful of events comes to in numbers, and whose events decide a team's
 * minutes. The samples come from the shared event helpers, so each test states just the tags,
 * minutes or team it is about.
 */
import { expect, test } from 'vitest';
import { event, times } from '../samples/testEvents';
import {
  computeEnduranceIndex,
  countDuelOutcomes,
  enduranceRadarAxes,
  teamEnduranceIndex,
} from './endurance';

// Each row runs twice. As a tackle the words are judged; as a dribble the same words must count
// nothing, because a dribble belongs to high intensity and not to the duels.
test.each([
  ['Successful', {}, { won: 1, lost: 0 }],
  ['Retained', {}, { won: 1, lost: 0 }],
  ['Failed', {}, { won: 0, lost: 1 }],
  ['Failed', { Context: 'Offensive Recovery' }, { won: 0, lost: 1 }],
  ['Lost', { Result: 'Won' }, { won: 1, lost: 0 }],
  ['Out', { Quality: 'Progressive' }, { won: 0, lost: 0 }],
])('a contest with the outcome %s and %j', (Outcome, more, counts) => {
  // "Lost" with a Result of "Won" comes out as won, and "Progressive" as a Quality judges nothing,
  // since it means success as an outcome alone.
  expect(countDuelOutcomes([event('tackle', { Outcome, ...more })])).toEqual(counts);
  expect(countDuelOutcomes([event('dribble', { Outcome, ...more })])).toEqual({ won: 0, lost: 0 });
});

test('ten presses in a match', () => {
  const pei = computeEnduranceIndex(times(10, 'press'), 90);
  // 10 of 42 actions × 0.22, all of the pressing × 0.16, and 55 × 0.08 for duels that nobody judged.
  expect(pei).toMatchObject({ index: 26, grade: 'Limited', press: 10, duelWinPct: null });
  expect(enduranceRadarAxes(pei, 'ar')).toContainEqual({ axis: 'ضغط', value: 100 });
  // 200 minutes are cut to 120, and an empty list gets no points for unjudged duels.
  expect(computeEnduranceIndex([], 200)).toMatchObject({ index: 0, grade: 'N/A', minutes: 120 });
  // 1 × 90 / 63.5 is 1.417, shown as 1.4. Half minutes are kept here, unlike in the fair rating.
  expect(computeEnduranceIndex(times(1, 'carry'), 63.5)).toMatchObject({
    minutes: 63.5,
    per90: { volume: 1.4 },
  });
});

test('a team with few events has played as long as the other', () => {
  const events = [
    event('pass', {}, { teamId: 'away' }),
    event('pass'),
    event('pass', {}, { timestamp: 5340 }),
  ];
  // The minutes have to be measured before the events are filtered by team, or the late event at
  // 5340 could not count for the away side.
  expect(teamEnduranceIndex(events, 'away').minutes).toBe(90);
});
