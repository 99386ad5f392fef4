// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { beforeEach, expect, test } from 'vitest';
import { createSessionStore } from './sessionStore';

const KEY = 'session';
/**
 * A start compares `expires_at`, so `session(300)` counts as newer than `session(200)`.
 */
const session = (end: number) => JSON.stringify({ refresh_token: `r${end}`, expires_at: end });
const start = () => createSessionStore(KEY);
/**
 * `setItem` hands back no promise for its write to the database, so the tests allow it 50 ms.
 */
const written = () => new Promise((resolve) => setTimeout(resolve, 50));

beforeEach(async () => {
  start().forget();
  await written();
});

test.each([
  ['a sign-in', null],
  ['a renewed session', session(100)],
  ['a broken text', '{'],
])('%s that the browser had not written yet is there after a power cut', async (_, onDisk) => {
  start().storage.setItem(KEY, session(200));
  await written();
  localStorage.clear();
  if (onDisk) localStorage.setItem(KEY, onDisk);
  // A second store stands for the next start, and its `getItem` waits until the copy has been
  // compared. No text and `{` both count as 0, so the copy's 200 wins, as it does over 100.
  expect(await start().storage.getItem(KEY)).toBe(session(200));
  expect(localStorage.getItem(KEY)).toBe(session(200));
});

test('a newer session stays, and one that was signed out does not come back', async () => {
  const { storage, forget } = start();
  storage.setItem(KEY, session(200));
  await written();
  localStorage.setItem(KEY, session(300));
  expect(await start().storage.getItem(KEY)).toBe(session(300));
  forget();
  await written();
  const next = start();
  await next.ready();
  expect(await next.storage.getItem(KEY)).toBeNull();
});
