/*
 * Checks the report of flushAllPersist with nothing registered, with a failure among the
 * callbacks, and after their release.
 */
import { expect, test, vi } from 'vitest';
import { flushAllPersist, registerPersistFlush } from './persistFlush';

test('every screen saves at once, and the report names what failed', async () => {
  expect(await flushAllPersist()).toEqual({ ok: true, failed: 0, total: 0, errors: [] });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const saved = vi.fn(async () => {});
  const failing = () => {
    throw new Error('disk full');
  };
  // `saved` is registered twice but the set keeps it once, hence a total of 2 and one call.
  const releases = [saved, saved, failing].map(registerPersistFlush);
  expect(await flushAllPersist()).toEqual({ ok: false, failed: 1, total: 2, errors: ['disk full'] });
  expect(saved).toHaveBeenCalledOnce();
  for (const release of releases) release();
  expect(await flushAllPersist()).toMatchObject({ total: 0 });
});
