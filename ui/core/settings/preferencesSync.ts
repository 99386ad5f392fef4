import { useEffect, useRef, useState } from 'react';
import { backendClient } from '../data/backendClient';
import { isOfflineUser, type KnownUser } from '../data/offlineUser';
import type { Language } from '../data/records';
import { isDesktop } from '../page/desktop';
import { readJson, readStored, removeStored, writeStored } from '../page/storage';
import { useLang } from '../texts/lang';
import { type Theme, useTheme } from './theme';
import { useUserSettings } from './userSettings';

const UPLOAD_DELAY_MS = 600;
/** Of the account's row, and of the defaults for new accounts. */
const COLUMNS = ['language', 'theme', 'playback_speed', 'auto_save', 'show_notifications'] as const;

/** The user's choices, as the account's row keeps them. */
interface Preferences {
  theme: Theme;
  language: Language;
  playback_speed: number;
  auto_save: boolean;
  show_notifications: boolean;
}

type StoredRow = Partial<Record<(typeof COLUMNS)[number], unknown>>;

const isTheme = (value: unknown): value is Theme => value === 'dark' || value === 'light';
const isLanguage = (value: unknown): value is Language => value === 'en' || value === 'ar';

const preferencesOfRow = (row: StoredRow, current: Preferences): Preferences => ({
  theme: isTheme(row.theme) ? row.theme : current.theme,
  language: isLanguage(row.language) ? row.language : current.language,
  playback_speed: Number(row.playback_speed) || 1,
  auto_save: row.auto_save !== false,
  show_notifications: row.show_notifications !== false,
});

/** What an account without preferences begins with. The language is the one the user signed up in. */
const firstPreferences = (defaults: StoredRow | null, current: Preferences): Preferences => ({
  ...current,
  ...(defaults && preferencesOfRow(defaults, current)),
  playback_speed: Number(defaults?.playback_speed) || current.playback_speed,
  language: current.language,
});

/** Changes that the account has not taken yet: a closed window or a dead line must not undo a choice. */
const unsentKey = (userId: string) => `zv_unsent_preferences_v1:${userId}`;

const readUnsent = (userId: string): StoredRow => Object(readJson(unsentKey(userId)));

function keepUnsent(userId: string, before: Preferences, now: Preferences): boolean {
  const changes = Object.entries(now).filter(
    ([column, value]) => before[column as keyof Preferences] !== value,
  );
  if (changes.length === 0) return false;
  const unsent = { ...readUnsent(userId), ...Object.fromEntries(changes) };
  writeStored(unsentKey(userId), JSON.stringify(unsent));
  return true;
}

async function upload(userId: string, preferences: Preferences) {
  const sent = readStored(unsentKey(userId));
  const row = { user_id: userId, ...preferences };
  const { error } = await backendClient.from('user_preferences').upsert(row, { onConflict: 'user_id' });
  if (error) throw error;
  if (readStored(unsentKey(userId)) === sent) removeStored(unsentKey(userId));
}

async function readPreferences(userId: string) {
  const { data, error } = await backendClient
    .from('user_preferences')
    .select(COLUMNS.join())
    .eq('user_id', userId)
    .maybeSingle<StoredRow>();
  if (error) console.warn('load preferences failed', error.message);
  return { row: data, failed: error !== null };
}

async function readDefaults() {
  const { data } = await backendClient.from('app_defaults').select(COLUMNS.join()).maybeSingle<StoredRow>();
  return data;
}

/**
 * Brings the signed-in user's theme, language and settings from the account, and later changes back to it.
 * The offline identity has no account.
 */
export function usePreferencesSync(userId: string | null | undefined, user: KnownUser | null | undefined) {
  const { theme, setTheme } = useTheme();
  const { lang, setLang } = useLang();
  const { playbackSpeed, autoSave, showNotifications, hydrate } = useUserSettings();
  const offline = isDesktop() && isOfflineUser(user ?? (userId ? { id: userId } : null));
  const accountId = (!offline && userId) || undefined;
  /** Nothing is uploaded for a user whose own preferences have not been read. */
  const [loadedFor, setLoadedFor] = useState<string>();
  const current: Preferences = {
    theme,
    language: lang,
    playback_speed: playbackSpeed,
    auto_save: autoSave,
    show_notifications: showNotifications,
  };
  /** What differs from these was changed by the user, not brought from the account. */
  const seen = useRef(current);

  useEffect(() => {
    if (!accountId) return;
    let open = true;

    async function load(id: string) {
      const { row, failed } = await readPreferences(id);
      const defaults = row || failed ? null : await readDefaults();
      if (!open || failed) return;
      const stored = row ?? firstPreferences(defaults, seen.current);
      if (!row) await backendClient.from('user_preferences').insert({ user_id: id, ...stored });
      if (!open) return;

      const preferences = preferencesOfRow({ ...stored, ...readUnsent(id) }, seen.current);
      seen.current = preferences;
      setTheme(preferences.theme);
      setLang(preferences.language);
      hydrate({
        playbackSpeed: preferences.playback_speed,
        autoSave: preferences.auto_save,
        showNotifications: preferences.show_notifications,
      });
      setLoadedFor(id);
    }

    load(accountId).catch((error) => console.warn('preferences hydrate exception', error));
    return () => {
      open = false;
      setLoadedFor(undefined);
    };
  }, [accountId, setTheme, setLang, hydrate]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `current` is new each time, its members are not
  useEffect(() => {
    const before = seen.current;
    seen.current = current;
    if (!accountId) return;
    const changed = keepUnsent(accountId, before, current);
    if (loadedFor !== accountId || !(changed || readStored(unsentKey(accountId)))) return;
    const timer = setTimeout(() => {
      upload(accountId, current).catch((error) => console.warn('preferences upsert failed', error));
    }, UPLOAD_DELAY_MS);
    return () => clearTimeout(timer);
  }, [accountId, loadedFor, theme, lang, playbackSpeed, autoSave, showNotifications]);
}
