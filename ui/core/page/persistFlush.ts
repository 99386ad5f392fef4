type Flush = () => void | Promise<void>;

export interface FlushReport {
  ok: boolean;
  failed: number;
  total: number;
  errors: string[];
}

const callbacks = new Set<Flush>();

/** A screen that holds unsaved work registers how to save it, and calls the answer when it closes. */
export function registerPersistFlush(callback: Flush): () => void {
  callbacks.add(callback);
  return () => void callbacks.delete(callback);
}

/** Saves what every open screen holds, all at once. Never rejects: the report names what failed. */
export async function flushAllPersist(): Promise<FlushReport> {
  const errors: string[] = [];
  const flushes = [...callbacks].map(async (callback) => {
    try {
      await callback();
    } catch (error) {
      console.warn('persist flush failed', error);
      errors.push(error instanceof Error ? error.message : String(error));
    }
  });
  await Promise.all(flushes);
  return { ok: errors.length === 0, failed: errors.length, total: flushes.length, errors };
}
