/*
 * Checks the label look-ups in both directions, from the plain ones to cleaned labels and labels
 * with a sequence number. Expected texts are written out, or built from another translation where
 * just the composition matters.
 */
import { expect, test } from 'vitest';
import { leftToRight } from '../core/texts/direction';
import { cleanLabel } from './cleanLabel';
import {
  translateCleanLabel,
  translateEventLabel,
  translateLabel,
  translatePositionWord,
  translateSequenceLabel,
  translateSubTagWord,
} from './uiLabels';

// "Start · 1st Half" has an entry as a whole, while "Stoppage · Throw-in" is translated part by
// part. "Defender" stays because `translateLabel` does not consult the positions.
test.each([
  [' Game Phases ', 'مراحل اللعب'],
  ['ball_recovery', 'استعادة الكرة'],
  ['attack', 'الهجوم'],
  ['Foul', 'خطأ مرتكب'],
  ['Right Foot', 'قدم يمين'],
  ['def-set-piece', 'كرات ثابتة دفاعية'],
  ['Start · 1st Half', 'بداية الشوط الأول'],
  ['Stoppage · Throw-in', 'توقف · رمية تماس'],
  ['Defender', 'Defender'],
  ['constructor', 'constructor'],
  [undefined, ''],
])('the Arabic of %j is %j', (label, arabic) => expect(translateLabel(label, 'ar')).toBe(arabic));

test.each([
  ['الدفاع', 'Defense'],
  ['حراسة المرمى', 'GK'],
  ['فردي', 'Individual'],
  ['فردى', 'Individual'],
  [' Shot ', 'Shot'],
])('the English of %j is %j', (label, english) => expect(translateLabel(label)).toBe(english));

// "RIGHT FOOT" has no entry spelled that way, so it takes the first key that is equal once
// normalized, and its Arabic differs from that of "Right Foot".
test('sub-tag words take their own spelling first, then the first that is alike', () => {
  const arabic = ['Right Foot', 'RIGHT FOOT', 'lost in play'].map((word) => translateSubTagWord(word, 'ar'));
  expect(arabic).toEqual(['القدم اليمنى', 'قدم يمين', 'خسارة داخل اللعب']);
  expect(translateSubTagWord('Right Foot', 'en')).toBe('Right Foot');
});

test('the same word can be a position or a phase', () => {
  expect(translatePositionWord('GK', 'ar')).toBe('حارس مرمى');
  expect(translateLabel('GK', 'ar')).toBe('حراسة المرمى');
});

// In Arabic the type is looked up before the label; the unknown type "my-own" leaves the choice to
// "Corner".
test.each([
  { type: 'touch-in-box', label: 'Touch in Box', lang: 'ar', text: 'Touch in Box' },
  { type: 'fifty-fifty', label: '( 50/50)', lang: 'ar', text: 'كرة 50/50' },
  { type: 'my-own', label: 'Corner', lang: 'ar', text: 'ركنية' },
  { type: 'pass', label: 'Long Ball', lang: 'en', text: 'Long Ball' },
] as const)('an event $type "$label" is named $text', ({ type, label, lang, text }) => {
  expect(translateEventLabel(type, lang, label)).toBe(text);
});

// A sequence number is a lone 0 or at least two digits. "Pass 7" and "Individual 2" are therefore
// looked up whole, and just the latter is known. The blanks before the number belong to it, so
// both survive in "Pass  10".
test('a sequence label keeps its number as it stands', () => {
  const pass = translateLabel('Pass', 'ar');
  expect(translateSequenceLabel('Build Up 03', 'ar')).toBe(`${translateLabel('Build Up', 'ar')} 03`);
  expect(translateSequenceLabel('Pass  10', 'ar')).toBe(`${pass}  10`);
  expect(translateSequenceLabel('Pass 7', 'ar')).toBe('Pass 7');
  expect(translateSequenceLabel('Individual 2', 'ar')).toBe('فردى');
  expect(translateSequenceLabel('adv-pass 01')).toBe('Pass 01');
  expect(translateSequenceLabel('6-0 0', 'ar')).toBe(leftToRight('6-0 0'));
});

test.each([
  ['def-set-piece', 'كرات ثابتة دفاعية'],
  ['Off-Ball Run', 'تحرك بدون كرة'],
  ['( 50/50) [ Loose  - won ]', 'كرة 50/50'],
])('%j has its Arabic name also when it is cleaned', (label, arabic) => {
  expect(translateCleanLabel(label, 'ar')).toBe(arabic);
  expect(translateLabel(cleanLabel(label), 'ar')).toBe(arabic);
});
