// Opens the application. On a fresh machine it first installs and builds what is missing.
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { buildWhatChanged } from './build.mjs';
import { installPackages, installSystemPrograms, ROOT } from './install.mjs';

try {
  installPackages();
  installSystemPrograms(['browser', 'dialogs', 'links']);
  await buildWhatChanged();
} catch (error) {
  console.error(error.message);
  process.exit(1);
}

const shell = spawn(process.execPath, [join(ROOT, 'dist-shell', 'main.js'), ...process.argv.slice(2)], {
  stdio: 'inherit',
});
// Ctrl+C reaches the shell as well: it saves, ends, and this process follows.
process.on('SIGINT', () => {});
process.on('SIGTERM', () => shell.kill('SIGTERM'));
shell.on('exit', (code) => process.exit(code ?? 1));
