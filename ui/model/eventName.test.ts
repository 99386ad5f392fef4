/*
 * A type with no label of its own has its key split into capitalised words.
 */
import { expect, test } from 'vitest';
import { eventTypeDisplayLabel } from './eventName';

test('event types are shown by their label, translated when asked', () => {
  expect(eventTypeDisplayLabel('hb-shot')).toBe('Shot');
  expect(eventTypeDisplayLabel('my_own-type')).toBe('My Own Type');
  expect(eventTypeDisplayLabel('hb-2min', 'ar')).toBe('دقيقتان');
});
