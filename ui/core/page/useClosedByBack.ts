import { useEffect, useRef } from 'react';

const MARK = 'zvOver';

/** While it is open, what lies over a screen has an entry in the browser's history: "Back" closes it, and the screen stays. */
export function useClosedByBack(open: boolean, onClose: () => void) {
  const latest = useRef(onClose);
  latest.current = onClose;
  useEffect(() => {
    if (!open) return;
    window.history.pushState({ ...window.history.state, [MARK]: true }, '');
    const close = () => latest.current();
    window.addEventListener('popstate', close);
    return () => {
      window.removeEventListener('popstate', close);
      // Closed in another way: the next "Back" shall not do nothing.
      if (window.history.state?.[MARK]) window.history.back();
    };
  }, [open]);
}
