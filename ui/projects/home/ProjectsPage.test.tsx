// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { LanguageProvider } from '../../core/texts/lang';
import { createFakeMatchData } from '../../session/testMatchData';
import ProjectsPage from './ProjectsPage';

let data = createFakeMatchData();
// The function reads `data` when it is called, so a test can assign its own data without
// registering the adapter again. It has to do so before `openPage`.
replaceDataAdapter(() => data.adapter);

afterEach(cleanup);

function openPage() {
  const onSelectProject = vi.fn();
  // A fresh client for each page keeps cached rows of one test out of the next. Without retries a
  // failed read shows up at once instead of after repeated attempts.
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  render(
    <QueryClientProvider client={client}>
      <LanguageProvider>
        <ProjectsPage userId="u1" onSelectProject={onSelectProject} />
      </LanguageProvider>
    </QueryClientProvider>,
  );
  return onSelectProject;
}

test('the matches of a deleted project stay within reach', async () => {
  // The id doubles as the creation time, so match 2 counts as later than match 1.
  const match = (id: string, project_id: string, home_team_name: string) => ({
    id,
    project_id,
    home_team_name,
    away_team_name: 'Blues',
    user_id: 'u1',
    created_at: id,
  });
  data = createFakeMatchData({
    projects: [
      { id: 'league', user_id: 'u1', name: 'League' },
      { id: 'cup', user_id: 'u1', name: 'Cup' },
    ],
    matches: [match('1', 'league', 'Reds'), match('2', 'league', 'Greens'), match('3', 'cup', 'Whites')],
  });
  const onSelectProject = openPage();
  // Every card has its own Delete button, so the search is limited to the list item of League.
  const league = (await screen.findByRole('button', { name: 'League' })).closest('li')!;
  expect(screen.queryByText('Matches of deleted projects')).toBeNull();

  fireEvent.click(within(league).getByRole('button', { name: 'Delete' }));
  const question = await screen.findByRole('alertdialog');
  expect(question.textContent).toContain('Its matches are kept');
  fireEvent.click(within(question).getByRole('button', { name: 'Delete' }));
  // League leaves two matches behind, shown as one button: Greens is named and Reds is the "1
  // more".
  fireEvent.click(await screen.findByRole('button', { name: 'Greens vs Blues and 1 more' }));
  // The button opens the project by its id although the project itself is deleted.
  expect(onSelectProject.mock.calls).toEqual([['league']]);
});

test('projects that cannot be read are not shown as none', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  data = createFakeMatchData({ projects: [{ id: 'cup', user_id: 'u1', name: 'Cup' }] });
  // Only a single read is rejected, so the one started by "Try again" gets the data.
  vi.spyOn(data.adapter, 'select').mockRejectedValueOnce(new Error('locked'));
  openPage();
  const again = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByText('No projects yet')).toBeNull();
  fireEvent.click(again);
  await screen.findByRole('button', { name: 'Cup' });
});

test('who leaves the form of a project is back on the button that opened it', async () => {
  data = createFakeMatchData({ projects: [{ id: 'cup', user_id: 'u1', name: 'Cup' }] });
  openPage();
  fireEvent.click(await screen.findByRole('button', { name: 'Edit' }));
  fireEvent.keyDown(screen.getByDisplayValue('Cup'), { key: 'Escape' });
  // The form replaced the card, so this Edit button is a new element and has to be looked up
  // again.
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Edit' }));
});
