/*
 * Pins down the arithmetic and wording of export progress, and how a cancelled export is told from
 * a failed one. Time is faked where speed matters, so the expected values are exact.
 */
import { expect, test, vi } from 'vitest';
import { cancellableDelay, isExportCancelled } from './cancelling';
import { batchExportEta, createExportEtaEstimator, formatEtaText, monotonicPercent } from './exportProgress';

test('the time left is told once the speed has been seen for a while', () => {
  // Each step adds 100 ms and 10 units. At 50 units, 500 ms have passed, so the other 50 need 500
  // ms more; the four earlier updates give no time yet.
  let now = 1000;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  const estimator = createExportEtaEstimator(100, { startPct: 0, endPct: 100 });
  const seen = [10, 20, 30, 40, 50].map((units) => {
    now += 100;
    return estimator.update(units);
  });
  expect(seen.map(({ etaMs }) => etaMs && Math.round(etaMs))).toEqual([
    undefined,
    undefined,
    undefined,
    undefined,
    500,
  ]);
  expect(seen.at(-1)).toMatchObject({ pct: 50, framesDone: 50, framesTotal: 100 });
  // A total of 0 is treated as 1, and without a given range the bar ends at 95.
  expect(createExportEtaEstimator(0).update(1)).toMatchObject({ pct: 95, framesTotal: 1 });
});

// 10 s left at 50 % means 20 s per clip: the first of three has 10 + 2 × 20 = 50 s to go, the last
// just its own 10 s.
test.each([
  [10_000, 50, 0, 3, 50_000],
  [10_000, 50, 2, 3, 10_000],
  [undefined, 50, 0, 3, undefined],
  [Number.POSITIVE_INFINITY, 50, 0, 3, undefined],
])('the time left for all clips: %s ms at %s %% of clip %s of %s', (etaMs, percent, index, count, all) => {
  expect(batchExportEta(etaMs, percent, index, count)).toBe(all);
});

test.each([
  [400, '1s left', 'الوقت المتبقي 1 ث'],
  [59_400, '59s left', 'الوقت المتبقي 59 ث'],
  [65_000, '1:05 left', 'الوقت المتبقي 1:05'],
])('%s ms read as "%s"', (ms, english, arabic) => {
  expect([formatEtaText(ms, false), formatEtaText(ms, true)]).toEqual([english, arabic]);
});

// From 40, a lower, absent or NaN value changes nothing, and 120 is capped at 100.
test('the bar never moves back', () => {
  expect([35, 120, undefined, Number.NaN].map((next) => monotonicPercent(40, next))).toEqual([
    40, 100, 40, 40,
  ]);
});

test('what the user stops is told from failures', async () => {
  const stop = new AbortController();
  // The handler is attached before the abort, so the rejection is never left unhandled.
  const waiting = cancellableDelay(60_000, stop.signal).catch((error: unknown) => error);
  stop.abort();
  expect(isExportCancelled(await waiting)).toBe(true);
  await expect(cancellableDelay(1, stop.signal)).rejects.toSatisfy(isExportCancelled);
  expect(isExportCancelled(new DOMException('', 'AbortError'))).toBe(true);
  expect(isExportCancelled(new Error('Upload canceled by user'))).toBe(true);
  expect([new Error('Export failed'), null].some(isExportCancelled)).toBe(false);
});
