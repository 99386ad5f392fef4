// Installs what the project needs and lacks. Plain Node.js 20: it runs before any package is there.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 12)) {
  console.error(`Node.js 20.12 or later is needed, and this is ${process.version}.`);
  process.exit(1);
}

export const ROOT = join(import.meta.dirname, '..');

/** The Debian package that brings each program, and what a user without it has to know. */
const SYSTEM_PROGRAMS = {
  browser: {
    programs: ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge'],
    package: 'chromium',
  },
  dialogs: { programs: ['zenity', 'kdialog'], package: 'zenity' },
  links: { programs: ['xdg-open'], package: 'xdg-utils' },
  ffmpeg: { programs: ['ffmpeg'], package: 'ffmpeg' },
  display: { programs: ['Xvfb'], package: 'xvfb' },
  windowManager: { programs: ['openbox'], package: 'openbox' },
  keys: { programs: ['xdotool'], package: 'xdotool' },
  postgres: { programs: ['initdb', 'pg_ctlcluster'], package: 'postgresql' },
};
const ARABIC_FONTS = 'fonts-noto-core';

export function installPackages() {
  if (packagesAreInstalled()) return;
  console.log('Installing the npm packages...');
  // "ci" begins by deleting all packages, which only a first installation can afford.
  const how = existsSync(join(ROOT, 'node_modules')) ? ['install', '--no-save'] : ['ci'];
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  const { status } = spawnSync(npm, [...how, '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: ROOT,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) throw new Error('The npm packages could not be installed. Is there a network?');
}

/** npm notes what it installed; a package for another system is allowed to be missing. */
function packagesAreInstalled() {
  const note = join(ROOT, 'node_modules', '.package-lock.json');
  if (!existsSync(note)) return false;
  const installed = JSON.parse(readFileSync(note, 'utf8')).packages;
  const wanted = JSON.parse(readFileSync(join(ROOT, 'package-lock.json'), 'utf8')).packages;
  return Object.entries(wanted).every(
    ([path, { version, optional }]) =>
      path === '' || installed[path]?.version === version || (optional && !installed[path]),
  );
}

/**
 * Installs missing system programs where that is possible: as root on a system with apt.
 * Anywhere else it says in one line what to install, and only a missing browser stops the start.
 */
export function installSystemPrograms(names) {
  if (process.platform !== 'linux') return;
  const missing = names.filter((name) => !isThere(name));
  if (missing.length === 0) return;
  const packages = missing.map((name) => SYSTEM_PROGRAMS[name].package);
  if (missing.includes('browser')) packages.push(ARABIC_FONTS);

  if (process.getuid() !== 0 || !onPath('apt-get')) {
    console.log(
      `Please install: ${packages.join(' ')}   (Debian, Ubuntu: sudo apt install ${packages.join(' ')})`,
    );
    return;
  }
  console.log(`Installing ${packages.join(', ')}...`);
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  for (const step of [['update'], ['install', '-y', '--no-install-recommends', ...packages]]) {
    const { status, stdout, stderr } = spawnSync('apt-get', ['-q', ...step], { env, encoding: 'utf8' });
    if (status !== 0) console.log(`apt-get ${step[0]} failed:\n${(stdout + stderr).slice(-2000)}`);
  }
}

const isThere = (name) =>
  (name === 'browser' && Boolean(process.env.ZV_BROWSER)) || SYSTEM_PROGRAMS[name].programs.some(onPath);

const onPath = (program) =>
  (process.env.PATH ?? '').split(delimiter).some((folder) => existsSync(join(folder, program)));
