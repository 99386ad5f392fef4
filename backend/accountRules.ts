/*
 * Turns unchecked request values into a usable address or password, or throws a refusal with a
 * code and a message.
 */
import { refusal } from './http';

export const authError = (status: number, code: string, message: string, extra: object = {}) =>
  refusal({ status, body: { code, message, ...extra } });

export function checkedEmail(email: unknown): string {
  const text = typeof email === 'string' ? email.trim().toLowerCase() : '';
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)) {
    throw authError(400, 'validation_failed', 'Unable to validate email address: invalid format');
  }
  return text;
}

export function checkedPassword(password: unknown): string {
  const text = typeof password === 'string' ? password : '';
  // Letters of other scripts and white space do not count as symbols.
  const kinds = [/\p{Lu}/u, /\p{Ll}/u, /\d/, /[^\p{L}\d\s]/u];
  const isLongEnough = text.length >= 8;
  if (isLongEnough && kinds.every((kind) => kind.test(text))) return text;
  throw authError(
    422,
    'weak_password',
    'The password needs at least 8 characters with upper and lower case, a digit and a symbol',
    { weak_password: { reasons: [isLongEnough ? 'characters' : 'length'] } },
  );
}
