/*
 * Pins down how reports from elsewhere become rows: CSV text, heads, PDF text, the places of words
 * on a PDF page, and the checks of a whole file. The parsers are called directly with small texts,
 * and importAnalysisFile with File objects made in memory, so no files on disk are needed.
 * Expected rows hold cells as written; reading "54,3" as a number is not the parsers' task.
 */
import { utils, write } from '@e965/xlsx';
import { expect, test } from 'vitest';
import { cellsOfTable } from '../../core/files/tableSheet';
import { importAnalysisFile } from './importAnalysisFile';
import { mapImportRow, normalizeImportHeader } from './importColumns';
import { parseAnalysisCsv } from './parseAnalysisCsv';
import { parsePdfTextRows } from './parsePdfTextRows';
import { type PdfPiece, pdfLines } from './pdfLines';

// Semicolon, comma and tab all separate, and a quoted semicolon stays in its cell. Where two heads
// mean the player, the later one wins, but an empty cell does not wipe out the earlier: "Old,,8"
// keeps Old. A row with neither player nor event gives nothing.
test.each([
  ['Player Name;Event Type;X\nLefty;Pass;54,3', [{ player: 'Lefty', eventType: 'Pass', x: '54,3' }]],
  [
    '\uFEFFname,player,#\r\nOld,New,7\r\nOld,,8',
    [
      { player: 'New', number: '7' },
      { player: 'Old', number: '8' },
    ],
  ],
  ['player,event\n"Smith; John",Shot\n\n', [{ player: 'Smith; John', event: 'Shot' }]],
  ['اللاعب\tالحدث\nصلاح\tتمرير', [{ player: 'صلاح', event: 'تمرير' }]],
  ['player,minute,outcome\n,12,Won', []],
  ['player,event', []],
])('CSV %j', (text, rows) => {
  expect(parseAnalysisCsv(text)).toEqual(rows);
});

test('headers are known whatever their case and signs', () => {
  expect(['Event_Type', 'EVENT  TYPE', '#', 'Player #'].map(normalizeImportHeader)).toEqual([
    'event type',
    'event type',
    '#',
    'player ',
  ]);
  // "Player_" ends in a space once normalized and so matches no known head. The 0 must survive, as
  // it is a value and not an empty cell.
  expect(mapImportRow({ Player_: 'nobody', No: 0 })).toEqual({ number: 0 });
});

// Without tabs, the known names of events show where a player's name ends. In "10 Red Fox Ground
// Pass Complete" the longer "Ground Pass" must win over "Pass", or the player would be called Red
// Fox Ground.
test.each([
  ['10 Red Fox Pass', [{ number: '10', player: 'Red Fox', event: 'Pass', eventType: 'pass' }]],
  [
    '10\tStefan Kovačević\tPass\tComplete',
    [{ number: '10', player: 'Stefan Kovačević', event: 'Pass', eventType: 'pass', outcome: 'Complete' }],
  ],
  ['Event\tPlayer\tMinute\nLow Pass\tRed Fox\t12', [{ event: 'Low Pass', player: 'Red Fox', minute: '12' }]],
  [
    '10 Red Fox Ground Pass Complete',
    [
      {
        number: '10',
        player: 'Red Fox',
        event: 'Ground Pass',
        eventType: 'ground-pass',
        outcome: 'Complete',
      },
    ],
  ],
  // A squad, and sums of players, are no events.
  ['100 Red Fox Pass\n7 A Pass\nMatch report\n7 Mohamed Salah\n9 Red Fox 34 12', []],
  ['Player\tTeam\tPasses\nRed Fox\tReds\t34', []],
])('PDF text %j', (text, rows) => {
  expect(parsePdfTextRows(text)).toEqual(rows);
});

/** A piece that begins at `x`, in letters of 10 points. */
const piece = (str: string, x: number, y: number, dir = 'ltr'): PdfPiece => ({
  str,
  dir,
  width: str.length * 5,
  height: 10,
  transform: [10, 0, 0, 10, x, y],
});

