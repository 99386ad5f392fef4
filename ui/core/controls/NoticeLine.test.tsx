// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../texts/lang';
import { dismissNotice, type Notice, showNotice } from '../texts/notice';
import { NoticeLine } from './NoticeLine';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const say = (kind: Notice['kind'], en: string) => act(() => showNotice({ kind, en, ar: en, id: en }));
const shown = () => screen.getByRole('status').textContent;
const openLine = () =>
  render(
    <LanguageProvider>
      <NoticeLine />
    </LanguageProvider>,
  );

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
  act(() => dismissNotice('another'));
  expect(shown()).toBe('stored');
  act(() => dismissNotice('stored'));
  expect(shown()).toBe('');
});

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
  unmount();
  expect(error).toHaveBeenCalledWith('not sent', expect.anything());
});

test('good news of the screen before does not lie over the next one', () => {
  const dismiss = vi.spyOn(toast, 'dismiss');
  say('success', 'created');
  say('error', 'not sent');
  openLine();
  expect(dismiss.mock.calls).toEqual([['created']]);
});
