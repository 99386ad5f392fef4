// @vitest-environment happy-dom
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { expectAccount } from '../../core/data/accountArrival';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { webAdapter } from '../../core/data/webAdapter';
import { takeInitialWorkspaceTab } from '../../core/settings/workspaceTab';
import { createFakeMatchData } from '../../session/testMatchData';
import { ensureQuickProject, startQuickMatch } from './quickMatch';

/**
 * The function below reads this variable when it is called, so a test gives the code other data by
 * assigning it anew.
 */
let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);

// The remembered project id lies here; one left by an earlier case would decide the next.
beforeEach(() => localStorage.clear());

test.each([
  { name: 'the remembered one, whatever its name', remembered: 'renamed', found: 'renamed' },
  { name: 'the first of that name when the remembered one is gone', remembered: 'deleted', found: 'quick' },
  { name: 'the first of that name on a new device', remembered: null, found: 'quick' },
])('quick matches go to $name', async ({ remembered, found }) => {
  // Two traps are among the rows: `foreign` has the right name but another owner, and `later` has
  // the right name and owner but comes second.
  data = createFakeMatchData({
    projects: [
      { id: 'renamed', user_id: 'u1', name: 'Sundays' },
      { id: 'foreign', user_id: 'u2', name: 'Quick Analyses' },
      { id: 'quick', user_id: 'u1', name: 'Quick Analyses' },
      { id: 'later', user_id: 'u1', name: 'Quick Analyses' },
    ],
  });
  if (remembered) localStorage.setItem('zv_quick_project_u1', remembered);
  expect(await ensureQuickProject('u1')).toBe(found);
  // The found id replaces the remembered one, so `deleted` does not stay in the storage.
  expect(localStorage.getItem('zv_quick_project_u1')).toBe(found);
});

test('the first quick match makes the project, the second one uses it', async () => {
  data = createFakeMatchData();
  // The array's entries are awaited in turn: the first call has stored its project before the
  // second looks for one. Run side by side, both could find none.
  const ids = [
    await startQuickMatch('u1', 'handball', 'tag'),
    await startQuickMatch('u1', 'football', 'analysis'),
  ];
  const [project, ...more] = data.table('projects').values();
  expect(more).toEqual([]);
  expect(ids.map((id) => data.table('matches').get(id))).toMatchObject([
    { project_id: project?.id, sport: 'handball', competition: 'Quick tag' },
    { project_id: project?.id, sport: 'football', competition: 'Quick analysis' },
  ]);
  // Both calls write the same setting, and the later one wins over `tag`.
  expect(takeInitialWorkspaceTab()).toBe('analysis');
});

test('a new computer uses the project of the account, though its rows are still on their way', async () => {
  data = createFakeMatchData();
  // Marks the account's rows as not yet arrived; otherwise the cloud would not be asked.
  expectAccount('u1');
  onTestFinished(() => expectAccount(undefined));
  const cloud = vi.spyOn(webAdapter, 'select').mockResolvedValue([{ id: 'quick', name: 'Quick Analyses' }]);
  expect(await ensureQuickProject('u1')).toBe('quick');
  // Finding the project in the cloud must not insert a local row for it.
  expect(data.table('projects').size).toBe(0);

  // Nobody waits for a line that is down.
  cloud.mockRejectedValue(new Error('Failed to fetch'));
  // `quick` is still remembered from the first call, but neither source has such a row now, so a
  // project is made.
  const own = await ensureQuickProject('u1');
  expect([...data.table('projects').keys()]).toEqual([own]);
});
