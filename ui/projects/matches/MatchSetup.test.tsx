// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { takeInitialWorkspaceTab } from '../../core/settings/workspaceTab';
import { LanguageProvider } from '../../core/texts/lang';
import { createFakeMatchData } from '../../session/testMatchData';
import MatchSetup from './MatchSetup';

/**
 * Replaced at the start of each test. The adapter is looked up through a function that reads this
 * variable, so each test gets its own tables without registering the adapter again.
 */
let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);

afterEach(cleanup);

test.each([
  ['opens in tagging', false],
  ['opens nothing once its screen was left', true],
])('a new match that is stored late %s', async (_, isLeft) => {
  data = createFakeMatchData();
  const opened = vi.fn();
  render(
    <QueryClientProvider client={new QueryClient()}>
      <LanguageProvider>
        <MatchSetup projectId="p1" userId="u1" onBack={() => {}} onMatchCreated={opened} />
      </LanguageProvider>
    </QueryClientProvider>,
  );
  // The promise runs its function at once, so `store` already resolves it when the button is
  // clicked. The write thus waits until the test lets it go, which leaves time to unmount the
  // screen first.
  let store = () => {};
  data.faults.beforeWrite = new Promise<void>((resolve) => {
    store = resolve;
  });
  fireEvent.click(screen.getByRole('button', { name: 'Go to match tagging' }));
  if (isLeft) cleanup();
  store();
  await vi.waitFor(() => expect(data.table('matches').size).toBe(1));
  // The row exists before `create` has finished. This lets the steps after the write run, so that
  // a call to `opened` that should not happen would be counted.
  await act(async () => {});
  const tab = takeInitialWorkspaceTab();
  expect([opened.mock.calls.length, tab]).toEqual(isLeft ? [0, null] : [1, 'tag']);
});
