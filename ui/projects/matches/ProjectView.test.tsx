// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { LanguageProvider } from '../../core/texts/lang';
import { createFakeMatchData } from '../../session/testMatchData';
import { dropFromLists, matchesOf } from './matchLists';
import ProjectView from './ProjectView';

/**
 * Each test puts its own data here before it draws; the adapter function reads the variable at
 * every lookup.
 */
let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);

afterEach(cleanup);

/**
 * The project id has no row in the fake project table, which is what makes the project count as
 * deleted while its match still carries the id.
 */
const OWNER = { user_id: 'u1', project_id: 'deleted' };

function openProject(projectId: string) {
  const leaving = { onBack: vi.fn(), onMissing: vi.fn() };
  const others = { onNewMatch: vi.fn(), onSelectMatch: vi.fn(), onEditMatch: vi.fn() };
  // Without this a failing query would be tried again with growing pauses, and a test would run
  // into its time limit rather than show the failure.
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  render(
    <QueryClientProvider client={client}>
      <LanguageProvider>
        <ProjectView userId="u1" projectId={projectId} {...leaving} {...others} />
      </LanguageProvider>
    </QueryClientProvider>,
  );
  return { client, ...leaving };
}

test('the matches of a deleted project open, and with the last of them the project is left', async () => {
  const names = { home_team_name: 'Reds', away_team_name: 'Blues' };
  data = createFakeMatchData({
    matches: [{ id: 'm', created_at: '1', ...OWNER, ...names }],
  });
  const { client, onBack, onMissing } = openProject('deleted');
  await screen.findByText('Deleted project');
  // The heading depends on the project query alone, so it may appear before the matches do. The
  // list must have been filled once, or its later emptying would look like a project that never
  // had a match.
  await vi.waitFor(() => expect(client.getQueryData(matchesOf(OWNER).queryKey)).toHaveLength(1));
  expect(onBack).not.toHaveBeenCalled();

  // As when the user deletes it.
  act(() => dropFromLists(client, 'm'));
  await vi.waitFor(() => expect(onBack).toHaveBeenCalled());
  expect(onMissing).not.toHaveBeenCalled();
});

// With neither a project row nor a match from the start, the same empty state leads to `onMissing`
// instead of `onBack`.
test('a project of which nothing is left is called missing', async () => {
  data = createFakeMatchData();
  const { onMissing } = openProject('nowhere');
  await vi.waitFor(() => expect(onMissing).toHaveBeenCalled());
});
