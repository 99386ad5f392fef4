import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import initSqlJs from 'sql.js';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type LocalStore, openLocalStore } from './sqlite';

/** How often each call is still refused, as Windows does while a virus scanner reads the file. */
const refusals = { renameSync: 0, openSync: 0, rmSync: 0 };

vi.mock('node:fs', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs')>();
  const refusing = (name: keyof typeof refusals) =>
    vi.fn((...args: unknown[]) => {
      if (refusals[name] === 0) return (fs[name] as (...args: unknown[]) => unknown)(...args);
      refusals[name] -= 1;
      throw Object.assign(new Error(`EPERM: operation not permitted, ${name}`), { code: 'EPERM' });
    });
  return {
    ...fs,
    renameSync: refusing('renameSync'),
    openSync: refusing('openSync'),
    rmSync: refusing('rmSync'),
  };
});

const { platform } = process;
const setPlatform = (value: string) => Object.defineProperty(process, 'platform', { value });

let folder: string;
let store: LocalStore;
const told = vi.fn();

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  folder = mkdtempSync(join(tmpdir(), 'held-'));
  store = await openLocalStore(join(folder, 'brellik.db'));
  told.mockClear();
  store.onStatus(told);
  setPlatform('win32');
});

afterEach(() => {
  Object.assign(refusals, { renameSync: 0, openSync: 0, rmSync: 0 });
  setPlatform(platform);
  store.close();
  rmSync(folder, { recursive: true });
});

const add = (key: string) => store.run("INSERT INTO app_settings VALUES(?, '')", [key]);

async function keysOnDisk() {
  const { Database } = await initSqlJs();
  const db = new Database(readFileSync(join(folder, 'brellik.db')));
  const keys = db.exec("SELECT group_concat(key, '') FROM app_settings")[0]?.values[0]?.[0];
  db.close();
  return keys;
}

/** Begins a save in the background, and answers once its move was refused for the first time. */
async function refusedSave(times: number) {
  refusals.renameSync = times;
  const saving = store.flushSaveAsync();
  saving.catch(() => {});
  await vi.waitFor(() => expect(refusals.renameSync).toBeLessThan(times));
  return { saving };
}

test('a save waits until the file is released, and nobody is told', async () => {
  add('a');
  const { saving } = await refusedSave(5);
  add('b');
  await saving;
  expect(await keysOnDisk()).toBe('a');
  await store.flushSaveAsync();
  expect(await keysOnDisk()).toBe('ab');
  expect(told).not.toHaveBeenCalled();
});

test('the last save overtakes one that waits, whose older image then stays away', async () => {
  add('a');
  const { saving } = await refusedSave(5);
  add('b');
  store.flushSave();
  expect(await keysOnDisk()).toBe('ab');
  // Its image cannot even be removed at once.
  refusals.rmSync = 1;
  await saving;
  expect(await keysOnDisk()).toBe('ab');
  expect(told).not.toHaveBeenCalled();
});

test('when the last save gives up, the older image may still come in, and the next save brings the rest', async () => {
  add('a');
  const { saving } = await refusedSave(43);
  add('b');
  expect(() => store.flushSave()).toThrow('EPERM');
  expect(told).toHaveBeenLastCalledWith(
    expect.objectContaining({ saveFailure: expect.objectContaining({ code: 'EPERM' }) }),
  );
  await saving;
  expect(await keysOnDisk()).toBe('a');
  await store.flushSaveAsync();
  expect(await keysOnDisk()).toBe('ab');
  expect(told).toHaveBeenLastCalledWith(expect.objectContaining({ saveFailure: null }));
  expect(readdirSync(folder)).toEqual(['brellik.db']);
});

test('other systems refuse for reasons that stay: there the user is told at once', async () => {
  setPlatform('linux');
  add('a');
  refusals.renameSync = 1;
  await expect(store.flushSaveAsync()).rejects.toThrow('EPERM');
  expect(told).toHaveBeenCalledOnce();
});

test('a journal that is held loses nothing that an image or a later line holds', async () => {
  refusals.openSync = 1;
  add('a');
  await store.flushSaveAsync();
  add('b');
  refusals.rmSync = 1;
  await store.flushSaveAsync();
  add('c');
  expect(told).not.toHaveBeenCalled();
  const copy = mkdtempSync(join(tmpdir(), 'held-copy-'));
  cpSync(folder, copy, { recursive: true });
  const restarted = await openLocalStore(join(copy, 'brellik.db'));
  expect(restarted.all('SELECT key FROM app_settings').map(({ key }) => key)).toEqual(['a', 'b', 'c']);
  restarted.close();
  rmSync(copy, { recursive: true });
});
