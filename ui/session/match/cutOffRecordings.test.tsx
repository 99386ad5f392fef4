// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { data, MATCH, openMatch, setUpTestMatch, stored, tag, unreachable, wait } from '../testMatch';
import { readRunningNotes, writeRunningNote } from './runningNotes';

setUpTestMatch();

// The note is written before the match opens, as an earlier session would leave it. While each
// read fails, the match shows neither its own events nor the note's tag.
test('what was cut off while it was recorded waits until the match can be read, and is then stored', async () => {
  writeRunningNote(MATCH, [tag('cut', 15)]);
  data.faults.onRead = () => {
    throw unreachable;
  };
  const device = await openMatch();
  await wait(1000);
  expect(device.shown()).toEqual([]);

  data.faults.onRead = () => {};
  await wait(10_000);
  // At second 15 the tag belongs between a and b, so it must be sorted in rather than appended.
  expect(stored().map(([id]) => id)).toEqual(['a', 'cut', 'b', 'c']);
  const notes = readRunningNotes(MATCH);
  await wait(100);
  expect((await notes).events).toEqual([]);
});

/** As on a computer that has just started again after its sudden end. */
function slowDatabase(delayMs: number) {
  // Bound before the spy takes its place; looked up later, `open` would be the mock calling
  // itself.
  const open = indexedDB.open.bind(indexedDB);
  vi.spyOn(indexedDB, 'open').mockImplementation((name, version) => {
    const request = open(name, version);
    return {
      get result() {
        return request.result;
      },
      set onsuccess(done: () => void) {
        request.onsuccess = () => setTimeout(done, delayMs);
      },
    } as unknown as IDBOpenDBRequest;
  });
}

test('it comes into the open match also when the browser finds it late', async () => {
  writeRunningNote(MATCH, [tag('cut', 15)]);
  await wait(100);
  slowDatabase(5000);
  const device = await openMatch();
  await wait(3000);
  expect(device.shown().map(([id]) => id)).toEqual(['a', 'b', 'c']);
  await wait(5000);
  expect(stored().map(([id]) => id)).toEqual(['a', 'cut', 'b', 'c']);
});
