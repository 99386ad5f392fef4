import { readLocalTagPanelsOwner, readStoredTagPanels } from '../../boards/panelStorage';
import { backendClient } from '../../core/data/backendClient';
import type { Language, Sport } from '../../core/data/records';
import { isRecord } from '../../core/isRecord';
import type { Theme } from '../../core/settings/theme';
import { pickNow } from '../../core/texts/lang';
import { syncBallRecoverySubTags } from '../../model/migration/playerBoards';
import type { TagPanel } from '../../model/tagPanel';

/** What new accounts begin with. */
export interface AppDefaults {
  language: Language;
  theme: Theme;
  playback_speed: number;
  auto_save: boolean;
  show_notifications: boolean;
}

export const FIRST_DEFAULTS: AppDefaults = {
  language: 'en',
  theme: 'dark',
  playback_speed: 1,
  auto_save: true,
  show_notifications: true,
};

/** Exactly the five fields, or null where one is not what it must be. */
export function validAppDefaults(value: unknown): AppDefaults | null {
  if (!isRecord(value)) return null;
  const { language, theme, playback_speed, auto_save, show_notifications } = value;
  const isValid =
    (language === 'en' || language === 'ar') &&
    (theme === 'light' || theme === 'dark') &&
    typeof playback_speed === 'number' &&
    playback_speed >= 0.25 &&
    playback_speed <= 4 &&
    typeof auto_save === 'boolean' &&
    typeof show_notifications === 'boolean';
  return isValid ? { language, theme, playback_speed, auto_save, show_notifications } : null;
}

const COLUMNS = 'language, theme, playback_speed, auto_save, show_notifications';

/** Any stored row can be edited. A wrong speed stays, so that it is seen. */
const asAppDefaults = (row: Partial<Record<keyof AppDefaults, unknown>>): AppDefaults => ({
  language: row.language === 'ar' ? 'ar' : 'en',
  theme: row.theme === 'light' ? 'light' : 'dark',
  playback_speed: Number(row.playback_speed) || 1,
  auto_save: row.auto_save !== false,
  show_notifications: row.show_notifications !== false,
});

/** Null where there are none. */
export async function fetchAppDefaults(): Promise<AppDefaults | null> {
  const { data } = await backendClient
    .from('app_defaults')
    .select(COLUMNS)
    .eq('singleton', true)
    .maybeSingle()
    .throwOnError();
  return data && asAppDefaults(data);
}

export async function storeAppDefaults(defaults: AppDefaults, adminId: string): Promise<void> {
  const { data } = await backendClient
    .from('app_defaults')
    .update({ ...defaults, updated_by: adminId })
    .eq('singleton', true)
    .select('singleton')
    .throwOnError();
  // An update that finds no row, or may not write it, is no error to the backend.
  if (!data?.length)
    throw new Error(
      pickNow(
        'The platform has no defaults yet: nothing was saved',
        'لا توجد إعدادات افتراضية للمنصة بعد: لم يُحفظ شيء',
      ),
    );
}

/** The administrator's own boards as this device has them; null where it has none, or somebody else's. */
export function readAdminPanelsForSport(sport: Sport, adminId: string): TagPanel[] | null {
  try {
    const owner = readLocalTagPanelsOwner(sport);
    const panels = owner === null || owner === adminId ? readStoredTagPanels(sport) : null;
    if (!panels?.length) return null;
    return sport === 'football' ? syncBallRecoverySubTags(panels) : panels;
  } catch {
    return null;
  }
}
