/*
 * Asks the backend about shares and turns its answers into what the screens use: it lists, creates
 * and revokes shares, builds links, and loads a shared match for a viewer. Requests go through
 * `answered`, which throws a coded error on failure; `shareErrorMessage` later words that error in
 * English or Arabic. `loadSharedMatch` joins match, players, events and context, after the row
 * mappers have filled gaps with defaults. The module keeps no state, so callers do their own
 * caching and repeating.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { backendClient, webOrigin } from '../core/data/backendClient';
import type {
  Language,
  Match,
  MatchEventRow,
  MatchRow,
  Player,
  PlayerRow,
  Sport,
} from '../core/data/records';
import { isDesktop } from '../core/page/desktop';
import { codedError, friendlyErrorMessage } from '../core/texts/errors';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { normalizeSport } from '../model/matchSport';
import { migrateTagPanels } from '../model/migration';
import type { TimedVideo } from '../model/stats/eventsByVideo';
import type { TagPanel } from '../model/tagPanel';

export type ShareRole = 'coach' | 'analyst';

/** How many people one match or project may be shared with; the backend counts as well. */
export const SHARE_LIMIT = 2;

/** What a share covers, and what a link leads to. */
export interface SharedTarget {
  kind: 'match' | 'project';
  id: string;
}

/**
 * A row of `match_shares`, with the column names of the table. `createShare` sends one of the two
 * target ids and null for the other, so readers must expect either to be null.
 */
export interface ShareRow {
  id: string;
  match_id: string | null;
  project_id: string | null;
  viewer_email: string;
  viewer_id: string | null;
  role: ShareRole;
  last_seen_at: string | null;
  created_at: string;
}

export interface SharedMatchSummary {
  id: string;
  home_team_name?: string | null;
  away_team_name?: string | null;
  home_score?: number | null;
  away_score?: number | null;
  /** It has goals, and nobody has entered how it ended. */
  is_result_unknown?: boolean;
  competition?: string | null;
  match_date?: string | null;
  sport?: Sport | null;
  last_event_at?: string | null;
}

/** Either one match or a project with its matches. */
export interface SharedWithMeEntry {
  id: string;
  owner_name?: string | null;
  owner_email: string;
  role: ShareRole;
  match?: SharedMatchSummary | null;
  project_id?: string | null;
  project_name?: string | null;
  matches?: SharedMatchSummary[];
}

export interface SharedMatchData {
  match: Match;
  players: Player[];
  /** The boards of the reports. */
  panels: TagPanel[];
  /** In the order of the match; their files stay with the analyst. */
  videos: TimedVideo[];
  /** Null for the owner. */
  role: ShareRole | null;
  ownerEmail: string;
  projectName: string | null;
}

/**
 * The answer of `shared_match_context`, which is cast and not checked. Each field may be missing,
 * and `loadSharedMatch` supplies a substitute for it.
 */
interface SharedMatchContext {
  panels?: unknown;
  videos?: TimedVideo[];
  role?: ShareRole | null;
  owner_email?: string | null;
  project_name?: string | null;
}

/** In the order in which a message is searched for them. */
const CODE_WORDS = ['share_limit', 'invalid_email', 'share_self', 'not_synced'] as const;

/**
 * The code words are found literally in the backend's messages; the other three codes are
 * concluded in `toShareError`. A new code also needs its texts in `MESSAGES`, or the types no
 * longer fit.
 */
type ShareErrorCode = (typeof CODE_WORDS)[number] | 'not_ready' | 'not_shared' | 'failed';
export type ShareError = Error & { code: ShareErrorCode };

export const shareError = (code: ShareErrorCode, detail?: string): ShareError => codedError(code, detail);

/**
 * Its keys serve a second purpose: `isShareError` recognises an error by looking its code up here.
 */
