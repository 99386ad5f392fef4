/*
 * Checks that on the maps listed here a failed action cannot be mistaken for one that did not
 * fail. The samples are split into failed and others, and each row of the table gives a function
 * from event to colour. The test measures all pairs between the two groups and judges the closest.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { hexChannels } from '../format';
import { event } from '../samples/testEvents';
import { outcomeClassOf } from '../stats/outcomes';
import { shotOutcomeOf } from '../stats/shots';
import { plotMarkOf } from './actionPlot';
import { markerOf, ONE_PAGER_COLORS, passColor } from './onePagerMaps';
import { OUTCOME_FILL_COLORS, REPORT_OUTCOME_FILL_COLORS } from './outcomeColors';
import { SHOT_OUTCOME_MARKERS } from './shotMap';

/**
 * A shot without an outcome stands among the others: not knowing how it ended must not look like a
 * miss.
 */
const SHOTS = {
  failed: [event('shot', { Outcome: 'Off Target' }), event('hb-shot', { Outcome: 'Blocked' })],
  others: [
    event('shot', { Outcome: 'Goal' }),
    event('hb-goal'),
    event('shot', { Outcome: 'On Target' }),
    event('shot'),
  ],
};
const PASSES = {
  failed: [event('pass', { Outcome: 'Incomplete' })],
  others: [event('pass', { Outcome: 'Complete' }), event('pass')],
};
const ALL = {
  failed: [...PASSES.failed, ...SHOTS.failed],
  others: [
    ...PASSES.others,
    ...SHOTS.others,
    event('gk-saved-shot'),
    event('gk-saved-shot', { Outcome: 'Saved' }),
    event('clearance'),
  ],
};

/** In steps of red, green and blue together: less could be taken for one colour. */
const LEAST_APART = 90;

function apart(one: string, other: string): number {
  const [a, b] = [hexChannels(one), hexChannels(other)];
  // Colours that hexChannels cannot split are compared as text: equal ones are 0 apart, different
  // ones pass just at the limit.
  if (!a || !b) return one === other ? 0 : LEAST_APART;
  // Straight distance between the channels: #0000FF and #FF0000 are about 361 apart.
  return Math.hypot(...a.map((channel, index) => channel - b[index]!));
}

test.each<[string, { failed: MatchEvent[]; others: MatchEvent[] }, (event: MatchEvent) => string]>([
  ['actions', ALL, (one) => OUTCOME_FILL_COLORS[outcomeClassOf(one)]],
  ['actions on paper', ALL, (one) => REPORT_OUTCOME_FILL_COLORS[outcomeClassOf(one)]],
  ['all actions of a player', ALL, (one) => markerOf(one, 'all', ONE_PAGER_COLORS).color],
  ['his shots', SHOTS, (one) => markerOf(one, 'shot', ONE_PAGER_COLORS).color],
  ['his passes', PASSES, (one) => passColor(one, ONE_PAGER_COLORS)],
  ['all actions beside the team', ALL, (one) => plotMarkOf(one, 'all').color],
  ['shots beside the team', SHOTS, (one) => plotMarkOf(one, 'shot').color],
  ['how shots ended', SHOTS, (one) => SHOT_OUTCOME_MARKERS[shotOutcomeOf(one)].color],
])('on the map of %s nothing looks like a failure that is none', (_, { failed, others }, colorOf) => {
  // All actions give 3 failed times 9 others, so 27 distances.
  const distances = failed.flatMap((bad) => others.map((one) => apart(colorOf(bad), colorOf(one))));
  // The smallest distance decides, so a single pair that is too alike fails the whole map.
  expect(Math.min(...distances)).toBeGreaterThanOrEqual(LEAST_APART);
});
