/*
 * Wraps the backend's admin functions as typed calls. `adminCall` pairs a function's name with a
 * builder for its arguments and a reader for its answer, and `callAdminRpc` sends it and throws
 * refusals in the interface's language. Readers replace missing or oddly typed values by defaults,
 * though list rows and a few whole answers are cast without a check. Calls wrapped in `optional`
 * answer with a fallback instead of rejecting, so callers of those can't tell a failure from an
 * absent value. Creating an account and setting a password check their input before anything is
 * sent.
 */
import { backendClient } from '../core/data/backendClient';
import { sendPasswordReset } from '../core/data/passwordReset';
import { isRecord, type JsonRecord } from '../core/isRecord';
import { pickNow } from '../core/texts/lang';
import { type AdminProjectBackup, remapBackupIds } from './projectBackup';
import { inInterfaceLanguage } from './refusals';

export type StaffLevel = 'full' | 'sales' | 'support';

/**
 * Each count is a number even if the backend leaves it out; `fetchPlatformStats` sees to that.
 */
export interface AdminPlatformStats {
  users: number;
  projects: number;
  matches: number;
  events: number;
  /** Accounts. */
  suspended: number;
}

/** Times are ISO text. */
export interface AdminAccountRow {
  user_id: string;
  email: string;
  display_name: string | null;
  is_admin: boolean;
  suspended: boolean;
  project_count: number;
  match_count: number;
  event_count: number;
  created_at: string | null;
  last_sign_in_at: string | null;
}

export interface AdminProjectItem {
  id: string;
  name: string;
  description: string | null;
  match_count: number;
  event_count: number;
  created_at: string;
}

export interface AdminMatchItem {
  id: string;
  home_team_name: string;
  away_team_name: string;
  home_score: number | null;
  away_score: number | null;
  competition: string | null;
  match_date: string | null;
  sport: string | null;
  event_count: number;
  player_count: number;
}

/** One account opened in detail. */
export interface AdminWorkspace {
  user_id: string;
  email: string;
  display_name: string;
  created_at: string | null;
  last_sign_in_at: string | null;
  is_admin: boolean;
  projects: AdminProjectItem[];
  matches: AdminMatchItem[];
}

/**
 * Null in place of this record means that the backend gave none or that the call failed.
 */
export interface AdminAccountExtras {
  suspended: boolean;
  suspend_reason: string | null;
  email_confirmed: boolean;
}

/** A live share that an account has given. Any role but "analyst" is a coach. */
export interface AdminShareRow {
  id: string;
  viewer_email: string;
  role: string;
  joined: boolean;
  match_label: string | null;
  project_name: string | null;
  last_seen_at: string | null;
}

export interface AdminStaffRow {
  user_id: string;
  email: string;
  level: StaffLevel;
}

export interface AdminAuditEntry {
  id: string;
  created_at: string;
  actor_email: string | null;
  action: string;
  target_email: string | null;
  target_user_id: string | null;
  /** What each action notes of itself. */
  detail?: JsonRecord;
}

export interface AdminImportResult {
  project_id: string;
  /** Rows by table. */
  counts: Record<string, number>;
}

export interface CreatedAccount {
  user_id: string;
  email?: string;
  /**
   * Optional, so callers have to decide what an absent value means.
   */
  email_confirmed?: boolean;
}

interface NewAccount {
  email: string;
  password: string;
  displayName?: string;
  /** Unless false, the user can sign in at once. */
  confirmEmail?: boolean;
}

interface BackendError {
  message: string;
  code?: string;
}

/**
 * PGRST202 is PostgREST's code for a function that it can't find. The text is compared too, for
 * errors that arrive without a code.
 */
function isMissingFunction({ code, message }: BackendError) {
  const text = message.toLowerCase();
  return code === 'PGRST202' || text.includes('could not find the function') || text.includes('schema cache');
}

