import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeEach, onTestFinished } from 'vitest';

interface Closable {
  close: () => Promise<unknown>;
}

/**
 * Starts something that the tests of a file share, such as an application. A test that fails leaves it to nobody: the
 * next one, or its own second try, gets a new one.
 */
export function share<Shared extends Closable>(
  start: () => Promise<Shared>,
  onStart: (shared: Shared) => void,
) {
  let running: Shared | null = null;
  const end = async () => {
    const ended = running;
    running = null;
    await ended?.close();
  };
  beforeEach(async () => {
    if (running) return;
    running = await start();
    onStart(running);
  });
  afterEach(async ({ task }) => {
    if (task.result?.state === 'fail') await end();
  });
  afterAll(end);
}

/** An empty folder, which goes with the test. */
export function ownFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'zv-test-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}
