/*
 * Lets a full administrator suspend, confirm, re-key or delete the opened account. Each action
 * goes through run, which marks it as busy, calls the backend, shows a notice and then tells the
 * parent to reload or close the account. The opened account is never edited here: what is drawn
 * changes when the parent passes in a newer one. Suspending and deleting first ask a question, and
 * their buttons are left out for protected accounts. The password box follows a rule of its own.
 */
import { Ban, CircleCheck, Copy, Mail, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Hint } from '../../core/controls/Hint';
import { IconButton } from '../../core/controls/IconButton';
import { TextInput } from '../../core/controls/TextInput';
import { useAskText } from '../../core/controls/useAskText';
import { useHumanCheck } from '../../core/page/useHumanCheck';
import { type InBothLanguages, usePick } from '../../core/texts/lang';
import { type Notice, showNotice } from '../../core/texts/notice';
import { AccountBox } from '../AccountBox';
import { showActionFailure } from '../actionFailure';
import {
  confirmAccountEmail,
  deleteAccount,
  SHORTEST_PASSWORD,
  sendPasswordResetLink,
  setAccountPassword,
  setAccountSuspended,
} from '../adminApi';
import { generateAdminPassword } from '../adminPassword';
import { copyText } from '../copyText';
import { isOwnerEmail } from '../ownerAccount';
import { Block, LastResort, Latin, QUIET_DANGER } from '../Panel';
import type { OpenedAccount } from '../useAccounts';

type Action = 'suspend' | 'confirm-email' | 'password' | 'reset' | 'delete';

/**
 * The parent owns the data. The two callbacks are how it learns that its copy of the account is
 * out of date or that the account is gone.
 */
interface AdminAccountControlProps {
  opened: OpenedAccount;
  isOwn: boolean;
  onChange: () => void;
  onDeleted: () => void;
}

