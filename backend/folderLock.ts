import { createHash } from 'node:crypto';
import { rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

// A backend whose application has just ended needs a moment to end as well.
const PATIENCE_MS = 10_000;

/**
 * Two processes on one database folder destroy it. A listening socket marks the folder as taken: unlike
 * a file with a process number, it means nothing once its process is gone.
 */
export async function lockFolder(folder: string): Promise<() => void> {
  const name = `zv-backend-${createHash('sha256').update(path.resolve(folder)).digest('hex').slice(0, 24)}`;
  const address = process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : path.join(tmpdir(), `${name}.sock`);
  const giveUpAt = Date.now() + PATIENCE_MS;
  while (true) {
    const server = await listenOn(address);
    if (server) return () => void server.close();
    if (!(await isAnswering(address))) rmSync(address, { force: true });
    else if (Date.now() > giveUpAt) throw new Error('Another running application uses this data folder');
    else await wait(200);
  }
}

const listenOn = (address: string) =>
  new Promise<Server | null>((resolve, reject) => {
    const server = createServer((socket) => socket.destroy());
    server.unref();
    server.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? resolve(null) : reject(error),
    );
    server.listen(address, () => resolve(server));
  });

const isAnswering = (address: string) =>
  new Promise<boolean>((resolve) => {
    const socket = connect(address, () => {
      socket.destroy();
      resolve(true);
    });
    socket.once('error', () => resolve(false));
  });