const MESSAGES: Record<ShareErrorCode, Record<Language, string>> = {
  not_ready: {
    en: 'Live sharing is not enabled on the server yet',
    ar: 'المشاركة المباشرة غير مفعّلة على الخادم بعد',
  },
  share_limit: {
    en: `Limit is ${SHARE_LIMIT} people — remove one first`,
    ar: `الحد الأقصى للأشخاص هو ${SHARE_LIMIT} — أزل أحدهم أولاً`,
  },
  invalid_email: { en: 'Invalid email address', ar: 'صيغة البريد الإلكتروني غير صحيحة' },
  share_self: { en: 'You cannot share with your own account', ar: 'لا يمكنك المشاركة مع حسابك نفسه' },
  not_synced: {
    en: 'This match is not in the cloud yet — wait a few seconds online and retry',
    ar: 'لم تصل هذه المباراة إلى السحابة بعد — انتظر بضع ثوانٍ مع الاتصال ثم أعد المحاولة',
  },
  not_shared: {
    en: 'This match is not shared with you, or access was removed',
    ar: 'هذه المباراة غير مشاركة معك، أو أُلغي الوصول إليها',
  },
  failed: { en: 'Something went wrong', ar: 'حدث خطأ' },
};

interface BackendError {
  code?: string;
  message?: string;
}

/**
 * Tells whether the backend lacks the function or table that was asked for, by code or by wording.
 * The wording is compared in lower case, and a missing message counts as empty. `relation
 * "public.match_shares" does not exist` is caught by its two halves, whatever table name stands
 * between them. The errors of shared clips are sorted with this as well.
 */
export function isMissingBackendError({ code, message = '' }: BackendError): boolean {
  const text = message.toLowerCase();
  return (
    code === 'PGRST202' ||
    code === '42P01' ||
    text.includes('could not find the function') ||
    text.includes('schema cache') ||
    (text.includes('relation') && text.includes('does not exist'))
  );
}

/**
 * Goes from the specific to the general: a missing backend, then a code word, then the refusal,
 * and `failed` for the rest. Only `failed` carries the original message along, since the other
 * codes have a full sentence of their own.
 */
export function toShareError(error: BackendError): ShareError {
  const { message = '' } = error;
  if (isMissingBackendError(error)) return shareError('not_ready');
  // The order of `CODE_WORDS` decides, not the place in the message: "not_synced and
  // invalid_email" gives `invalid_email`. Unlike the test for a missing backend, this one heeds
  // upper and lower case.
  const word = CODE_WORDS.find((code) => message.includes(code));
  if (word) return shareError(word);
  return message.includes('Not shared with you') ? shareError('not_shared') : shareError('failed', message);
}

/**
 * An error without a code gives the word "undefined", which is no key of `MESSAGES`, so a plain
 * `Error` is not taken for a `ShareError`.
 */
const isShareError = (error: unknown): error is ShareError =>
  error instanceof Error && String((error as ShareError).code) in MESSAGES;

/**
 * Takes whatever was thrown. What is not a `ShareError` is worded as `failed`, and if it is an
 * `Error`, its message follows after a colon.
 */
export function shareErrorMessage(error: unknown, ar: boolean): string {
  const code = isShareError(error) ? error.code : 'failed';
  const text = MESSAGES[code][ar ? 'ar' : 'en'];
  // A message that is just "failed" is the bare code and tells the reader nothing, so it is
  // dropped, like an empty one.
  const detail = code === 'failed' && error instanceof Error && error.message !== 'failed' && error.message;
  return detail ? `${text}: ${friendlyErrorMessage({ message: detail }, undefined, ar)}` : text;
}

/**
 * Whatever is not `analyst` reads as coach, null and unknown roles included.
 */
export const shareRoleLabel = (role: string | null | undefined, ar: boolean): string =>
  role === 'analyst' ? (ar ? 'محلل أداء' : 'Performance analyst') : ar ? 'مدرب' : 'Coach';

/**
 * Failures arrive as a value beside the data and are not thrown, which is why a request has to go
 * through `answered` before its data is used.
 */
interface Answer {
  data: unknown;
  error: BackendError | null;
}

/** What the backend answers; each failure becomes a `ShareError`, also that of a dead line. */
export async function answered(request: PromiseLike<Answer>, toError = toShareError): Promise<unknown> {
  // A `PromiseLike` need not have a `catch`, so it is made a real promise first. A rejected
  // request then takes the same shape as a refused one, and `toError` handles both.
  const { data, error } = await Promise.resolve(request).catch((error) => ({ data: null, error }));
  if (error) throw toError(error);
  return data;
}

/**
 * Joins the conditions with "or": match m1 in project p1 asks for
 * `match_id.eq.m1,project_id.eq.p1`, and so finds shares of the match itself and those of its
 * whole project.
 */
