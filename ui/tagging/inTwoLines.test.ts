import { expect, test } from 'vitest';
import { inTwoLines } from './inTwoLines';

test.each([
  ['Scouting', 'Scouting'],
  ['Game Phases', 'Game Phases'],
  ['Set Pieces / كرات ثابتة', 'Set_Pieces_/ كرات_ثابتة'],
  ['Game Phases (Copy)', 'Game_Phases (Copy)'],
  ['A B Counterpressing', 'A_B Counterpressing'],
  ['', ''],
])('"%s" breaks once', (name, expected) => {
  expect(inTwoLines(name).replaceAll('\u00a0', '_')).toBe(expected);
});
