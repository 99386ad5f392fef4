import { backendClient, webOrigin } from '../core/data/backendClient';
import type { Sport } from '../core/data/records';
import { webAdapter } from '../core/data/webAdapter';
import { isRecord } from '../core/isRecord';
import { isDesktop } from '../core/page/desktop';
import { readStored, writeStored } from '../core/page/storage';
import { wait } from '../core/wait';
import { normalizeSport } from '../model/matchSport';
import { migrateTagPanels } from '../model/migration';
import { syncBallRecoverySubTags } from '../model/migration/playerBoards';
import type { TagPanel } from '../model/tagPanel';
import { loadPanelsFromLocalStorage, parseStoredPanels, stampSport } from './panelStorage';
import { persistTagPanelsForUser, readUserTagPanelsRow } from './userPanels';

const CACHE_KEYS: Record<Sport, string> = {
  football: 'zvp-global-tag-panels-v3',
  handball: 'zvp-global-tag-panels-handball-v1',
};

/** Where the platform's defaults keep the boards of each sport. */
const EXTRA_MEMBERS = { football: 'tagPanels', handball: 'tagPanelsHandball' } as const;

export const NO_APP_DEFAULTS = 'No app defaults on server';

export const readCachedGlobalTagPanels = (sport?: string): TagPanel[] | null =>
  parseStoredPanels(readStored(CACHE_KEYS[normalizeSport(sport)]), sport);

export function cacheGlobalTagPanels(panels: TagPanel[], sport?: string): void {
  const known = normalizeSport(sport);
  writeStored(CACHE_KEYS[known], JSON.stringify(stampSport(panels, known)));
}

type Extra = Record<string, unknown>;

/** The free part of the platform's defaults; older consoles stored it as JSON text. */
function parseExtra(value: unknown): Extra {
  if (typeof value === 'string') {
    try {
      return parseExtra(JSON.parse(value));
    } catch {
      return {};
    }
  }
  return isRecord(value) ? (value as Extra) : {};
}

export const panelsOfExtra = (extra: unknown, sport: Sport): TagPanel[] | null =>
  parseStoredPanels(parseExtra(extra)[EXTRA_MEMBERS[sport]], sport);

/** Rejects when the server can't be asked or has no defaults at all. */
async function readExtra(): Promise<unknown> {
  const { data } = await backendClient
    .from('app_defaults')
    .select('extra')
    .eq('singleton', true)
    .maybeSingle()
    .throwOnError();
  if (!data) throw new Error(NO_APP_DEFAULTS);
  return data.extra;
}

/** Boards that this device knows are worth no long wait for newer ones. */
const LONGEST_WAIT_MS = 1500;

async function fetchDefaults(sport: Sport): Promise<TagPanel[] | null> {
  try {
    const panels = panelsOfExtra(await readExtra(), sport);
    if (panels) cacheGlobalTagPanels(panels, sport);
    return panels;
  } catch (error) {
    console.warn('fetchGlobalTagPanelDefaults', error);
    return null;
  }
}

/** The platform's default boards, or those of the last successful fetch. */
export async function fetchGlobalTagPanelDefaults(sport?: string): Promise<TagPanel[] | null> {
  const known = normalizeSport(sport);
  const fetching = fetchDefaults(known);
  const cached = readCachedGlobalTagPanels(known);
  if (!cached) return fetching;
  return (await Promise.race([fetching, wait(LONGEST_WAIT_MS)])) || cached;
}

/** Brings boards up to date before they are handed to other accounts. */
function publishable(panels: TagPanel[], sport: Sport): TagPanel[] {
  const current = migrateTagPanels(stampSport(panels, sport), sport);
  return sport === 'football' ? syncBallRecoverySubTags(current) : current;
}

