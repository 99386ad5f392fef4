import { useCallback, useSyncExternalStore } from 'react';

const PHONE_PX = 768;

/** True while the window is narrower than that; by default, while it has the width of a phone. */
export function useNarrowScreen(belowPx = PHONE_PX) {
  const query = `(max-width: ${belowPx - 1}px)`;
  const subscribe = useCallback(
    (listener: () => void) => {
      const list = window.matchMedia(query);
      list.addEventListener('change', listener);
      return () => list.removeEventListener('change', listener);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => window.matchMedia(query).matches);
}
