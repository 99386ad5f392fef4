import { useCallback, useLayoutEffect, useRef } from 'react';

/** A function that stays the same from one drawing to the next, and calls the one given last. */
export function useLatest<Args extends unknown[]>(run: (...args: Args) => void) {
  const latest = useRef(run);
  useLayoutEffect(() => {
    latest.current = run;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
}
