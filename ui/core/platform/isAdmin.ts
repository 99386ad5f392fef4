/*
 * Looks up the user's admin role in the backend and keeps the answer together with the user id it
 * was given for. An error counts as not being an administrator.
 */
import { useEffect, useState } from 'react';
import { backendClient } from '../data/backendClient';
import { isOfflineUser } from '../data/offlineUser';
import { isDesktop } from '../page/desktop';

async function holdsAdminRole(userId: string): Promise<boolean> {
  const { data, error } = await backendClient
    .from('user_roles')
    .select('role')
    .eq('user_id', userId)
    .eq('role', 'admin')
    .maybeSingle();
  if (error) console.warn('useIsAdmin error', error.message);
  // maybeSingle gives null data without an error when no row matches, which means the user lacks
  // the role.
  return !error && data !== null;
}

/** Whether the user is an administrator of the platform. `loading` until that is known. */
export function useIsAdmin(userId: string | null | undefined) {
  const [answer, setAnswer] = useState<{ userId: string; isAdmin: boolean } | null>(null);
  // Without a user, or for the desktop's offline identity, nothing is asked: the result is at once
  // false and not loading.
  const asks = Boolean(userId) && !(isDesktop() && isOfflineUser({ id: userId! }));

  useEffect(() => {
    if (!asks || !userId) return;
    let current = true;
    // After a change of user or an unmount, a late answer is dropped here.
    const take = (isAdmin: boolean) => current && setAnswer({ userId, isAdmin });
    holdsAdminRole(userId).then(take, (error) => {
      console.warn('useIsAdmin error', error);
      take(false);
    });
    return () => {
      current = false;
    };
  }, [userId, asks]);

  // An answer for an earlier user says nothing about this one.
  const known = answer?.userId === userId ? answer : null;
  return { isAdmin: asks && Boolean(known?.isAdmin), loading: asks && !known };
}
