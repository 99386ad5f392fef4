import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { deleteMatchVideoFile, loadMatchVideoFile, storeMatchVideoFile } from './videoStorage';

test('files are kept by match and slot until they are deleted', async () => {
  await storeMatchVideoFile('m1', 'v1', new File(['old'], 'a.mp4', { type: 'video/mp4' }));
  await storeMatchVideoFile('m1', 'v1', new File(['one'], 'a.mp4', { type: 'video/mp4' }));
  await storeMatchVideoFile('m1', 'v2', new File(['two'], 'b.webm', { type: 'video/webm' }));
  const stored = await loadMatchVideoFile('m1', 'v1');
  expect(stored).toMatchObject({ name: 'a.mp4', type: 'video/mp4' });
  expect(await stored?.text()).toBe('one');
  await deleteMatchVideoFile('m1', 'v1');
  expect(await loadMatchVideoFile('m1', 'v1')).toBeNull();
  expect(await (await loadMatchVideoFile('m1', 'v2'))?.text()).toBe('two');
});
