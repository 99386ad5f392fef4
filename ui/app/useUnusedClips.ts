import { useEffect } from 'react';

/** When a start has long got its data. */
const AFTER_MS = 60_000;

/** Once per start, files that no shared clip needs any more are removed. What fails is left to the next one. */
export function useUnusedClips(userId: string | undefined) {
  useEffect(() => {
    if (!userId) return;
    const remove = async () => (await import('../sharing/unusedClips')).removeUnusedClips();
    const timer = setTimeout(
      () => remove().catch((error) => console.warn('clips not cleaned', error)),
      AFTER_MS,
    );
    return () => clearTimeout(timer);
  }, [userId]);
}
