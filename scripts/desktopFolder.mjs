// Makes the folder that an operator hands to his analysts: the built application with the settings of its backend. It
// needs Node.js and a browser, installs nothing and builds nothing.
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { parseEnv } from 'node:util';
import { publishableKey } from '../bridge/publishableKey.mjs';
import packageJson from '../package.json' with { type: 'json' };
import { buildWhatChanged } from './build.mjs';
import { installPackages, ROOT } from './install.mjs';

/** What desktops may know of `settings.env`. Others, such as the keys of the server, stay here. */
const NEEDED = ['ZV_BACKEND_URL', 'ZV_BACKEND_KEY', 'ZV_WEB_ORIGIN', 'DESKTOP_AUTH_SECRET'];
const ALSO = [
  'ZV_UPDATE_ORIGIN',
  'ZV_UPDATE_KEY',
  'ZV_SUPPORT_EMAIL',
  'ZV_SUPPORT_WHATSAPP',
  'ZV_WHATSAPP_SHARE',
  'ZV_OWNER_EMAIL',
  'ZV_FFMPEG_URL',
];
/** What the shell loads at run time; everything else is in its build. */
const SHELL_FILES = [
  'dist-shell',
  'node_modules/ws',
  ...['package.json', 'LICENSE', 'dist/sql-wasm.js', 'dist/sql-wasm.wasm'].map(
    (name) => `node_modules/sql.js/${name}`,
  ),
];

export function makeDesktopFolder(folder, settings) {
  const missing = NEEDED.filter((name) => !settings[name]?.trim());
  if (missing.length > 0) throw new Error(`settings.env lacks ${missing.join(', ')}; see docs/hosting.md`);
  publishableKey(settings.ZV_BACKEND_KEY);
  rmSync(folder, { recursive: true, force: true });
  const copy = (path) => {
    mkdirSync(dirname(join(folder, path)), { recursive: true });
    cpSync(join(ROOT, path), join(folder, path), { recursive: true });
  };
  // The folder of the build also holds what earlier ones left.
  const { files } = JSON.parse(readFileSync(join(ROOT, 'dist', 'app-manifest.json'), 'utf8'));
  const uiFiles = ['app-manifest.json', ...Object.keys(files)].map((name) => `dist/${name}`);
  for (const path of [...uiFiles, ...SHELL_FILES]) copy(path);
  const { name, version, type, engines } = packageJson;
  const scripts = { start: 'node dist-shell/main.js' };
  writeFileSync(
    join(folder, 'package.json'),
    JSON.stringify({ name, version, private: true, type, engines, scripts }, null, 2),
  );
  const lines = [...NEEDED, ...ALSO].filter((name) => settings[name]);
  writeFileSync(join(folder, 'settings.env'), lines.map((name) => `${name}="${settings[name]}"\n`).join(''));
}

if (process.argv[1] === import.meta.filename) {
  try {
    installPackages();
    await buildWhatChanged();
    const file = join(ROOT, 'settings.env');
    const text = existsSync(file) ? readFileSync(file, 'utf8').replace(/^\uFEFF/, '') : '';
    const folder = resolve(process.argv[2] ?? join(ROOT, 'desktop'));
    makeDesktopFolder(folder, { ...parseEnv(text), ...process.env });
    console.log(`Ready to hand out: ${folder}`);
  } catch (error) {
    console.error(error.message);
    process.exitCode = 1;
  }
}
