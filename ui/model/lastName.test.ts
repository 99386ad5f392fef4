/*
 * Checks that compound Arabic names keep both words, while other names give their last word
 * without blanks.
 */
import { expect, test } from 'vitest';
import { lastNameOf } from './lastName';

test.each([
  ['Idris Belhadj', 'Belhadj'],
  ['Pelé ', 'Pelé'],
  ['عبد الرحمن السيد عبد العزيز', 'عبد العزيز'],
  ['ياسر عبد الله', 'عبد الله'],
  ['حمد سيف الله', 'سيف الله'],
  ['خالد المنصوري', 'المنصوري'],
])('the last name of %s is %s', (name, last) => {
  expect(lastNameOf(name)).toBe(last);
});
