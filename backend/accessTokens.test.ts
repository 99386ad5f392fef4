/*
 * Signs one token and reads it back intact, altered or too late; the intact one, read with its own
 * secret before it runs out, is the one that gives its claims.
 */
import { expect, test } from 'vitest';
import { type Claims, readAccessToken, signAccessToken } from './accessTokens';

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
const claims = { sub: 'ann', exp: 1000 } as Claims;
const token = signAccessToken(claims, 'secret');
const [header, payload, signature] = token.split('.');

// exp 1000 means 1,000,000 ms, so 999,999 still passes. The later rows use 0, which rules out
// expiry as the cause.
test.each([
  ['its own, in time', token, 999_999, claims],
  ['one that ran out', token, 1_000_000, null],
  ['one signed with another secret', signAccessToken(claims, 'other'), 0, null],
  ['changed claims', [header, encode({ ...claims, sub: 'bea' }), signature].join('.'), 0, null],
  ['one that wants no signature', [encode({ alg: 'none' }), payload, ''].join('.'), 0, null],
  ['no token at all', 'sb_publishable_x', 0, null],
])('readAccessToken: %s', (_name, given, nowMs, expected) => {
  expect(readAccessToken(given, 'secret', nowMs)).toEqual(expected);
});
