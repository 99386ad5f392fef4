/*
 * Checks which event a press on a one-page map finds, for arrows, single marks, marks on one
 * place, the edge of reach and a turned pitch.
 */
import { expect, test } from 'vitest';
import { readMatch } from '../../model/samples/matchText';
import { hitTestOnePageMarker } from './PitchCanvas';

// Drawn half as large as it is: 700 × 389 of its pixels are the pitch.
const canvas = {
  getBoundingClientRect: () => ({ left: 100, top: 50, width: 360, height: 202.5 }) as DOMRect,
};
const { events } = readMatch(
  '1 home carry 7 @20,50→60,50, 2 home shot 7 @60,50→100,50, 3 home pass 7 @60,50',
);
/**
 * From the picture's pixels to those of the window, halved and moved by the box: the picture's
 * (150, 202.5) becomes (175, 151.25).
 */
const at = (x: number, y: number) => [100 + x / 2, 50 + y / 2] as const;
const Y = 8 + 389 / 2;
const xOf = (percent: number) => 10 + percent * 7;

// The two rows about reach put its limit at 22 of the picture's pixels, which are 11 on this
// half-sized canvas.
test.each([
  ['the start of an arrow', 'pass', xOf(20), true, 'e1'],
  ['the middle of an arrow', 'pass', xOf(40), true, 'e1'],
  ['where the line of a single mark would end', 'all', xOf(40), true, undefined],
  ['marks on one place: the one on top', 'all', xOf(60), true, 'e3'],
  ['just within reach', 'all', xOf(20) - 21.9, true, 'e1'],
  ['just out of reach', 'all', xOf(20) - 22.1, true, undefined],
  ['an away player, whose pitch is turned', 'all', xOf(80), false, 'e1'],
] as const)('a press on %s', (_, mode, x, attackRight, id) => {
  expect(hitTestOnePageMarker(canvas, ...at(x, Y), events, attackRight, mode)?.id).toBe(id);
});
