/*
 * Runs `askUser` against a small script that takes zenity's place at the front of the PATH and
 * never answers in time.
 */
import { chmodSync, mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { askUser, closeDialog } from './dialogs';

test.runIf(process.platform === 'linux')('an open dialog is cancelled when its window goes', async () => {
  const programs = mkdtempSync(join(tmpdir(), 'zv-dialogs-'));
  // `exec` puts sleep in the shell's place, so the kill reaches it and no child keeps the output
  // pipe open.
  writeFileSync(join(programs, 'zenity'), '#!/bin/sh\nexec sleep 60\n');
  chmodSync(join(programs, 'zenity'), 0o755);
  vi.stubEnv('PATH', programs + delimiter + process.env.PATH);
  vi.stubEnv('XDG_CURRENT_DESKTOP', '');

  const answer = askUser({ kind: 'folder', title: 'Choose' });
  expect(await askUser({ kind: 'folder', title: 'A second one meanwhile' })).toBeNull();
  closeDialog();
  expect(await answer).toBeNull();
  vi.unstubAllEnvs();
});