/** What a full administrator can do to an account; each act can destroy more than the one above it. */
export function AdminAccountControl({ opened, isOwn, onChange, onDeleted }: AdminAccountControlProps) {
  const pick = usePick();
  // The question is an element that has to stay in the output below. Without it askText would have
  // nowhere to show its dialog, and suspend and remove would wait for an answer that can't come.
  const [askText, question] = useAskText();
  // Holds the one action that runs, or null. A single value for the whole block keeps two changes
  // to the same account from being started side by side.
  const [busy, setBusy] = useState<Action | null>(null);
  // When a check is required, the reset button stays disabled until there is a token. The check is
  // reset after each attempt, failed or not, so the next request needs a new token.
  const humanCheck = useHumanCheck();
  const { workspace, extras } = opened;
  const { user_id: userId, email, display_name, is_admin } = workspace;
  // Extras can be missing. The account then counts as not suspended, and neither of the two lines
  // about the email's confirmation is drawn.
  const suspended = extras?.suspended ?? false;
  const isOwner = isOwnerEmail(email);
  // Hides suspending and deleting, but not the password box, which is withheld just from others
  // looking at the owner. For another admin who is not the owner, the box is there while the
  // suspend and delete buttons are not.
  const isProtected = isOwn || is_admin || isOwner;

  // Runs one change from start to end. The promise resolves even when the change fails, because
  // the error is shown here, so callers need no catch of their own. Pass another follow-up as the
  // last argument when reloading the account is not enough or not possible.
  async function run(
    action: Action,
    change: () => Promise<unknown>,
    done: InBothLanguages & Partial<Notice>,
    then = onChange,
  ) {
    // Set before the first await, so the buttons are blocked while the backend works.
    setBusy(action);
    try {
      await change();
      // The fields of done are spread last, so a caller can add a quote or a duration, or even
      // replace the kind.
      showNotice({ kind: 'success', ...done });
      // Reached only when the change succeeded. It is not awaited, so the buttons are released
      // without waiting for the account to be read again.
      then();
    } catch (error) {
      showActionFailure(error);
    } finally {
      // Runs after a failure as well; without it one refused change would leave the block's
      // buttons locked.
      setBusy(null);
    }
  }
  /** The pressed button shows that it runs; until then the others wait. */
  const stateOf = (action: Action) => ({
    busy: busy === action,
    disabled: busy !== null && busy !== action,
  });

  // One button serves both directions. Lifting a suspension runs at once, while suspending first
  // asks for a reason, with a common one already filled in.
  async function suspend() {
    if (suspended)
      return run('suspend', () => setAccountSuspended(userId, false), {
        en: 'Account reactivated',
        ar: 'تمت إعادة تفعيل الحساب',
      });
    const title = pick('Suspend account', 'إيقاف الحساب');
    const reason = await askText({
      title,
      about: <AccountBox name={display_name} email={email} />,
      label: pick('Suspension reason (shown to the user):', 'سبب الإيقاف (يظهر للمستخدم):'),
      text: pick('Terms of use violation', 'مخالفة شروط الاستخدام'),
      hasLines: true,
      confirmLabel: title,
      danger: true,
    });
    // Null means that the dialog was closed without an answer. The test is against null and not
    // for a falsy value, so an empty reason would still suspend.
    if (reason === null) return;
    await run('suspend', () => setAccountSuspended(userId, true, reason), {
      en: 'Account suspended and signed out',
      ar: 'تم إيقاف الحساب وتسجيل خروجه',
    });
  }

  async function remove() {
    // Serves as the heading of the dialog and as the label of its confirming button.
    const title = pick('Delete account permanently', 'حذف الحساب نهائياً');
    // Not every account has an address, and an empty answer must never delete one.
    const proof = email || userId;
    const answer = await askText({
      title,
      about: (
        <>
          <AccountBox name={display_name} email={email}>
            <Possessions opened={opened} />
          </AccountBox>
          <p>
            {pick(
              'Permanently delete this account and all its projects? This cannot be undone.',
              'حذف هذا الحساب وكل مشاريعه نهائياً؟ لا يمكن التراجع عن ذلك.',
            )}
          </p>
        </>
      ),
      label: (
        <>
          {email
            ? pick('Type the email to confirm: ', 'اكتب البريد للتأكيد: ')
            : pick('Type the user id to confirm: ', 'اكتب معرّف المستخدم للتأكيد: ')}
          <Latin className="text-foreground">{proof}</Latin>
        </>
      ),
      confirmLabel: title,
      danger: true,
      isRequired: true,
    });
    // Closing the dialog ends here without a notice, unlike a wrong answer, which is told below.
    if (answer === null) return;
    if (answer.trim().toLowerCase() !== proof.toLowerCase()) {
      showNotice(
        email
          ? {
              kind: 'error',
              en: 'Email does not match — nothing deleted',
              ar: 'البريد غير مطابق — لم يُحذف شيء',
            }
          : {
              kind: 'error',
              en: 'The id does not match — nothing deleted',
              ar: 'المعرّف غير مطابق — لم يُحذف شيء',
            },
      );
      // Leaves before run is called, so nothing was marked as busy and there is nothing to
      // release.
      return;
    }
    const done = { en: 'Account deleted', ar: 'تم حذف الحساب' };
    // Passes onDeleted in place of the default follow-up, which would ask for an account that no
    // longer exists. The id decides what is deleted; the typed text serves as proof alone.
    await run('delete', () => deleteAccount(userId), done, onDeleted);
  }

  return (
    <Block title={pick('Account control', 'التحكم بالحساب')}>
      {suspended && (
        <div className="mb-2.5 flex gap-2.5 rounded-md bg-danger-text/12 px-3 py-2">
          <Ban aria-hidden className="mt-0.5 size-4 shrink-0 text-danger-text" />
          <div className="min-w-0">
            <b className="font-semibold">{pick('Account suspended', 'الحساب موقوف')}</b>
            {extras?.suspend_reason && (
              <p dir="auto" className="wrap-anywhere whitespace-pre-line text-start text-xs">
                {extras.suspend_reason}
              </p>
            )}
          </div>
        </div>
      )}
      {extras && !extras.email_confirmed && (
        <div className="mb-2.5 flex flex-wrap items-center gap-2.5 rounded-md bg-warning/10 px-3 py-2">
          <TriangleAlert aria-hidden className="size-4 shrink-0 text-warning" />
          <span className="flex-1">
            {pick('Email not confirmed — user cannot sign in', 'البريد غير مؤكد — لا يستطيع المستخدم الدخول')}
          </span>
          <Button
            size="sm"
            variant="outline"
            {...stateOf('confirm-email')}
            onClick={() =>
              run('confirm-email', () => confirmAccountEmail(userId), {
                en: 'Email activated',
                ar: 'تم تفعيل البريد',
              })
            }
          >
            {pick('Activate email now', 'تفعيل البريد الآن')}
          </Button>
        </div>
      )}
      <div className="flex items-center gap-2">
        {extras?.email_confirmed && (
          <span className="flex items-center gap-1.5">
            <CircleCheck aria-hidden className="size-4 text-success" />
            {pick('Email confirmed', 'البريد مؤكد')}
          </span>
        )}
        {!isProtected && (
          <Button
            size="sm"
            variant="outline"
            className="ms-auto"
            {...stateOf('suspend')}
            onClick={() => void suspend()}
          >
            {suspended
              ? pick('Reactivate account', 'إعادة تفعيل الحساب')
              : pick('Suspend account', 'إيقاف الحساب')}
          </Button>
        )}
      </div>
      {isProtected && (
        <p className="mt-1 text-muted-foreground">
          {isOwn
            ? pick('This is your account — suspend/delete disabled.', 'هذا حسابك — الإيقاف والحذف معطلان.')
            : isOwner
              ? pick(
                  'The owner’s account: nobody else can change its password, suspend or delete it.',
                  'حساب المالك: لا يمكن لغيره تغيير كلمة مروره أو إيقافه أو حذفه.',
                )
              : pick(
                  'Remove the admin role first to suspend or delete.',
                  'أزل صلاحية الأدمن أولاً للإيقاف أو الحذف.',
                )}
        </p>
      )}
      {(isOwn || !isOwner) && (
        <PasswordBox
          {...stateOf('password')}
          onSet={(password) =>
            run(
              'password',
              () => setAccountPassword(userId, password),
              {
                en: 'Password changed — send it to the user',
                ar: 'تم تغيير كلمة المرور — أرسلها للمستخدم',
              },
              () => {
                // Copied after the backend has accepted the password, so a refused one doesn't
                // replace what is on the clipboard. This follow-up takes the place of the default,
                // which is why it has to call onChange itself.
                void copyText(password);
                onChange();
              },
            )
          }
        />
      )}
      <Button
        size="sm"
        variant="ghost"
        className="-ms-2.5 mt-2"
        icon={<Mail />}
        busy={busy === 'reset'}
        disabled={!email || (busy !== null && busy !== 'reset') || (humanCheck.required && !humanCheck.token)}
        onClick={() =>
          run(
            'reset',
            () => sendPasswordResetLink(email, humanCheck.token).finally(humanCheck.reset),
            resetNews(email),
          )
        }
      >
        {pick('Send reset link', 'إرسال رابط إعادة التعيين')}
      </Button>
      <div ref={humanCheck.boxRef} className="empty:hidden" />
      {!isProtected && (
        <LastResort>
          <Button
            size="sm"
            variant="ghost"
            className={QUIET_DANGER}
            {...stateOf('delete')}
            onClick={() => void remove()}
          >
            {pick('Delete account permanently', 'حذف الحساب نهائياً')}
          </Button>
        </LastResort>
      )}
      {question}
    </Block>
  );
}

