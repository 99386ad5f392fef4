import { useCallback, useRef } from 'react';

/**
 * Of several questions on their way the last one's answer counts: `const isNewest = ask()` before a request, and
 * after it only `if (isNewest())` may touch the screen.
 */
export function useNewest() {
  const last = useRef(0);
  return useCallback(() => {
    last.current += 1;
    const own = last.current;
    return () => own === last.current;
  }, []);
}
