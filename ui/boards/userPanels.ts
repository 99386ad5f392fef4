import type { DataAdapter } from '../core/data/dataAdapter';
import { getDataAdapter } from '../core/data/getDataAdapter';
import type { RowTime, Sport } from '../core/data/records';
import { webAdapter } from '../core/data/webAdapter';
import { isDesktop } from '../core/page/desktop';
import type { InBothLanguages } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { normalizeSport } from '../model/matchSport';
import type { TagPanel } from '../model/tagPanel';
import { stripPanelCounters } from './buttonCounters';
import { notifyAdminConfigUpdated } from './panelEvents';
import { parseStoredPanels, persistPanelsLocal, stampSport } from './panelStorage';

interface UserTagPanelsRow {
  id?: string;
  user_id: string;
  /** Rows from before there was handball have none. */
  sport?: string | null;
  panels: unknown;
  updated_at?: RowTime | null;
}

const TABLE = 'user_tag_panels';

const sportOfRow = (row: UserTagPanelsRow) => row.sport || 'football';

const SAVE_FAILED: Record<'shell' | 'page', Record<Sport, InBothLanguages>> = {
  shell: {
    handball: {
      en: 'Could not save the handball boards — update the application or press Sync',
      ar: 'تعذر حفظ لوحات كرة اليد — حدّث التطبيق أو اضغط Sync',
    },
    football: {
      en: 'Could not save the tag boards on this computer or to your account',
      ar: 'تعذر حفظ لوحات التاج محلياً / على الحساب',
    },
  },
  page: {
    handball: {
      en: 'Could not save handball tag panels to your account',
      ar: 'تعذّر حفظ لوحات كرة اليد في حسابك',
    },
    football: { en: 'Could not save tag panels to your account', ar: 'تعذّر حفظ لوحات التاج في حسابك' },
  },
};

interface SaveOptions {
  sport?: string;
  /** A save in the background: no message, and in the shell no wait for the disk. */
  silent?: boolean;
  /** Open tagging screens replace their boards. */
  force?: boolean;
}

/** Saves a sport's boards on this device and in the user's account, and tells the open screens. */
export async function persistTagPanelsForUser(
  userId: string,
  panels: TagPanel[],
  { sport: asked, silent = false, force }: SaveOptions = {},
): Promise<void> {
  const sport = normalizeSport(asked);
  const boards = stampSport(stripPanelCounters(panels), sport);
  persistPanelsLocal(boards, sport, { userId });

  const adapter = getDataAdapter();
  const content = () => ({ panels: boards, updated_at: new Date().toISOString() });
  const flush = async () => {
    if (!(silent && isDesktop())) await adapter.flush();
  };
  const save = async (row: Partial<UserTagPanelsRow>) => {
    await adapter.upsert(TABLE, { user_id: userId, ...row, ...content() });
    await flush();
  };

  /** Writes over the row that an upsert did not match, or the way of backends that know no sports. */
  const recover = async () => {
    const rows = await adapter.select<UserTagPanelsRow>(TABLE, { user_id: userId });
    const target = rows.find((row) => sportOfRow(row) === sport);
    if (target?.id) {
      await adapter.update(TABLE, { id: target.id }, { sport, ...content() });
      await flush();
      return true;
    }
    if (sport === 'football') await save({});
    return sport === 'football';
  };

  try {
    await save({ sport });
  } catch (error) {
    const recovered = await recover().catch((reason) => {
      console.warn('persistTagPanelsForUser recovery', reason);
      return false;
    });
    if (!recovered) {
      console.error('persistTagPanelsForUser', error);
      if (!silent) showNotice({ kind: 'error', ...SAVE_FAILED[isDesktop() ? 'shell' : 'page'][sport] });
      throw error;
    }
  }
  notifyAdminConfigUpdated(boards, { force, isOwnChoice: true, sport });
}

/** Unix milliseconds of a row's time; 0 when it can't be read. */
export function parseUpdatedAt(value: unknown): number {
  if (typeof value === 'number') return Number.isFinite(value) ? value : 0;
  if (typeof value !== 'string') return 0;
  const milliseconds = Number(value);
  if (Number.isFinite(milliseconds) && milliseconds > 1e11) return milliseconds;
  // Browsers read a date into nearly any text with a number in it.
  return (/^\s*\d{4}-\d{2}-\d{2}/.test(value) && Date.parse(value)) || 0;
}

export interface CloudTagPanels {
  panels: TagPanel[];
  /** Unix milliseconds; 0 when unknown. */
  updatedAt: number;
}

function readRow(row: UserTagPanelsRow | undefined, sport: Sport): CloudTagPanels | null {
  const panels = parseStoredPanels(row?.panels, sport);
  return panels && { panels, updatedAt: parseUpdatedAt(row?.updated_at) };
}

/** Rejects only when the user's rows can't be read at all. */
export async function readUserTagPanelsRow(
  adapter: Pick<DataAdapter, 'select'>,
  userId: string,
  sport: Sport,
): Promise<CloudTagPanels | null> {
  let failure: unknown;
  try {
    const [row] = await adapter.select<UserTagPanelsRow>(TABLE, { user_id: userId, sport });
    const found = readRow(row, sport);
    if (found) return found;
  } catch (error) {
    failure = error;
  }
  const rows = await adapter.select<UserTagPanelsRow>(TABLE, { user_id: userId }).catch((error) => {
    throw failure ?? error;
  });
  if (sport === 'handball') return null;
  return readRow(
    rows.find((row) => sportOfRow(row) === 'football'),
    'football',
  );
}

/**
 * The boards of the user's account. Null without any, and on failure unless `strict`. A new computer has an empty
 * local database until its first sync, so the account itself is asked too: whoever is told that there are no boards
 * writes others in their place.
 */
export async function fetchUserTagPanelsRow(
  userId: string,
  sport?: string,
  { strict = false }: { strict?: boolean } = {},
): Promise<CloudTagPanels | null> {
  const known = normalizeSport(sport);
  try {
    const stored = await readUserTagPanelsRow(getDataAdapter(), userId, known);
    return stored ?? (isDesktop() ? await readUserTagPanelsRow(webAdapter, userId, known) : null);
  } catch (error) {
    if (strict) throw error;
    return null;
  }
}

export async function fetchUserTagPanelsForSport(userId: string, sport?: string): Promise<TagPanel[] | null> {
  return (await fetchUserTagPanelsRow(userId, sport))?.panels ?? null;
}

interface PanelSources {
  cloud?: CloudTagPanels | null;
  local?: TagPanel[] | null;
  localUpdatedAt?: number;
}

/** The newer boards of the two; those of this device when the times are equal or one is unknown. */
export function pickPreferredTagPanels({ cloud, local, localUpdatedAt = 0 }: PanelSources): {
  panels: TagPanel[] | null;
  source: 'local' | 'cloud' | null;
} {
  const hasLocal = Boolean(local?.length);
  if (!cloud?.panels.length)
    return hasLocal ? { panels: local!, source: 'local' } : { panels: null, source: null };
  const cloudIsNewer = localUpdatedAt > 0 && cloud.updatedAt > localUpdatedAt;
  return hasLocal && !cloudIsNewer
    ? { panels: local!, source: 'local' }
    : { panels: cloud.panels, source: 'cloud' };
}
