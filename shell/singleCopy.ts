import { createHash } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { listenOn, removeDeadSocket } from '../bridge/folderSocket';

/** The systems cut a longer socket path off. */
const LONGEST_SOCKET_PATH = 100;
/** A copy that is busy for longer is there all the same. */
const ANSWER_LIMIT_MS = 5000;

/**
 * Two shells on one user-data folder would overwrite each other's database. A second one knocks at the socket of the
 * first and gets null. `onKnock` is the first one's sign to come to the front; it answers false when it is about to end,
 * and the second one waits for that.
 */
export async function claimFolder(folder: string, onKnock: () => boolean): Promise<(() => void) | null> {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const address = socketAddress(folder);
  while (true) {
    const server = await listenOn(address, (visitor) => {
      visitor.on('error', () => {});
      visitor.end(onKnock() ? 'here' : '');
    });
    if (server) return () => void server.close();
    const answer = await knock(address);
    if (answer === 'here') return null;
    if (answer === 'ending') await wait(50);
    else await removeDeadSocket(address);
  }
}

function socketAddress(folder: string) {
  const name = `brellik-${createHash('sha256').update(folder).digest('hex').slice(0, 24)}`;
  if (process.platform === 'win32') return `\\\\.\\pipe\\${name}`;
  const inside = join(folder, 'running.sock');
  return Buffer.byteLength(inside) < LONGEST_SOCKET_PATH ? inside : join(tmpdir(), `${name}.sock`);
}

/** Null when nobody is there. */
const knock = (address: string) =>
  new Promise<'here' | 'ending' | null>((resolve) => {
    const socket = connect(address);
    socket.once('error', () => resolve(null));
    socket.once('data', () => resolve('here'));
    socket.once('close', () => resolve('ending'));
    socket.setTimeout(ANSWER_LIMIT_MS, () => {
      resolve('here');
      socket.destroy();
    });
  });