/** A backend that lacks a function has not been updated with the application. */
export const adminRpcMissingHint = (error: BackendError) =>
  isMissingFunction(error)
    ? pickNow(
        'The server is older than this console. Ask whoever runs it for an update.',
        'الخادم أقدم من لوحة الإدارة هذه. اطلب تحديثه ممن يشغّله.',
      )
    : null;

type RpcArguments = Record<string, unknown>;

/** The client's answer as it is: without a hint, and without throwing. */
export const rawAdminRpc = (name: string, args: RpcArguments) => backendClient.rpc(name, args);

/**
 * The client reports a refusal as a value and this turns it into an exception, so callers can use
 * `try` and `await`. The hint about an old server takes the place of the message when the function
 * is missing.
 */
export async function callAdminRpc(name: string, args: RpcArguments): Promise<unknown> {
  const { data, error } = await backendClient.rpc(name, args);
  if (error) throw inInterfaceLanguage(error, adminRpcMissingHint(error) ?? error.message);
  return data;
}

/** A function of the backend, how its arguments are named, and how its answer is read. */
function adminCall<Args extends unknown[], Answer = void>(
  name: string,
  argumentsOf: (...args: Args) => RpcArguments,
  read: (data: unknown, ...args: Args) => Answer = () => undefined as Answer,
) {
  return async (...args: Args): Promise<Answer> =>
    read(await callAdminRpc(name, argumentsOf(...args)), ...args);
}

/** For panels that do without: a failure gives `instead`. */
const optional =
  <Args extends unknown[], Answer>(call: (...args: Args) => Promise<Answer>, instead: Answer) =>
  (...args: Args): Promise<Answer> =>
    call(...args).catch(() => instead);

const noArguments = () => ({});
/**
 * The keys are the parameter names of the backend's functions; PostgREST finds a function by them,
 * so a renamed key reads as a missing function.
 */
const ofUser = (userId: string) => ({ p_user_id: userId });
const ofProject = (projectId: string) => ({ p_project_id: projectId });
/**
 * Anything but an array becomes an empty list. The rows themselves are cast, not checked.
 */
const asList = <Row>(data: unknown) => (Array.isArray(data) ? (data as Row[]) : []);
/**
 * Lets a reader take fields from any answer: null or a list gives an empty record, and each field
 * is then undefined.
 */
const asFields = (data: unknown): JsonRecord => (isRecord(data) ? data : {});
/**
 * An empty text counts as none, like a value of another type.
 */
const textOrNull = (value: unknown) => (typeof value === 'string' && value ? value : null);
/**
 * "  NEW@ " becomes "NEW@", while "   " and undefined become null.
 */
const trimmedOrNull = (text?: string) => text?.trim() || null;

export const fetchPlatformStats = adminCall(
  'admin_platform_stats',
  noArguments,
  (data): AdminPlatformStats => {
    // `Number` also takes counts that arrive as text: "12" gives 12. An absent field gives NaN,
    // which `|| 0` turns into 0.
    const { users, projects, matches, events, suspended } = asFields(data);
    return {
      users: Number(users) || 0,
      projects: Number(projects) || 0,
      matches: Number(matches) || 0,
      events: Number(events) || 0,
      suspended: Number(suspended) || 0,
    };
  },
);

/** Null where the backend names no owner, or is too old to tell. */
export const fetchOwnerEmail = optional(adminCall('admin_owner_email', noArguments, textOrNull), null);

/** More accounts than that come in several answers. */
export const ACCOUNTS_A_CALL = 500;

/**
 * Returns one page. A caller that wants more has to raise `offset` by the page size, as
 * `listEveryAccount` does.
 */
const listAccountsFrom = adminCall(
  'admin_list_accounts',
  (offset: number, search?: string) => ({
    p_search: trimmedOrNull(search),
    p_limit: ACCOUNTS_A_CALL,
    p_offset: offset,
  }),
  asList<AdminAccountRow>,
);

/** The newest accounts, at most 500. */
export const listAdminAccounts = (search?: string) => listAccountsFrom(0, search);

