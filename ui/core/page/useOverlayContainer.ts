import { useEffect, useState } from 'react';

/** What is seen: outside a full-screen video nothing else of the page shows. */
export function useOverlayContainer(): Element {
  const [container, setContainer] = useState<Element>(() => document.fullscreenElement ?? document.body);
  useEffect(() => {
    const follow = () => setContainer(document.fullscreenElement ?? document.body);
    document.addEventListener('fullscreenchange', follow);
    return () => document.removeEventListener('fullscreenchange', follow);
  }, []);
  return container;
}
