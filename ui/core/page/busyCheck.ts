type BusyCheck = () => boolean;

const checks = new Set<BusyCheck>();

/**
 * For work that a reload of the page would destroy, such as a running recording. While a check says true the
 * page never reloads by itself. Call the answer to take the check away.
 */
export function registerBusyCheck(check: BusyCheck): () => void {
  checks.add(check);
  return () => void checks.delete(check);
}

/** For work with a beginning and an end. */
export async function whileBusy<Result>(work: () => Promise<Result>): Promise<Result> {
  const stop = registerBusyCheck(() => true);
  try {
    return await work();
  } finally {
    stop();
  }
}

export const isBusy = () => [...checks].some((check) => check());
