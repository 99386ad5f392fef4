/** Allows `attempts` per key within `windowMs`, in memory. */
export function createAttemptLimit(attempts: number, windowMs: number, now = Date.now) {
  const timesOf = new Map<string, number[]>();
  const recent = (key: string) => (timesOf.get(key) ?? []).filter((time) => time > now() - windowMs);
  return {
    isReached: (key: string) => recent(key).length >= attempts,
    add(key: string) {
      // Old keys go when the table has grown: nobody fills the memory with invented addresses.
      if (timesOf.size > 10_000) {
        for (const old of timesOf.keys()) if (recent(old).length === 0) timesOf.delete(old);
      }
      timesOf.set(key, [...recent(key), now()]);
    },
    clear: (key: string) => void timesOf.delete(key),
  };
}
