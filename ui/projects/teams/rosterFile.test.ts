/*
 * Checks that rosters in different formats, languages and encodings yield the same players, and
 * that other content yields none. Most cases build a file in memory and parse it directly through
 * readFile; one goes through parseRosterFile with a stubbed Worker to test the time limit. The
 * later tables feed cells straight to the parsing functions to pin down headers, titles, guessed
 * columns and shirt numbers.
 */
import { CFB, utils, write } from '@e965/xlsx';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { TableAnswer } from '../../core/files/tableFile';
import { cellsOfTable } from '../../core/files/tableSheet';
import {
  MOST_ROSTER_ROWS as mostRows,
  parseRosterFile,
  parseShirtNumber,
  rosterHeaderField,
  rosterOfTable,
  rosterRowsFromSheet,
} from './rosterFile';

/**
 * Calls the table reader directly, so these cases need no Worker.
 */
const readFile = async (content: BlobPart, fileName: string) =>
  rosterOfTable(
    cellsOfTable({ fileName, bytes: new Uint8Array(await new Blob([content]).arrayBuffer()), mostRows }),
  );

/**
 * Mixes Arabic names at odd indexes with Latin ones at even indexes, and leaves every third
 * nationality null, starting with the first.
 */
const squad = Array.from({ length: 25 }, (_, index) => ({
  name:
    index % 2 ? `لاعب ${String.fromCharCode(0x628 + index)}` : `Player ${String.fromCharCode(65 + index)}`,
  number: index + 1,
  position: index === 0 ? 'GK' : 'CB/RB',
  nationality: index % 3 ? 'Egypt' : null,
}));
/**
 * The order differs from that of the fields in RosterRow, so a parser that went by position
 * instead of by header would fail.
 */
const english = ['Position', 'No.', 'Player Name', 'Country'];
const arabic = ['المركز', 'الرقم', 'اسم اللاعب', 'الجنسية'];
/**
 * A null nationality is written as an empty cell and has to come back as null.
 */
const table = (header: string[]) => [
  header,
  ...squad.map((player) => [player.position, player.number, player.name, player.nationality ?? '']),
];

/**
 * Cells are joined without quoting, so no value in the squad may contain a separator in use here.
 */
const csv = (header: string[], separator = ',') =>
  table(header)
    .map((row) => row.join(separator))
    .join('\r\n');
const excel = (header: string[], bookType: 'xlsx' | 'biff8') => {
  const sheet = utils.aoa_to_sheet(table(header));
  return write({ SheetNames: ['1'], Sheets: { 1: sheet } }, { type: 'array', bookType }) as ArrayBuffer;
};
const utf16 = (text: string) => Buffer.from(`\uFEFF${text}`, 'utf16le');
const arabicDigits = (text: string) => text.replace(/\d/g, (digit) => '٠١٢٣٤٥٦٧٨٩'.charAt(Number(digit)));

test.each([
  { file: 'a.csv', content: csv(english) },
  { file: 'a.csv', content: `\uFEFF${csv(arabic, ';')}` },
  { file: 'A.TXT', content: utf16(csv(arabic, '\t')) },
  { file: 'b.csv', content: arabicDigits(csv(arabic)) },
  { file: 'a.xlsx', content: excel(english, 'xlsx') },
  { file: 'b.xlsx', content: excel(arabic, 'xlsx') },
  { file: 'a.xls', content: excel(english, 'biff8') },
  { file: 'b.xls', content: excel(arabic, 'biff8') },
])('the same squad comes out of $file', async ({ file, content }) => {
  expect(await readFile(content, file)).toEqual(squad);
});

test('a sheet that is formatted to its last cell reads at once', async () => {
  const file = CFB.read(new Uint8Array(excel(english, 'xlsx')), { type: 'array' });
  const sheet = CFB.find(file, '/xl/worksheets/sheet1.xml')!;
  const xml = Buffer.from(sheet.content).toString();
  // The range covers the header and 25 players in 4 columns, and is replaced by the largest one a
  // sheet can have. If the squad or its columns change, this text must change too: replace would
  // find nothing and the test would pass without testing anything.
  sheet.content = Buffer.from(xml.replace('"A1:D26"', '"A1:XFD1048576"'));
  const content = CFB.write(file, { fileType: 'zip', type: 'buffer' }) as BlobPart;
  expect(await readFile(content, 'a.xlsx')).toEqual(squad);
});

test('a file that would be read without end is given up', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const terminate = vi.fn();
  // Reports that it has begun but never sends a result, so only the time limit can end the
  // reading.
  class NeverDone {
    onmessage = (_: { data: TableAnswer }) => {};
    postMessage = () => this.onmessage({ data: { begun: true } });
    terminate = terminate;
  }
  vi.stubGlobal('Worker', NeverDone);
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it comes.
  const reading = expect(parseRosterFile(new File(['PK'], 'a.xlsx'))).rejects.toThrow('too long');
  await vi.advanceTimersByTimeAsync(5000);
  await reading;
  expect(terminate).toHaveBeenCalledOnce();
});

