// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../../core/data/backendClient';
import { ThemeProvider } from '../../core/settings/theme';
import { LanguageProvider } from '../../core/texts/lang';
import { AuthForm } from './AuthForm';

/**
 * Holds just the two requests these tests cause. A sign-up would need another one here.
 */
const auth = { signInWithPassword: vi.fn(), resetPasswordForEmail: vi.fn() };
replaceBackendClient({ auth });

/**
 * Does nothing until the widget is rendered; then it is the callback of the form, and a test
 * decides when a token arrives.
 */
let giveToken = (_: string) => {};
/**
 * `render` returns the id "widget", which `reset` and `remove` must be given back.
 */
const service = {
  render: vi.fn((_, { callback }) => {
    giveToken = callback;
    return 'widget';
  }),
  reset: vi.fn(),
  remove: vi.fn(),
};

beforeEach(() => {
  vi.spyOn(toast, 'error').mockReturnValue(0);
  // Also forgets the calls of earlier tests; the last test relies on that when it expects no
  // success toast.
  vi.spyOn(toast, 'success').mockReset().mockReturnValue(0);
  // Answers each request with an empty text, so no test reaches the network.
  vi.stubGlobal('fetch', async () => new Response(''));
  auth.signInWithPassword.mockReset();
  auth.resetPasswordForEmail.mockReset().mockResolvedValue({ error: null });
});
// The form reads these globals and the address while it renders. Left in place, they would bring
// the human check, the mail folder or another mode into the next test.
afterEach(() => {
  cleanup();
  delete window.turnstile;
  delete window.zvSettings;
  window.history.replaceState(null, '', '/');
});

const show = () =>
  render(
    <ThemeProvider>
      <LanguageProvider>
        <AuthForm />
      </LanguageProvider>
    </ThemeProvider>,
  );
const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
/**
 * The async `act` lets the promises started by the click settle, so the tests can look at the
 * screen right after it without waiting.
 */
const press = (name: string) => act(async () => void fireEvent.click(screen.getByRole('button', { name })));

test('with a human check each request waits for a token of its own', async () => {
  window.zvSettings = { humanCheckKey: 'site' };
  window.turnstile = service;
  auth.signInWithPassword.mockResolvedValue({ error: { code: 'invalid_credentials' } });
  const { unmount } = show();
  // No token has come yet, so the button is blocked and says why.
  expect(screen.getByRole('button', { name: 'Securing…' })).toHaveProperty('disabled', true);

  act(() => giveToken('once'));
  // Typed with spaces and capitals to show that the address is sent trimmed and in lower case.
  type('Email', ' Ana@Club.org ');
  type('Password', 'secret');
  await press('Sign in');
  expect(auth.signInWithPassword).toHaveBeenCalledWith({
    email: 'ana@club.org',
    password: 'secret',
    options: { captchaToken: 'once' },
  });
  expect(screen.getByRole('alert').textContent).toBe('Incorrect email or password.');
  expect(service.reset).toHaveBeenCalledWith('widget');
  // The failed attempt has used up "once", so the form is blocked again until the next token.
  expect(screen.getByRole('button', { name: 'Securing…' })).toHaveProperty('disabled', true);
  unmount();
  expect(service.remove).toHaveBeenCalledWith('widget');
});

test('a sent reset link is named and can be sent again', async () => {
  show();
  await press('Forgot password?');
  type('Email', 'ana@club.org');
  await press('Send link');
  expect(screen.getByRole('status').textContent).toBe('We sent a link to ana@club.org');
  // The label shows that the form knows of the first request; the second one goes out from the
  // same screen.
  await press('Resend');
  expect(auth.resetPasswordForEmail).toHaveBeenCalledTimes(2);
});

test('a backend that sends no mail is not said to have sent one', async () => {
  // The folder stands for a backend that writes its mails into files instead of sending them.
  window.zvSettings = { mailFolder: '/data/backend/outbox' };
  show();
  await press('Forgot password?');
  type('Email', 'ana@club.org');
  await press('Send link');
  expect(screen.getByText('/data/backend/outbox')).toBeTruthy();
  expect(screen.queryByText(/We sent a link/)).toBeNull();
  expect(toast.success).not.toHaveBeenCalled();
});
