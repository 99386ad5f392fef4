// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../../core/data/backendClient';
import { LanguageProvider } from '../../core/texts/lang';
import { AccountSettingsDialog } from './AccountSettingsDialog';

/**
 * One object shared by the tests below; its two spies are reset before each. Their answers have
 * the client's form, `{ error }`, with null for success.
 */
const auth = {
  signInWithPassword: vi.fn(),
  updateUser: vi.fn(),
  // This session never changes. Its name "Ann" can show up in the field when the profile query
  // finds no row.
  getSession: async () => ({ data: { session: { user: { user_metadata: { display_name: 'Ann' } } } } }),
};
/**
 * `profile` answers the read of the row. `saved` receives the row to be written, and what it
 * returns becomes the `error` of the update; after a reset it returns undefined, which counts as
 * success.
 */
const profile = vi.fn();
const saved = vi.fn();
// Done once, when the module loads. `from` and `eq` ignore their arguments, so these tests say
// nothing about table or filter.
replaceBackendClient({
  auth,
  from: () => ({
    select: () => ({ eq: () => ({ maybeSingle: profile }) }),
    update: (row: object) => ({ eq: async () => ({ error: saved(row) }) }),
  }),
});

/**
 * Collects error and success toasts alike, so a test compares the text and not the kind.
 */
const told = vi.fn();
beforeEach(() => {
  for (const kind of ['error', 'success'] as const)
    vi.spyOn(toast, kind).mockImplementation((text) => told(text));
  told.mockReset();
  saved.mockReset();
  profile.mockReset().mockResolvedValue({ data: null, error: null });
  auth.signInWithPassword.mockReset().mockResolvedValue({ error: null });
  auth.updateUser.mockReset().mockResolvedValue({ error: null });
});
// Without unmounting, the next test would find two dialogs, and a search by label fails on more
// than one match.
afterEach(cleanup);

/**
 * Renders the dialog, fills in the three password fields and presses the button. It does not wait
 * for the result; each test does that itself.
 */
function changePassword(current: string, next: string, confirmation: string, email: string | null) {
  render(
    <LanguageProvider>
      <AccountSettingsDialog userId="a" userEmail={email} onClose={() => {}} />
    </LanguageProvider>,
  );
  const type = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label), { target: { value } });
  type('Current password', current);
  type('New password', next);
  type('Confirm password', confirmation);
  fireEvent.click(screen.getByRole('button', { name: 'Change password' }));
}

// The rows also fix the order of the checks. The first breaks three rules at once and expects the
// message of the first rule. "1234567" has 7 characters and is too short by one; "12345678" has 8,
// passes, and fails at the confirmation.
test.each([
  ['no current password', '', 'short', 'other', 'a@b.org', 'Enter your current password'],
  ['no e-mail', 'old', 'short', 'other', null, 'Enter your current password'],
  ['a short new password', 'old', '1234567', 'other', 'a@b.org', 'Password must be at least 8 characters'],
  ['another confirmation', 'old', '12345678', '12345679', 'a@b.org', 'Passwords do not match'],
])('%s: told, and nothing is sent', async (_, current, next, confirmation, email, message) => {
  changePassword(current, next, confirmation, email);
  await waitFor(() => expect(told).toHaveBeenCalledWith(message));
  // The sign-in that checks the old password comes before the update, so without it there was no
  // update either.
  expect(auth.signInWithPassword).not.toHaveBeenCalled();
});

// Both answers resolve with an error instead of rejecting. The two messages must differ: too many
// attempts do not mean that the password was wrong.
test.each([
  ['wrong password', { code: 'invalid_credentials' }, 'Current password is incorrect'],
  ['too many attempts', { status: 429 }, 'Too many attempts. Wait a moment and try again.'],
])('a refused check says why: %s', async (_, error, message) => {
  auth.signInWithPassword.mockResolvedValue({ error });
  changePassword('old', 'N3wPass!!', 'N3wPass!!', 'a@b.org');
  await waitFor(() => expect(told).toHaveBeenCalledWith(message));
  expect(auth.updateUser).not.toHaveBeenCalled();
});

test('after the change the fields are empty', async () => {
  changePassword('old', 'N3wPass!!', 'N3wPass!!', 'a@b.org');
  await waitFor(() => expect(told).toHaveBeenCalledWith('Password changed'));
  expect(auth.updateUser).toHaveBeenCalledWith({ password: 'N3wPass!!' });
  // The notice is given before React has drawn the emptied fields, hence a second wait.
  await waitFor(() => expect(screen.getByLabelText('New password')).toHaveProperty('value', ''));
});

test('before there is a profile, the name given at sign-up stands there', async () => {
  render(
    <LanguageProvider>
      <AccountSettingsDialog userId="a" onClose={() => {}} />
    </LanguageProvider>,
  );
  await waitFor(() =>
    expect(screen.getByRole('textbox', { name: 'Display name' })).toHaveProperty('value', 'Ann'),
  );
});

// The first read never settles, and the later ones find a row. `shouldAdvanceTime` lets the fake
// clock run along with the real one, so that waiting code does not hang.
test('a name that could not be read is not saved as an empty one, but a new one can be given', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  profile.mockReturnValueOnce(new Promise(() => {})).mockResolvedValue({ data: { id: 'p' }, error: null });
  render(
    <LanguageProvider>
      <AccountSettingsDialog userId="a" onClose={() => {}} />
    </LanguageProvider>,
  );
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Display name' });
  // Exactly the time after which the form stops waiting for the name.
  await act(() => vi.advanceTimersByTimeAsync(4000));
  vi.useRealTimers();
  expect(field.readOnly).toBe(false);
  // Submitted on the form itself, since the button is disabled while no name is known. This tests
  // the handler's own check.
  fireEvent.submit(field.form!);
  expect(saved).not.toHaveBeenCalled();
  fireEvent.change(field, { target: { value: 'Sami' } });
  fireEvent.submit(field.form!);
  await waitFor(() => expect(told).toHaveBeenCalledWith('Profile updated'));
  // Compares the whole list of calls: one write, with nothing but the new name in it.
  expect(saved.mock.calls).toEqual([[{ display_name: 'Sami' }]]);
});
