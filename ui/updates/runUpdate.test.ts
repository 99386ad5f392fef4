/*
 * Runs runUpdate against tools that record what they are asked to do. setUp returns two logs:
 * steps holds the calls in order, and notices holds the English text of what the user is told.
 * Each test changes one answer of the bridge, the save or the sync, then compares the outcome with
 * these logs. No timers or components take part.
 */
import { expect, test, vi } from 'vitest';
import type { UpdateCheck, UpdateResult } from '../../bridge/channels';
import type { Notice } from '../core/texts/notice';
import { runUpdate, type UpdateTools } from './runUpdate';

/**
 * 1048576 bytes divided by the same number gives the 1.0 MB that the download notice is expected
 * to show.
 */
const CHECK = {
  available: true,
  shellOk: true,
  remoteVersion: '1.2.0',
  changedFiles: 2,
  downloadBytes: 1048576,
};
const DONE: UpdateResult = {
  ok: true,
  version: '1.2.0',
  build: 'b',
  downloaded: 2,
  reused: 9,
  totalBytes: 4,
};

/** Tools of which everything succeeds, and what they are asked to do. */
function setUp(changes: { check?: Partial<UpdateCheck>; result?: UpdateResult; saveError?: string } = {}) {
  const steps: string[] = [];
  const notices: string[] = [];
  // Makes a tool that logs its name when it is called and resolves to nothing.
  const step = (name: string) => async () => void steps.push(name);
  const tools: UpdateTools = {
    bridge: {
      // The changes are spread last, so a case names just the fields in which it differs from
      // CHECK.
      checkUpdate: async () => ({ ...CHECK, ...changes.check }) as UpdateCheck,
      applyUpdate: async () => {
        steps.push('apply');
        return changes.result ?? DONE;
      },
      // Reports 1 of 4 bytes as soon as someone listens, which gives the 25% notice before
      // applyUpdate is called. The returned function logs the end of listening.
      onUpdateProgress: (tell) => {
        tell({ doneBytes: 1, totalBytes: 4, downloaded: 1, reused: 0, file: 'index.html' });
        return () => void steps.push('stop listening');
      },
    },
    saveAll: async () => {
      steps.push('save');
      const errors = changes.saveError ? [changes.saveError] : [];
      return { ok: errors.length === 0, failed: errors.length, total: 1, errors };
    },
    data: {
      flush: step('flush'),
      syncNow: async () => {
        steps.push('sync');
        return { pushed: 7, pulled: 0, errors: [] };
      },
    },
    refreshConfig: step('config'),
    applyDefaults: step('defaults'),
    // Joins the text with its detail or, failing that, its quote; filter drops the missing part,
    // so a plain notice has no separator.
    notify: ({ en, detail, quote }: Notice) =>
      void notices.push([en, detail?.en ?? quote].filter(Boolean).join(' | ')),
    dismiss: () => void notices.push('(taken away)'),
  };
  return { tools, steps, notices };
}

test('saves, synchronises, and brings the new interface', async () => {
  const { tools, steps, notices } = setUp();
  expect(await runUpdate('ana', tools)).toBe('updated');
  // Sync stands here twice: once before the defaults are applied and once after them. Listening
  // stops after apply has settled.
  expect(steps).toEqual([
    ...['save', 'flush', 'sync', 'config', 'defaults', 'sync', 'flush'],
    ...['apply', 'stop listening'],
  ]);
  expect(notices).toEqual([
    'Synced and account data updated | Tag events and boards preserved · pushed 7',
    'Downloading 1.2.0 (2 files · 1.0 MB)…',
    'Updating program… 25%',
    'Program updated to 1.2.0 | Reopening the interface now — your data is untouched',
  ]);
});

/**
 * The check still says that the shell is good enough; the refusal comes from applyUpdate.
 */
const TOO_OLD: UpdateResult = { ok: false, code: 'SHELL_TOO_OLD', error: 'SHELL_TOO_OLD' };

test.each([
  {
    name: 'nothing new',
    changes: { check: { available: false } },
    outcome: 'latest',
    notice: 'Program is up to date — sync complete',
  },
  {
    name: 'a build for a newer shell',
    changes: { check: { shellOk: false } },
    outcome: 'shell',
    notice: expect.stringContaining('This release needs a one-time reinstall'),
  },
  {
    name: 'a shell that turns out too old',
    changes: { result: TOO_OLD },
    outcome: 'shell',
    notice: expect.stringContaining('This release needs a one-time reinstall'),
  },
  {
    name: 'a download that fails',
    changes: { result: { ok: false as const, error: 'a.js: checksum mismatch' } },
    outcome: 'failed',
    notice: 'Update failed — check your internet | a.js: checksum mismatch',
  },
])('signed out, $name', async ({ changes, outcome, notice }) => {
  const { tools, steps, notices } = setUp(changes);
  expect(await runUpdate(null, tools)).toBe(outcome);
  // Without a user id saveAndSync is skipped as a whole, so the save leaves no trace.
  expect(steps).not.toContain('save');
  // The last notice is the one that counts, as a download has already announced itself and its
  // progress before it fails.
  expect(notices.at(-1)).toEqual(notice);
});

test('what cannot be saved stops the update; a line that fails does not', async () => {
  const unsaved = setUp({ saveError: 'Disk full' });
  expect(await runUpdate('ana', unsaved.tools)).toBe('failed');
  // The save error is thrown before the flush, so neither the sync nor the bridge is reached.
  expect(unsaved.steps).toEqual(['save']);
  expect(unsaved.notices).toEqual(['Update failed — check your internet | Disk full']);

  const offline = setUp();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Both syncs now reject. The first is logged to the console, the second makes saveAndSync answer
  // false, and the update still ends as updated.
  offline.tools.data.syncNow = () => Promise.reject(new Error('offline'));
  offline.tools.refreshConfig = () => Promise.reject(new Error('offline'));
  expect(await runUpdate('ana', offline.tools)).toBe('updated');
  expect(offline.notices[0]).toContain('Not all changes have reached your account');
});

test('changes that the backend refuses are not called synchronised', async () => {
  const { tools, notices } = setUp({ check: { available: false } });
  const errors = [{ table: 'matches', message: 'refused' }];
  // The sync resolves here, but with an error in its report; that counts as not synchronised, just
  // as a rejection does. The final notice then leaves out the words about the sync.
  tools.data.syncNow = async () => ({ pushed: 7, pulled: 0, errors });
  expect(await runUpdate('ana', tools)).toBe('latest');
  expect(notices).toEqual([
    expect.stringContaining('Not all changes have reached your account'),
    'Program is up to date',
  ]);
});
