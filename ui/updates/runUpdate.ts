/*
 * Carries out one update from saving the user's data to installing the new interface, and tells
 * the user how it goes. runUpdate first has saveAndSync bring a signed-in user's data to the
 * account, then lets updateInterface check, download and apply. An error thrown in either step
 * ends in one catch, which turns it into a notice and the outcome 'failed'. Loading the page anew
 * is left to the caller, which decides by the outcome. Everything outside comes in through
 * UpdateTools, so the steps can run without a real shell.
 */
import type { DesktopBridge, UpdateProgress } from '../../bridge/channels';
import type { DataAdapter } from '../core/data/dataAdapter';
import type { FlushReport } from '../core/page/persistFlush';
import { counted } from '../core/texts/counted';
import { errorMessage } from '../core/texts/errors';
import type { Notice } from '../core/texts/notice';

/** An older shell may lack some of it. */
export type UpdateBridge = Partial<DesktopBridge['app']>;

export interface UpdateTools {
  bridge: UpdateBridge;
  data: Pick<DataAdapter, 'flush' | 'syncNow'>;
  saveAll: () => Promise<FlushReport>;
  refreshConfig: () => Promise<unknown>;
  applyDefaults: (userId: string) => Promise<unknown>;
  notify: (notice: Notice) => void;
  dismiss: (noticeId: string) => void;
}

/**
 * 'shell' means that the installed program is too old for the release; 'unsupported' means that
 * the bridge lacks checkUpdate or applyUpdate.
 */
export type UpdateOutcome = 'updated' | 'latest' | 'shell' | 'unsupported' | 'failed';

/**
 * The notices of one download share this id, and dismiss uses it to take the loading notice away.
 */
const PROGRESS = 'ui-update';
const MB = 1048576;

/** Saves and synchronises, then brings the newest interface. What fails is told here. */
export async function runUpdate(userId: string | null, tools: UpdateTools): Promise<UpdateOutcome> {
  const { notify } = tools;
  try {
    // An unsaved page throws here and ends the update, while an incomplete sync merely answers
    // false and changes the wording of the 'latest' notice.
    const isSynced = !userId || (await saveAndSync(userId, tools));
    const outcome = await updateInterface(tools);
    if (outcome === 'shell') notify(NEEDS_INSTALLATION);
    if (outcome === 'latest') {
      notify(
        isSynced
          ? {
              kind: 'success',
              en: 'Program is up to date — sync complete',
              ar: 'البرنامج على آخر إصدار — وتمت المزامنة',
            }
          : { kind: 'success', en: 'Program is up to date', ar: 'البرنامج على آخر إصدار' },
      );
    }
    return outcome;
  } catch (error) {
    // A failed download arrives here as well, because updateInterface throws after its own notice.
    notify({
      kind: 'error',
      en: 'Update failed — check your internet',
      ar: 'فشل التحديث — تحقق من الإنترنت',
      quote: errorMessage(error),
    });
    return 'failed';
  }
}

const NEEDS_INSTALLATION: Notice = {
  kind: 'warning',
  en: 'This release needs a one-time reinstall',
  ar: 'هذا الإصدار يحتاج تثبيت النسخة الجديدة مرة واحدة',
  detail: {
    en: 'Install the latest desktop build over this one (your data stays); later updates work from this button',
    ar: 'نزّل أحدث نسخة أوفلاين وثبّتها فوق الحالية (بياناتك تبقى كما هي)، وبعدها التحديث يتم بالزر مباشرة',
  },
};

const NOT_ALL_SENT: Notice = {
  kind: 'warning',
  en: 'Not all changes have reached your account',
  ar: 'لم تصل كل التغييرات إلى حسابك',
  detail: {
    en: 'They are kept on this computer and sent again by themselves',
    ar: 'هي محفوظة على هذا الجهاز وسيُعاد إرسالها تلقائياً',
  },
};

