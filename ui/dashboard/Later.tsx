import { type ReactNode, startTransition, useEffect, useState } from 'react';

/** What lies below the first screen of a long page: drawn once that can be read. */
export function Later({ children }: { children: ReactNode }) {
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => startTransition(() => setDrawn(true)), []);
  return isDrawn && children;
}
