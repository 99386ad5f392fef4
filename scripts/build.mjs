// Builds what changed since its last build: the UI, the shell and the local backend.
import { execFile } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { ROOT } from './install.mjs';

const SHARED = ['package.json', 'package-lock.json', 'tsconfig.json', 'bridge'];
const BUILDS = [
  {
    name: 'the user interface',
    config: 'vite.config.ts',
    sources: ['ui', 'assets', 'licences', 'scripts/appManifest.mjs', 'scripts/shippedFiles.mjs'],
    result: 'dist/index.html',
    // Another key, or none, makes another release. The others are written into the page.
    settings: /^(ZV_SIGNING_KEY$|VITE_)/,
  },
  {
    name: 'the page script',
    config: 'vite.page.config.ts',
    sources: ['shell'],
    result: 'dist-shell/page.js',
  },
  { name: 'the shell', config: 'vite.shell.config.ts', sources: ['shell'], result: 'dist-shell/main.js' },
  {
    name: 'the local backend',
    config: 'vite.backend.config.ts',
    sources: ['backend', 'supabase'],
    result: 'dist-backend/main.js',
  },
];
const STAMPS = join(ROOT, 'node_modules', '.cache', 'builds');
const LONGEST_BUILD_MS = 120_000;
const DAY_MS = 24 * 60 * 60_000;

export async function buildWhatChanged() {
  await Promise.all(BUILDS.map(buildIfChanged));
}

async function buildIfChanged({ name, config, sources, result, settings }) {
  const stamp = join(STAMPS, config);
  const state = stateOf([...SHARED, ...sources, config], settings);
  const isBuilt = () =>
    existsSync(join(ROOT, result)) && existsSync(stamp) && readFileSync(stamp, 'utf8') === state;
  // Without the lock: whoever finds all built may have no right to write here.
  if (isBuilt()) return;
  const unlock = await lock(`${stamp}.lock`);
  try {
    if (isBuilt()) return;
    await build({ name, config, result });
    writeFileSync(stamp, state);
  } finally {
    unlock();
  }
}

/** Two starts at the same time share one build: the second waits and finds it done. */
export async function lock(file) {
  mkdirSync(dirname(file), { recursive: true });
  while (true) {
    try {
      writeFileSync(file, String(process.pid), { flag: 'wx' });
      return () => rmSync(file, { force: true });
    } catch (error) {
      if (error.code !== 'EEXIST') throw error;
      const since = statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? Date.now();
      const isAbandoned = Date.now() - since > LONGEST_BUILD_MS || !isOwnerRunning(file);
      if (isAbandoned) rmSync(file, { recursive: true, force: true });
      await new Promise((done) => setTimeout(done, 100));
    }
  }
}

/** A build that was ended with Ctrl+C leaves its lock behind. */
function isOwnerRunning(file) {
  try {
    const owner = Number(readFileSync(file, 'utf8'));
    return owner === 0 || process.kill(owner, 0);
  } catch (error) {
    return error.code !== 'ESRCH';
  }
}

async function build({ name, config, result }) {
  console.log(`Building ${name}...`);
  const vite = join(ROOT, 'node_modules', 'vite', 'bin', 'vite.js');
  const options = ['--config', config, '--logLevel', 'warn', '--bypass-lock'];
  await promisify(execFile)(process.execPath, [vite, 'build', ...options], {
    // Test runners set their own, and the build would then carry the slow development version of React.
    env: { ...process.env, NODE_ENV: 'production' },
    cwd: ROOT,
    timeout: LONGEST_BUILD_MS,
  }).catch((error) => {
    throw new Error(`Building ${name} failed:\n${error.stdout}${error.stderr}`);
  });
  removeOldFiles(join(ROOT, dirname(result), 'assets'));
}

/** Builds add to their folder, because open windows still load from it. After a day none does. */
function removeOldFiles(folder) {
  if (!existsSync(folder)) return;
  for (const name of readdirSync(folder)) {
    const file = join(folder, name);
    if (Date.now() - statSync(file).mtimeMs > DAY_MS) rmSync(file, { recursive: true, force: true });
  }
}

/** Changes whenever a file comes, goes or is written, or an environment variable of such a name is set anew. */
function stateOf(paths, settings) {
  const hash = createHash('sha256');
  const names = Object.keys(process.env).filter((name) => settings?.test(name));
  for (const name of names.sort()) hash.update(`${name}=${process.env[name]}\n`);
  const visit = (path) => {
    const stat = statSync(path, { throwIfNoEntry: false });
    if (stat?.isDirectory()) {
      for (const entry of readdirSync(path).sort()) visit(join(path, entry));
    } else if (stat && !/\.test\.tsx?$/.test(path)) {
      hash.update(`${path} ${stat.size} ${stat.mtimeMs}\n`);
    }
  };
  for (const path of paths) visit(join(ROOT, path));
  return hash.digest('hex');
}

if (process.argv[1] === import.meta.filename) {
  await buildWhatChanged().catch((error) => {
    console.error(error.message);
    process.exitCode = 1;
  });
}
