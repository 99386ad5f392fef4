import { useEffect, useState } from 'react';
import { backendClient } from '../core/backendClient';

interface Suspension {
  suspended: boolean;
  reason: string | null;
}

const NOT_SUSPENDED: Suspension = { suspended: false, reason: null };
/** A dead network must not keep anybody out: after this time the account counts as not suspended. */
const LONGEST_WAIT_MS = 4000;

async function readSuspension(userId: string): Promise<Suspension> {
  const { data, error } = await backendClient
    .from('account_status')
    .select('suspended, suspend_reason')
    .eq('user_id', userId)
    .maybeSingle();
  if (error) throw error;
  return { suspended: Boolean(data?.suspended), reason: data?.suspend_reason || null };
}

/**
 * Whether an administrator has suspended the account. Asked again whenever the window gets the focus, so
 * that a suspension reaches a running copy; a failed read changes nothing.
 */
export function useAccountStatus(userId: string | undefined) {
  const [answer, setAnswer] = useState<Suspension & { userId?: string }>(NOT_SUSPENDED);

  useEffect(() => {
    if (!userId) return;
    let current = true;
    const take = (suspension: Suspension) => current && setAnswer({ ...suspension, userId });
    const giveUp = () =>
      current && setAnswer((known) => (known.userId === userId ? known : { ...NOT_SUSPENDED, userId }));
    const ask = () => void readSuspension(userId).then(take, giveUp);

    ask();
    const timer = setTimeout(giveUp, LONGEST_WAIT_MS);
    window.addEventListener('focus', ask);
    return () => {
      current = false;
      clearTimeout(timer);
      window.removeEventListener('focus', ask);
    };
  }, [userId]);

  const known = userId !== undefined && answer.userId === userId;
  return known
    ? { loading: false, suspended: answer.suspended, suspendReason: answer.reason }
    : { loading: userId !== undefined, suspended: false, suspendReason: null };
}
