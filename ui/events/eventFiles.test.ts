/*
 * Checks the CSV text as a whole line: quoting, times, sub-tags in words, and texts that a
 * spreadsheet could take for a formula.
 */
import { expect, test } from 'vitest';
import type { MatchEvent, Player } from '../core/data/records';
import { eventsCsv } from './eventFiles';

const receiver = '00000000-0000-4000-8000-000000000007';
const players = [
  { id: 'p9', number: 9, name: '=Omar' },
  { id: receiver, number: 7, name: 'Ali' },
] as Player[];

/**
 * Cuts off the header and joins the rest again, so a line break that slips through from a note
 * would show up in the result.
 */
const row = (more: Partial<MatchEvent>) => {
  const event: MatchEvent = { id: 'e', type: 'pass', timestamp: 65, playerId: '', teamId: 'home', ...more };
  return eventsCsv([event], players, 'en').split('\n').slice(1).join('\n');
};

test('a line for each event, below their names', () => {
  expect(eventsCsv([], players, 'en')).toBe(
    '"id","time","type","team","player","notes","startClip","endClip","subTags"',
  );
  const subTags = [
    { category: 'Outcome', value: 'Lost' },
    { category: 'Half', value: '1st Half' },
    { category: '__receiver', value: receiver },
  ];
  // 65 seconds read 01:05 and 70.125 is rounded to 70.13. The half is missing among the sub-tags,
  // and the receiver is shown by number and name instead of the id.
  expect(row({ notes: 'he said "go"\nand went', startClip: 60, endClip: 70.125, subTags })).toBe(
    '"e","01:05","pass","home","","he said ""go"" and went","60.00","70.13","Outcome:Lost|Receiver:7 Ali"',
  );
});

test.each([
  ['=HYPERLINK("http://x")', `"'=HYPERLINK(""http://x"")"`],
  ['+1', `"'+1"`],
  ['@SUM(1)', `"'@SUM(1)"`],
  ['@ (30,41) → (60,46)', '"@ (30,41) → (60,46)"'],
  ['@ (30,41)+1', `"'@ (30,41)+1"`],
])('the note %s is a text for every spreadsheet', (notes, cell) => {
  // An apostrophe in front keeps a text from being calculated. A plain position note begins with @
  // and still goes without one, but not once something follows it.
  expect(row({ notes, playerId: 'p9' })).toBe(`"e","01:05","pass","home","'=Omar",${cell},"","",""`);
});
