// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { loadKitColors, saveKitColors } from './kitColors';

// The cases share the key of match m1, so one case's colours would otherwise reach the next.
beforeEach(() => localStorage.clear());

test.each([
  { name: 'nothing saved', stored: null, colors: { home: '#1E3A5F', away: '#9F1239' } },
  { name: 'unreadable text', stored: '{"home"', colors: { home: '#1E3A5F', away: '#9F1239' } },
  { name: 'one side only', stored: '{"home":"#aee51a"}', colors: { home: '#AEE51A', away: '#9F1239' } },
  {
    name: 'short and named colours',
    stored: '{"home":"#FFF","away":"red"}',
    colors: { home: '#1E3A5F', away: '#9F1239' },
  },
])('kit colours: $name', ({ stored, colors }) => {
  // Writes the raw text past saveKitColors, which would normalize it first; the key must equal the
  // one that loadKitColors builds.
  if (stored) localStorage.setItem('zvp-match-kit-m1', stored);
  expect(loadKitColors('m1')).toEqual(colors);
});

test('saved kit colours belong to their match', () => {
  saveKitColors('m1', { home: '#aee51a', away: 'red' });
  // Saving one invalid side does not cost the valid one.
  expect(loadKitColors('m1')).toEqual({ home: '#AEE51A', away: '#9F1239' });
  expect(loadKitColors('m2').home).toBe('#1E3A5F');
});
