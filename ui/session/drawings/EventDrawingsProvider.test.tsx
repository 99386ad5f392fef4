// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { toast } from 'sonner';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import type { DrawingElement } from '../../drawing/drawingElement';
import { collectEventDrawings } from '../files/matchExtras';
import { createFakeMatchData, type FakeMatchData } from '../testMatchData';
import { VideoSourceProvider } from '../videos/VideoSourceProvider';
import { EventDrawingsProvider, useEventDrawings } from './EventDrawingsProvider';

let data: FakeMatchData;
replaceDataAdapter(() => data.adapter);

const EVENT = '00000000-0000-4000-8000-000000000001';
const USER = 'u1';
const elements = (...ids: string[]): DrawingElement[] => ids.map((id) => ({ id, tool: 'arrow' }));
const copyKey = `zv_drawings_${EVENT}`;

function openDrawings(userId: string | null = USER) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <VideoSourceProvider matchId={null} userId={userId}>
      <EventDrawingsProvider userId={userId}>{children}</EventDrawingsProvider>
    </VideoSourceProvider>
  );
  return renderHook(useEventDrawings, { wrapper }).result.current;
}

const storeRow = (row: object) =>
  data.table('event_drawings').set('d1', { id: 'd1', event_id: EVENT, user_id: USER, ...row });
const storedIds = () =>
  [...data.table('event_drawings').values()].flatMap((row) =>
    (row.elements as DrawingElement[]).map(({ id }) => id),
  );
const fail = () => {
  data.faults.onWrite = () => {
    throw new Error('Failed to fetch');
  };
};

beforeEach(() => {
  localStorage.clear();
  data = createFakeMatchData();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

test.each([
  { name: 'a stored drawing', row: { elements: elements('r') }, copy: elements('c'), ids: ['r'] },
  { name: 'elements as text', row: { elements: JSON.stringify(elements('r')) }, copy: null, ids: ['r'] },
  { name: 'unreadable elements', row: { elements: '[{' }, copy: null, ids: [] },
  { name: 'a stored drawing that was emptied', row: { elements: [] }, copy: elements('c'), ids: [] },
  { name: 'no stored drawing', row: null, copy: elements('c'), ids: ['c'] },
])('loading with $name', async ({ row, copy, ids }) => {
  if (row) storeRow({ ...row, canvas_width: 0, canvas_height: '720' });
  if (copy)
    localStorage.setItem(copyKey, JSON.stringify({ elements: copy, canvasWidth: 1920, canvasHeight: 1080 }));
  const drawing = await openDrawings().loadDrawings(EVENT);
  expect(drawing?.elements.map(({ id }) => id)).toEqual(ids);
  expect(drawing?.canvasWidth).toBe(1920);
});

test('a drawing that was seen here and deleted elsewhere is gone here too, and from files', async () => {
  const exported = async () => {
    const event = { id: EVENT, type: 'shot', timestamp: 1, playerId: '', teamId: 'home' } as const;
    return (await collectEventDrawings('m1', USER, [event])).length;
  };
  storeRow({ match_id: 'm1', elements: elements('r') });
  expect((await openDrawings().loadDrawings(EVENT))?.elements).toEqual(elements('r'));
  expect(await exported()).toBe(1);
  data.table('event_drawings').clear();
  expect([await openDrawings().loadDrawings(EVENT), await exported()]).toEqual([null, 0]);
  await openDrawings().saveDrawings(EVENT, 'm1', elements('new'), 1920, 1080);
  expect([storedIds(), await exported()]).toEqual([['new'], 1]);
});

test('a drawing that only this device could keep wins at the next opening, and is sent then', async () => {
  storeRow({ elements: elements('old') });
  fail();
  await openDrawings().saveDrawings(EVENT, 'm1', elements('new'), 1920, 1080);
  data.faults.onWrite = () => {};

  const drawing = await openDrawings().loadDrawings(EVENT);
  expect(drawing?.elements).toEqual(elements('new'));
  await vi.waitFor(() =>
    expect(JSON.parse(localStorage.getItem(copyKey) ?? '')).not.toHaveProperty('unsent'),
  );
  expect(storedIds()).toContain('new');
});

test('of saves in quick succession the newest is stored last', async () => {
  let release = () => {};
  data.faults.beforeWrite = new Promise<void>((resolve) => {
    release = resolve;
  });
  const drawings = openDrawings();
  const saves = ['1', '2', '3'].map((id) => drawings.saveDrawings(EVENT, 'm1', elements(id), 1920, 1080));
  release();
  await act(async () => void (await Promise.all(saves)));
  expect(data.requests).toHaveLength(2);
  expect(storedIds().at(-1)).toBe('3');
});

test('a full storage costs no other drawing, and the table still takes this one', async () => {
  localStorage.setItem('zv_drawings_other', '{"elements":[]}');
  const storage = window.localStorage;
  const full = vi.spyOn(window, 'localStorage', 'get').mockReturnValue({
    ...storage,
    getItem: (key) => storage.getItem(key),
    removeItem: (key) => storage.removeItem(key),
    setItem: () => {
      throw new DOMException('full', 'QuotaExceededError');
    },
  });
  await openDrawings().saveDrawings(EVENT, 'm1', elements('a'), 1920, 1080);
  expect(storedIds()).toEqual(['a']);
  await expect(openDrawings(null).saveDrawings(EVENT, 'm1', elements('a'), 1920, 1080)).rejects.toMatchObject(
    {
      code: 'storage_full',
    },
  );
  full.mockRestore();
  expect(localStorage.getItem('zv_drawings_other')).not.toBeNull();
});

test('a web page keeps the drawing of an event without a UUID on the device', async () => {
  await openDrawings().saveDrawings('e-1', 'm1', elements('a'), 1920, 1080);
  expect(data.requests).toHaveLength(0);
  expect((await openDrawings().loadDrawings('e-1'))?.elements).toEqual(elements('a'));
});

describe('in the shell', () => {
  beforeEach(() => vi.stubGlobal('zvDesktop', { isDesktop: true }));
  afterEach(() => vi.unstubAllGlobals());

  test('only what the table does not hold takes room in browser storage', async () => {
    const drawings = openDrawings();
    fail();
    await drawings.saveDrawings('e-1', 'm1', elements('a'), 1920, 1080);
    expect(localStorage.getItem('zv_drawings_e-1')).not.toBeNull();
    data.faults.onWrite = () => {};
    await drawings.saveDrawings('e-1', 'm1', elements('b'), 1920, 1080);
    expect(localStorage.getItem('zv_drawings_e-1')).toBeNull();
    expect((await openDrawings().loadDrawings('e-1'))?.elements).toEqual(elements('b'));
    expect(localStorage.getItem('zv_drawings_e-1')).toBeNull();
  });

  test('drawings that cannot be read are not taken for none', async () => {
    storeRow({ elements: elements('r') });
    data.faults.onRead = () => {
      throw new Error('busy');
    };
    await expect(openDrawings().loadDrawings(EVENT)).rejects.toThrow('busy');
  });
});

test('the user hears of a stored drawing that could not be deleted', async () => {
  storeRow({ elements: elements('r') });
  fail();
  const told = vi.spyOn(toast, 'error');
  await openDrawings().deleteDrawings(EVENT);
  expect(told).toHaveBeenCalledWith('Failed to delete drawings', { description: 'Failed to fetch' });
});
