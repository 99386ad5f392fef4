import type { LocalStore } from './sqlite';

/** Settings of this machine, kept beside the user's data; an empty value counts as none. */
export const getSetting = (store: LocalStore, key: string): string | null =>
  String(store.get('SELECT value FROM app_settings WHERE key = ?', [key])?.value ?? '') || null;

export function setSetting(store: LocalStore, key: string, value: string) {
  store.run(
    'INSERT INTO app_settings(key, value) VALUES(?, ?) ON CONFLICT(key) DO UPDATE SET value = excluded.value',
    [key, value],
  );
}