async function storeDefaults(boards: TagPanel[], adminId: string, sport: Sport): Promise<void> {
  const extra = { ...parseExtra(await readExtra()), [EXTRA_MEMBERS[sport]]: boards };
  const { data: saved } = await backendClient
    .from('app_defaults')
    .update({ extra, updated_by: adminId })
    .eq('singleton', true)
    .select('singleton')
    .throwOnError();
  // An update that the row's rules hold back is no error to the backend: it only changes nothing.
  if (!saved?.length) throw new Error(NO_APP_DEFAULTS);
  cacheGlobalTagPanels(boards, sport);
}

/** Makes the boards the platform's default of the sport, and the administrator's own. */
export async function saveGlobalTagPanelDefaults(
  panels: TagPanel[],
  adminId: string,
  sport?: string,
): Promise<void> {
  const known = normalizeSport(sport);
  const boards = publishable(panels, known);
  await storeDefaults(boards, adminId, known);
  await persistTagPanelsForUser(adminId, boards, { sport: known });
}

/** Gives the platform's defaults to the accounts that have no boards yet; answers their number. */
export async function applyDefaultsToAllUsers(): Promise<number> {
  const { data } = await backendClient.rpc('apply_app_defaults_to_all_users').throwOnError();
  return Number(data) || 0;
}

const applyOrSkip = (operation: string): Promise<number> =>
  applyDefaultsToAllUsers().catch((error) => {
    console.warn(`${operation} skipped`, error);
    return 0;
  });

export async function publishAdminPanelsToEveryone(
  panels: TagPanel[],
  adminId: string,
  sport?: string,
): Promise<void> {
  await saveGlobalTagPanelDefaults(panels, adminId, sport);
  await applyOrSkip('applyDefaultsToAllUsers');
}

export async function publishAdminFootballPanelsToEveryone(adminId: string): Promise<number> {
  await saveGlobalTagPanelDefaults(loadPanelsFromLocalStorage('football'), adminId, 'football');
  return applyOrSkip('publishAdminFootballPanelsToEveryone apply');
}

export async function seedFactoryPanelsToPlatform(
  adminId: string,
): Promise<{ football: number; handball: number; applied: number }> {
  const football = publishable([], 'football');
  const handball = publishable([], 'handball');
  await saveGlobalTagPanelDefaults(football, adminId, 'football');
  await saveGlobalTagPanelDefaults(handball, adminId, 'handball');
  const applied = await applyOrSkip('seedFactoryPanelsToPlatform apply');
  return { football: football.length, handball: handball.length, applied };
}

/**
 * Fills what the platform lacks from an administrator's own football boards, and gives the defaults to
 * accounts without boards. It replaces nobody's boards: that takes the console's own command.
 */
export async function fillMissingFootballDefaults(adminId: string): Promise<number> {
  if (!panelsOfExtra(await readExtra(), 'football')) {
    // Asked of the account: on a new device the local database is still empty.
    const own = await readUserTagPanelsRow(webAdapter, adminId, 'football');
    if (own) await storeDefaults(publishable(own.panels, 'football'), adminId, 'football');
  }
  return applyDefaultsToAllUsers();
}

interface PushReply {
  upserted?: unknown;
  order?: unknown;
  source?: unknown;
  error?: unknown;
}

/** Writing into every account takes its time. */
const PUSH_LIMIT_MS = 120_000;

/** Replaces the football boards of every account by the platform's defaults. */
export async function forcePushFootballPanelsToAllUsers(): Promise<{
  upserted: number;
  order: string[];
  source: string | null;
}> {
  const { data, error } = await backendClient.auth.getSession();
  if (error) throw error;
  const token = data.session?.access_token;
  if (!token) throw new Error('Not signed in');
  const origin = isDesktop() ? webOrigin : window.location.origin;
  const response = await fetch(`${origin}/api/push-football-panels`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    signal: AbortSignal.timeout(PUSH_LIMIT_MS),
  });
  const body: unknown = await response.json().catch(() => null);
  const reply: PushReply = Object(body);
  if (!response.ok) throw new Error(String(reply.error || `push_failed_${response.status}`));
  return {
    upserted: Number(reply.upserted) || 0,
    order: Array.isArray(reply.order) ? reply.order.map(String) : [],
    source: typeof reply.source === 'string' ? reply.source : null,
  };
}
