/*
 * Runs a series of alert lists through seeAlerts and checks which topics count as newest. Each
 * call gets the result of the one before, so the order of the expectations matters.
 */
import { expect, test } from 'vitest';
import { type SeenAlerts, seeAlerts } from './newAlerts';

/**
 * The id of an insight contains its place in the list and so changes when others come before it;
 * the id of a goal does not.
 */
const alert = (text: string, index: number) => ({
  id: text.startsWith('Goal') ? `ev-${text}` : `ins-${index}-${text.slice(0, 24)}`,
  tone: 'good' as const,
  textEn: text,
  textAr: text,
  clockSec: 0,
});

test('what came last is new, but no insight whose counts grow or whose place changes', () => {
  let seen: SeenAlerts | null = null;
  const newest = (...texts: string[]) => {
    seen = seeAlerts(seen, texts.map(alert));
    return seen.newest;
  };
  const left = (goals: number) => `Weakness: 9m left; ${goals} of 6. Not working today.`;
  const shooter = (shirt: number) => `Weakness: #${shirt} P; 2 of 6. Look for other solutions.`;
  expect(newest(left(1), 'Goal 1')).toEqual([]);
  expect(newest(left(2), 'Goal 2', 'Goal 1')).toEqual(['ev-Goal 2']);
  // Nothing new: the mark stays, also when a goal is taken back.
  expect(newest(left(2), 'Goal 2')).toEqual(['ev-Goal 2']);
  expect(newest(shooter(7), left(2), 'Goal 2')).toHaveLength(1);
  // Both shooter texts differ only in the shirt number, which stays part of the topic, so #9
  // counts as new beside #7.
  expect(newest(shooter(7), shooter(9), left(2), 'Goal 2')).toEqual([expect.stringContaining('#9')]);
});