export async function listShares({ matchId, projectId }: { matchId?: string; projectId?: string | null }) {
  const conditions = [matchId && `match_id.eq.${matchId}`, projectId && `project_id.eq.${projectId}`].filter(
    Boolean,
  );
  // With neither id there is nothing to filter by, so no request is made.
  if (conditions.length === 0) return [];
  const rows = backendClient.from('match_shares').select('*').or(conditions.join(',')).order('created_at');
  return ((await answered(rows)) ?? []) as ShareRow[];
}

/**
 * Fills one of the two target ids according to `kind`. The email is trimmed and put in lower case,
 * so that spaces and capitals do not make a different viewer. Failures are thrown as `ShareError`,
 * a reached limit for example as `share_limit`.
 */
export const createShare = ({ kind, id }: SharedTarget, email: string, role: ShareRole) =>
  answered(
    backendClient.rpc('share_create', {
      p_project_id: kind === 'project' ? id : null,
      p_match_id: kind === 'match' ? id : null,
      p_email: email.trim().toLowerCase(),
      p_role: role,
    }),
  );

/**
 * Takes the id of the share row, not that of the match or of the viewer.
 */
export const revokeShare = (shareId: string) =>
  answered(backendClient.rpc('share_revoke', { p_share_id: shareId }));

/** The shell's own page has an address that nobody else can open. */
export function buildShareLink({ kind, id }: SharedTarget): string {
  const origin = isDesktop() ? webOrigin : window.location.origin;
  // The parameter names must stay those that `captureSharedViewParams` reads, or links open the
  // app without leading anywhere. A slash at the end of the origin is cut off so that it is not
  // doubled.
  return `${origin.replace(/\/$/, '')}/?${kind === 'match' ? 'view' : 'viewProject'}=${id}`;
}

/** Nothing where the backend knows no sharing. */
export async function fetchSharedWithMe(): Promise<SharedWithMeEntry[]> {
  // Only `not_ready` turns into an empty list. Other failures go on to the caller, who could not
  // otherwise tell them from having nothing shared.
  const entries = await answered(backendClient.rpc('shared_with_me')).catch((error: ShareError) => {
    if (error.code === 'not_ready') return [];
    throw error;
  });
  return Array.isArray(entries) ? entries : [];
}

/** Times of the backend; one in the future counts as recent. */
export function isRecentTimestamp(iso: string | null | undefined, now = Date.now(), minutes = 5): boolean {
  // Null, undefined and unreadable text all give NaN, and a comparison with NaN is false: such
  // times are not recent.
  const time = Date.parse(iso ?? '');
  return now - time < minutes * 60_000;
}

/**
 * `MATCH_COLUMNS` asks for no colors, so shared matches show these two for home and away.
 */
const HOME_COLOR = '#AEE51A';
const AWAY_COLOR = '#ef4444';

/**
 * The short name is the first three characters in capitals: "Riverside" becomes "RIV", and a
 * missing name leaves both empty.
 */
const teamFromRow = (id: 'home' | 'away', name: string | null | undefined) => ({
  id,
  name: name ?? '',
  shortName: (name ?? '').slice(0, 3).toUpperCase(),
  color: id === 'home' ? HOME_COLOR : AWAY_COLOR,
});

/** Without the logos, which weigh up to some megabytes. */
const MATCH_COLUMNS =
  'id,project_id,home_team_name,away_team_name,home_score,away_score,match_date,competition,sport,created_at';

/**
 * Builds a full `Match` from a row that may lack anything but its id. Without a match date, the
 * first ten characters of the creation time serve as the day. Missing scores become 0, so a result
 * that nobody entered can't be told from 0:0 afterwards. Status, half and time are fixed values
 * and say nothing about the real course of the match.
 */
export function sharedMatchFromRow(row: Partial<MatchRow> & { id: string }): Match {
  return {
    id: row.id,
    competition: row.competition ?? '',
    date: row.match_date || String(row.created_at ?? '').slice(0, 10),
    homeTeam: teamFromRow('home', row.home_team_name),
    awayTeam: teamFromRow('away', row.away_team_name),
    homeScore: Number(row.home_score ?? 0),
    awayScore: Number(row.away_score ?? 0),
    status: 'live',
    half: 1,
    currentTime: 0,
    sport: normalizeSport(row.sport),
    projectId: row.project_id ?? null,
  };
}

