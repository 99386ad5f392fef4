// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../data/backendClient';
import { LanguageProvider, useLang } from '../texts/lang';
import { usePreferencesSync } from './preferencesSync';
import { ThemeProvider, useTheme } from './theme';
import { UserSettingsProvider, useUserSettings } from './userSettings';

type Row = Record<string, unknown>;
/**
 * Shared by the fake client and the tests: `rows` is what the account holds, `writes` what reached
 * it, and `error` makes reads and upserts fail.
 */
const backend = {
  rows: {} as Record<string, unknown>,
  writes: [] as unknown[],
  error: null as Error | null,
};

// Installed once for the whole file; since it reads `backend` at each call, tests change its
// fields and not the client.
replaceBackendClient({
  from(table: string) {
    const chain = {
      select: () => chain,
      eq: () => chain,
      maybeSingle: async () => ({
        data: backend.error ? null : (backend.rows[table] ?? null),
        error: backend.error,
      }),
      insert: async (row: unknown) => void backend.writes.push(['insert', row]),
      upsert: async (row: unknown) => {
        if (!backend.error) backend.writes.push(['upsert', row]);
        // A failure comes back in `error` and is not thrown, which is where the hook's upload
        // looks for it.
        return { error: backend.error };
      },
    };
    return chain;
  },
});

/**
 * Speed 0 and null notifications are edge values that must load as 1 and true.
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
 * Each call mounts the hook anew over the same localStorage, so a second call after cleanup acts
 * as a later visit on the same device.
 */
async function signIn(id = 'user-aaaaaaaa') {
  const hook = renderHook(
    () => {
      usePreferencesSync(id, { id });
      return { ...useTheme(), ...useLang(), ...useUserSettings() };
    },
    { wrapper: Providers },
  );
  // Settles the promises of the load while leaving the 600 ms upload timer waiting.
  await act(() => vi.advanceTimersByTimeAsync(0));
  return hook.result;
}

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  backend.rows = { user_preferences: STORED };
  backend.writes = [];
  backend.error = null;
});

// Unmounting comes first, so the hook's timers are cleared while the fake clock still runs.
// Storage is emptied because unsent changes would otherwise leak into the next test.
afterEach(() => {
  cleanup();
  localStorage.clear();
  vi.useRealTimers();
});

test('a new device shows the account’s choices at the first sign-in', async () => {
  const user = await signIn();
  expect(user.current).toMatchObject({
    theme: 'light',
    lang: 'ar',
    playbackSpeed: 1,
    autoSave: false,
    showNotifications: true,
  });
  expect(document.documentElement.className).toBe('light');
  await pass(1000);
  // Values brought from the account are not changes by the user, so no upload follows them.
  expect(backend.writes).toEqual([]);
});

// In the first case the load succeeds and the upload is cut off; in the second the load itself
// fails and no upload is tried.
test.each([
  { name: 'the window closes', error: null },
  { name: 'there is no network', error: new Error('offline') },
])('a change is not lost when $name before it reached the account', async ({ error }) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  backend.error = error;
  const before = await signIn();
  // The change is written to localStorage straight away, before the upload delay, and that copy is
  // what survives.
  act(() => before.current.setPlaybackSpeed(1.75));
  if (error) await pass(1000);
  // Unmounting clears the waiting timer. In the first case no time has passed since the change, so
  // nothing has been sent.
  cleanup();

  // Somebody else uses the device in between.
  localStorage.removeItem('zv_user_settings_v1');
  backend.error = null;
  const user = await signIn();
  // The unsent 1.75 is laid over the row's speed, while the language, which was not changed, comes
  // from the account.
  expect([user.current.playbackSpeed, user.current.lang]).toEqual([1.75, 'ar']);
  await pass(600);
  // The leftover change is sent after the load without any new action by the user.
  expect(backend.writes).toEqual([
    ['upsert', expect.objectContaining({ playback_speed: 1.75, language: 'ar' })],
  ]);

  // After a successful upload the local copy is gone. The account's 2 must win now; a copy left
  // behind would bring 1.75 back.
  cleanup();
  backend.rows = { user_preferences: { ...STORED, playback_speed: 2 } };
  expect((await signIn()).current.playbackSpeed).toBe(2);
});

test('an account without preferences gets the platform’s, in the language chosen before signing up', async () => {
  localStorage.setItem('zv_lang', 'ar');
  // The defaults say English, so the Arabic expected below can only come from the device.
  backend.rows = { app_defaults: { ...STORED, language: 'en', playback_speed: 1.5 } };
  const user = await signIn();
  const row = {
    user_id: 'user-aaaaaaaa',
    language: 'ar',
    theme: 'light',
    playback_speed: 1.5,
    auto_save: false,
  };
  // The insert is part of the load and does not wait for the upload delay.
  expect(backend.writes).toEqual([['insert', { ...row, show_notifications: true }]]);
  expect([user.current.lang, user.current.theme, user.current.playbackSpeed]).toEqual(['ar', 'light', 1.5]);
});

test('several changes in a row are one upload', async () => {
  const user = await signIn();
  // Each change restarts the 600 ms wait, and 200 plus 400 ms after the last one the delay is just
  // over. The load writes nothing, so no earlier upload has to be cleared.
  for (const speed of [1.25, 1.5, 2]) {
    act(() => user.current.setPlaybackSpeed(speed));
    await pass(200);
  }
  await pass(400);
  expect(backend.writes).toEqual([['upsert', expect.objectContaining({ playback_speed: 2 })]]);
});

test('the offline identity has no account', async () => {
  // The offline id counts only together with the desktop mark, so both are set before the hook
  // mounts.
  vi.stubGlobal('zvDesktop', { isDesktop: true });
  localStorage.setItem('zvp_desktop_offline_user_id', 'offline-12345');
  const user = await signIn('offline-12345');
  act(() => user.current.toggleTheme());
  await pass(1000);
  // The theme changes on the device, but no insert or upsert follows within a second.
  expect([user.current.theme, backend.writes]).toEqual(['light', []]);
  vi.unstubAllGlobals();
});