/**
 * Computed rather than random, so the bytes are the same in each run.
 */
const noise = Uint8Array.from({ length: 5000 }, (_, index) => (index * 7919) % 251);
/**
 * The greeting could pass for a name, but the sentences have more than seven words, and names must
 * make up more than half of the rows.
 */
const letter = `Dear all,\nplease find the analysis of last Saturday's match against our neighbours below.\n
We kept the ball for sixty percent of the time, and yet they had by far the better chances.\n`;

test.each([
  { file: 'empty.csv', content: '' },
  { file: 'noise.xlsx', content: noise },
  { file: 'noise.txt', content: noise },
  { file: 'letter.txt', content: letter },
  { file: 'data.csv', content: '{\n"events": [\n{"id": 1},\n{"id": 2}\n]\n}' },
  { file: 'picture.xlsx', content: Uint8Array.from([0x89, 0x50, 0x4e, 0x47, 13, 10, 26, 10]) },
])('$file holds no players', async ({ file, content }) => {
  // A file may be refused with an error or read as an empty roster; both count as no players.
  const rows = await readFile(content, file).catch(() => []);
  expect(rows).toEqual([]);
});

test('an Arabic file in the old code page of Windows reads as Arabic', async () => {
  // There is no header, so the 7 is found as the column of short numbers.
  const bytes = Uint8Array.from([0xe3, 0xcd, 0xe3, 0xcf, 0x2c, 0x37]);
  expect(await readFile(bytes, 'a.csv')).toMatchObject([{ name: 'محمد', number: 7 }]);
});

// Expected rows list name, number, position and nationality. In the first case the cells "10" and
// "" make column 0 the number, the next three follow in order, and the fifth is dropped. In the
// third, "Number" stands in a data row, so column 0 is not all short numbers and becomes the name.
test.each([
  {
    name: 'without a header the short numbers are shirt numbers',
    sheet: [
      ['10', 'Salah', 'RW', 'Egypt', 'left-footed'],
      ['', 'Trezeguet', 'LW'],
    ],
    rows: [
      ['Salah', 10, 'RW', 'Egypt'],
      ['Trezeguet', null, 'LW', null],
    ],
  },
  {
    name: 'no number column',
    sheet: [['Salah', 'RW', 'Egypt']],
    rows: [['Salah', null, 'RW', 'Egypt']],
  },
  {
    name: 'a first row without a name column is no header',
    sheet: [
      ['Number', 'Star'],
      ['10', 'Salah'],
    ],
    rows: [
      ['Number', null, 'Star', null],
      ['10', null, 'Salah', null],
    ],
  },
  {
    name: 'blank rows and rows without a name are left out',
    sheet: [['', ' '], ['#', ' NAME '], ['#7'], [], ['#10', ' Salah ']],
    rows: [['Salah', 10, null, null]],
  },
])('$name', ({ sheet, rows }) => {
  const read = rosterRowsFromSheet(sheet);
  expect(read.map((row) => [row.name, row.number, row.position, row.nationality])).toEqual(rows);
});

const salah = { name: 'Salah', number: 10, position: null, nationality: null };
const ali = { ...salah, name: 'علي', number: 7 };

// In the form, the first row names one field and the second names two, so the second is the
// header. In the last case one line of two begins with a number, which is not more than half, so
// "10 Salah" stays whole.
test.each([
  {
    name: 'a title above the columns',
    text: 'Al Ahly\t2026/27\n\nNo.\tName\n10\tSalah\n7\tعلي',
    rows: [salah, ali],
  },
  { name: 'a form of which one field is a name', text: 'Name\tAl Ahly\n#\tName\n10\tSalah', rows: [salah] },
  { name: 'numbers before names', text: '10. Salah\n٧- علي', rows: [salah, ali] },
  {
    name: 'names that begin with a number now and then',
    text: '10 Salah\nAli',
    rows: [
      { ...salah, name: '10 Salah', number: null },
      { ...salah, name: 'Ali', number: null },
    ],
  },
])('$name', ({ text, rows }) =>
  expect(rosterOfTable(text.split('\n').map((line) => line.split('\t')))).toEqual(rows),
);

// Digits are joined, so "1-2" gives 12. Zero is kept as a number, while thirty nines exceed the
// safe integers and give null.
test.each([
  ['1-2', 12],
  ['no. ٢٣', 23],
  [0, 0],
  ['GK', null],
  [undefined, null],
  ['9'.repeat(30), null],
])('the shirt number of %j is %j', (cell, number) => expect(parseShirtNumber(cell)).toBe(number));

// "constructor" would be found by a plain object lookup through the prototype; searching the alias
// lists avoids that.
test('an empty cell and an inherited word name no column', () => {
  expect([null, '', 'constructor'].map(rosterHeaderField)).toEqual([null, null, null]);
});
