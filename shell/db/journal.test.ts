/*
 * Checks that a store opened after a sudden end holds the writes that came before it. The tests
 * write to a store, copy its folder while the store is still open, and open the copy, which plays
 * the journal over the image that lies there. The keys found are compared as one string, such as
 * 'ab'. In between, images are put back and journals spoiled, to reach states that a real power
 * cut leaves only by chance.
 */
import {
  appendFileSync,
  copyFileSync,
  cpSync,
  existsSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type LocalStore, openLocalStore } from './sqlite';

let folder: string;
/**
 * Emptied by splice after each test, so that no store is closed twice and none still has files
 * open in the folder being removed.
 */
const open: LocalStore[] = [];

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'journal-'));
});

afterEach(() => {
  for (const store of open.splice(0)) store.close();
  rmSync(folder, { recursive: true });
});

async function openStore(name = 'here') {
  const store = await openLocalStore(join(folder, name, 'brellik.db'));
  open.push(store);
  return store;
}

/** The store that a computer finds after a power cut at this moment. */
async function afterPowerCut(name = 'here', spoil = (_journal: string) => {}) {
  // The names grow from here to here+ to here++, so a restarted store can be cut off again. cpSync
  // merges into a folder that exists, so a test that cuts the same store twice removes the earlier
  // copy first.
  const next = `${name}+`;
  cpSync(join(folder, name), join(folder, next), { recursive: true });
  spoil(join(folder, next, 'brellik.db.unsaved'));
  return openStore(next);
}

const keys = (store: LocalStore) =>
  store
    .all('SELECT key FROM app_settings ORDER BY key')
    .map(({ key }) => key)
    .join('');
const add = (store: LocalStore, key: string) => store.run('INSERT INTO app_settings VALUES(?, 1)', [key]);

test('every kind of write is made again, in its order, and the result is saved', async () => {
  const store = await openStore();
  store.run('CREATE TABLE notes (id PRIMARY KEY, value)');
  const sql = 'INSERT INTO notes VALUES(?, ?)';
  store.execMany([
    { sql, params: [1, Uint8Array.of(0, 255)] },
    { sql, params: [2, true] },
    { sql: 'UPDATE notes SET value = value + 1 WHERE id = ?', params: [2] },
  ]);
  // The second row collides with id 1, which undoes the whole list. playJournal goes on after a
  // change that fails, so the update below has to arrive all the same.
  expect(() =>
    store.execMany([
      { sql, params: [3, 'undone'] },
      { sql, params: [1, 'taken'] },
    ]),
  ).toThrow(/UNIQUE/);
  // The value true is stored as 1, so the order shows in the result: (1 + 1) * 10 is 20, while the
  // reverse would give 11.
  store.run('UPDATE notes SET value = value * 10 WHERE id = 2');

  const next = await afterPowerCut();
  expect(next.all('SELECT * FROM notes ORDER BY id')).toEqual(store.all('SELECT * FROM notes ORDER BY id'));
  expect(next.get('SELECT value FROM notes WHERE id = 2')).toEqual({ value: 20 });
  // playJournal itself keeps a journal that was of use. It is gone because opening has saved an
  // image with the changes.
  expect(existsSync(join(folder, 'here+', 'brellik.db.unsaved'))).toBe(false);
});

test.each([
  ['half a last line', (journal: string) => appendFileSync(journal, '{"sql":"INSERT INTO app_set')],
  ['zeros where the last line was', (journal: string) => appendFileSync(journal, `${'\0'.repeat(90)}\n`)],
])('%s is left out', async (_, spoil) => {
  const store = await openStore();
  add(store, 'a');
  const next = await afterPowerCut('here', spoil);
  // Only a second cut shows whether this write was noted legibly behind the spoiled end.
  add(next, 'b');
  expect(keys(await afterPowerCut('here+'))).toBe('ab');
});

test('writes that come while an image is written follow it, whichever image is found', async () => {
  const store = await openStore();
  add(store, 'a');
  const path = join(folder, 'here', 'brellik.db');
  const before = readFileSync(path);
  // The image is taken before the first await, with a and without b. The journal then reads: old
  // image, a, new image, b.
  const saving = store.flushSaveAsync();
  add(store, 'b');
  expect(keys(await afterPowerCut())).toBe('ab');
  await saving;
  // The write of b has kept the journal from being removed, so c follows it there, and the new
  // image lacks just these two.
  add(store, 'c');
  rmSync(join(folder, 'here+'), { recursive: true });
  expect(keys(await afterPowerCut())).toBe('abc');
  rmSync(join(folder, 'here+'), { recursive: true });
  // The power went before the new image had its name.
  writeFileSync(path, before);
  expect(keys(await afterPowerCut())).toBe('abc');
});

test('a database that was put back from a copy stays as it is', async () => {
  const store = await openStore();
  add(store, 'a');
  store.flushSave();
  const path = join(folder, 'here', 'brellik.db');
  copyFileSync(path, join(folder, 'copy.db'));
  add(store, 'b');
  store.flushSave();
  add(store, 'c');
  copyFileSync(join(folder, 'copy.db'), path);
  const next = await afterPowerCut();
  // The journal names only the second image, so c is not played on the first: 'ac' would be a
  // state that never existed.
  expect(keys(next)).toBe('a');
  add(next, 'd');
  expect(keys(await afterPowerCut('here+'))).toBe('ad');
});

test.runIf(existsSync('/dev/full'))(
  'on a full disk work goes on, and its user is told until there is room',
  async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const store = await openStore();
    const path = join(folder, 'here', 'brellik.db');
    const told = vi.fn();
    store.onStatus(told);
    symlinkSync('/dev/full', `${path}.unsaved`);
    // Opening has taken the first image, so the next save writes number 2 and fails as well. Its
    // discard removes the link, and number 3 goes to an ordinary file.
    symlinkSync('/dev/full', `${path}.${process.pid}-2.tmp`);
    add(store, 'a');
    expect(told).toHaveBeenLastCalledWith({
      saveFailure: { code: 'ENOSPC', message: expect.any(String) },
      damagedFile: null,
    });
    await expect(store.flushSaveAsync()).rejects.toThrow(/ENOSPC/);
    add(store, 'b');
    expect(store.status().saveFailure?.code).toBe('ENOSPC');

    await store.flushSaveAsync();
    expect(told).toHaveBeenLastCalledWith({ saveFailure: null, damagedFile: null });
    add(store, 'c');
    expect(keys(await afterPowerCut())).toBe('abc');
  },
);

test.runIf(existsSync('/dev/full'))(
  'what a full disk has kept out of the journal is not missed by the changes behind the next image',
  async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const store = await openStore();
    const path = join(folder, 'here', 'brellik.db');
    symlinkSync('/dev/full', `${path}.unsaved`);
    add(store, 'a');
    // There is room again, but half a line has stayed.
    rmSync(`${path}.unsaved`);
    writeFileSync(`${path}.unsaved`, '{"sql":"INSERT INTO app_set');
    const before = readFileSync(path);
    const saving = store.flushSaveAsync();
    add(store, 'b');
    await saving;
    // The half line and the empty one cannot be parsed. The number of the new image comes after
    // them, so b is played on the image that has a.
    expect(keys(await afterPowerCut())).toBe('ab');
    rmSync(join(folder, 'here+'), { recursive: true });
    // The power went before the new image had its name: the later change alone would be wrong.
    writeFileSync(path, before);
    expect(keys(await afterPowerCut())).toBe('');
  },
);
