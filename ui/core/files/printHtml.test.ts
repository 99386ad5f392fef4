// @vitest-environment happy-dom
// @vitest-environment-options {"settings": {"enableIframePageLoading": true}}
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { registerPersistFlush } from '../page/persistFlush';
import { printHtmlDocument } from './printHtml';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  document.body.innerHTML = '';
});

/**
 * The frame must exist already. printHtmlDocument adds it before its first await, so calling this
 * right after it is early enough to replace print.
 */
const printWith = (print: () => void) =>
  Object.assign(document.querySelector('iframe')!.contentWindow!, { print });

test('a document is printed from a frame where no script of it runs, once unsaved work is safe', async () => {
  const done: string[] = [];
  const stop = registerPersistFlush(() => void done.push('saved'));
  const printed = printHtmlDocument('<p>Report</p><script>print()</script>');
  printWith(() => done.push('printed'));
  const frame = document.querySelector('iframe')!;
  expect(frame.getAttribute('sandbox')).toBe('allow-same-origin allow-modals');
  // Covers the longest wait for loading, 1200 ms, or the 250 ms of settling when the document is
  // already complete.
  await vi.advanceTimersByTimeAsync(1500);
  expect(await printed).toBe(true);
  // Work is saved before the dialog opens, as an open dialog would hold it up.
  expect(done).toEqual(['saved', 'printed']);
  // The frame outlives printing by a minute, and only then is it removed.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(document.querySelector('iframe')).toBeNull();
  stop();
});

test('where nothing can print, the document is saved unchanged', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const saved: Blob[] = [];
  // push returns the new length, so the first blob is kept and gets the address "blob:1" in one
  // step.
  vi.spyOn(URL, 'createObjectURL').mockImplementation((data) => `blob:${saved.push(data as Blob)}`);
  let name = '';
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    name = this.download;
  });
  const html = '<p>Report</p><script>print()</script>';
  const printed = printHtmlDocument(html, 'live.html');
  printWith(() => {
    throw new Error('no printer');
  });
  await vi.advanceTimersByTimeAsync(1500);
  expect(await printed).toBe(true);
  expect(name).toBe('live.html');
  // The script is still there: the sandbox of the frame stops it, and the text itself is never
  // altered.
  expect(await saved[0]!.text()).toBe(html);
});
