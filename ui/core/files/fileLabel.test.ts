/*
 * Checks that fileLabel keeps the letters and accents of several scripts, replaces each run of
 * unwanted signs by one gap, and counts whole characters, not UTF-16 halves, towards its limit.
 */
import { expect, test } from 'vitest';
import { fileLabel } from './fileLabel';

test.each([
  ['Sæmundur Þór', {}, 'Sæmundur_Þór'],
  // As macOS writes it: the letter, then its accent.
  ['Mu\u0308ller F.C.', {}, 'Mu\u0308ller_F_C_'],
  ['نادي الهِلال «أ»', {}, 'نادي_الهِلال_أ_'],
  ['Шахтар 2/3', {}, 'Шахтар_2_3'],
  ['Shot 01 · سارة: "x"', { keeps: 'signs', gap: '-' }, 'Shot-01-·-سارة-x-'],
  ['ali@club.org / Cup 1', { keeps: 'blanks' }, 'ali@club.org _ Cup 1'],
  ['𐐷𐐷𐐷', { longest: 2 }, '𐐷𐐷'],
] as const)('%j as part of a file name', (name, form, part) => {
  expect(fileLabel(name, form)).toBe(part);
});
