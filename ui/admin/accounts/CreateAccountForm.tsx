/*
 * Collects an email, an optional name and a password, has the backend make the account, then swaps
 * the form for a result view with the credentials. One piece of state, `created`, decides which of
 * the two is shown. A submit runs the cheap checks first, then the lookup for disposable
 * addresses, and asks for the account last. The password is kept in this component's state because
 * the answer's type has no field for it, so the result view is where it can be read or copied.
 * `onCreated` tells the parent of the new id while the panel stays open.
 */
import { CircleCheck, Copy } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { Field } from '../../core/controls/Field';
import { Hint } from '../../core/controls/Hint';
import { TextInput } from '../../core/controls/TextInput';
import { isDisposableEmail } from '../../core/platform/disposableEmail';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { showActionFailure } from '../actionFailure';
import { type CreatedAccount, createAccount, isEmailAddress, SHORTEST_PASSWORD } from '../adminApi';
import { generateAdminPassword } from '../adminPassword';
import { copyText } from '../copyText';
import { Latin, Panel } from '../Panel';

/**
 * Serves as first state, as reset value and as the type of the form's fields, so a new field needs
 * its default here. `confirmEmail` starts ticked: an administrator has to opt out of a confirmed
 * address.
 */
const EMPTY = { email: '', displayName: '', password: '', confirmEmail: true };

interface CreateAccountFormProps {
  /**
   * Called by the Close button alone; a successful creation doesn't close the panel, as the
   * credentials are still to be read.
   */
  onClose: () => void;
  /**
   * Called once for an account that was made, after the result has been stored; a refusal or a
   * failed request doesn't reach it.
   */
  onCreated: (userId: string) => void;
}

/** Makes an account that is ready for use, and shows what its user has to be told. */
export function CreateAccountForm({ onClose, onCreated }: CreateAccountFormProps) {
  const pick = usePick();
  // Outlives the switch to the result view, since this component holds it and not the form's
  // markup. That is why "Create another" has to reset it.
  const [form, setForm] = useState(EMPTY);
  const [isBusy, setBusy] = useState(false);
  // Undefined while the form is shown. `Required` makes `submit` settle the fields that the
  // backend may leave out, so `Result` needs no fallbacks of its own.
  const [created, setCreated] = useState<Required<CreatedAccount> & { password: string }>();
  // Merges into the newest state instead of the one of this render, so two edits in a row keep
  // each other's change. `edit({ password: 'x' })` leaves email, name and checkbox as they were.
  const edit = (change: Partial<typeof EMPTY>) => setForm((now) => ({ ...now, ...change }));

  async function submit(event: FormEvent) {
    // Without this the browser would send the form itself and reload the page.
    event.preventDefault();
    // The Enter key submits too, not just the button, so a second submit during a running request
    // is dropped here; it could ask for the same account again.
    if (isBusy) return;
    const email = form.email.trim().toLowerCase();
    // Taken before the first `await`. The fields aren't disabled while the request runs, and the
    // result has to show the password that was sent, not one typed since.
    const { password } = form;
    // The form is `noValidate`, so the browser reports nothing of its own, and these two checks
    // give the notices in the interface's language. `createAccount` repeats both for callers
    // without a form.
    if (!isEmailAddress(email)) {
      showNotice({ kind: 'error', en: 'Invalid email', ar: 'بريد غير صالح' });
      return;
    }
    // The password isn't trimmed: spaces count towards its length and are sent as typed. Seven
    // characters are refused, eight pass.
    if (password.length < SHORTEST_PASSWORD) {
      showNotice({
        kind: 'error',
        en: 'Password must be at least 8 characters',
        ar: 'يجب ألا تقل كلمة المرور عن 8 أحرف',
      });
      return;
    }
    // Set after the checks that need no request; their early returns stand outside the `try`, so
    // nothing would set it back.
    setBusy(true);
    try {
      // Asked before the account is made, so a refused address leaves nothing behind. An error
      // thrown here lands in the same `catch` as one of the creation, and no account is made.
      if (await isDisposableEmail(email)) {
        showNotice({
          kind: 'error',
          en: 'Temporary emails are not allowed',
          ar: 'الإيميلات المؤقتة غير مسموحة',
        });
        // Leaves from inside the `try`, so `finally` still runs and the form can be used again
        // with its values in place.
        return;
      }
      // `email` comes after the spread and so replaces the text as typed with the normalised one.
      const answer = await createAccount({ ...form, email });
      // An empty or absent email falls back to the one that was sent. For `email_confirmed` it is
      // `??`, so an answer of `false` stays `false` and is shown as a warning.
      setCreated({
        user_id: answer.user_id,
        email: answer.email || email,
        email_confirmed: answer.email_confirmed ?? true,
        password,
      });
      showNotice({ kind: 'success', en: 'Account created', ar: 'تم إنشاء الحساب' });
      // Comes after `setCreated`, within the `try`: an error that the parent throws here is shown
      // as a failed action, though the account exists by then.
      onCreated(answer.user_id);
    } catch (error) {
      showActionFailure(error);
    } finally {
      // Runs on success, refusal and error alike, so no path leaves the button busy.
      setBusy(false);
    }
  }

  return (
    <Panel
      className="shrink-0"
      title={pick('Create new account', 'إنشاء حساب جديد')}
      actions={
        <Button size="sm" variant="ghost" onClick={onClose}>
          {pick('Close', 'إغلاق')}
        </Button>
      }
    >
      {created ? (
        <Result
          {...created}
          onAnother={() => {
            // Both resets are needed: without this one the form would come back with the last
            // account's email and password still filled in.
            setForm(EMPTY);
            setCreated(undefined);
          }}
        />
      ) : (
        <form
          noValidate
          onSubmit={submit}
          className="grid grid-cols-[2fr_1fr_1.6fr] items-end gap-x-3 gap-y-2.5 px-4 py-3"
        >
          <Field label={pick('Email', 'البريد')}>
            <TextInput
              autoFocus
              dir="ltr"
              type="email"
              autoComplete="off"
              placeholder="name@example.com"
              value={form.email}
              onChange={(event) => edit({ email: event.target.value })}
            />
          </Field>
          <Field label={pick('Display name', 'الاسم الظاهر')}>
            <TextInput
              dir="auto"
              autoComplete="off"
              placeholder={pick('Optional', 'اختياري')}
              value={form.displayName}
              onChange={(event) => edit({ displayName: event.target.value })}
            />
          </Field>
          <div className="flex items-end gap-2">
            <Field label={pick('Password', 'كلمة المرور')} className="flex-1">
              <TextInput
                dir="ltr"
                className="font-mono"
                autoComplete="off"
                spellCheck={false}
                placeholder="8+"
                value={form.password}
                onChange={(event) => edit({ password: event.target.value })}
              />
            </Field>
            <Hint en="Generate" ar="توليد">
              <Button onClick={() => edit({ password: generateAdminPassword() })}>
                {pick('Gen', 'توليد')}
              </Button>
            </Hint>
          </div>
          <Checkbox
            className="col-span-2"
            checked={form.confirmEmail}
            onChange={(confirmEmail) => edit({ confirmEmail })}
            label={
              <>
                {pick('Confirm email immediately', 'تأكيد البريد فوراً')}
                <span className="block text-muted-foreground text-xs">
                  {pick(
                    'Lets the user sign in without a confirmation email. Uncheck if you want them unconfirmed.',
                    'يتيح للمستخدم الدخول دون رسالة تأكيد. ألغ التحديد إن أردته غير مؤكد.',
                  )}
                </span>
              </>
            }
          />
          <Button type="submit" variant="primary" className="justify-self-end" busy={isBusy}>
            {pick('Create & activate account', 'إنشاء وتفعيل الحساب')}
          </Button>
        </form>
      )}
    </Panel>
  );
}

