import { useEffect, useState } from 'react';
import { backendClient } from './backendClient';

/** The account behind boards and live recordings; null while signed out, and until it is known. */
export function useSignedInUserId(): string | null {
  const [userId, setUserId] = useState<string | null>(null);
  useEffect(() => {
    // The first call comes at once, with the session that is there.
    const { subscription } = backendClient.auth.onAuthStateChange((_, session) =>
      setUserId(session?.user.id ?? null),
    ).data;
    return () => subscription.unsubscribe();
  }, []);
  return userId;
}
