import { backendClient } from '../../core/data/backendClient';
import { desktopAuthRequest } from '../../core/data/desktopAuth';
import { sendPasswordReset } from '../../core/data/passwordReset';
import { isDesktop } from '../../core/page/desktop';
import { isDisposableEmail } from '../../core/platform/disposableEmail';
import { codedError } from '../../core/texts/errors';

export type AuthMode = 'login' | 'signup' | 'forgot';

/** What the form holds, the address already trimmed and in lower case. */
export interface AuthForm {
  mode: AuthMode;
  email: string;
  password: string;
  name: string;
  /** Proof of the human check; empty where there is none. */
  humanToken: string;
}

export type AuthOutcome = 'signedIn' | 'confirmEmail' | 'resetSent';

export const SHORTEST_PASSWORD = 8;
const LARGEST_CLOCK_ERROR_MS = 60_000;

async function refuseDisposable(email: string) {
  if (await isDisposableEmail(email)) throw codedError('disposable_email');
}

function refuseShort(password: string) {
  if (password.length < SHORTEST_PASSWORD) throw codedError('weak_password');
}

async function onDesktop({ mode, email, password, name }: AuthForm): Promise<AuthOutcome> {
  if (mode === 'forgot') {
    await sendPasswordReset(email);
    return 'resetSent';
  }
  if (mode === 'signup') {
    await refuseDisposable(email);
    refuseShort(password);
  }
  try {
    const answer = await desktopAuthRequest({ mode, email, password, displayName: name });
    const { access_token, refresh_token } = answer;
    if (!access_token || !refresh_token) throw codedError('auth_failed');
    const { data, error } = await backendClient.auth.setSession({ access_token, refresh_token });
    if (error) throw error;
    // By a clock that is behind, the session would last until long after its end. A renewed one counts from now.
    const signedInAt = Date.parse(data.user?.last_sign_in_at ?? '');
    if (signedInAt > Date.now() + LARGEST_CLOCK_ERROR_MS) await backendClient.auth.refreshSession();
  } catch (error) {
    // The account exists now and only waits for its confirmation, which is no failure.
    if (mode === 'signup' && (error as { code?: unknown }).code === 'email_not_confirmed')
      return 'confirmEmail';
    throw error;
  }
  return 'signedIn';
}

async function onWeb({ mode, email, password, name, humanToken }: AuthForm): Promise<AuthOutcome> {
  const captchaToken = humanToken || undefined;
  if (mode === 'forgot') {
    await sendPasswordReset(email, humanToken);
    return 'resetSent';
  }
  if (mode === 'signup') {
    refuseShort(password);
    await refuseDisposable(email);
    const { data, error } = await backendClient.auth.signUp({
      email,
      password,
      options: {
        captchaToken,
        data: { display_name: name.trim() || email.split('@')[0] },
        emailRedirectTo: `${location.origin}/`,
      },
    });
    if (error) throw error;
    return data.session ? 'signedIn' : 'confirmEmail';
  }
  const { error } = await backendClient.auth.signInWithPassword({
    email,
    password,
    options: { captchaToken },
  });
  if (error) throw error;
  return 'signedIn';
}

/** Carries out what the sign-in form asks for. Failures are thrown, with a code where there is one. */
export const authenticate = (form: AuthForm) => (isDesktop() ? onDesktop(form) : onWeb(form));
