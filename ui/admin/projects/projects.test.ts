/*
 * Runs backups, restores and the gathering of projects against a fake backend client that has
 * nothing but `rpc`. Each test that reaches the backend gives `rpc` its own answers, and a restore
 * gets its function as an argument. The real API code therefore runs between the tested functions
 * and the mock.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../../core/data/backendClient';
import type { AdminProjectBackup } from '../projectBackup';
import { backupsOfProjects, readBackups, restoreBackups } from './backupFiles';
import { findProjects, gatherProjects } from './gatherProjects';

const rpc = vi.fn();
replaceBackendClient({ rpc });

// Vitest runs a function returned from beforeEach as clean-up, and mockReset returns the mock
// itself: `void` keeps it from being called.
beforeEach(() => void rpc.mockReset());

const backup = (name: string) =>
  ({ format: 'zorvane-admin-project', project: { id: name, name } }) as unknown as AdminProjectBackup;

test('a file gives its backups, also among other things, or says that it has none', () => {
  const text = JSON.stringify([backup('a'), { format: 'other' }, null, backup('b')]);
  expect(readBackups(text).map(({ project }) => project.id)).toEqual(['a', 'b']);
  expect(readBackups(JSON.stringify(backup('a')))).toHaveLength(1);
  expect(() => readBackups('{"name":"package"}')).toThrow('Not a Brellik project backup');
  // Text that is no JSON is read as null, which the filter drops, so it ends in the same refusal.
  expect(() => readBackups('PK')).toThrow();
});

test('several projects leave as one file that can be read again', async () => {
  rpc.mockImplementation(async (_: string, args: { p_project_id: string }) => ({
    data: backup(args.p_project_id),
    error: null,
  }));
  const file = await backupsOfProjects(['a', 'b', 'c']);
  expect(readBackups(await file.text()).map(({ project }) => project.id)).toEqual(['a', 'b', 'c']);
});

test('a restore that fails half-way tells what is in the account', async () => {
  const error = new Error('full');
  const restore = vi
    .fn()
    .mockResolvedValueOnce({ counts: { matches: 3 } })
    .mockResolvedValueOnce({ counts: {} })
    .mockRejectedValueOnce(error);
  const backups = ['a', 'b', 'c', 'd'].map(backup);
  expect(await restoreBackups(backups, restore)).toEqual({
    projects: 2,
    matches: 3,
    failed: { name: 'c', error },
  });
  // The third backup failed, so 'd' was not tried.
  expect(restore).toHaveBeenCalledTimes(3);
});

test('projects of more than 500 accounts are gathered by four reads at once', async () => {
  let running = 0;
  let most = 0;
  rpc.mockImplementation(async (name: string, args: { p_offset: number; p_user_id: string }) => {
    if (name === 'admin_list_accounts') {
      // A full first page of 500 makes the listing ask for a second. Ten accounts of the first
      // page and all three of the second have a project: 13.
      const length = args.p_offset === 0 ? 500 : 3;
      const rows = Array.from({ length }, (_, index) => ({
        user_id: `u${args.p_offset + index}`,
        project_count: index < 10 ? 1 : 0,
      }));
      return { data: rows, error: null };
    }
    running += 1;
    most = Math.max(most, running);
    // Keeps each read open until a timer fires, so that `most` sees how many overlap.
    await new Promise((resolve) => setTimeout(resolve));
    running -= 1;
    // Compared as text, so the number is padded: u9 gives 009 and stays below 502.
    const created_at = `2026-01-${args.p_user_id.slice(1).padStart(3, '0')}`;
    const projects = [{ id: args.p_user_id, name: 'Cup', description: null, created_at }];
    return { data: { email: `${args.p_user_id}@x.org`, projects }, error: null };
  });
  const projects = await gatherProjects();
  expect(projects).toHaveLength(13);
  expect(projects[0]).toMatchObject({ id: 'u502', email: 'u502@x.org' });
  expect(most).toBe(4);
  expect(findProjects(projects, ' U502@ ').map(({ id }) => id)).toEqual(['u502']);
});
