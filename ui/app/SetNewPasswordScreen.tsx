/*
 * Takes a new password typed twice and stores it through the backend client. A submit passes the
 * field checks, then the comparison of the two entries, then the request; the first step that
 * fails ends it and leaves the screen as it was typed. After a stored password come the notice,
 * the shortened address and `onDone`, in that order. The other way out is `onSignOut`, whose
 * button is disabled while a request runs.
 */
import { Lock, LockKeyhole } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { Button } from '../core/controls/Button';
import { backendClient } from '../core/data/backendClient';
import { showErrorToast } from '../core/texts/errors';
import { useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { AuthField } from './account/AuthField';
import { SHORTEST_PASSWORD } from './account/authenticate';
import { useFieldProblems } from './account/useFieldProblems';

/** For a user who came through a password-recovery link. */
export function SetNewPasswordScreen({ onDone, onSignOut }: { onDone: () => void; onSignOut: () => void }) {
  const { lang, dir } = useLang();
  const pick = usePick();
  const [password, setPassword] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const [busy, setBusy] = useState(false);
  const { problems, check } = useFieldProblems();

  async function save(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    // `busy` stands first, so a second Enter during a request neither sends again nor runs the
    // checks. The form has `noValidate`, so the browser blocks nothing by itself and `check` has
    // to decide.
    if (busy || !check(event)) return;
    // Compared exactly as typed, without trimming: "N3wPass!!" and "N3wPass!! " with a trailing
    // space do not match.
    if (password !== confirmation) {
      showNotice({ kind: 'error', en: 'Passwords do not match', ar: 'كلمتا المرور غير متطابقتين' });
      return;
    }
    setBusy(true);
    try {
      // The client hands a refusal back as a value. Thrown on the next line, it ends in the same
      // toast as a request that rejects.
      const { error } = await backendClient.auth.updateUser({ password });
      if (error) throw error;
      showNotice({ kind: 'success', en: 'New password saved', ar: 'تم تعيين كلمة المرور الجديدة' });
      // The link's tokens must not stay in the address.
      window.history.replaceState(window.history.state, '', window.location.pathname);
      // Reached only once the password is stored. `pathname` has neither query nor hash, so
      // "/app?code=1#x" has become "/app" by now, without a new history entry.
      onDone();
    } catch (error) {
      showErrorToast(error, { ar: lang === 'ar' });
    } finally {
      // Runs after a failure too; otherwise the form would stay blocked and the user could not try
      // again.
      setBusy(false);
    }
  }

  return (
    <main dir={dir} className="flex min-h-full bg-background p-6">
      <form onSubmit={save} noValidate className="m-auto flex w-full max-w-[22rem] flex-col gap-3">
        <header className="mb-4 flex flex-col items-center gap-3">
          <span className="flex size-12 items-center justify-center rounded-full bg-primary/15 text-primary">
            <LockKeyhole aria-hidden className="size-6" />
          </span>
          <h1 className="font-semibold text-xl">{pick('Set a new password', 'تعيين كلمة مرور جديدة')}</h1>
        </header>
        <AuthField
          name="password"
          type="password"
          autoComplete="new-password"
          autoFocus
          required
          minLength={SHORTEST_PASSWORD}
          latin
          label={pick('New password', 'كلمة المرور الجديدة')}
          icon={<Lock />}
          problem={problems.password}
          value={password}
          onChange={(event) => setPassword(event.target.value)}
        />
        <AuthField
          name="confirmation"
          type="password"
          autoComplete="new-password"
          required
          minLength={SHORTEST_PASSWORD}
          latin
          label={pick('Confirm password', 'تأكيد كلمة المرور')}
          icon={<Lock />}
          problem={problems.confirmation}
          value={confirmation}
          onChange={(event) => setConfirmation(event.target.value)}
        />
        <Button type="submit" variant="primary" size="lg" className="mt-1 h-11 w-full" busy={busy}>
          {busy ? '…' : pick('Save', 'حفظ')}
        </Button>
        <Button variant="ghost" disabled={busy} onClick={onSignOut}>
          {pick('Sign out', 'خروج')}
        </Button>
      </form>
    </main>
  );
}
