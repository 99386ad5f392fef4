import { execFileSync } from 'node:child_process';
import type { App } from './app';

/** The process and all that it has started, which ends with it when the power goes. */
function withChildren(pid: number): number[] {
  const lines = execFileSync('ps', ['-eo', 'pid=,ppid='], { encoding: 'utf8' }).trim().split('\n');
  const all = lines.map((line) => line.trim().split(/\s+/).map(Number));
  const childrenOf = (parent: number): number[] =>
    all.flatMap(([child, of]) => (of === parent ? [child!, ...childrenOf(child!)] : []));
  return [pid, ...childrenOf(pid)];
}

export async function cutPower(app: App) {
  for (const pid of withChildren(app.pid)) {
    try {
      process.kill(pid, 'SIGKILL');
    } catch {
      // It went with its parent.
    }
  }
  await app.kill();
}