/** Answers whether the account has all changes. */
async function saveAndSync(userId: string, tools: UpdateTools): Promise<boolean> {
  const { data, saveAll, refreshConfig, applyDefaults, notify } = tools;
  const { errors } = await saveAll();
  // The page is loaded anew at the end: nothing unsaved may be on it then.
  if (errors[0] !== undefined) throw new Error(errors[0]);
  // A failing flush or config refresh is passed over, so a bad connection does not keep the new
  // interface away.
  await data.flush().catch(() => {});
  let pushed = 0;
  try {
    const report = await data.syncNow();
    // The report may be missing or have no pushed count; whatever does not turn into a number
    // counts as 0, and the notice then leaves the count out.
    if (report && 'pushed' in report) pushed = Number(report.pushed) || 0;
  } catch (error) {
    console.warn('[Update] sync before defaults failed', error);
  }
  await refreshConfig().catch(() => {});
  // Runs after the first attempt to send local changes. It has no catch of its own: a rejection
  // ends the whole update as 'failed'.
  await applyDefaults(userId);
  // This second sync alone decides the answer: a rejection or a report with errors gives false, a
  // report without errors or no report at all gives true.
  const isSynced = await data.syncNow().then(
    (report) => !(report && 'errors' in report && report.errors.length > 0),
    () => false,
  );
  await data.flush().catch(() => {});
  if (!isSynced) {
    notify(NOT_ALL_SENT);
    return false;
  }
  notify({
    kind: 'success',
    en: 'Synced and account data updated',
    ar: 'تمت المزامنة وتحديث بيانات الحساب',
    detail: {
      en: `Tag events and boards preserved${pushed ? ` · pushed ${pushed}` : ''}`,
      ar: `أحداث التاج واللوحات محفوظة${pushed ? ` · رُفع ${pushed}` : ''}`,
    },
  });
  return true;
}

async function updateInterface({ bridge, notify, dismiss }: UpdateTools): Promise<UpdateOutcome> {
  // The functions are called apart from the bridge object, so they must work without it as their
  // this.
  const { checkUpdate, applyUpdate, onUpdateProgress } = bridge;
  if (!checkUpdate || !applyUpdate) return 'unsupported';
  const { available, shellOk, remoteVersion, changedFiles, downloadBytes } = await checkUpdate();
  // Asked before shellOk, so with nothing new the user is not told to reinstall.
  if (!available) return 'latest';
  if (!shellOk) return 'shell';

  // For example, 1572864 bytes become "1.5 MB".
  const size = `${(downloadBytes / MB).toFixed(1)} MB`;
  notify({
    id: PROGRESS,
    kind: 'loading',
    en: `Downloading ${remoteVersion} (${counted(changedFiles, 'file')} · ${size})…`,
    ar: `جارٍ تنزيل الإصدار ${remoteVersion} (${changedFiles} ملف · ${size})…`,
  });
  // Listening begins before applyUpdate, so the first progress is not missed. An older shell may
  // have no such function; stopListening is then undefined.
  const stopListening = onUpdateProgress?.((progress) => {
    const done = `${percentOf(progress)}%`;
    notify({ id: PROGRESS, kind: 'loading', en: `Updating program… ${done}`, ar: `تحديث البرنامج… ${done}` });
  });
  // Stops listening whether the download resolves or rejects; a rejection still goes on to
  // runUpdate.
  const result = await applyUpdate().finally(() => stopListening?.());
  if (result.ok) {
    notify({
      id: PROGRESS,
      kind: 'success',
      en: `Program updated to ${result.version}`,
      ar: `تم تحديث البرنامج إلى ${result.version}`,
      detail: {
        en: 'Reopening the interface now — your data is untouched',
        ar: 'سيتم إعادة فتح الواجهة الآن — بياناتك كما هي',
      },
    });
    return 'updated';
  }
  if (result.code === 'SHELL_TOO_OLD') {
    // The loading notice must be taken away by hand, since the reinstall notice that runUpdate
    // shows next carries no id and cannot take its place.
    dismiss(PROGRESS);
    return 'shell';
  }
  notify({
    id: PROGRESS,
    kind: 'error',
    en: 'Program update failed — check your internet',
    ar: 'تعذر تحديث البرنامج — تحقق من الإنترنت',
    quote: result.error,
  });
  throw new Error(result.error);
}

/**
 * 1 of 4 bytes gives 25. A total of 0 gives 0, as the division would give NaN.
 */
const percentOf = ({ doneBytes, totalBytes }: UpdateProgress) =>
  totalBytes ? Math.round((doneBytes / totalBytes) * 100) : 0;
