/*
 * Pins down how a shirt number and a name become one label, and on which side the number stands
 * when a name is of another script than the list.
 */
import { expect, test } from 'vitest';
import { cleanShirtNumber, playerLabel, playerLabelIn } from './playerLabel';

// A lone "#" is not blank, so it misses the dash and is stripped to the empty text. 0 is kept
// here, while a label leaves it out.
test.each([
  ['#7', '7'],
  ['##7', '7'],
  [0, '0'],
  [undefined, '—'],
  ['  ', '—'],
  ['#', ''],
])('shirt number %j is shown as %j', (value, text) => expect(cleanShirtNumber(value)).toBe(text));

test.each([
  { player: { name: ' Sami ', number: 7 }, label: '7 Sami' },
  { player: { name: ' ', number: 7 }, label: '7' },
  { player: { name: 'Omar', number: 0 }, label: 'Omar' },
  { player: { name: '' }, label: '—' },
  { player: null, label: '—' },
])('$player is labelled $label', ({ player, label }) => expect(playerLabel(player)).toBe(label));

test('among names of another script, the number stays on the side of all others', () => {
  const players = [
    { name: 'Omar', number: 7 },
    { name: 'عمر', number: 8 },
    { name: '', number: 9 },
  ];
  expect(players.map((player) => playerLabelIn(player, 'ar'))).toEqual(['Omar 7', '8 عمر', '9']);
  expect(players.map((player) => playerLabelIn(player, 'en'))).toEqual(['7 Omar', 'عمر 8', '9']);
});
