/*
 * Runs the checks of the console's health view and returns one result for each, in a fixed order.
 * The three that ask the backend turn a failure into a result that is not ok, so one that fails
 * does not keep the others from being told. The last two only read the platform's state and are
 * taken after the configuration was fetched.
 */
import { backendClient } from '../../core/data/backendClient';
import { fetchAppConfig, isAnnouncementActive, isMaintenanceEnabled } from '../../core/platform/appConfig';
import { errorMessage } from '../../core/texts/errors';

export interface HealthCheck {
  id: string;
  label: string;
  ok: boolean;
  detail: string;
}

/**
 * Chooses between an English and an Arabic text; handed in because these functions are no
 * components and cannot call the hook.
 */
type Pick = (english: string, arabic: string) => string;

/**
 * Falls back to "fail" so that a failure without a message still shows something.
 */
const failed = (error: unknown) => ({ ok: false, detail: errorMessage(error) || 'fail' });

async function checkDatabase() {
  const startedAt = performance.now();
  try {
    // Reads at most one key, which is enough to time a round trip. The client can report a failure
    // in the result or by throwing, and both end in failed().
    const { error } = await backendClient.from('app_config').select('key').limit(1);
    return error
      ? failed(error)
      : { ok: true, detail: `\u2066${Math.round(performance.now() - startedAt)} ms\u2069` };
  } catch (error) {
    return failed(error);
  }
}

async function checkConfig(pick: Pick) {
  try {
    // The result is not used here: the check is whether the fetch succeeds.
    await fetchAppConfig();
    return { ok: true, detail: pick('Refreshed', 'تم التحديث') };
  } catch (error) {
    return failed(error);
  }
}

async function checkSession(pick: Pick) {
  // A rejected call is turned into an empty session, so it reads "No session" and not as an error.
  const { data } = await backendClient.auth.getSession().catch(() => ({ data: { session: null } }));
  return data.session
    ? { ok: true, detail: data.session.user.email ?? '' }
    : { ok: false, detail: pick('No session', 'لا توجد جلسة') };
}

/** One after the other: the answers on the platform's state stand on the configuration just fetched. */
export async function runHealthChecks(pick: Pick): Promise<HealthCheck[]> {
  const database = await checkDatabase();
  const config = await checkConfig(pick);
  const session = await checkSession(pick);
  // Read after the awaits above; moved before them, it would tell the state from before the fetch.
  // Maintenance that is on counts as not ok, while an announcement is ok either way.
  const isClosed = isMaintenanceEnabled();
  return [
    { id: 'db', label: pick('Database connectivity', 'الاتصال بقاعدة البيانات'), ...database },
    {
      id: 'cfg',
      label: pick('Platform config', 'إعدادات المنصة'),
      ...config,
    },
    { id: 'auth', label: pick('Admin session', 'جلسة الأدمن'), ...session },
    {
      id: 'mnt',
      label: pick('Maintenance mode', 'وضع الصيانة'),
      ok: !isClosed,
      detail: isClosed ? pick('ON', 'مفعّل') : pick('OFF', 'متوقف'),
    },
    {
      id: 'ann',
      label: pick('In-app announcement', 'إعلان داخل التطبيق'),
      ok: true,
      detail: isAnnouncementActive() ? pick('Active', 'نشط') : pick('Off', 'متوقف'),
    },
  ];
}
