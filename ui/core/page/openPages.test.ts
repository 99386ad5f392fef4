/*
 * Tries ifPageIsGone against a small imitation of the browser's locks: heirs of a gone page take
 * turns, and those of a living page never run.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { wait } from '../wait';
import { ifPageIsGone } from './openPages';

type Holder = (lock: object | null) => unknown;

/** As the browser's, which Node.js lacks. */
function fakeLocks() {
  const held = new Set<{ name: string; mode: LockMode }>();
  async function request(name: string, ...rest: [Holder] | [LockOptions, Holder]) {
    // The options may be left out, in which case the holder comes second and the mode is
    // exclusive.
    const [{ mode = 'exclusive', ifAvailable }, hold] = rest.length === 1 ? [{}, rest[0]] : rest;
    const isTaken = () =>
      [...held].some((other) => other.name === name && [mode, other.mode].includes('exclusive'));
    if (ifAvailable && isTaken()) return hold(null);
    // Nothing is awaited between the last check and `held.add`, so two waiters can't both get in.
    while (isTaken()) await wait(0);
    const lock = { name, mode };
    held.add(lock);
    await hold(lock);
    held.delete(lock);
  }
  vi.stubGlobal('navigator', { locks: { request } });
  onTestFinished(() => void vi.unstubAllGlobals());
  return request;
}

test('all who ask at once inherit from a page that is gone, in turn; nobody from one that lives', async () => {
  // The holder never finishes, so page "open" counts as alive throughout.
  void fakeLocks()('zv-page-open', () => new Promise(() => {}));
  const steps: string[] = [];
  const heir = (name: string) => async () => {
    steps.push(`${name} begins`);
    // Gives the second heir room to cut in, which the expected order would reveal.
    await wait(0);
    steps.push(`${name} ends`);
  };
  await Promise.all([
    ifPageIsGone('gone', heir('first')),
    ifPageIsGone('gone', heir('second')),
    ifPageIsGone('open', heir('third')),
  ]);
  expect(steps).toEqual(['first begins', 'first ends', 'second begins', 'second ends']);
});
