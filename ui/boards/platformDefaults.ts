/*
 * Applies the platform's defaults row: its theme, its boards for each sport and, for an account
 * without preferences, a first row of them. pullAndApplyAdminConfig reads the row, works out the
 * football boards from the platform, the user's account or the factory, and passes both sports to
 * applyPanels, which writes to the account or, without a user, to this device's cache. Preferences
 * come last, and their failure doesn't undo the boards.
 */
import { backendClient } from '../core/data/backendClient';
import type { Language, Sport } from '../core/data/records';
import { webAdapter } from '../core/data/webAdapter';
import { keepTheme, type Theme } from '../core/settings/theme';
import { readStoredLanguage } from '../core/texts/lang';
import { migrateTagPanels } from '../model/migration';
import { syncBallRecoverySubTags } from '../model/migration/playerBoards';
import type { TagPanel } from '../model/tagPanel';
import { notifyAdminConfigUpdated } from './panelEvents';
import { hasStoredTagPanels } from './panelStorage';
import { cacheGlobalTagPanels, NO_APP_DEFAULTS, panelsOfExtra } from './platformPanels';
import { fetchUserTagPanelsRow, persistTagPanelsForUser, readUserTagPanelsRow } from './userPanels';

type TagPanelsMode = 'seed-if-empty' | 'overwrite' | 'skip';

interface DefaultsRow {
  theme: string | null;
  playback_speed: number | null;
  auto_save: boolean | null;
  show_notifications: boolean | null;
  extra: unknown;
}

interface AppliedDefaults {
  /** The football boards, whether or not they were applied. */
  panels: TagPanel[] | null;
  language: Language;
  theme: Theme | null;
  playback_speed: number | null;
  auto_save: boolean | null;
  show_notifications: boolean | null;
}

async function readDefaults(): Promise<DefaultsRow> {
  const { data } = await backendClient
    .from('app_defaults')
    .select('theme, playback_speed, auto_save, show_notifications, extra')
    .eq('singleton', true)
    .maybeSingle<DefaultsRow>()
    .throwOnError();
  // maybeSingle answers null instead of an error when no row matches, so this case needs its own
  // throw.
  if (!data) throw new Error(NO_APP_DEFAULTS);
  return data;
}

async function hasPanels(userId: string | null, sport: Sport): Promise<boolean> {
  // Asked first because it needs no request; any non-empty stored text counts, even if it holds no
  // readable boards.
  if (hasStoredTagPanels(sport)) return true;
  if (!userId) return false;
  try {
    return (await fetchUserTagPanelsRow(userId, sport, { strict: true })) !== null;
  } catch {
    // Boards that can't be seen must not be written over.
    return true;
  }
}

async function applyPanels(
  userId: string | null,
  sport: Sport,
  panels: TagPanel[] | null,
  mode: TagPanelsMode,
) {
  if (mode === 'skip' || !panels?.length) return;
  if (mode === 'seed-if-empty' && (await hasPanels(userId, sport))) return;
  const boards = sport === 'football' ? syncBallRecoverySubTags(panels) : panels;
  const force = mode === 'overwrite';
  if (userId) {
    await persistTagPanelsForUser(userId, boards, { force, sport });
  } else {
    // Without an account the boards go to the cache of platform defaults, not to the keys that
    // hasPanels checks, so this write alone doesn't block a later seed.
    cacheGlobalTagPanels(boards, sport);
    notifyAdminConfigUpdated(boards, { force, sport });
  }
}

/**
 * Inserted in the account itself: a row of the local database would be pushed seconds later, over what the user
 * has chosen by then. An account that has preferences refuses a second row.
 */
async function seedPreferences(userId: string, theme: Theme | null, defaults: DefaultsRow): Promise<void> {
  const own = await webAdapter.select('user_preferences', { user_id: userId });
  // Returns before keepTheme as well, so the default theme doesn't replace the choice of an
  // account that has preferences.
  if (own.length > 0) return;
  await webAdapter.insert('user_preferences', {
    user_id: userId,
    // The language the user signed up in.
    language: readStoredLanguage(),
    theme: theme ?? 'dark',
    playback_speed: Number(defaults.playback_speed ?? 1),
    auto_save: defaults.auto_save ?? true,
    show_notifications: defaults.show_notifications ?? true,
  });
  if (theme) keepTheme(theme);
}

/** Brings the platform's default settings and boards to this device and, with a user, to the account. */
export async function pullAndApplyAdminConfig(
  userId: string | null | undefined,
  { tagPanelsMode: mode = 'seed-if-empty' }: { tagPanelsMode?: TagPanelsMode } = {},
): Promise<AppliedDefaults> {
  const user = userId || null;
  const defaults = await readDefaults();
  // Any other value counts as no theme: the device keeps its own, and a new preferences row gets
  // dark.
  const theme = defaults.theme === 'light' || defaults.theme === 'dark' ? defaults.theme : null;

  let football = panelsOfExtra(defaults.extra, 'football');
  if (!football && user) {
    const own = await readUserTagPanelsRow(webAdapter, user, 'football').catch(() => null);
    football = own?.panels ?? null;
  }
  // Factory boards stand in only for overwrite; with seed-if-empty and no boards found, football
  // stays null and applyPanels does nothing.
  if (!football && mode === 'overwrite') football = migrateTagPanels([], 'football');

  // With a user the theme waits for seedPreferences, which first checks whether the account has
  // chosen already.
  if (!user && theme) keepTheme(theme);
  await applyPanels(user, 'handball', panelsOfExtra(defaults.extra, 'handball'), mode);
  await applyPanels(user, 'football', football, mode);
  if (user) {
    await seedPreferences(user, theme, defaults).catch((error) => {
      console.warn('default preferences skipped', error);
    });
  }
  // A missing speed stays null here, since Number(null) would give 0; the seeded row uses 1
  // instead.
  return {
    panels: football,
    language: readStoredLanguage(),
    theme,
    playback_speed: defaults.playback_speed === null ? null : Number(defaults.playback_speed),
    auto_save: defaults.auto_save,
    show_notifications: defaults.show_notifications,
  };
}
