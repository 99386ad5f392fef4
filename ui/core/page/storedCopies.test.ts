// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { removeStoredSafely, restoreStoredCopies, writeStoredSafely } from './storedCopies';

/**
 * Waits in real time, since the copies are written in the background and neither writing function
 * gives a promise for them.
 */
const written = () => new Promise((resolve) => setTimeout(resolve, 50));
const onDisk = () => ({ ...localStorage });
/**
 * Takes only `localStorage` back to the snapshot; the copies in IndexedDB stay as they are.
 */
function cutPower(disk: Record<string, string>) {
  localStorage.clear();
  for (const [key, value] of Object.entries(disk)) localStorage.setItem(key, value);
}

test('after a power cut everything is as it was last, not as the browser had written it', async () => {
  writeStoredSafely('edited', 'old');
  writeStoredSafely('removed', 'old');
  await written();
  const disk = onDisk();
  writeStoredSafely('edited', 'newer');
  writeStoredSafely('edited', 'newest');
  writeStoredSafely('made', 'new');
  removeStoredSafely('removed');
  await written();
  // The snapshot has 'edited' at version 1, its copy is at 3, so the copy wins.
  cutPower(disk);
  await restoreStoredCopies();
  const now = () => ['edited', 'made', 'removed'].map((key) => localStorage.getItem(key));
  expect(now()).toEqual(['newest', 'new', null]);

  // A copy that was not written in time is older than what the browser has.
  localStorage.setItem('edited', 'later');
  // With 9 against the copy's 3, the copy is no longer newer and 'later' stays.
  localStorage.setItem('edited:version', '9');
  await restoreStoredCopies();
  expect(now()).toEqual(['later', 'new', null]);
});
