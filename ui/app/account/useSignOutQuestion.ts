import { useConfirm } from '../../core/controls/useConfirm';
import { backendUrl } from '../../core/data/backendClient';
import { isOffline } from '../../core/data/backgroundSync';
import { useLang, usePick } from '../../core/texts/lang';

const LONGEST_ANSWER_MS = 2000;

/** Any answer will do, also a refusal. */
async function isBackendThere(): Promise<boolean> {
  // Only the built-in backend has a mail folder, and it needs no connection.
  if (window.zvSettings?.mailFolder) return true;
  if (isOffline()) return false;
  try {
    const signal = AbortSignal.timeout(LONGEST_ANSWER_MS);
    await fetch(`${backendUrl}/auth/v1/health`, { mode: 'no-cors', signal });
    return true;
  } catch {
    return false;
  }
}

/** Without a connection nobody can sign in again: whoever signs out is locked out of his own matches, and is asked. */
export function useSignOutQuestion() {
  const { t } = useLang();
  const pick = usePick();
  const [ask, question] = useConfirm();
  const maySignOut = async () =>
    (await isBackendThere()) ||
    ask({
      title: pick('Sign out without a connection?', 'تسجيل الخروج دون اتصال؟'),
      text: pick(
        'You can sign in again only when the connection is back. Until then your matches on this computer stay closed. Nothing is deleted: what was not sent yet goes to your account after you sign in again.',
        'لن تتمكن من تسجيل الدخول مجدداً إلا عند عودة الاتصال، وحتى ذلك الحين تبقى مبارياتك على هذا الجهاز مغلقة. لا يُحذف شيء: ما لم يُرسل بعد يصل إلى حسابك بعد تسجيل دخولك من جديد.',
      ),
      confirmLabel: t('signOut'),
      danger: true,
    });
  return [maySignOut, question] as const;
}
