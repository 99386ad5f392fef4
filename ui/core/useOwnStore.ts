import { useState } from 'react';

/** A provider's store for one match. Another match gets a new one, so nothing of the first can reach it. */
export function useOwnStore<Store>(matchId: string | null, create: (matchId: string | null) => Store): Store {
  const [own, setOwn] = useState(() => ({ matchId, store: create(matchId) }));
  if (own.matchId === matchId) return own.store;
  const next = { matchId, store: create(matchId) };
  setOwn(next);
  return next.store;
}
