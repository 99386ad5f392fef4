/*
 * Spoils a real database file on disk and opens it again, to see what the rescue keeps. Each case
 * fills a store, changes the bytes of its file and opens the same path twice. The first opening
 * has to rescue rows and keep the spoiled file under another name, the second has to find nothing
 * damaged.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openLocalStore } from './sqlite';

const EVENTS = 3000;
const PAGE_BYTES = 4096;
let folder: string;
let path: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'damaged-'));
  path = join(folder, 'brellik.db');
});

afterEach(() => rmSync(folder, { recursive: true }));

async function storeWithEvents() {
  const store = await openLocalStore(path);
  store.execMany(
    Array.from({ length: EVENTS }, (_, id) => ({
      sql: `INSERT INTO match_events(id, user_id, match_id, event_type, team) VALUES(?, 'u', 'm', 'pass', 'home')`,
      params: [`event ${id}`],
    })),
  );
  // Of these two settings only the mark of the last pull may go: without it the backend sends the
  // events again.
  store.run("INSERT INTO app_settings VALUES('last_pull_u_match_events', '9'), ('last_sync_ts', '9')");
  store.close();
}

const spoil = (bytes: Buffer, pages: number) => {
  // Rounds down to the start of a page, so that whole pages are hit: in a file of 101 pages, 50.5
  // becomes page 50, at byte 204800.
  const middle = Math.floor(bytes.length / 2 / PAGE_BYTES) * PAGE_BYTES;
  return Buffer.from(bytes).fill('Z', middle, middle + pages * PAGE_BYTES);
};

test.each([
  { name: 'one page is damaged', damage: (bytes: Buffer) => spoil(bytes, 1), kept: 0.95 },
  { name: 'thirty pages are damaged', damage: (bytes: Buffer) => spoil(bytes, 30), kept: 0.6 },
  {
    name: 'the second half is missing',
    damage: (bytes: Buffer) => bytes.subarray(0, bytes.length / 2),
    kept: 0.2,
  },
])('$name: the readable rows stay, and the sync asks for all others', async ({ damage, kept }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await storeWithEvents();
  const bytes = damage(readFileSync(path));
  writeFileSync(path, bytes);

  const store = await openLocalStore(path);
  const found = store.all('SELECT DISTINCT id FROM match_events').length;
  expect(found).toBeGreaterThan(EVENTS * kept);
  expect(store.all('SELECT key FROM app_settings')).toEqual([{ key: 'last_sync_ts' }]);
  const { damagedFile } = store.status();
  expect(readFileSync(damagedFile!).equals(bytes)).toBe(true);
  store.close();

  // The rescued rows must have reached the file itself, not only the memory of the first store.
  const again = await openLocalStore(path);
  expect(again.status().damagedFile).toBeNull();
  expect(again.all('SELECT id FROM match_events')).toHaveLength(found);
  again.close();
});
