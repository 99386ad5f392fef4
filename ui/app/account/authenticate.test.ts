// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../../core/data/backendClient';
import { type AuthForm, authenticate } from './authenticate';
import { isCurrentPassword } from './currentPassword';

const auth = {
  resetPasswordForEmail: vi.fn(),
  setSession: vi.fn(),
  signUp: vi.fn(),
  signInWithPassword: vi.fn(),
};
replaceBackendClient({ auth, rpc: async () => ({ data: false, error: null }) });

const desktopAuth = vi.fn();
/**
 * The session is truthy, so a web sign-up counts as signed in. There is no user, so the shell path
 * finds no sign-in time ahead of the clock and skips refreshSession, which the fake auth does not
 * have.
 */
const fine = { data: { session: {} }, error: null };
const tokens = { ok: true, access_token: 'a', refresh_token: 'r' };
const refusal = (code: string, message = code) => Object.assign(new Error(message), { code });

// mockReset also drops the answers, so each operation gets its good one again. Removing zvDesktop
// puts every test back on the web until it calls inShell.
beforeEach(() => {
  for (const operation of Object.values(auth)) operation.mockReset().mockResolvedValue(fine);
  desktopAuth.mockReset().mockResolvedValue(tokens);
  vi.stubGlobal('fetch', async () => new Response('club.example'));
  delete window.zvDesktop;
});

function inShell() {
  window.zvDesktop = {
    isDesktop: true,
    auth: { desktop: desktopAuth },
  } as unknown as typeof window.zvDesktop;
}

const form = (changes: Partial<AuthForm>): AuthForm => ({
  mode: 'login',
  email: 'ana@club.org',
  password: 'Passw0rd!',
  name: '',
  humanToken: 'human',
  ...changes,
});

// The web half has to come first, because inShell holds until the next beforeEach.
test.each([
  { name: 'sign-in', change: {}, outcome: 'signedIn' },
  { name: 'sign-up', change: { mode: 'signup' as const }, outcome: 'signedIn' },
  { name: 'reset link', change: { mode: 'forgot' as const }, outcome: 'resetSent' },
])('$name works on the web and in the shell', async ({ change, outcome }) => {
  expect(await authenticate(form(change))).toBe(outcome);
  inShell();
  expect(await authenticate(form(change))).toBe(outcome);
});

// Each row breaks one rule only: web and shell check length and address in opposite orders, so a
// form that broke both would be refused with different codes. 'short' has 5 characters, below the
// minimum of 8.
test.each([
  { name: 'short password', change: { password: 'short' }, code: 'weak_password' },
  { name: 'throw-away address', change: { email: 'ana@mailinator.com' }, code: 'disposable_email' },
])('sign-up is refused before anything is sent: $name', async ({ change, code }) => {
  await expect(authenticate(form({ mode: 'signup', ...change }))).rejects.toMatchObject({ code });
  inShell();
  await expect(authenticate(form({ mode: 'signup', ...change }))).rejects.toMatchObject({ code });
  expect(auth.signUp).not.toHaveBeenCalled();
  expect(desktopAuth).not.toHaveBeenCalled();
});

test('a web sign-up without a name is named after the address, and may wait for confirmation', async () => {
  auth.signUp.mockResolvedValue({ data: { session: null }, error: null });
  // Two spaces trim to nothing, so the name falls back to what stands before the @, 'ana'. The
  // null session is what turns the outcome into confirmEmail.
  expect(await authenticate(form({ mode: 'signup', name: '  ' }))).toBe('confirmEmail');
  expect(auth.signUp.mock.lastCall?.[0].options).toMatchObject({
    captchaToken: 'human',
    data: { display_name: 'ana' },
  });
});

test('in the shell the session starts from the tokens of the answer', async () => {
  inShell();
  await authenticate(form({}));
  expect(auth.setSession).toHaveBeenCalledWith({ access_token: 'a', refresh_token: 'r' });

  // An answer can be ok and still lack the tokens; it is then refused before setSession is
  // reached.
  desktopAuth.mockResolvedValue({ ok: true });
  await expect(authenticate(form({}))).rejects.toMatchObject({ code: 'auth_failed' });
});

test('a shell sign-up that waits for confirmation is a success, a sign-in that does is not', async () => {
  inShell();
  // The same refusal serves both calls, so only the mode can make the difference.
  desktopAuth.mockRejectedValue(refusal('email_not_confirmed'));
  expect(await authenticate(form({ mode: 'signup' }))).toBe('confirmEmail');
  await expect(authenticate(form({}))).rejects.toMatchObject({ code: 'email_not_confirmed' });
});

test('the shell asks for a reset link its own way only when the human check is in the way', async () => {
  inShell();
  // The client hands its errors back instead of throwing them. The code 'x' says nothing, which
  // leaves the message as the only sign of the human check.
  auth.resetPasswordForEmail.mockResolvedValue({ error: refusal('x', 'CAPTCHA verification failed') });
  expect(await authenticate(form({ mode: 'forgot' }))).toBe('resetSent');
  expect(desktopAuth).toHaveBeenCalledWith({ mode: 'forgot', email: 'ana@club.org' });

  // desktopAuth would still answer well here, so the rejection shows that the shell's own way was
  // not tried.
  auth.resetPasswordForEmail.mockResolvedValue({ error: refusal('rate_limit') });
  await expect(authenticate(form({ mode: 'forgot' }))).rejects.toMatchObject({ code: 'rate_limit' });
});

test('only wrong credentials mean a wrong current password', async () => {
  const check = () => isCurrentPassword('ana@club.org', 'x', '');
  expect(await check()).toBe(true);
  auth.signInWithPassword.mockResolvedValue({ error: refusal('invalid_credentials') });
  expect(await check()).toBe(false);
  // The message equals the code here, so neither matches wrong credentials and the error is passed
  // on instead of becoming false.
  auth.signInWithPassword.mockResolvedValue({ error: refusal('captcha_failed') });
  await expect(check()).rejects.toMatchObject({ code: 'captcha_failed' });

  inShell();
  expect(await check()).toBe(true);
  // The bridge rejects where the web client returns an error; both must end in the same false.
  desktopAuth.mockRejectedValue(refusal('invalid_credentials'));
  expect(await check()).toBe(false);
});
