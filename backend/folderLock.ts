import { createHash } from 'node:crypto';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { isAnswering, listenOn, removeDeadSocket } from '../bridge/folderSocket';

// A backend whose application has just ended needs a moment to end as well.
const PATIENCE_MS = 10_000;

/** Two processes on one database folder destroy it. */
export async function lockFolder(folder: string, patienceMs = PATIENCE_MS): Promise<() => void> {
  const address = socketAddress(folder);
  const giveUpAt = Date.now() + patienceMs;
  while (true) {
    const server = await listenOn(address, (visitor) => visitor.destroy());
    if (server) return () => void server.close();
    if (!(await isAnswering(address))) await removeDeadSocket(address);
    else if (Date.now() > giveUpAt) throw new Error('Another running application uses this data folder');
    else await wait(200);
  }
}

export function socketAddress(folder: string) {
  const name = `zv-backend-${createHash('sha256').update(path.resolve(folder)).digest('hex').slice(0, 24)}`;
  return process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : path.join(tmpdir(), `${name}.sock`);
}
