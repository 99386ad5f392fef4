/*
 * Runs the video storage against an in-memory IndexedDB, which this import installs globally
 * before the storage module is loaded. Both tests share that database, so each uses match ids of
 * its own.
 */
import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import {
  deleteMatchVideoFile,
  deleteMatchVideoFiles,
  loadMatchVideoFile,
  storeMatchVideoFile,
} from './videoStorage';

test('files are kept by match and slot until they are deleted', async () => {
  await storeMatchVideoFile('m1', 'v1', new File(['old'], 'a.mp4', { type: 'video/mp4' }));
  // The same match and slot again: the newer file replaces the older one, as the text "one" shows
  // below.
  await storeMatchVideoFile('m1', 'v1', new File(['one'], 'a.mp4', { type: 'video/mp4' }));
  await storeMatchVideoFile('m1', 'v2', new File(['two'], 'b.webm', { type: 'video/webm' }));
  const stored = await loadMatchVideoFile('m1', 'v1');
  expect(stored).toMatchObject({ name: 'a.mp4', type: 'video/mp4' });
  expect(await stored?.text()).toBe('one');
  await deleteMatchVideoFile('m1', 'v1');
  expect(await loadMatchVideoFile('m1', 'v1')).toBeNull();
  expect(await (await loadMatchVideoFile('m1', 'v2'))?.text()).toBe('two');
});

test('a deleted match takes its files along, and only its own', async () => {
  // "m20" begins with "m2", so a deletion that matched ids by their beginning would wrongly take
  // it along.
  const matches = ['m2', 'm20', 'm3'];
  for (const match of matches) await storeMatchVideoFile(match, 'v1', new File(['x'], 'a.mp4'));
  await deleteMatchVideoFiles('m2');
  const left = await Promise.all(matches.map((match) => loadMatchVideoFile(match, 'v1')));
  expect(left.map((file) => file !== null)).toEqual([false, true, true]);
});
