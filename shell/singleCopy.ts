import { createHash } from 'node:crypto';
import { mkdirSync, rmdirSync, rmSync, statSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

/** The systems cut a longer socket path off. */
const LONGEST_SOCKET_PATH = 100;
/** Taking over from a dead copy takes milliseconds; whoever needs longer has died as well. */
const TAKEOVER_LIMIT_MS = 5000;
/** A copy that is busy for longer is there all the same. */
const ANSWER_LIMIT_MS = 5000;

/**
 * Two shells on one user-data folder would overwrite each other's database. The first one listens on a socket,
 * which means nothing once its process is gone. A second one knocks there and gets null. `onKnock` is the first
 * one's sign to come to the front; it answers false when it is about to end, and the second one waits for that.
 */
export async function claimFolder(folder: string, onKnock: () => boolean): Promise<(() => void) | null> {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const address = socketAddress(folder);
  while (true) {
    const server = await listenOn(address, onKnock);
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

const listenOn = (address: string, onKnock: () => boolean) =>
  new Promise<Server | null>((resolve, reject) => {
    const server = createServer((socket) => {
      socket.on('error', () => {});
      socket.end(onKnock() ? 'here' : '');
    });
    server.unref();
    server.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? resolve(null) : reject(error),
    );
    server.listen(address, () => resolve(server));
  });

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

/** One starter at a time, or the slower of two would remove the socket on which the faster already listens. */
async function removeDeadSocket(address: string) {
  const guard = `${address}.takeover`;
  try {
    mkdirSync(guard);
  } catch {
    const since = statSync(guard, { throwIfNoEntry: false })?.mtimeMs ?? 0;
    if (since > 0 && Date.now() - since > TAKEOVER_LIMIT_MS) rmSync(guard, { recursive: true, force: true });
    await wait(50);
    return;
  }
  try {
    if (!(await knock(address))) rmSync(address, { force: true });
  } finally {
    rmdirSync(guard);
  }
}
