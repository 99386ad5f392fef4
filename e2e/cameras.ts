import { chmodSync, mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findBrowser } from '../shell/host/browser';

/** A browser with made-up cameras: pictures that show the time. The application's own permission lets them in. */
export function browserWithCameras(count: number): string {
  const program = join(mkdtempSync(join(tmpdir(), 'zv-cameras-')), 'browser');
  writeFileSync(
    program,
    `#!/bin/sh\nexec '${findBrowser()}' --use-fake-device-for-media-stream=device-count=${count} "$@"\n`,
  );
  chmodSync(program, 0o755);
  return program;
}