/** A backend on this computer sends no mail: it writes a file. */
function resetNews(email: string): InBothLanguages & Partial<Notice> {
  // A configured folder selects the first notice, which quotes the path and stays for 15 seconds,
  // as 15,000 ms. Otherwise the notice names the address. In the Arabic text the characters U+2066
  // and U+2069 isolate it, so that it keeps its left-to-right order within the sentence.
  const folder = window.zvSettings?.mailFolder;
  return folder
    ? {
        en: 'The reset link is in the newest file of this folder',
        ar: 'رابط إعادة التعيين في أحدث ملف في هذا المجلد',
        quote: folder,
        durationMs: 15_000,
      }
    : { en: `Reset link sent to ${email}`, ar: `تم إرسال رابط إعادة التعيين إلى \u2066${email}\u2069` };
}

/**
 * Shown in the dialog for deleting, so that the size of the loss is seen before the proof is
 * typed.
 */
function Possessions({ opened: { workspace } }: { opened: OpenedAccount }) {
  const pick = usePick();
  // Sums over the projects, not the matches: two projects with 12 and 30 events give 42. The
  // starting value 0 covers an account without projects, where reduce would otherwise throw.
  const events = workspace.projects.reduce((sum, { event_count }) => sum + event_count, 0);
  // The component returns plain text, which takes the place of a child in the account box.
  return [
    `${workspace.projects.length} ${pick('proj', 'مشروع')}`,
    `${workspace.matches.length} ${pick('match', 'مباراة')}`,
    `${events.toLocaleString('en')} ${pick('evt', 'حدث')}`,
  ].join(' · ');
}

/**
 * Both flags come from stateOf('password'), so the box waits while another action of the block
 * runs.
 */
interface PasswordBoxProps {
  busy: boolean;
  disabled: boolean;
  onSet: (password: string) => void;
}

/** The password can be read: whoever sets it has to tell it to somebody. */
function PasswordBox({ busy, disabled, onSet }: PasswordBoxProps) {
  const pick = usePick();
  // Kept in this box until it is set, and not cleared afterwards, so it can be copied again. The
  // button stays disabled below SHORTEST_PASSWORD characters. The "8+" in the placeholder is
  // written by hand in both languages and has to be changed together with that constant.
  const [password, setPassword] = useState('');
  // Used twice, as the visible caption and as the field's accessible name, since the caption is a
  // plain paragraph that is not tied to the input.
  const label = pick('Password', 'كلمة المرور');
  return (
    <div className="mt-3">
      <p className="mb-1 text-muted-foreground text-xs">{label}</p>
      <div className="flex flex-wrap gap-2">
        <div dir="ltr" className="min-w-36 flex-1">
          <TextInput
            className="font-mono"
            autoComplete="off"
            spellCheck={false}
            aria-label={label}
            placeholder={pick('New password (8+)', 'كلمة مرور جديدة (8+)')}
            value={password}
            onChange={(event) => setPassword(event.target.value)}
            end={
              password && (
                <IconButton
                  size="sm"
                  label={pick('Copy', 'نسخ')}
                  icon={<Copy />}
                  onClick={() =>
                    void copyText(password).then(() =>
                      showNotice({ kind: 'success', en: 'Copied', ar: 'تم النسخ' }),
                    )
                  }
                />
              )
            }
          />
        </div>
        <Hint en="Generate" ar="توليد">
          <Button onClick={() => setPassword(generateAdminPassword())}>{pick('Gen', 'توليد')}</Button>
        </Hint>
        <Button
          busy={busy}
          disabled={disabled || password.length < SHORTEST_PASSWORD}
          onClick={() => onSet(password)}
        >
          {pick('Set password', 'تعيين كلمة المرور')}
        </Button>
      </div>
    </div>
  );
}
