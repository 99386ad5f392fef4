/*
 * Tries textOn on a grid of 216 colours, six steps per channel, and on five borderline grounds; a
 * failure lists the colours that fall short.
 */
import { expect, test } from 'vitest';
import { contrast, READABLE, textOn } from './readableText';

test('text can be read on any ground', () => {
  const steps = [0, 51, 102, 153, 204, 255].map((value) => value.toString(16).padStart(2, '0'));
  const grounds = steps.flatMap((red) =>
    steps.flatMap((green) => steps.map((blue) => `#${red}${green}${blue}`)),
  );
  // Where white and black are equally hard to read.
  grounds.push('#757575', '#767676', '#777777', '#818CF8', '#0EA5E9');
  expect(grounds.filter((ground) => contrast(textOn(ground), ground) < READABLE)).toEqual([]);
});
