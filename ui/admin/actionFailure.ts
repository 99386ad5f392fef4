import { isolated } from '../core/texts/direction';
import { errorMessage } from '../core/texts/errors';
import { showNotice } from '../core/texts/notice';

const NO_ANSWER = /failed to fetch|fetch failed|networkerror|load failed|signal timed out/i;

/** What the backend says of a change that it refused, in its own words. */
export function showActionFailure(error: unknown) {
  console.error('[Admin]', error);
  const message = errorMessage(error) || String(error);
  // The change may have gone through, and some must not be made twice.
  if (NO_ANSWER.test(message))
    showNotice({
      kind: 'error',
      en: 'No answer from the server. Check whether it was done before you try again.',
      ar: 'لم يرد الخادم. تحقق مما إذا تم التنفيذ قبل أن تحاول مرة أخرى.',
    });
  else showNotice({ kind: 'error', en: message, ar: isolated(message) });
}