/**
 * Any team but `away` counts as home. A missing number becomes 0, which `shirtOrder` then places
 * at the end.
 */
export const sharedPlayerFromRow = (row: Partial<PlayerRow> & { id: string }): Player => ({
  id: row.id,
  name: row.name ?? '',
  number: row.number ?? 0,
  position: row.position ?? '',
  teamId: row.team === 'away' ? 'away' : 'home',
});

/** A missing number comes last. */
const shirtOrder = ({ number }: Player) => number || 999;

/**
 * A page with fewer rows than this ends the reading. The server must therefore grant that many per
 * request: with a lower cap, the first page would already look like the last.
 */
const PAGE_ROWS = 1000;

/** All rows of the match, or those that were changed after a time of the backend's; whole, or a few columns of them. */
export async function fetchMatchRowsPaged<Row extends { id: string }>(
  client: SupabaseClient,
  table: 'players' | 'match_events',
  matchId: string,
  updatedAfter?: string,
  columns = '*',
): Promise<Row[]> {
  // 2500 rows take three requests, of 1000, 1000 and 500. Exactly 2000 take three as well, the
  // last one coming back empty.
  const rows: Row[] = [];
  for (;;) {
    // Sorting by id is what makes "behind the last id" meaningful, so the two belong together.
    // Whoever passes `columns` has to include `id`, or the second page has nothing to start from.
    let page = client.from(table).select(columns).eq('match_id', matchId).order('id').limit(PAGE_ROWS);
    // Strictly later: a row changed at exactly that time is left out.
    if (updatedAfter) page = page.gt('updated_at', updatedAfter);
    const last = rows.at(-1);
    // Going on behind the last id, not at an offset: rows deleted meanwhile move the others up.
    if (last) page = page.gt('id', last.id);
    // A failed page throws here, and the pages read before it are lost: callers get the rows
    // complete or not at all.
    const found = ((await answered(page)) ?? []) as unknown as Row[];
    rows.push(...found);
    if (found.length < PAGE_ROWS) return rows;
  }
}

/**
 * No matching row gives null and not an error, thanks to `maybeSingle`; `loadSharedMatch` makes
 * `not_shared` of it.
 */
export async function fetchSharedMatch(client: SupabaseClient, matchId: string): Promise<Match | null> {
  const row = client.from('matches').select(MATCH_COLUMNS).eq('id', matchId).maybeSingle();
  const found = (await answered(row)) as MatchRow | null;
  return found && sharedMatchFromRow(found);
}

/** Of both teams, by their numbers. */
export async function fetchSharedPlayers(client: SupabaseClient, matchId: string): Promise<Player[]> {
  const rows = await fetchMatchRowsPaged<PlayerRow>(client, 'players', matchId);
  // Rows arrive sorted by id and the sort is stable, so players with the same number keep that
  // order. Home and away are mixed; `teamId` tells them apart.
  return rows.map(sharedPlayerFromRow).sort((a, b) => shirtOrder(a) - shirtOrder(b));
}

/** What a viewer sees of a match. Boards of the owner that this build can't read give way to those of the sport. */
export async function loadSharedMatch(
  client: SupabaseClient,
  matchId: string,
): Promise<{ data: SharedMatchData; events: MatchEventRow[] }> {
  // The four requests run side by side, and the first failure rejects the whole. Their results are
  // not one snapshot: an event may be newer than the score beside it.
  const [match, players, events, answer] = await Promise.all([
    fetchSharedMatch(client, matchId),
    fetchSharedPlayers(client, matchId),
    fetchMatchRowsPaged<MatchEventRow>(client, 'match_events', matchId),
    answered(client.rpc('shared_match_context', { p_match_id: matchId })),
  ]);
  if (!match) throw shareError('not_shared');
  const context = (answer ?? {}) as SharedMatchContext;
  const { panels } = context;
  // An empty list counts as no boards, so the viewer gets the defaults of the sport. Either way
  // the boards pass through `migrateTagPanels`.
  const hasPanels = Array.isArray(panels) && panels.length > 0;
  return {
    data: {
      match,
      players,
      panels: migrateTagPanels(hasPanels ? panels : createDefaultPanelsForSport(match.sport), match.sport),
      videos: context.videos ?? [],
      role: context.role ?? null,
      ownerEmail: context.owner_email ?? '',
      projectName: context.project_name ?? null,
    },
    events,
  };
}
