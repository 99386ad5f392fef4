// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../../core/texts/lang';
import { useSignOutQuestion } from './useSignOutQuestion';

afterEach(cleanup);

/**
 * The hook only returns the dialog, so its host has to render it, or the question could never be
 * answered.
 */
function SignOut({ onAnswer }: { onAnswer: (may: boolean) => void }) {
  const [maySignOut, question] = useSignOutQuestion();
  return (
    <>
      <button type="button" onClick={() => void maySignOut().then(onAnswer)}>
        Leave
      </button>
      {question}
    </>
  );
}

function leave() {
  const onAnswer = vi.fn();
  render(<SignOut onAnswer={onAnswer} />, { wrapper: LanguageProvider });
  fireEvent.click(screen.getByRole('button', { name: 'Leave' }));
  return onAnswer;
}

test('only who could not sign in again is asked before he signs out', async () => {
  const request = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response());
  const online = leave();
  // An empty response is enough, since the hook looks only at whether fetch settles without
  // throwing.
  await vi.waitFor(() => expect(online).toHaveBeenCalledWith(true));
  // Without this a second Leave button would join the first, and getByRole fails on more than one
  // match.
  cleanup();

  request.mockRejectedValue(new TypeError('Failed to fetch'));
  const offline = leave();
  await screen.findByText('Sign out without a connection?');
  fireEvent.click(screen.getByRole('button', { name: 'Cancel' }));
  await vi.waitFor(() => expect(offline).toHaveBeenCalledWith(false));
  cleanup();

  // fetch still rejects at this point, so the true can only come from the mail folder, which is
  // looked at before any request.
  vi.stubGlobal('zvSettings', { mailFolder: '/outbox' });
  const builtIn = leave();
  await vi.waitFor(() => expect(builtIn).toHaveBeenCalledWith(true));
});