/** Every account of the platform. One that is made meanwhile moves the others on: none comes twice. */
export async function listEveryAccount(): Promise<AdminAccountRow[]> {
  // Keyed by account, so a row met again on the next page replaces its earlier copy and keeps its
  // place in the order.
  const accounts = new Map<string, AdminAccountRow>();
  // Has no condition, because the total isn't known; a short page ends it. A call that fails
  // rejects the whole list instead of giving a part of it.
  for (let offset = 0; ; offset += ACCOUNTS_A_CALL) {
    const rows = await listAccountsFrom(offset);
    for (const row of rows) accounts.set(row.user_id, row);
    // With 1,200 accounts the pages hold 500, 500 and 200, and the third ends the loop. With
    // exactly 1,000 a third, empty page is needed to learn that there are no more.
    if (rows.length < ACCOUNTS_A_CALL) return [...accounts.values()];
  }
}

/**
 * Not optional: an account that is gone makes it reject. The id that was asked for fills in if the
 * answer lacks one, and `=== true` keeps a text such as "true" from making somebody an
 * administrator.
 */
export const fetchUserWorkspace = adminCall(
  'admin_user_workspace',
  ofUser,
  (data, userId): AdminWorkspace => {
    const answer = asFields(data);
    return {
      user_id: textOrNull(answer.user_id) ?? userId,
      email: textOrNull(answer.email) ?? '',
      display_name: textOrNull(answer.display_name) ?? '',
      created_at: textOrNull(answer.created_at),
      last_sign_in_at: textOrNull(answer.last_sign_in_at),
      is_admin: answer.is_admin === true,
      projects: asList(answer.projects),
      matches: asList(answer.matches),
    };
  },
);

/**
 * Anything but a record gives null rather than a record of defaults, which would show an unknown
 * account as neither suspended nor confirmed.
 */
export const fetchAccountExtras = optional(
  adminCall('admin_account_extras', ofUser, (data): AdminAccountExtras | null =>
    isRecord(data)
      ? {
          suspended: data.suspended === true,
          suspend_reason: textOrNull(data.suspend_reason),
          email_confirmed: data.email_confirmed === true,
        }
      : null,
  ),
  null,
);

/**
 * The types are written out because the inner call's answer has no null in it. An empty list means
 * no shares; null means that the call failed.
 */
export const listAccountShares = optional<[string], AdminShareRow[] | null>(
  adminCall('admin_list_shares', ofUser, asList<AdminShareRow>),
  null,
);

/**
 * Takes the wanted state, not a toggle, so repeating a call asks for the same role again.
 */
export const setAdminRole = adminCall('admin_set_user_role', (userId: string, makeAdmin: boolean) => ({
  p_user_id: userId,
  p_make_admin: makeAdmin,
}));

/**
 * Serves both directions; a blank or absent reason is sent as null.
 */
export const setAccountSuspended = adminCall(
  'admin_set_suspended',
  (userId: string, suspended: boolean, reason?: string) => ({
    p_user_id: userId,
    p_suspended: suspended,
    p_reason: trimmedOrNull(reason),
  }),
);

/**
 * The texts of the notices spell the 8 out, here and in the form, so a change has to reach them
 * too.
 */
export const SHORTEST_PASSWORD = 8;

/**
 * An absent password counts as length 0 and is refused. Thrown inside the async callers, the error
 * reaches them as a rejected promise.
 */
function refuseShortPassword(password?: string) {
  if ((password ?? '').length < SHORTEST_PASSWORD)
    throw inInterfaceLanguage({
      message: 'Password must be at least 8 characters',
      hint: 'password_too_short',
    });
}

/**
 * Not exported, so code outside has to go through `setAccountPassword` and its check of the
 * length.
 */
const setPassword = adminCall('admin_set_password', (userId: string, password: string) => ({
  p_user_id: userId,
  p_password: password,
}));

