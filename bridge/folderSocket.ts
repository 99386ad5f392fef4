import { mkdirSync, rmdirSync, rmSync, statSync } from 'node:fs';
import { connect, createServer, type Server, type Socket } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';

/*
 * Whoever works in a folder alone listens on a socket. Unlike a file with a process number, that means nothing once its
 * process is gone.
 */

/** Taking over from a dead process takes milliseconds; whoever needs longer has died as well. */
const TAKEOVER_LIMIT_MS = 5000;
const LOOK_AGAIN_MS = 50;

/** Null when the socket is there already, of a living process or a dead one. */
export const listenOn = (address: string, onVisit: (visitor: Socket) => void) =>
  new Promise<Server | null>((resolve, reject) => {
    const server = createServer(onVisit);
    server.unref();
    server.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? resolve(null) : reject(error),
    );
    server.listen(address, () => resolve(server));
  });

export const isAnswering = (address: string) =>
  new Promise<boolean>((resolve) => {
    const socket = connect(address, () => {
      socket.destroy();
      resolve(true);
    });
    socket.once('error', () => resolve(false));
  });

/** One at a time, or the slower of two would remove the socket on which the faster already listens. */
export async function removeDeadSocket(address: string) {
  const guard = `${address}.takeover`;
  try {
    mkdirSync(guard);
  } catch {
    const since = statSync(guard, { throwIfNoEntry: false })?.mtimeMs ?? 0;
    if (since > 0 && Date.now() - since > TAKEOVER_LIMIT_MS) rmSync(guard, { recursive: true, force: true });
    await wait(LOOK_AGAIN_MS);
    return;
  }
  try {
    if (!(await isAnswering(address))) rmSync(address, { force: true });
  } finally {
    rmdirSync(guard);
  }
}
