import { Fragment, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createStore, useStore } from '../store';

const shown = createStore<readonly { id: number; part: ReactNode }[]>([]);
let lastId = 0;

/**
 * Shows something that outlives the screen which asked for it, until the answer is called. It is there at once. What it
 * needs of the providers around that screen it has to bring along.
 */
export function showLasting(part: ReactNode): () => void {
  lastId += 1;
  const id = lastId;
  flushSync(() => shown.update((now) => [...now, { id, part }]));
  return () => shown.update((now) => now.filter((one) => one.id !== id));
}

/** Where that stands: near the root, within language and theme. */
export const LastingParts = () =>
  useStore(shown, (now) => now).map(({ id, part }) => <Fragment key={id}>{part}</Fragment>);
