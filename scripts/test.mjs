// Proves the application: types, linter, unit tests, build, and the tests that drive its real window.
// The last line says "N passed, N failed"; a check that is no test counts as one failure when it fails.
import { spawn } from 'node:child_process';
import { chmodSync, existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildWhatChanged } from './build.mjs';
import { installPackages, installSystemPrograms, ROOT } from './install.mjs';

const STEP_LIMIT_MS = 14 * 60_000;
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
  const { code, output } = await run(command);
  console.log(`${name}: ${code === 0 ? 'good' : `failed\n${output}`}`);
  if (code !== 0) total.failed += 1;
}

async function tests(name, config, ...options) {
  console.log(`\n${name}`);
  const counts = join(folder, `${config}.json`);
  const vitest = join(ROOT, 'node_modules', 'vitest', 'vitest.mjs');
  const reporters = ['--reporter=default', '--reporter=./scripts/countingReporter.mjs'];
  const { code } = await run([vitest, 'run', '--config', config, ...reporters, ...options], {
    // What tests and their browsers leave behind goes with the folder.
    env: { ...process.env, ZV_TEST_COUNTS: counts, TMPDIR: folder, TEMP: folder, TMP: folder },
    stdio: 'inherit',
  });
  const { passed, failed } = existsSync(counts)
    ? JSON.parse(readFileSync(counts, 'utf8'))
    : { passed: 0, failed: 1 };
  total.passed += passed;
  total.failed += failed || (code === 0 ? 0 : 1);
}

function run(args, options = {}) {
  return new Promise((done) => {
    const child = spawn(process.execPath, args, { cwd: ROOT, timeout: STEP_LIMIT_MS, ...options });
    let output = '';
    const add = (chunk) => {
      output += chunk;
    };
    child.stdout?.on('data', add);
    child.stderr?.on('data', add);
    child.on('close', (code) => done({ code, output }));
  });
}
