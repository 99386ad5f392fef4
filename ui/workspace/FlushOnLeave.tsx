import { useEffect } from 'react';
import { flushAllPersist } from '../core/page/persistFlush';

const LEAVING = ['pagehide', 'beforeunload'] as const;

/** Saves what every open screen holds when the window is hidden or closed, and when the match is left. */
export function FlushOnLeave() {
  useEffect(() => {
    const flush = () => void flushAllPersist();
    const onVisibility = () => {
      if (document.visibilityState === 'hidden') flush();
    };
    for (const name of LEAVING) window.addEventListener(name, flush);
    document.addEventListener('visibilitychange', onVisibility);
    return () => {
      for (const name of LEAVING) window.removeEventListener(name, flush);
      document.removeEventListener('visibilitychange', onVisibility);
      flush();
    };
  }, []);
  return null;
}
