// Builds what changed since its last build: the UI, the shell and the local backend.
import { execFile } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { ROOT } from './install.mjs';

const SHARED = ['package-lock.json', 'tsconfig.json', 'bridge'];
const BUILDS = [
  {
    name: 'the user interface',
    config: 'vite.config.ts',
    sources: ['ui', 'assets'],
    result: 'dist/index.html',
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

export async function buildWhatChanged() {
  await Promise.all(BUILDS.map(buildIfChanged));
}

async function buildIfChanged({ name, config, sources, result }) {
  const stamp = join(STAMPS, config);
  const state = stateOf([...SHARED, ...sources, config]);
  if (existsSync(join(ROOT, result)) && existsSync(stamp) && readFileSync(stamp, 'utf8') === state) return;

  console.log(`Building ${name}...`);
  const vite = join(ROOT, 'node_modules', 'vite', 'bin', 'vite.js');
  await promisify(execFile)(process.execPath, [vite, 'build', '--config', config, '--logLevel', 'warn'], {
    cwd: ROOT,
  }).catch((error) => {
    throw new Error(`Building ${name} failed:\n${error.stdout}${error.stderr}`);
  });
  mkdirSync(STAMPS, { recursive: true });
  writeFileSync(stamp, state);
}

/** Changes whenever a file comes, goes or is written. */
function stateOf(paths) {
  const hash = createHash('sha256');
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