// Red ends at 40 + 15 = 55 and Fox begins at 57: a gap of 2 is a space. Fox ends at 72 and Pass
// begins at 120: a new column. Half a point of height does not break a line. The Arabic line is
// read from the right, so 11 at 200 comes first.
test('the places of texts tell lines and columns, in the direction in which they are read', () => {
  const page = [
    piece('Match report', 0, 700),
    piece('10', 0, 650),
    piece('Red', 40, 650.5),
    piece('Fox', 57, 650),
    piece('Pass', 120, 650),
    // "محمد صلاح" in the shapes of its letters, one piece for each word, and its number on the right.
    piece('\uFEEB\uFEAA\uFED1', 10, 600, 'rtl'),
    piece('\uFEBB\uFEFC\uFEA1', 100, 600, 'rtl'),
    piece('\uFEE3\uFEA4\uFEE4\uFEAA', 117, 600, 'rtl'),
    piece('11', 200, 600),
  ];
  expect(pdfLines(page)).toEqual(['Match report', '10\tRed Fox\tPass', '11\tمحمد صلاح\tهدف']);
});

test('narrow tables keep their columns, and names in the letters of a typewriter stay whole', () => {
  // The gaps are 7 here, from 10 to 17 and from 32 to 39, with letters 5 wide, and they must part
  // columns.
  const narrow = [piece('10', 0, 700), piece('Fox', 17, 700), piece('Pass', 39, 700)];
  expect(pdfLines(narrow)).toEqual(['10\tFox\tPass']);
  // With letters 6 wide, Red ends at 38 and Fox begins at 44. That gap of 6 is a space, while the
  // gaps of 8 on either side are columns, so the limit can't be far from these numbers.
  const typed = (str: string, x: number) => ({ ...piece(str, x, 650), width: str.length * 6 });
  expect(pdfLines([typed('10', 0), typed('Red', 20), typed('Fox', 44), typed('Pass', 70)])).toEqual([
    '10\tRed Fox\tPass',
  ]);
});

test.each([
  ['report.TXT', 'text/plain', 'text', /Unsupported file type/],
  ['report.csv', '', '', /empty/],
])('%s is refused', async (name, type, content, reason) => {
  await expect(importAnalysisFile(new File([content], name, { type }))).rejects.toThrow(reason);
});

const read = (text: string) => importAnalysisFile(new File([text], 'report.csv'));

test('a table without events is refused with the columns that are wanted; single rows are left out', async () => {
  await expect(read('Player,Passes\nSalah,34')).rejects.toThrow(/Player, Event, Outcome, Minute/);
  expect(await read('Player,Action\nSalah,Shot\nOmar,')).toMatchObject({
    rows: [{ event: 'Shot' }],
    warnings: [expect.stringContaining('left out')],
  });
});

// Numbers that run 1 to 8 count the rows and are dropped; 7, 7, 9 repeat and skip, so they belong
// to players.
test('"#" is a number on a shirt only beside players, and not where it counts the rows', async () => {
  const numbersIn = async (text: string) => (await read(text)).rows.map(({ number }) => number);
  const rows = (numbers: number[]) => numbers.map((number) => `\n${number},Salah,Shot`).join('');
  const counted = [1, 2, 3, 4, 5, 6, 7, 8];
  expect(await numbersIn(`#,Player,Event${rows(counted)}`)).toEqual(counted.map(() => undefined));
  expect(await numbersIn(`#,Player,Event${rows([7, 7, 9])}`)).toEqual(['7', '7', '9']);
  expect(await numbersIn('#,Event\n7,Shot')).toEqual([undefined]);
});

test('a time that Excel stores as half a day is read as it looks', () => {
  // 12/24 + 10/1440 is about 0.507 of a day, which the format h:mm shows as 12:10. The plain 7 has
  // no such format and stays a number.
  const sheet = utils.aoa_to_sheet([['Minute'], [{ t: 'n', v: 12 / 24 + 10 / 1440, z: 'h:mm' }], [7]]);
  const book = utils.book_new(sheet);
  const bytes = write(book, { type: 'array', bookType: 'xlsx' });
  expect(cellsOfTable({ fileName: 'a.xlsx', bytes, mostRows: 9 })).toEqual([['Minute'], ['12:10'], [7]]);
});

test('a file is read by what its name says, or its type', async () => {
  // The name says PDF and the type CSV. The CSV reader takes it, as it comes first in READERS and
  // a fitting type is enough.
  const file = new File(['event\nPass'], 'data.pdf', { type: 'text/csv' });
  expect(await importAnalysisFile(file, 'player')).toMatchObject({
    scope: 'player',
    rows: [{ event: 'Pass' }],
    warnings: ['Some rows are missing player names.'],
  });
});
