// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { readStoredTagPanels } from '../boards/panelStorage';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { cleanLocalCache } from './cleanLocalCache';

// The tests count removed keys and add up the whole storage, so entries left by an earlier test
// would change their numbers.
beforeEach(() => localStorage.clear());

/**
 * The fields in `more` are spread last, so a test can add `unsent` or replace a default.
 */
const drawing = (more = {}) =>
  JSON.stringify({
    elements: [{ id: 'el-1', tool: 'arrow' }],
    canvasWidth: 1920,
    canvasHeight: 1080,
    ...more,
  });
const drawings = () => Object.keys(localStorage).filter((key) => key.startsWith('zv_drawings_'));

test('only what is stored elsewhere makes room', () => {
  // Ten copies with a limit of 7 leave three to spare, the first in sorted order: 0, 1 and 2. Copy
  // 1 is unsent and stays, so 0 and 2 go, and with zv_tmp_a that makes three removed keys.
  for (let index = 0; index < 10; index += 1) localStorage.setItem(`zv_drawings_${index}`, drawing());
  localStorage.setItem('zv_drawings_1', drawing({ unsent: { matchId: 'm', videoId: null } }));
  localStorage.setItem('zv_tmp_a', 'x');
  // One character but two bytes in UTF-8, so a size taken from text length would fail the sum
  // below.
  localStorage.setItem('zv_events_cache_m', 'é');
  const { removedKeys, approxUsedBytes } = cleanLocalCache({ maxDrawings: 7 });
  expect(removedKeys).toBe(3);
  expect(drawings().sort()).toEqual(
    ['1', '3', '4', '5', '6', '7', '8', '9'].map((id) => `zv_drawings_${id}`),
  );
  expect(approxUsedBytes).toBe(
    [...Object.entries(localStorage)]
      .flat()
      .reduce((sum, text) => sum + new TextEncoder().encode(text).length, 0),
  );
  // Eight copies are left, which is exactly this limit, so a second run finds nothing to remove.
  expect(cleanLocalCache({ maxDrawings: 8 }).removedKeys).toBe(0);
});

test('the boards of an earlier version outlive their keys', () => {
  const [phases] = createDefaultPanelsForSport('football');
  const own = { ...phases!, id: 'panel-own', name: 'Own', kind: 'custom' };
  localStorage.setItem('tag-template-v9', JSON.stringify([own]));
  // Not valid JSON. Its key is still removed, and it must not keep the board under the other key
  // from being moved.
  localStorage.setItem('tag-template-v6', 'damaged');
  expect(cleanLocalCache().removedKeys).toBe(2);
  expect(localStorage.getItem('tag-template-v9')).toBeNull();
  expect(readStoredTagPanels('football')!.map(({ name }) => name)).toContain('Own');
});
