/*
 * Checks which sentence a user gets for a failure, whatever its shape: a coded error, a plain
 * object, a string, a browser exception or nothing at all. The table covers the ways to recognise
 * a failure, their order, and the messages that are held back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { codedError, friendlyErrorMessage } from './errors';

// The tested function logs each failure it is given, which would fill the output of the tests.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

const GENERIC = 'Something went wrong. Please try again.';
const NETWORK = 'Could not reach the server. Check your connection and try again.';

// The messages of 159 and 160 letters stand on either side of the length limit. The banned user
// with status 429 gets the text of the ban because that entry stands before the one for the
// status.
test.each([
  { name: 'a code', failure: codedError('invalid_credentials'), text: 'Incorrect email or password.' },
  { name: 'a code in capitals', failure: { code: 'NETWORK' }, text: NETWORK },
  {
    name: 'a server that never answers',
    failure: new DOMException('The operation was aborted due to timeout', 'TimeoutError'),
    text: NETWORK,
  },
  { name: 'a part of the message', failure: new TypeError('FAILED to Fetch'), text: NETWORK },
  {
    name: 'the status',
    failure: { status: 429, message: 'Hold on' },
    text: 'Too many attempts. Wait a moment and try again.',
  },
  {
    name: 'an earlier rule before the status',
    failure: { status: 429, code: 'user_banned' },
    text: 'This account is suspended — contact support.',
  },
  {
    name: 'two words of one message',
    failure: 'The password needs more characters',
    text: 'Weak password: at least 8 characters with upper, lower, number and symbol.',
  },
  { name: 'the error field', failure: { error: 'invalid email' }, text: 'Invalid email address.' },
  { name: 'nothing', failure: undefined, text: GENERIC },
  { name: 'a short unknown message as it is', failure: 'x'.repeat(159), text: 'x'.repeat(159) },
  { name: 'no long message', failure: 'x'.repeat(160), text: GENERIC },
  { name: 'no data', failure: new Error('{"a":1}'), text: GENERIC },
  { name: 'no stack', failure: new Error('Stack overflow'), text: GENERIC },
])('tells $name', ({ failure, text }) => expect(friendlyErrorMessage(failure, undefined, 'en')).toBe(text));

test('is Arabic unless the caller says English, and prefers the caller’s own words to the general ones', () => {
  expect(friendlyErrorMessage({ code: 'invalid_email' })).toBe('صيغة البريد الإلكتروني غير صحيحة.');
  // Null matches no entry and has no message, so the fallback is returned. The false stands for
  // English.
  expect(friendlyErrorMessage(null, 'Not saved', false)).toBe('Not saved');
});
