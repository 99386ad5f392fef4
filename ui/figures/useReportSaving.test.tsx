// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { noticeInLine, openNoticeLine } from '../core/texts/notice';
import type { ExportResult } from '../reports/exportQueue';
import { useReportSaving } from './useReportSaving';

const closeLine = openNoticeLine();
afterEach(closeLine);

test('one report is saved at a time, and only a file is good news', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { result } = renderHook(useReportSaving);
  const texts = {
    starting: { en: 'Saving', ar: 'جارٍ الحفظ' },
    saved: { en: 'Saved', ar: 'حُفظ' },
  };
  const told = () => noticeInLine.get()?.en;
  const save = vi.fn<() => Promise<ExportResult>>();
  // The promise of saveReport is dropped here, so that act returns at once and the test can look
  // at the state while the save is still pending.
  const start = (lang: 'en' | 'ar') => act(() => void result.current.saveReport({ ...texts, lang, save }));

  for (const [end, notice] of [
    ['saved', 'Saved'],
    ['downloaded', 'Saved'],
    ['cancelled', undefined],
    ['printed', undefined],
    [new Error('disk full'), 'The report could not be exported'],
  ] as const) {
    // Without this the calls of earlier rounds would add up, and the 1 expected below would hold
    // in the first round only.
    save.mockClear();
    let finish = () => {};
    save.mockReturnValue(
      new Promise((resolve, reject) => {
        // The save stays pending until finish is called, which leaves room for a second start.
        finish = () => (typeof end === 'string' ? resolve(end) : reject(end));
      }),
    );
    start('ar');
    // This start meets a save under way and is dropped: saving stays 'ar' and save is called once.
    start('en');
    expect([result.current.saving, told()]).toEqual(['ar', 'Saving']);
    await act(async () => finish());
    expect([result.current.saving, told(), save.mock.calls.length]).toEqual([null, notice, 1]);
  }

  const refusal = { en: 'Nothing tagged', ar: 'لا أحداث' };
  // A refusal returns before save is called, so the count is still the 1 of the last round.
  await act(() => result.current.saveReport({ ...texts, lang: 'en', refusal, save }));
  expect([result.current.saving, told(), save.mock.calls.length]).toEqual([null, 'Nothing tagged', 1]);
});
