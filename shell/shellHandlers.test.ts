import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { openLocalStore } from './db/sqlite';
import { shellHandlers } from './shellHandlers';

test('the page can end a synchronisation on a dead line and begin anew', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'handlers-'));
  const store = await openLocalStore(join(folder, 'store.db'));
  onTestFinished(() => {
    store.close();
    rmSync(folder, { recursive: true });
    vi.unstubAllGlobals();
  });
  const syncNow = shellHandlers({ store, auth: {}, updates: {} } as Parameters<typeof shellHandlers>[0])[
    'sync:now'
  ];
  const config = { url: 'http://127.0.0.1:1', anonKey: 'k', accessToken: 't' };
  const deadLine = (_: string, { signal }: RequestInit) =>
    new Promise((_, fail) => signal?.addEventListener('abort', () => fail(signal.reason)));
  vi.stubGlobal('fetch', deadLine);

  // As it comes over the bridge.
  const withoutOptions = null as unknown as undefined;
  const hanging = syncNow(config, 'u', withoutOptions);
  expect(await syncNow(config, 'u', withoutOptions)).toMatchObject({ reason: 'already running' });
  vi.stubGlobal('fetch', async () => Response.json([]));
  expect(await syncNow(config, 'u', { restart: true })).not.toHaveProperty('skipped');
  expect(await hanging).toMatchObject({ errors: [{ message: expect.stringContaining('anew') }] });
});
