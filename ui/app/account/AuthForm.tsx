/*
 * One form for three modes: signing in, making an account and asking for a reset link. The mode
 * decides which fields, texts and checks appear, while the typed values are shared and survive a
 * change of mode. A submit checks the fields, hands everything to `authenticate` and passes its
 * outcome to `report`, which tells the user and may change the mode. A failure appears as a toast
 * and stays in the form as text. Where a human check is required, the button waits for its token,
 * and each attempt needs a new one.
 */
import { CircleAlert, Eye, EyeOff, FolderOpen, Lock, Mail, User } from 'lucide-react';
import { type FormEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { BRAND, BrandLogo } from '../../core/controls/brand';
import { cx } from '../../core/cx';
import { desktopBridge, isDesktop } from '../../core/page/desktop';
import { useHumanCheck } from '../../core/page/useHumanCheck';
import { loadDisposableDomains } from '../../core/platform/disposableEmail';
import { showErrorToast } from '../../core/texts/errors';
import { inBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { AuthField } from './AuthField';
import { type AuthMode, type AuthOutcome, authenticate, SHORTEST_PASSWORD } from './authenticate';
import { useFieldProblems } from './useFieldProblems';

/**
 * Anything but exactly "signup" means signing in: "?mode=signup" opens the sign-up, while
 * "?mode=forgot" opens the sign-in, as does an address without a mode.
 */
const modeOfAddress = (): AuthMode =>
  new URLSearchParams(window.location.search).get('mode') === 'signup' ? 'signup' : 'login';

/** Sign in, make an account, or ask for a password-reset link. The heading says where it leads, if not to the application. */
export function AuthForm({ heading }: { heading?: ReactNode }) {
  const { t, lang } = useLang();
  const pick = usePick();
  const desktop = isDesktop();
  // Given as a function, so the address is read once at the first render. Later changes of mode
  // happen in the state and do not touch the address.
  const [mode, setMode] = useState(modeOfAddress);
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const [name, setName] = useState('');
  const [passwordShown, setPasswordShown] = useState(false);
  // The address of the last reset request, empty before there was one. It turns "Send link" into
  // "Resend" and changes the text of `ResetLinkNews`.
  const [sentTo, setSentTo] = useState('');
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const emailField = useRef<HTMLInputElement>(null);
  const humanCheck = useHumanCheck();
  const { problems, check, forget } = useFieldProblems();

  // The long list is on its way while the form is filled in; who signs in has no use for it.
  useEffect(() => {
    // Not awaited: the form can be used at once, whether or not the list has arrived.
    if (mode === 'signup') void loadDisposableDomains();
  }, [mode]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each mode starts at the address
  useEffect(() => emailField.current?.focus(), [mode]);

  // Clears what was said about the former mode but keeps address, password and name. A password
  // that is too short for signing up, for example, has no length rule when signing in, so its
  // message must go.
  function switchTo(next: AuthMode) {
    setMode(next);
    setError('');
    forget();
  }

  // A sent link keeps the mode, so that it can be sent again. An account that still needs its
  // e-mail confirmed leads back to signing in. In the last branch the outcome itself is the key of
  // the text, so a new outcome that ends there needs a text under its own name.
  function report(outcome: AuthOutcome, address: string) {
    if (outcome === 'resetSent') {
      // The address that was sent, not the content of the field, which the user may have changed
      // since.
      setSentTo(address);
      // With a mail folder nothing was mailed, so there is no success notice; `ResetLinkNews`
      // names the folder instead.
      if (!window.zvSettings?.mailFolder)
        showNotice({ kind: 'success', en: 'Password reset link sent', ar: 'تم إرسال رابط الاسترجاع' });
    } else if (outcome === 'confirmEmail') {
      switchTo('login');
      showNotice({
        kind: 'success',
        en: 'Account created — confirm email, then sign in',
        ar: 'تم إنشاء الحساب — أكّد بريدك ثم سجّل الدخول',
      });
    } else {
      showNotice({ kind: 'success', ...inBothLanguages(outcome) });
    }
  }

  async function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    // `busy` goes first, so pressing Enter twice sends one request. `noValidate` switches off the
    // browser's own messages, so `check` has to stop an incomplete form.
    if (busy || !check(event)) return;
    setError('');
    setBusy(true);
    const address = email.trim().toLowerCase();
    try {
      // The inner call is awaited first: if it throws, `report` does not run and no success is
      // told.
      report(
        await authenticate({ mode, email: address, password, name, humanToken: humanCheck.token }),
        address,
      );
    } catch (failure) {
      console.error('[Auth Error]', failure);
      const fallback = pick('Something went wrong. Please try again.', 'حدث خطأ. حاول مرة أخرى.');
      // The toast returns the text it showed. Kept in the state, that text stays above the button
      // after the toast is gone.
      setError(showErrorToast(failure, { fallback, ar: lang === 'ar' }));
    } finally {
      setBusy(false);
      // Also after a success, because a reset link can be sent again from the same form and needs
      // a fresh token for it.
      humanCheck.reset();
    }
  }

  // The texts of the three modes are all built, and the mode then picks one. Since the mode is the
  // key, a new mode without an entry is a type error.
  const subtitle = {
    forgot: pick('Reset password', 'استرجاع كلمة المرور'),
    login: desktop
      ? pick('Secure in-app sign-in', 'دخول آمن داخل التطبيق')
      : pick('Welcome back', 'مرحباً بعودتك'),
    signup: desktop
      ? pick('Create account in-app', 'إنشاء حساب داخل التطبيق')
      : pick('Create account', 'إنشاء حساب'),
  }[mode];
  const action = {
    forgot: sentTo ? pick('Resend', 'إعادة الإرسال') : pick('Send link', 'إرسال الرابط'),
    login: t('signIn'),
    signup: t('signUp'),
  }[mode];
  // False where no check is required, even though there is no token. While true, it disables the
  // button and replaces its label, unless a request is running.
  const securing = humanCheck.required && !humanCheck.token;

  return (
    <>
      <Header heading={heading} subtitle={subtitle} desktop={desktop} />
      <form onSubmit={submit} noValidate className="flex flex-col gap-3">
        {mode === 'signup' && (
          <AuthField
            name="name"
            autoComplete="name"
            label={pick('Name (optional)', 'الاسم (اختياري)')}
            icon={<User />}
            value={name}
            onChange={(event) => setName(event.target.value)}
          />
        )}
        <AuthField
          ref={emailField}
          name="email"
          type="email"
          autoComplete="email"
          required
          latin
          label={t('email')}
          placeholder="name@example.com"
          icon={<Mail />}
          problem={problems.email}
          value={email}
          onChange={(event) => setEmail(event.target.value)}
        />
        {mode === 'forgot' ? (
          <ResetLinkNews sentTo={sentTo} />
        ) : (
          <AuthField
            name="password"
            type={passwordShown ? 'text' : 'password'}
            autoComplete={mode === 'signup' ? 'new-password' : 'current-password'}
            required
            minLength={mode === 'signup' ? SHORTEST_PASSWORD : undefined}
            latin
            label={pick('Password', 'كلمة المرور')}
            icon={<Lock />}
            end={<EyeButton open={passwordShown} onToggle={() => setPasswordShown(!passwordShown)} />}
            problem={problems.password}
            value={password}
            onChange={(event) => setPassword(event.target.value)}
          />
        )}
        {mode === 'signup' && (
          <p className="text-muted-foreground text-xs">
            {pick('8+ chars · upper/lower · number · symbol', '8+ أحرف · كبير وصغير · رقم · رمز')}
          </p>
        )}
        {mode === 'login' && (
          <TextButton
            className="self-end text-xs"
            onClick={() => {
              // `switchTo` leaves `sentTo` alone, so it is cleared here. Otherwise a second visit
              // would claim that a link had been sent and offer "Resend" at once.
              setSentTo('');
              switchTo('forgot');
            }}
          >
            {pick('Forgot password?', 'نسيت كلمة المرور؟')}
          </TextButton>
        )}
        <div ref={humanCheck.boxRef} className="flex justify-center empty:hidden" />
        {error && (
          <p
            role="alert"
            className="flex gap-2 rounded-md border border-destructive/40 bg-destructive/12 px-3 py-2.5 text-danger-text text-sm"
          >
            <CircleAlert className="mt-0.5 size-4 shrink-0" aria-hidden />
            {error}
          </p>
        )}
        <Button
          type="submit"
          variant="primary"
          size="lg"
          className="h-11 w-full"
          busy={busy}
          disabled={securing}
        >
          {busy ? '...' : securing ? pick('Securing…', 'جارٍ التحقق…') : action}
        </Button>
      </form>
      <p className="mt-5 flex justify-center gap-1.5 text-muted-foreground text-sm">
        {mode === 'forgot' && (
          <TextButton onClick={() => switchTo('login')}>
            {pick('Back to sign in', 'العودة للدخول')}
          </TextButton>
        )}
        {mode === 'login' && (
          <>
            {pick('No account?', 'ليس لديك حساب؟')}
            <TextButton onClick={() => switchTo('signup')}>{t('signUp')}</TextButton>
          </>
        )}
        {mode === 'signup' && (
          <>
            {pick('Have an account?', 'لديك حساب؟')}
            <TextButton onClick={() => switchTo('login')}>{t('signIn')}</TextButton>
          </>
        )}
      </p>
    </>
  );
}

/**
 * `heading` must be passed but may be undefined, as it is when the form was given none.
 */
interface HeaderProps {
  heading: ReactNode;
  subtitle: string;
  desktop: boolean;
}

/**
 * On the desktop a given heading takes the place of the brand name, and the mark stays. In the
 * browser the logo is always the `h1`, and the heading comes below it.
 */
function Header({ heading, subtitle, desktop }: HeaderProps) {
  return (
    <header className="mb-7 flex flex-col items-center text-center">
      {desktop ? (
        <>
          <img src="/brand/brellik-mark.png?v=8" alt="Brellik" className="mb-3 size-14" draggable={false} />
          {!heading && <h1 className="font-semibold text-xl">{BRAND.name}</h1>}
        </>
      ) : (
        <h1>
          <BrandLogo wordmark size="lg" />
        </h1>
      )}
      {heading}
      <p className="mt-2.5 text-base text-muted-foreground">{subtitle}</p>
    </header>
  );
}

/** Where to look for the link. A backend on this computer sends no mail: it writes a file. */
function ResetLinkNews({ sentTo }: { sentTo: string }) {
  const pick = usePick();
  // When set, it decides for the text about files; without it the text speaks of mail.
  const folder = window.zvSettings?.mailFolder;
  // Undefined outside the desktop application. The path is then still shown and can be selected,
  // but there is no button to open it.
  const mails = desktopBridge()?.mails;
  const text = !sentTo
    ? pick('We will email you a reset link.', 'سنرسل رابطاً لتعيين كلمة مرور جديدة.')
    : pick(`We sent a link to ${sentTo}`, `أرسلنا رابطاً إلى ${sentTo}`);
  // Worded with "if", because the request succeeds without telling here whether the account
  // exists.
  const ownText = !sentTo
    ? pick(
        'The reset link is written into a file on this computer.',
        'يُكتب رابط الاسترجاع في ملف على هذا الجهاز.',
      )
    : pick(
        'If the account exists, its link is in the newest file of this folder:',
        'إن كان الحساب موجوداً فرابطه في أحدث ملف في هذا المجلد:',
      );
  return (
    <div className="flex flex-col items-start gap-2 text-muted-foreground text-sm">
      <p role="status">{folder ? ownText : text}</p>
      {folder && sentTo && (
        <>
          <code dir="ltr" className="select-all text-xs wrap-anywhere">
            {folder}
          </code>
          {mails && (
            <Button icon={<FolderOpen />} onClick={() => void mails.openFolder()}>
              {pick('Open the folder', 'افتح المجلد')}
            </Button>
          )}
        </>
      )}
    </div>
  );
}

/**
 * `type="button"` keeps a click from submitting the form. With `tabIndex={-1}` the Tab key goes
 * from the password straight on to the next control. The label names what a click will do, not the
 * present state: it says "Hide password" while the password is visible.
 */
function EyeButton({ open, onToggle }: { open: boolean; onToggle: () => void }) {
  const pick = usePick();
  return (
    <button
      type="button"
      tabIndex={-1}
      aria-label={
        open ? pick('Hide password', 'إخفاء كلمة المرور') : pick('Show password', 'إظهار كلمة المرور')
      }
      onClick={onToggle}
      className="flex size-8 items-center justify-center rounded-md text-muted-foreground hover:text-foreground [&_svg]:size-4"
    >
      {open ? <EyeOff /> : <Eye />}
    </button>
  );
}

interface TextButtonProps {
  onClick: () => void;
  className?: string;
  children: ReactNode;
}

/**
 * Looks like a link but is a button. The type must be given, because a button inside a form
 * submits it by default, and "Forgot password?" stands inside the form.
 */
const TextButton = ({ onClick, className, children }: TextButtonProps) => (
  <button
    type="button"
    onClick={onClick}
    className={cx('rounded-sm font-medium text-primary hover:underline', className)}
  >
    {children}
  </button>
);
