/*
 * Keeps a growing set of lit ids: each non-empty batch joins it at once and leaves after its own
 * four seconds. A batch is told by the identity of its set, so a new set starts a new timer.
 */
import { useEffect, useRef, useState } from 'react';

const FRESH_MS = 4000;

/** Each of the ids for a few seconds, also when others come meanwhile. */
export function useFading(ids: ReadonlySet<string>): ReadonlySet<string> {
  const [lit, setLit] = useState<ReadonlySet<string>>(ids);
  const timers = useRef(new Set<ReturnType<typeof setTimeout>>());
  useEffect(() => {
    if (ids.size === 0) return;
    setLit((before) => new Set([...before, ...ids]));
    const fading = setTimeout(() => {
      timers.current.delete(fading);
      setLit((before) => new Set([...before].filter((id) => !ids.has(id))));
    }, FRESH_MS);
    timers.current.add(fading);
  }, [ids]);
  // Timers are stopped at unmount alone: clearing them when new ids come would leave the earlier
  // batch lit.
  useEffect(() => {
    const running = timers.current;
    return () => {
      for (const timer of running) clearTimeout(timer);
    };
  }, []);
  return lit;
}
