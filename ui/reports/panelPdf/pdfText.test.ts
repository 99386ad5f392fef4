/*
 * Checks how lines of mixed direction come out in page order, and how letters that a font lacks
 * are replaced.
 */
import { expect, test } from 'vitest';
import { runsRightToLeft } from '../../core/texts/direction';
import { inLettersOf, inPageOrder, onOneLine, withoutVowelSigns } from './pdfText';

const shown = (text: string) => inPageOrder(text, runsRightToLeft(text));

test.each([
  ['Kovačević (U19) 2-1', 'Kovačević (U19) 2-1'],
  ['تقرير Shots (U19)', 'Shots (U19) ريرقت'],
  ['التاريخ: 2026-11-21', '2026-11-21 :خيراتلا'],
  ['الاستحواذ 75%', '75% ذاوحتسالا'],
  ['75 · قوي', 'يوق · 75'],
  ['الأهلي (الرياض)', '(ضايرلا) يلهألا'],
  ['هدف (رائع) في 2-1 ثم', 'مث 2-1 يف (عئار) فده'],
  ['Goal · هدف في 2-1 ثم', 'Goal · مث 2-1 يف فده'],
  ['ناجح · » 9 Omar • @ (10,20) » (30,40)', '9 Omar • @ (10,20) » (30,40) « · حجان'],
])('%s has its words, numbers and brackets in order', (text, page) => {
  expect(shown(text)).toBe(page);
});

test('what a font lacks is written as well as it can be', () => {
  const hasLetter = (letter: string) => /^[ -~]$/.test(letter);
  // Stands for a font with printable ASCII alone: "ễ" falls back to "e", each Cyrillic letter
  // becomes "?", and the emoji vanishes but leaves its space.
  expect(inLettersOf('Ștefan Nguyễn Шев 😀!', hasLetter)).toBe('Stefan Nguyen ??? !');
  // The last word keeps its sign because it follows an alef.
  expect(withoutVowelSigns('الممرّر سجّل عالٍ حدثاً')).toBe('الممرر سجل عال حدثاً');
  expect(onOneLine('7 → 9\n\tgood')).toBe('7 » 9 good');
});
