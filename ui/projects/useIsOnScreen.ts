import { useLayoutEffect, useRef } from 'react';

/** For work that ends later: its screen may have been left by then, and must not pull the user back. */
export function useIsOnScreen(): () => boolean {
  const isOnScreen = useRef(false);
  // Ends at once: other effects live on, hidden, while the next screen's code is on its way.
  useLayoutEffect(() => {
    isOnScreen.current = true;
    return () => {
      isOnScreen.current = false;
    };
  }, []);
  return () => isOnScreen.current;
}
