import { useSyncExternalStore } from 'react';

const NARROW = '(max-width: 767px)';

function subscribe(listener: () => void) {
  const query = window.matchMedia(NARROW);
  query.addEventListener('change', listener);
  return () => query.removeEventListener('change', listener);
}

/** True while the window has the width of a phone. */
export const useNarrowScreen = () => useSyncExternalStore(subscribe, () => window.matchMedia(NARROW).matches);
