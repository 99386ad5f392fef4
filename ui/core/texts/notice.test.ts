// @vitest-environment happy-dom
import { toast } from 'sonner';
import { afterEach, expect, test, vi } from 'vitest';
import { showErrorToast } from './errors';
import { type Notice, noticeInLine, openNoticeLine, showNotice } from './notice';

// Opening a line asks for the toasts on show; the empty list means that `dismiss` is never called,
// so the mock has none.
vi.mock('sonner', () => ({ toast: { error: vi.fn(), getToasts: () => [] } }));
// The language is kept in storage, and Arabic from one test would otherwise reach the next.
afterEach(() => localStorage.clear());

/**
 * Looks at the latest toast alone, so each check must follow its own `showNotice`.
 */
const said = () => {
  const [text, options] = vi.mocked(toast.error).mock.lastCall!;
  return [text, options?.description];
};

test('a notice speaks the language of the interface, and leaves what it quotes as it is', () => {
  const notice: Notice = { kind: 'error', en: 'Not saved', ar: 'لم يتم الحفظ' };
  const detail = { en: 'The disk is full', ar: 'القرص ممتلئ' };
  showNotice({ ...notice, detail });
  expect(said()).toEqual(['Not saved', 'The disk is full']);
  localStorage.setItem('zv_lang', 'ar');
  showNotice({ ...notice, detail });
  expect(said()).toEqual(['لم يتم الحفظ', 'القرص ممتلئ']);
  showNotice({ ...notice, quote: 'Row 7 (events) failed.' });
  expect(said()).toEqual(['لم يتم الحفظ', '\u2068Row 7 (events) failed.\u2069']);
});

test('the caller of an error message gets it as it was shown, without marks of direction', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  localStorage.setItem('zv_lang', 'ar');
  expect(showErrorToast(new Error('Row 7 failed.'))).toBe('Row 7 failed.');
  expect(said()[0]).toBe('\u2068Row 7 failed.\u2069');
});

test('in the line of a screen good news hides no error, except the one that it follows', () => {
  const close = openNoticeLine();
  const good = (id?: string) => showNotice({ kind: 'success', en: 'Camera switched', ar: '', id });
  showNotice({ kind: 'error', en: 'The camera was unplugged', ar: '', id: 'camera' });
  // The error counts as unread for 3000 ms. Within that time success without an id, or with
  // another one, is dropped; only the shared id "camera" lets it through.
  good();
  good('other');
  expect(noticeInLine.get()?.en).toBe('The camera was unplugged');
  good('camera');
  expect(noticeInLine.get()?.en).toBe('Camera switched');
  // The count of open lines outlives the test, so it has to come back to zero.
  close();
});
