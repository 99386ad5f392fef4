/*
 * Runs the storage of recordings against an in-memory IndexedDB, which this import installs as the
 * global one. Both tests share that database and keep apart by using different match ids.
 */
import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import {
  beginRecording,
  cutOffRecordings,
  deleteRecording,
  finishRecording,
  hasRecording,
  loadRecording,
  storePart,
} from './recordingParts';

const place = (matchId: string, videoId: string) => ({ matchId, videoId });
/**
 * One letter gives 500 bytes, less than the 800 that loadRecording asks for. Without a header the
 * file is just the joined pieces.
 */
const part = (text: string) => ({ bytes: new Blob([text.repeat(500)]), offset: 0, keys: [], endMs: 0 });

test('pieces become one file in their order; too few make none', async () => {
  await beginRecording(place('m1', 'v1'), 'video/mp4');
  // Twelve parts reach two-digit numbers: without the zero padding in the keys, part 10 would sort
  // before part 2.
  for (let number = 0; number < 12; number += 1) {
    await storePart(place('m1', 'v1'), number, part(String.fromCharCode(97 + number)));
    if (number === 0) expect(await loadRecording(place('m1', 'v1'))).toBeNull();
  }
  const file = await loadRecording(place('m1', 'v1'), 'a.mp4');
  expect(file).toMatchObject({ name: 'a.mp4', type: 'video/mp4', size: 6000 });
  expect([...new Set(await file!.text())].join('')).toBe('abcdefghijkl');
});

test('what has no end is found again, in its own match only', async () => {
  // The match "m20" begins with "m2" and must still stay out of its key range.
  for (const [match, video] of [
    ['m2', 'cut'],
    ['m2', 'done'],
    ['m20', 'other'],
  ] as const) {
    await beginRecording(place(match, video), 'video/mp4');
    await storePart(place(match, video), 0, part('x'));
  }
  await finishRecording(place('m2', 'done'), 'done.mp4');
  expect(await cutOffRecordings('m2')).toEqual(['cut']);
  await deleteRecording(place('m2', 'cut'));
  expect(await cutOffRecordings('m2')).toEqual([]);
  expect(await hasRecording(place('m2', 'done'))).toBe(true);
});
