/*
 * Checks that subTagShares keeps values in order of frequency, gives each its own colour and takes
 * that colour from the palette of the expected outcome.
 */
import { expect, test } from 'vitest';
import { SUBTAG_CHART_COLORS, subTagShares } from './subTagShares';

test.each([
  // However often each was given.
  ['pass', 'Outcome', ['Unsuccessful', 'Successful', 'Other'], ['fail', 'success', 'neutral']],
  ['shot', 'Outcome', ['Off Target', 'Goal', 'On Target', 'Saved'], ['fail', 'success', 'success', 'fail']],
  ['gk-saved-shot', 'Outcome', ['Goal', 'Saved'], ['fail', 'success']],
  ['hb-goal', 'Body Part', ['Right', 'Left'], ['neutral', 'neutral']],
  ['pass', 'Height', ['Low', 'High'], ['neutral', 'neutral']],
] as const)('of a %s, its %s: %j are coloured as %j', (type, category, names, outcomes) => {
  // Counts fall from 10 in the order of the names, so sorting by frequency must return the names
  // unchanged.
  const values = new Map(names.map((name, index) => [name as string, 10 - index]));
  const { shares } = subTagShares({ type, category, values }, 'en');
  expect(shares.map(({ value }) => value)).toEqual(names);
  expect(new Set(shares.map(({ color }) => color)).size).toBe(names.length);
  // Finds the class from the colour alone, which works because no colour stands in two palettes.
  const classOf = (color: string) =>
    (['success', 'fail', 'neutral'] as const).find((one) => SUBTAG_CHART_COLORS[one].includes(color));
  expect(shares.map(({ color }) => classOf(color))).toEqual(outcomes);
});
