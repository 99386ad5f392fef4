const WITHOUT_IDLE_MS = 250;

/** Runs when the page has nothing else to do, at the latest after `latestMs`. Gives the way to call it off. */
export function whenIdle(run: () => void, latestMs?: number): () => void {
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(run, WITHOUT_IDLE_MS);
    return () => clearTimeout(timer);
  }
  const request = requestIdleCallback(run, latestMs ? { timeout: latestMs } : undefined);
  return () => cancelIdleCallback(request);
}