/**
 * The stored result without its `user_id`, which is spread in as well but not used here.
 */
interface ResultProps {
  email: string;
  email_confirmed: boolean;
  password: string;
  onAnother: () => void;
}

/**
 * Shows the password in plain text, as selectable text, so it can still be taken by hand instead
 * of with the button.
 */
function Result({ email, email_confirmed, password, onAnother }: ResultProps) {
  const pick = usePick();
  async function copy() {
    // The copied text is English whatever the interface's language is; just the notice and the
    // labels follow the language.
    const state = email_confirmed ? 'Email confirmed — ready to sign in' : 'Email not confirmed yet';
    await copyText(`Email: ${email}\nPassword: ${password}\n${state}`);
    showNotice({ kind: 'success', en: 'Credentials copied', ar: 'تم نسخ بيانات الدخول' });
  }
  return (
    <div className="flex flex-wrap items-center gap-4 px-4 py-3">
      <CircleCheck aria-hidden className="size-4 shrink-0 text-success" />
      <div className="min-w-0 flex-1">
        <b className="font-semibold">{pick('Account ready', 'الحساب جاهز')}</b> ·{' '}
        <span className={email_confirmed ? 'text-success' : 'text-warning'}>
          {email_confirmed
            ? pick('Email confirmed', 'البريد مؤكد')
            : pick('Email not confirmed', 'البريد غير مؤكد')}
        </span>
        <p className="select-text font-mono">
          <Latin>
            {email}
            <span className="ps-4">{password}</span>
          </Latin>
        </p>
      </div>
      <Button variant="primary" icon={<Copy />} onClick={() => void copy()}>
        {pick('Copy credentials', 'نسخ بيانات الدخول')}
      </Button>
      <Button onClick={onAnother}>{pick('Create another', 'إنشاء آخر')}</Button>
    </div>
  );
}
