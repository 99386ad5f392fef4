// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LanguageProvider, useLang } from './lang';
import { usePreferencesSync } from './preferencesSync';
import { ThemeProvider, useTheme } from './theme';
import { UserSettingsProvider, useUserSettings } from './userSettings';

type Row = Record<string, unknown>;
/**
 * vi.mock is moved above the imports, so the state its factory uses must be hoisted too. Tests
 * replace `rows` to set what the account holds and read `writes` for what was sent.
 */
const backend = vi.hoisted(() => ({ rows: {} as Record<string, unknown>, writes: [] as unknown[] }));

vi.mock('./backendClient', () => {
  const query = (table: string) => {
    // Each filter returns the chain itself, so queries are answered by table alone, whatever
    // columns or user they name.
    const chain = {
      select: () => chain,
      eq: () => chain,
      maybeSingle: async () => ({ data: backend.rows[table] ?? null, error: null }),
      insert: async (row: unknown) => void backend.writes.push(['insert', row]),
      upsert: async (row: unknown) => void backend.writes.push(['upsert', row]),
    };
    return chain;
  };
  return { backendClient: { from: query } };
});

/**
 * The 0 and the null are deliberate edge values: they must come out as speed 1 and notifications
 * on.
 */
const STORED: Row = {
  language: 'ar',
  theme: 'light',
  playback_speed: 0,
  auto_save: false,
  show_notifications: null,
};

const Providers = ({ children }: { children: ReactNode }) => (
  <ThemeProvider>
    <LanguageProvider>
      <UserSettingsProvider>{children}</UserSettingsProvider>
    </LanguageProvider>
  </ThemeProvider>
);

/**
 * Mounts the hook under the real providers and returns their live values, so tests change settings
 * as a screen would.
 */
async function signIn(id = 'user-aaaaaaaa') {
  const hook = renderHook(
    () => {
      usePreferencesSync(id, { id });
      return { ...useTheme(), ...useLang(), ...useUserSettings() };
    },
    { wrapper: Providers },
  );
  // Advancing by 0 ms lets the pending promises of the load settle without reaching the 600 ms
  // upload.
  await act(() => vi.advanceTimersByTimeAsync(0));
  return hook.result;
}

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  backend.rows = { user_preferences: STORED };
  backend.writes = [];
});

afterEach(() => {
  cleanup();
  localStorage.clear();
  vi.useRealTimers();
});

test('the account’s choices reach a device that has seen English once', async () => {
  // With this mark present the load is not the device's first, so the account's Arabic is applied
  // at once.
  localStorage.setItem('zv_lang_en_default_v1', '1');
  const user = await signIn();
  expect(user.current).toMatchObject({
    theme: 'light',
    lang: 'ar',
    playbackSpeed: 1,
    autoSave: false,
    showNotifications: true,
  });
  expect(document.documentElement.className).toBe('light');
});

test('a new device begins in English without taking Arabic away from the account', async () => {
  const user = await signIn();
  expect([user.current.lang, localStorage.getItem('zv_lang_en_default_v1')]).toEqual(['en', '1']);
  await pass(600);
  // The screen shows English, yet the row keeps 'ar', since nobody has chosen English so far.
  expect(backend.writes).toEqual([['upsert', expect.objectContaining({ language: 'ar', theme: 'light' })]]);
  // Going to Arabic and back makes English a choice of the user, and now it is uploaded.
  act(() => user.current.setLang('ar'));
  act(() => user.current.setLang('en'));
  await pass(600);
  expect(backend.writes.at(-1)).toEqual(['upsert', expect.objectContaining({ language: 'en' })]);
});

test('an account without preferences gets the platform’s, in English', async () => {
  // The defaults say Arabic, but a new account is expected to begin in English all the same.
  backend.rows = { app_defaults: { ...STORED, playback_speed: 1.5 } };
  const user = await signIn();
  const row = {
    user_id: 'user-aaaaaaaa',
    language: 'en',
    theme: 'light',
    playback_speed: 1.5,
    auto_save: false,
  };
  expect(backend.writes).toEqual([['insert', { ...row, show_notifications: true }]]);
  expect([user.current.lang, user.current.theme, user.current.playbackSpeed]).toEqual(['en', 'light', 1.5]);
});

test('several changes in a row are one upload', async () => {
  const user = await signIn();
  // Lets the upload that follows the loaded values go out first, so that it is not counted below.
  await pass(600);
  backend.writes = [];
  // Each change comes 200 ms after the one before and restarts the delay. The last wait adds 400
  // ms to the loop's final 200, which makes exactly 600 after the speed of 2.
  for (const speed of [1.25, 1.5, 2]) {
    act(() => user.current.setPlaybackSpeed(speed));
    await pass(200);
  }
  await pass(400);
  expect(backend.writes).toEqual([['upsert', expect.objectContaining({ playback_speed: 2 })]]);
});

test('the offline identity has no account', async () => {
  // Both parts are needed: the hook treats an identity as offline only on the desktop.
  vi.stubGlobal('zvDesktop', { isDesktop: true });
  localStorage.setItem('zvp_desktop_offline_user_id', 'offline-12345');
  const user = await signIn('offline-12345');
  act(() => user.current.toggleTheme());
  await pass(1000);
  // The toggle works on the device, and nothing is written even well past the upload delay.
  expect([user.current.theme, backend.writes]).toEqual(['light', []]);
  vi.unstubAllGlobals();
});
