// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dropSecondTaps } from './secondTaps';

/**
 * The filter gets `() => shown` and not the value, so a test opens or closes a question just by
 * assigning here.
 */
let shown: string | null = null;
const onTap = vi.fn();
let stop = () => {};

beforeEach(() => {
  shown = null;
  onTap.mockReset();
  stop = dropSecondTaps(() => shown);
  // The filter captures on `window`, ahead of these bubbling listeners on `document`. A dropped
  // event therefore never reaches the spy.
  document.addEventListener('pointerdown', onTap);
  document.addEventListener('click', onTap);
});
afterEach(() => {
  stop();
  document.removeEventListener('pointerdown', onTap);
  document.removeEventListener('click', onTap);
});

/** How many of its two events arrive. */
function tap(ms: number, x = 50) {
  onTap.mockReset();
  for (const [type, Kind] of [
    ['pointerdown', PointerEvent],
    ['click', MouseEvent],
  ] as const) {
    const event = new Kind(type, { clientX: x, clientY: 50, detail: 1, bubbles: true, cancelable: true });
    // `timeStamp` is a read-only getter on the prototype. An own property hides it, so the test
    // sets the clock itself.
    Object.defineProperty(event, 'timeStamp', { value: ms });
    document.body.dispatchEvent(event);
  }
  return onTap.mock.calls.length;
}

test.each([
  ['opened', null, 'event'],
  ['closed', 'event', null],
])('the rest of a multiple tap that has %s a question meets nothing', (_, before, after) => {
  shown = before;
  stop();
  stop = dropSecondTaps(() => shown);
  expect(tap(1000)).toBe(2);
  shown = after;
  // 1150 drops, 150 ms after 1000. 1300 drops too, because a dropped tap moves the time on but
  // keeps the old `shown`. 2000 comes 700 ms later and counts.
  expect([tap(1150), tap(1300), tap(2000)]).toEqual([0, 0, 2]);
});

test('fast taps count where nothing has changed, and at another place', () => {
  expect([tap(1000), tap(1100)]).toEqual([2, 2]);
  shown = 'event';
  // Only 100 ms later, but 40 px away, and the limit is 10.
  expect(tap(1200, 90)).toBe(2);
});

test('a key that presses a button after such a tap counts', () => {
  tap(1000);
  shown = 'event';
  tap(1100);
  // The tap at 1100 has left the filter dropping, yet a click with `detail` 0 passes it.
  document.body.dispatchEvent(new MouseEvent('click', { detail: 0, bubbles: true }));
  expect(onTap).toHaveBeenCalledOnce();
});
