/*
 * Compares the two dictionaries, then searches the source of the interface for a use of each key.
 * The source is read once, from the folder that holds `ui`, as one string with single spaces, so
 * calls spread over several lines match too.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { ar } from './ar';
import { en, type TextKey } from './en';

const KEYS = Object.keys(en) as TextKey[];
/**
 * Sorted, because a translation may name its values in another order.
 */
const places = (text: string) => [...text.matchAll(/\{\w+\}/g)].map(String).sort();

test('both languages hold the same keys in the same order, with the same places for values', () => {
  expect(Object.keys(ar)).toEqual(Object.keys(en));
  for (const key of KEYS) expect([key, places(ar[key])]).toEqual([key, places(en[key])]);
});

const code = readdirSync('ui', { recursive: true, encoding: 'utf8' })
  .filter((path) => /\.tsx?$/.test(path) && !/\.test\.|^gallery|translations/.test(path))
  .map((path) => readFileSync(`ui/${path}`, 'utf8'))
  .join('\n')
  .replace(/\s+/g, ' ');

/**
 * A call is read up to its next bracket, so t(isOn ? 'a' : 'b') names both keys.
 */
const namedTexts = new Set(
  [...code.matchAll(/\b(?:t|inBothLanguages)\([^()]*|\b(?:view|name): '[\w-]+'/g)].flatMap(
    ([use]) => use.match(/(?<=')[\w-]+(?=')/g) ?? [],
  ),
);

/** Longer keys reach "t" on many ways, but mean nothing else in the code. */
const isAskedFor = (key: TextKey) => namedTexts.has(key) || (/[A-Z]/.test(key) && code.includes(`'${key}'`));

const isPairAtItsPlace = (key: TextKey) =>
  [`'${en[key]}', '${ar[key]}'`, `en: '${en[key]}', ar: '${ar[key]}'`].some((pair) => code.includes(pair));

test('each text of the dictionary is shown somewhere, so that no operator changes one in vain', () => {
  expect(KEYS.filter((key) => !isAskedFor(key) && !isPairAtItsPlace(key))).toEqual([]);
});
