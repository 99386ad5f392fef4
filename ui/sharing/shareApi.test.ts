/*
 * Pins how failures of the backend become codes, how codes become sentences in English or Arabic,
 * and which times count as recent. Failures made by `toShareError` are handed on to
 * `shareErrorMessage`, as in the app.
 */
import { expect, test, vi } from 'vitest';
import { isRecentTimestamp, shareError, shareErrorMessage, toShareError } from './shareApi';

// The row with two code words gives `invalid_email` because that word is searched for first,
// although it stands later in the message.
test.each([
  [{ code: 'PGRST202', message: 'x' }, 'not_ready'],
  [{ message: 'relation "public.match_shares" does not exist' }, 'not_ready'],
  [{ message: 'share_limit' }, 'share_limit'],
  [{ message: 'not_synced and invalid_email' }, 'invalid_email'],
  [{ message: 'Not shared with you' }, 'not_shared'],
  [{ message: 'TypeError: Failed to fetch' }, 'failed'],
])('%o is the failure %s', (error, code) => {
  expect(toShareError(error).code).toBe(code);
});

test('an unknown failure is told in the language of the reader', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const failure = toShareError({ message: 'TypeError: Failed to fetch' });
  expect(shareErrorMessage(failure, false)).toMatch(/^Something went wrong: Could not reach the server/);
  // No Latin letter may be left, so the raw English detail must not leak into the Arabic text.
  expect(shareErrorMessage(failure, true)).not.toMatch(/[a-z]/i);
  expect(shareErrorMessage(shareError('failed'), false)).toBe('Something went wrong');
  expect(shareErrorMessage(new Error('Sign in required'), false)).toBe(
    'Something went wrong: Sign in required',
  );
});

test('a time is recent for some minutes, by default five', () => {
  const now = Date.parse('2026-12-25T12:05:00Z');
  // 299 seconds have passed: under the default 300, over the 240 of the next line.
  expect(isRecentTimestamp('2026-12-25T12:00:01Z', now)).toBe(true);
  expect(isRecentTimestamp('2026-12-25T12:00:01Z', now, 4)).toBe(false);
  expect(isRecentTimestamp('2026-12-25T12:09:00Z', now)).toBe(true);
  expect(isRecentTimestamp('soon', now)).toBe(false);
  expect(isRecentTimestamp(null, now)).toBe(false);
});
