import { readStored, writeStored } from '../page/storage';
import { newLocalId } from '../uuid';

/**
 * Rows that were written before anyone signed in belong to this identity. Nothing signs in as it and it never
 * reaches the backend; the first sync of a signed-in user takes its rows over.
 */
export const OFFLINE_USER_ID_KEY = 'zvp_desktop_offline_user_id';
const OFFLINE_EMAIL = 'offline@desktop.invalid';
const SHORTEST_ID = 9;

export interface KnownUser {
  id?: string;
  email?: string | null;
  app_metadata?: { provider?: string };
}

export function getOfflineUserId(): string {
  const stored = readStored(OFFLINE_USER_ID_KEY);
  if (stored && stored.length >= SHORTEST_ID) return stored;
  const id = newLocalId('offline');
  writeStored(OFFLINE_USER_ID_KEY, id);
  return id;
}

export const isOfflineUser = (user: KnownUser | null | undefined): boolean =>
  !!user &&
  (user.email === OFFLINE_EMAIL ||
    user.app_metadata?.provider === 'desktop-offline' ||
    user.id === getOfflineUserId());
