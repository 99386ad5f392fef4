import { createContext, type ReactNode, useCallback, useContext, useEffect } from 'react';
import { createStore, type Store, useStore } from '../core/store';
import { useOwnStore } from '../core/useOwnStore';

interface KeptStates {
  /** By their names. */
  states: Map<string, Store<unknown>>;
  closing: AbortController;
}

const KeptStatesContext = createContext<KeptStates | null>(null);

/** Holds what `useKept` keeps of one match. */
export function KeptStatesOf({ matchId, children }: { matchId: string; children: ReactNode }) {
  const kept = useOwnStore(
    matchId,
    (): KeptStates => ({ states: new Map(), closing: new AbortController() }),
  );
  useEffect(() => () => kept.closing.abort(), [kept]);
  return <KeptStatesContext value={kept}>{children}</KeptStatesContext>;
}

function useKeptStates(): KeptStates {
  const kept = useContext(KeptStatesContext);
  if (!kept) throw new Error('useKept must be used within MatchProvider');
  return kept;
}

type SetState<Value> = (next: Value | ((now: Value) => Value)) => void;

/**
 * `useState` for what is still there when the user comes back to a view: it lives as long as the match is open. All who
 * use one name share its value, and the view may be gone when work that it began sets it.
 */
export function useKept<Value>(name: string, first: Value): [Value, SetState<Value>] {
  const { states } = useKeptStates();
  let state = states.get(name) as Store<Value> | undefined;
  if (!state) {
    state = createStore(first);
    states.set(name, state as Store<unknown>);
  }
  const { update } = state;
  const set = useCallback<SetState<Value>>(
    (next) => update(next instanceof Function ? next : () => next),
    [update],
  );
  return [useStore(state, (now) => now), set];
}

/** Ends work that goes on while other views are looked at, but not after the match. */
export const useMatchClosing = (): AbortSignal => useKeptStates().closing.signal;
