import { createHmac, timingSafeEqual } from 'node:crypto';

export const ACCESS_TOKEN_SECONDS = 3600;

export interface Claims {
  sub: string;
  role: 'authenticated';
  aud: string;
  email: string;
  session_id: string;
  iat: number;
  exp: number;
  [claim: string]: unknown;
}

const HEADER = encode({ alg: 'HS256', typ: 'JWT' });

function encode(value: unknown) {
  return Buffer.from(JSON.stringify(value)).toString('base64url');
}

const signature = (content: string, secret: string) =>
  createHmac('sha256', secret).update(content).digest('base64url');

export function signAccessToken(claims: Claims, secret: string): string {
  const content = `${HEADER}.${encode(claims)}`;
  return `${content}.${signature(content, secret)}`;
}

/** The claims of a token that this installation signed and that has not run out, else null. */
export function readAccessToken(token: string, secret: string, nowMs = Date.now()): Claims | null {
  const [header = '', payload = '', given = ''] = token.split('.');
  // The header is compared as a whole: a token does not get to choose how it is checked.
  if (header !== HEADER || !sameText(given, signature(`${header}.${payload}`, secret))) return null;
  const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as Claims;
  return claims.exp * 1000 > nowMs ? claims : null;
}

/** Compares in a time that tells nothing about the expected text. */
export function sameText(given: string, expected: string): boolean {
  const digest = (text: string) => createHmac('sha256', 'compare').update(text).digest();
  return timingSafeEqual(digest(given), digest(expected));
}
