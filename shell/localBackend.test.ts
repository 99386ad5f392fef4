import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { openLocalBackend } from './localBackend';

test('a backend that cannot start fails the requests that wait for it, and the later ones', async () => {
  const folder = join(mkdtempSync(join(tmpdir(), 'zv-backend-')), 'no folder');
  writeFileSync(folder, '');
  const backend = await openLocalBackend({ folder, port: 0, anonKey: 'key', desktopKey: 'key', uiDir: '' });
  const early = fetch(backend.url);
  backend.start();
  await expect(early).rejects.toThrow('fetch failed');
  await expect(fetch(backend.url)).rejects.toThrow('fetch failed');
  await backend.close();
});
