// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ThemeProvider } from '../settings/theme';
import { LanguageProvider } from '../texts/lang';
import { dismissNotice, type Notice, showNotice } from '../texts/notice';
import { NoticeLine } from './NoticeLine';
import { Toasts } from './Toasts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The English text doubles as the id, so the tests can dismiss a notice by what it says.
 */
const say = (kind: Notice['kind'], en: string) => act(() => showNotice({ kind, en, ar: en, id: en }));
const shown = () => screen.getByRole('status').textContent;
const openLine = () =>
  render(
    <LanguageProvider>
      <NoticeLine />
    </LanguageProvider>,
  );

// Success may replace success, but not a fresh error. The error ends between 5900 and 6100 ms, and
// the line is then empty: the success that came meanwhile is not kept for later.
test('one notice at a time; good news does not hide an error', () => {
  openLine();
  say('success', 'stored');
  say('error', 'not sent');
  say('success', 'stored again');
  expect(shown()).toBe('not sent');
  act(() => void vi.advanceTimersByTime(5900));
  expect(shown()).toBe('not sent');
  act(() => void vi.advanceTimersByTime(200));
  expect(shown()).toBe('');
  say('success', 'stored');
  // An id that is not on show must leave the current notice alone.
  act(() => dismissNotice('another'));
  expect(shown()).toBe('stored');
  act(() => dismissNotice('stored'));
  expect(shown()).toBe('');
});

// The loading notice replaces the warning, and the success then replaces the loading notice. So
// the last success shows, although the same kind was held back while the warning stood.
test('a warning is not hidden by good news, but by what is worse or newer', () => {
  openLine();
  say('warning', 'another camera');
  say('success', 'half started');
  expect(shown()).toBe('another camera');
  say('loading', 'saving');
  expect(shown()).toBe('saving');
  say('success', 'saved');
  expect(shown()).toBe('saved');
});

// The counterpart of the first test: there the success came at once and was held back, here it
// comes after 3000 ms, well before the error would end by itself.
test('good news shows once an error is read: it may be mended', () => {
  openLine();
  say('error', 'invalid file');
  act(() => void vi.advanceTimersByTime(3000));
  say('success', 'imported');
  expect(shown()).toBe('imported');
});

test('an error goes along to a screen without a line', () => {
  const error = vi.spyOn(toast, 'error');
  const { unmount } = openLine();
  say('error', 'not sent');
  expect(error).not.toHaveBeenCalled();
  // Taking the line off the screen is what hands the unfinished error over to a toast; until then
  // no toast may appear.
  unmount();
  expect(error).toHaveBeenCalledWith('not sent', expect.anything());
});

// Both notices are sent before a line exists. Mounting it dismisses exactly one toast, the
// success; the error is not dismissed.
test('good news of the screen before does not lie over the next one', () => {
  const dismiss = vi.spyOn(toast, 'dismiss');
  say('success', 'created');
  say('error', 'not sent');
  openLine();
  expect(dismiss.mock.calls).toEqual([['created']]);
});

/** A toast goes in two steps: it fades out, then it is taken away. */
function settle() {
  // Two separate act calls, so that React renders the outcome of the first step before the timers
  // of the second run.
  act(() => void vi.advanceTimersByTime(500));
  act(() => void vi.advanceTimersByTime(500));
}

test.each([
  { place: 'the line', Host: NoticeLine },
  { place: 'a toast', Host: Toasts },
])(
  'the button of a notice in $place works once, and what it says takes the place of the notice',
  ({ Host }) => {
    // Set before rendering, so that the provider starts in Arabic and the button is found by its
    // Arabic name.
    localStorage.setItem('zv_lang', 'ar');
    // It reuses the id 'goal' and brings no action, which is why the deleted notice and its button
    // must both be gone afterwards.
    const undo = vi.fn(() =>
      showNotice({ kind: 'success', en: 'Restored', ar: 'تمت الاستعادة', id: 'goal' }),
    );
    render(
      <ThemeProvider>
        <LanguageProvider>
          <Host />
        </LanguageProvider>
      </ThemeProvider>,
    );
    const action = { en: 'Undo', ar: 'تراجع', run: undo };
    act(() => showNotice({ kind: 'success', en: 'Goal deleted', ar: 'تم حذف الهدف', id: 'goal', action }));
    // Longer than other notices: it has to be reached.
    act(() => void vi.advanceTimersByTime(6000));
    const button = screen.getByRole('button', { name: 'تراجع' });
    fireEvent.click(button);
    // Pressed again through the same element, even if the first press has already taken it off the
    // screen.
    fireEvent.click(button);
    settle();
    expect(undo).toHaveBeenCalledOnce();
    expect(screen.queryByText('تم حذف الهدف')).toBeNull();
    expect(screen.getByText('تمت الاستعادة')).toBeTruthy();
    expect(screen.queryByRole('button')).toBeNull();
    act(() => dismissNotice());
    settle();
    // Keeps Arabic from carrying over into the next test, which looks for "Undo".
    localStorage.clear();
  },
);

test('a pressed toast goes away, also when its action says nothing', () => {
  render(
    <ThemeProvider>
      <LanguageProvider>
        <Toasts />
      </LanguageProvider>
    </ThemeProvider>,
  );
  // The action does nothing and shows no notice of its own, so only the press itself can take the
  // toast away.
  act(() => showNotice({ kind: 'info', en: 'Moved', ar: '', action: { en: 'Undo', ar: '', run: () => {} } }));
  settle();
  fireEvent.click(screen.getByRole('button', { name: 'Undo' }));
  settle();
  expect(screen.queryByText('Moved')).toBeNull();
});
