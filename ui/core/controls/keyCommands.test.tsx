// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { takenKeys } from '../page/takenKeys';
import { LanguageProvider } from '../texts/lang';
import { useCommandLabel } from './keyCommands';

// `whenTaken` is the name once "k" alone is taken: [' ', 'k'] shrinks to Space, ['k'] leaves no
// brackets at all, and "Shift+k" stays, because keys are compared as whole strings. In Arabic a
// bracket key is wrapped in direction marks.
test.each([
  { lang: 'en', keys: [' ', 'k'], name: 'Name (Space, K)', whenTaken: 'Name (Space)' },
  { lang: 'ar', keys: [' ', 'k'], name: 'اسم (Space، K)', whenTaken: 'اسم (Space)' },
  { lang: 'en', keys: ['['], name: 'Name ([)', whenTaken: 'Name ([)' },
  { lang: 'ar', keys: ['['], name: 'اسم (\u2066[\u2069)', whenTaken: 'اسم (\u2066[\u2069)' },
  { lang: 'en', keys: ['Shift+k'], name: 'Name (Shift+K)', whenTaken: 'Name (Shift+K)' },
  { lang: 'en', keys: ['k'], name: 'Name (K)', whenTaken: 'Name' },
])('a button names the keys that are free: $name', ({ lang, keys, name, whenTaken }) => {
  localStorage.setItem('zv_lang', lang);
  const command = { keys, label: { en: 'Name', ar: 'اسم' } };
  const { result, unmount } = renderHook(() => useCommandLabel(command), { wrapper: LanguageProvider });
  expect(result.current).toBe(name);
  // A Set made from a string holds its characters, here just "k".
  act(() => takenKeys.update(() => new Set('k')));
  expect(result.current).toBe(whenTaken);
  // Unmounted first, so that resetting the shared store renders nothing outside act.
  unmount();
  takenKeys.update(() => new Set());
});