export async function setAccountPassword(userId: string, password: string): Promise<void> {
  refuseShortPassword(password);
  await setPassword(userId, password);
}

export const confirmAccountEmail = adminCall('admin_confirm_email', ofUser);

export const deleteAccount = adminCall('admin_delete_user', ofUser);

/**
 * Kept inside the module because it checks nothing itself. `!== false` makes an absent
 * `confirmEmail` count as true.
 */
const createUser = adminCall(
  'admin_create_user',
  ({ email, password, displayName, confirmEmail }: NewAccount) => ({
    p_email: email,
    p_password: password,
    p_display_name: trimmedOrNull(displayName),
    p_confirm_email: confirmEmail !== false,
  }),
  (data) => data as CreatedAccount,
);

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export const isEmailAddress = (text: string) => EMAIL.test(text);

/**
 * The email is checked before the password, so with both wrong the email is what gets reported.
 * The normalised address replaces the given one in the request.
 */
export async function createAccount(account: NewAccount): Promise<CreatedAccount> {
  const email = account.email.trim().toLowerCase();
  if (!isEmailAddress(email)) throw inInterfaceLanguage({ message: 'Invalid email', hint: 'invalid_email' });
  refuseShortPassword(account.password);
  return createUser({ ...account, email });
}

/** The newest entries. */
export const listAdminAudit = adminCall(
  'admin_list_audit',
  (limit: number) => ({ p_limit: limit, p_offset: 0 }),
  asList<AdminAuditEntry>,
);

export const listStaff = adminCall('admin_list_staff', noArguments, asList<AdminStaffRow>);

export const setStaffLevel = adminCall('admin_set_staff_level', (userId: string, level: StaffLevel) => ({
  p_user_id: userId,
  p_level: level,
}));

/**
 * The answer is passed on as it came, with a cast in place of a check.
 */
export const exportProjectBackup = adminCall(
  'admin_export_project',
  ofProject,
  (data) => data as AdminProjectBackup,
);

/** Every record gets a new id: what is there already stays, however often a backup is restored. */
export const importProjectBackup = adminCall(
  'admin_import_project',
  (targetUserId: string, backup: AdminProjectBackup) => ({
    p_target_user: targetUserId,
    p_payload: remapBackupIds(backup),
  }),
  (data): AdminImportResult => {
    // An answer without an id gives an empty text here, and one without counts an empty record.
    const { project_id, counts } = asFields(data);
    return {
      project_id: textOrNull(project_id) ?? '',
      counts: asFields(counts) as AdminImportResult['counts'],
    };
  },
);

/**
 * Needs the id of the project and of its new owner; the present owner isn't sent.
 */
export const moveProjectToAccount = adminCall(
  'admin_move_project',
  (projectId: string, targetUserId: string) => ({ p_project_id: projectId, p_target_user: targetUserId }),
);

export const deleteProjectAsAdmin = adminCall('admin_delete_project', ofProject);

/**
 * All fields are optional: an action without a target is logged with nulls and an empty detail.
 */
interface AuditTarget {
  targetUserId?: string;
  targetEmail?: string;
  detail?: JsonRecord;
}

/** For what only the page knows: changes leave their entries in the backend by themselves. */
export const logAdminAction = optional(
  adminCall(
    'admin_log_action',
    (action: string, { targetUserId, targetEmail, detail }: AuditTarget = {}) => ({
      p_action: action,
      p_target_user: targetUserId ?? null,
      p_target_email: targetEmail ?? null,
      p_detail: detail ?? {},
    }),
  ),
  undefined,
);

export async function sendPasswordResetLink(email: string, humanToken: string): Promise<void> {
  // Awaited first: if the mail can't be sent, this rejects and no entry is written for it.
  await sendPasswordReset(email, humanToken);
  // Not awaited, as the link is already on its way. `logAdminAction` is optional and doesn't
  // reject, so a failed entry neither delays nor fails the reset.
  void logAdminAction('send_reset_link', { targetEmail: email });
}
