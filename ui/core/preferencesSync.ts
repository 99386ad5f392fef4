/*
 * Carries theme, language and settings between the app's providers and the user's row in the
 * backend. One effect loads the row, or creates it from the platform's defaults, and hands the
 * values to the providers. A second effect uploads the values after a pause whenever they change,
 * but not before the load has marked this user as loaded. Two refs link the effects: whose
 * preferences were read, and whether Arabic must be kept in the row while the screen shows
 * English.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { backendClient } from './backendClient';
import { isDesktop } from './desktop';
import { useLang } from './lang';
import { isOfflineUser, type KnownUser } from './offlineUser';
import type { Language } from './records';
import { readStored, writeStored } from './storage';
import { type Theme, useTheme } from './theme';
import { type UserSettings, useUserSettings } from './userSettings';

/** Set once per device: its first load shows English, whatever the account says. */
const ENGLISH_SHOWN_KEY = 'zv_lang_en_default_v1';
const UPLOAD_DELAY_MS = 600;
const COLUMNS = 'language, theme, playback_speed, auto_save, show_notifications';

/**
 * The columns are unknown because their values are checked or converted before use.
 */
interface PreferencesRow {
  language: unknown;
  theme: unknown;
  playback_speed: unknown;
  auto_save: unknown;
  show_notifications: unknown;
}

interface Preferences {
  theme: Theme;
  language: Language;
  settings: UserSettings;
}

const isTheme = (value: unknown): value is Theme => value === 'dark' || value === 'light';
const isLanguage = (value: unknown): value is Language => value === 'en' || value === 'ar';

/**
 * Zero, null and text that is no number all give the fallback speed, while '1.5' gives 1.5. The
 * two flags are off only when the row holds exactly false, so null means on.
 */
const settingsOfRow = (row: PreferencesRow, speed: number): UserSettings => ({
  playbackSpeed: Number(row.playback_speed) || speed,
  autoSave: row.auto_save !== false,
  showNotifications: row.show_notifications !== false,
});

const toRow = (userId: string, { theme, language, settings }: Preferences) => ({
  user_id: userId,
  theme,
  language,
  playback_speed: settings.playbackSpeed,
  auto_save: settings.autoSave,
  show_notifications: settings.showNotifications,
});

async function readPreferences(userId: string) {
  const { data, error } = await backendClient
    .from('user_preferences')
    .select(COLUMNS)
    .eq('user_id', userId)
    .maybeSingle<PreferencesRow>();
  if (error) console.warn('load preferences failed', error.message);
  // A null row alone is ambiguous; `failed` separates an account without preferences from a read
  // that went wrong, which must not create a row.
  return { row: data, failed: error !== null };
}

async function readDefaults() {
  const { data } = await backendClient.from('app_defaults').select(COLUMNS).maybeSingle<PreferencesRow>();
  return data;
}

const preferencesOfRow = (row: PreferencesRow, current: Preferences): Preferences => ({
  theme: isTheme(row.theme) ? row.theme : current.theme,
  language: isLanguage(row.language) ? row.language : current.language,
  settings: settingsOfRow(row, 1),
});

/** What an account without preferences begins with. */
const firstPreferences = (defaults: PreferencesRow | null, current: Preferences): Preferences => ({
  theme: isTheme(defaults?.theme) ? defaults.theme : current.theme,
  language: 'en',
  settings: defaults ? settingsOfRow(defaults, current.settings.playbackSpeed) : current.settings,
});

/**
 * Brings the signed-in user's theme, language and settings from the account, and later changes back to it.
 * The offline identity has no account.
 */
export function usePreferencesSync(userId: string | null | undefined, user: KnownUser | null | undefined) {
  const { theme, setTheme } = useTheme();
  const { lang, setLang } = useLang();
  const { playbackSpeed, autoSave, showNotifications, hydrate } = useUserSettings();
  // Without a user object, the id alone decides whether this is the offline identity.
  const offline = isDesktop() && isOfflineUser(user ?? (userId ? { id: userId } : null));
  /** Nothing is uploaded for a user whose own preferences have not been read. */
  const loadedFor = useRef<string>(undefined);
  /** An Arabic account on a new device: the English of the first load is not the user's choice. */
  const keepsArabic = useRef(false);

  // Reads the latest values without making them dependencies of the load, so changing the theme
  // does not fetch the account again.
  const currentPreferences = useEffectEvent(
    (): Preferences => ({ theme, language: lang, settings: { playbackSpeed, autoSave, showNotifications } }),
  );

  useEffect(() => {
    if (!userId || offline) {
      // Signing out clears the mark, so the same user is read afresh at the next sign-in.
      loadedFor.current = userId ?? undefined;
      return;
    }
    if (loadedFor.current === userId) return;
    let open = true;

    async function load(id: string) {
      const { row, failed } = await readPreferences(id);
      const defaults = row || failed ? null : await readDefaults();
      // A failed read leaves loadedFor unset, which also keeps this user's changes from being
      // uploaded over a row that was not seen.
      if (!open || failed) return;
      // Where storage is refused the mark cannot be kept, and the account's language applies.
      const firstLoad = readStored(ENGLISH_SHOWN_KEY) !== '1' && writeStored(ENGLISH_SHOWN_KEY, '1');
      // Taken after the reads, so choices made while they were under way count as the current
      // ones.
      const current = currentPreferences();
      const preferences = row ? preferencesOfRow(row, current) : firstPreferences(defaults, current);
      if (!row) await backendClient.from('user_preferences').insert(toRow(id, preferences));
      // The user may have changed during the insert; the old user's values must not reach the
      // providers then.
      if (!open) return;

      keepsArabic.current = firstLoad && preferences.language === 'ar';
      setTheme(preferences.theme);
      setLang(firstLoad ? 'en' : preferences.language);
      hydrate(preferences.settings);
      // Set in the same stretch as the state changes above, so the upload effect they trigger
      // already finds the mark and sends the loaded values back after the delay.
      loadedFor.current = id;
    }

    load(userId).catch((error) => console.warn('preferences hydrate exception', error));
    return () => {
      open = false;
    };
  }, [userId, offline, setTheme, setLang, hydrate]);

  useEffect(() => {
    // Once Arabic has been on screen, a later switch to English is the user's own and must be
    // stored.
    if (lang === 'ar') keepsArabic.current = false;
    if (!userId || offline || loadedFor.current !== userId) return;
    // Built now and not when the timer fires, so the row belongs to the user and values of this
    // run.
    const row = toRow(userId, {
      theme,
      language: keepsArabic.current ? 'ar' : lang,
      settings: { playbackSpeed, autoSave, showNotifications },
    });
    const upload = async () => {
      await backendClient.from('user_preferences').upsert(row, { onConflict: 'user_id' });
    };
    const timer = setTimeout(() => {
      upload().catch((error) => console.warn('preferences upsert failed', error));
    }, UPLOAD_DELAY_MS);
    // A further change within 600 ms cancels the waiting upload, so a quick series sends its last
    // state alone. Unmounting cancels it as well.
    return () => clearTimeout(timer);
  }, [userId, offline, theme, lang, playbackSpeed, autoSave, showNotifications]);
}
