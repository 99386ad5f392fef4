/*
 * Checks the pure rules for a player's tag: where each tap on the pitch lands, when the answers
 * suffice, when the goal is asked for and what result comes out. The cases start from `NO_ANSWERS`
 * and override only the fields they are about.
 */
import { describe, expect, test } from 'vitest';
import { individualTagResult, isGoalAsked, isTagComplete, NO_ANSWERS, tapPlace } from './individualTag';
import type { IndividualAnswers } from './pressState';

/**
 * Three distinct points, 10/10, 20/20 and 30/30, so that an assertion shows which tap ended up as
 * start or end.
 */
const [A, B, C] = [10, 20, 30].map((at) => ({ x: at, y: at })) as [Point, Point, Point];
type Point = { x: number; y: number };

/**
 * Derived from the parameter of `isTagComplete`, since the module does not export its own `Asked`
 * type.
 */
type Asked = Parameters<typeof isTagComplete>[1];

const answers = (more: Partial<IndividualAnswers>) => ({ ...NO_ANSWERS, ...more });

// In single mode B replaces A. In double mode B becomes the end, and C finds both points set, so
// it starts over without an end.
test.each([
  { mode: 'single', taps: [A, B], start: B, end: null },
  { mode: 'double', taps: [A, B], start: A, end: B },
  { mode: 'double', taps: [A, B, C], start: C, end: null },
] as const)('$mode: the place after $taps.length taps', ({ mode, taps, start, end }) => {
  const tapped = (taps as readonly Point[]).reduce((now, tap) => tapPlace(now, tap, mode), NO_ANSWERS);
  expect(tapped).toMatchObject({ start, end });
});

describe('when a tag is complete', () => {
  const plain: Asked = { locationMode: 'single', needsReceiver: false, needsGoalMouth: false };
  // The name decides the expectation: one that begins with "not" must be incomplete, every other
  // one complete. Keep to that wording when adding a case.
  const cases: {
    name: string;
    asked?: Partial<Asked>;
    given?: Partial<IndividualAnswers>;
    by?: string;
    squad?: number;
  }[] = [
    { name: 'one point', given: { start: A } },
    { name: 'no place asked', asked: { locationMode: 'none' } },
    { name: 'a receiver', asked: { needsReceiver: true }, given: { start: A, receiverId: 'b' } },
    { name: 'the goal may stay open', asked: { needsGoalMouth: true }, given: { start: A } },
    { name: 'nobody of an empty squad', given: { start: A }, by: '', squad: 0 },
    {
      name: 'no receiver where one plays alone',
      asked: { needsReceiver: true },
      given: { start: A },
      squad: 1,
    },
    {
      name: 'nobody receives an incomplete pass',
      asked: { needsReceiver: true },
      given: { start: A, subTags: [{ category: 'Outcome', value: 'Incomplete' }] },
    },
    {
      name: 'not without the receiver of a complete one',
      asked: { needsReceiver: true },
      given: { start: A, subTags: [{ category: 'Outcome', value: 'Complete' }] },
    },
    { name: 'not without a place' },
    { name: 'not without a player', given: { start: A }, by: '' },
    { name: 'not without the end point', asked: { locationMode: 'double' }, given: { start: A } },
    { name: 'not without the receiver', asked: { needsReceiver: true }, given: { start: A } },
  ];
  // Unless a case says otherwise, player "a" acts in a squad of two, the smallest in which a
  // receiver can be demanded.
  test.each(cases)('$name', ({ name, asked, given = {}, by = 'a', squad = 2 }) =>
    expect(isTagComplete(answers(given), { ...plain, ...asked }, by, squad)).toBe(!name.startsWith('not')),
  );

  test('the goal is asked for after the place, or at once without one', () => {
    const shot = { ...plain, needsGoalMouth: true };
    // Single mode without a start point: the pitch is still being asked about, so the goal has to
    // wait.
    expect(isGoalAsked(NO_ANSWERS, shot)).toBe(false);
    expect(isGoalAsked(answers({ start: A }), shot)).toBe(true);
    expect(isGoalAsked(NO_ANSWERS, { ...shot, locationMode: 'none' })).toBe(true);
  });
});

test('the answer names a receiver only when asked, and the goal point in whole percent', () => {
  // 12.5 rounds up to "13", and the 0 must still yield a tag. Receiver "b" is given although
  // nobody asked for one, so the result has to drop it.
  const given = answers({
    start: A,
    goal: { x: 12.5, y: 0 },
    receiverId: 'b',
    subTags: [{ category: 'Outcome', value: 'Goal' }],
  });
  const asked = { locationMode: 'single', needsReceiver: false, needsGoalMouth: true } as const;
  // `toEqual` ignores keys that are undefined, so `secondaryId` and `end` may be undefined or
  // absent. The order of `subTags` does count: the goal tags follow the given ones.
  expect(individualTagResult(given, asked, { teamId: 'away', id: 'a' })).toEqual({
    teamId: 'away',
    primaryId: 'a',
    secondaryId: undefined,
    start: A,
    end: undefined,
    subTags: [
      { category: 'Outcome', value: 'Goal' },
      { category: 'Goal-X', value: '13' },
      { category: 'Goal-Y', value: '0' },
    ],
  });
});
