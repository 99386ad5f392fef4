import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { buildWhatChanged } from './build.mjs';
import { installPackages, installSystemPrograms, ROOT } from './install.mjs';

/** Runs one of the built programs, after installing and building what is missing. */
export async function buildAndRun(program, systemPrograms = []) {
  try {
    installPackages();
    installSystemPrograms(systemPrograms);
    await buildWhatChanged();
  } catch (error) {
    console.error(error.message);
    process.exit(1);
  }
  const child = spawn(process.execPath, [join(ROOT, program), ...process.argv.slice(2)], {
    stdio: 'inherit',
  });
  // Ctrl+C reaches the program as well: it ends in its own time, and this process follows.
  process.on('SIGINT', () => {});
  process.on('SIGTERM', () => child.kill('SIGTERM'));
  child.on('exit', (code) => process.exit(code ?? 1));
}
