// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { captureSharedViewParams, takePendingSharedView } from './pendingTarget';

/**
 * The capital F stands for ids in either case: the pattern takes both, and the id comes out as it
 * was written.
 */
const ID = '6F1d3a52-0000-4000-8000-00000000000a';
const OTHER = '6f1d3a52-0000-4000-8000-00000000000b';

beforeEach(() => localStorage.clear());

// Null as the third value means that the address stays whole. The row with a `g` in its id shows
// that a bad `view` is not made up for by a good `viewProject`.
test.each([
  [`?view=${ID}&mode=signup#top`, { kind: 'match', id: ID }, '?mode=signup#top'],
  [`?view=${ID}&viewProject=${OTHER}`, { kind: 'match', id: ID }, ''],
  [`?viewProject=${OTHER}`, { kind: 'project', id: OTHER }, ''],
  [`?view=${ID.slice(1)}`, null, `?view=${ID.slice(1)}`],
  [`?view=${ID.replace('a', 'g')}&viewProject=${OTHER}`, null, null],
  ['?shared=x', null, '?shared=x'],
])('%s leads to %o, once', (address, target, left) => {
  history.replaceState(null, '', `/${address}`);
  captureSharedViewParams();
  expect(location.search + location.hash).toBe(left ?? address);
  expect(takePendingSharedView()).toEqual(target);
  // The first take has removed the entry.
  expect(takePendingSharedView()).toBeNull();
});

test.each(['no JSON', 'null', '{"kind":"team","id":"x"}', '{"kind":"match"}'])(
  'stored nonsense opens nothing, and goes: %s',
  (stored) => {
    // Must equal the key that pendingTarget.ts keeps to itself.
    localStorage.setItem('zv_pending_shared_view', stored);
    expect(takePendingSharedView()).toBeNull();
    expect(localStorage.length).toBe(0);
  },
);
