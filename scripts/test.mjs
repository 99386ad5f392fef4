// Proves the application: types, linter, unit tests, build, and the tests that drive its real window.
// The last line says "N passed, N failed"; a check that is no test counts as one failure when it fails.
import { spawn } from 'node:child_process';
import { chmodSync, existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildWhatChanged } from './build.mjs';
import { installPackages, installSystemPrograms, ROOT } from './install.mjs';

/** A step hangs when it finishes no test for so long. The slowest tests take a few minutes. */
const STANDSTILL_MINUTES = 14;
const folder = mkdtempSync(join(tmpdir(), 'zv-test-'));
// PostgreSQL refuses to run as root: its own user has to get through.
chmodSync(folder, 0o711);
const total = { passed: 0, failed: 0 };

try {
  installPackages();
  installSystemPrograms([
    'browser',
    'dialogs',
    'links',
    'ffmpeg',
    'display',
    'windowManager',
    'keys',
    'postgres',
  ]);
  await Promise.all([
    check('Types', ['node_modules/typescript/bin/tsc', '--noEmit']),
    check('Linter', ['node_modules/@biomejs/biome/bin/biome', 'check', '.']),
    check('Imports', ['scripts/house.mjs']),
    buildWhatChanged(),
  ]);
  await tests('Unit tests', 'vitest.config.ts');
  // A window can fail for reasons outside the application. The output names the tests that needed their second try.
  await tests('End-to-end tests', 'vitest.e2e.config.ts', '--retry=1');
} catch (error) {
  console.error(error.message);
  total.failed += 1;
}
try {
  rmSync(folder, { recursive: true, force: true, maxRetries: 5, retryDelay: 500 });
} catch {
  // A browser that is still closing holds a file.
}
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed > 0 ? 1 : 0);

async function check(name, command) {
  const { code, output } = await run(name, command);
  console.log(`${name}: ${code === 0 ? 'good' : `failed\n${output}`}`);
  if (code !== 0) total.failed += 1;
}

async function tests(name, config, ...options) {
  console.log(`\n${name}`);
  const counts = join(folder, `${config}.json`);
  const vitest = join(ROOT, 'node_modules', 'vitest', 'vitest.mjs');
  const reporters = ['--reporter=default', '--reporter=./scripts/countingReporter.mjs'];
  const { code } = await run(name, [vitest, 'run', '--config', config, ...reporters, ...options], {
    // What tests and their browsers leave behind goes with the folder.
    env: { ...process.env, ZV_TEST_COUNTS: counts, TMPDIR: folder, TEMP: folder, TMP: folder },
    stdio: ['inherit', 'inherit', 'inherit', 'ipc'],
  });
  const { passed, failed } = existsSync(counts)
    ? JSON.parse(readFileSync(counts, 'utf8'))
    : { passed: 0, failed: 1 };
  total.passed += passed;
  total.failed += failed || (code === 0 ? 0 : 1);
}

function run(name, args, options = {}) {
  return new Promise((done) => {
    const child = spawn(process.execPath, args, { cwd: ROOT, ...options });
    const standstill = setTimeout(() => {
      console.log(`\n${name}: ended, because nothing has finished for ${STANDSTILL_MINUTES} minutes.`);
      child.kill();
    }, STANDSTILL_MINUTES * 60_000);
    child.on('message', () => standstill.refresh());
    let output = '';
    const add = (chunk) => {
      output += chunk;
    };
    child.stdout?.on('data', add);
    child.stderr?.on('data', add);
    child.on('close', (code) => {
      clearTimeout(standstill);
      done({ code, output });
    });
  });
}
