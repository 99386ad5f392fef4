import { spawn } from 'node:child_process';
import { once } from 'node:events';
import type { Readable } from 'node:stream';

/** A screen of one's own: windows on the same one take the pointer from each other in the middle of a drag. */
export default async function showDisplay() {
  // ZV_SHOW=1 shows the windows on the developer's own screen.
  if (process.env.ZV_SHOW === '1') return;

  const display = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1920x1080x24', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  display.on('error', () => {
    throw new Error('The tests need Xvfb. Please install it (Debian, Ubuntu: sudo apt install xvfb).');
  });
  const [number] = await once(display.stdio[3] as Readable, 'data');
  process.env.DISPLAY = `:${String(number).trim()}`;
  // Full screen and focus are the work of a window manager.
  const manager = spawn('openbox', { stdio: 'ignore' });
  manager.on('error', () => console.warn('Without openbox the tests of the window fail. Please install it.'));
  return () => {
    manager.kill();
    display.kill();
  };
}
