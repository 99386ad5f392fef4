import { useSyncExternalStore } from 'react';

/** State changes are pure functions from old to new; the store only keeps the result and tells its readers. */
export function createStore<State>(state: State) {
  const listeners = new Set<() => void>();
  return {
    get: () => state,
    update(change: (state: State) => State) {
      const next = change(state);
      if (Object.is(next, state)) return;
      state = next;
      for (const listener of listeners) listener();
    },
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

export type Store<State> = ReturnType<typeof createStore<State>>;

/** Pick what the store holds: a list filtered in `pick` would be new each time and redraw for ever. */
export function useStore<State, Part>(store: Store<State>, pick: (state: State) => Part): Part {
  return useSyncExternalStore(store.subscribe, () => pick(store.get()));
}
