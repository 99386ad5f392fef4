/*
 * Checks that shownVideoLabel sets a trailing number aside, translates only a known name before
 * it, and leaves other labels and English unchanged.
 */
import { expect, test } from 'vitest';
import { shownVideoLabel } from './videoLabels';

test('only labels that the application has given are translated', () => {
  const arabic = ['Live Recording 2', 'Video 1', 'Video of Reds', 'First half'].map((label) =>
    shownVideoLabel(label, 'ar'),
  );
  expect(arabic).toEqual(['التسجيل المباشر 2', 'فيديو 1', 'Video of Reds', 'First half']);
  expect(shownVideoLabel('Live Recording 2', 'en')).toBe('Live Recording 2');
});
