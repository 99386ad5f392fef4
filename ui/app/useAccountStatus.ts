import { useEffect, useState } from 'react';
import { backendClient } from '../core/data/backendClient';
import { readJson, writeStored } from '../core/page/storage';

interface Answer {
  userId: string;
  suspended: boolean;
  reason: string | null;
  deleted?: boolean;
}

const LAST_ANSWER_KEY = 'zv_account_status_v1';
/** A dead network must not keep anybody out: after this time the account counts as not suspended. */
const LONGEST_WAIT_MS = 4000;

async function ask(userId: string): Promise<Answer> {
  const { data, error } = await backendClient
    .from('account_status')
    .select('suspended, suspend_reason')
    .eq('user_id', userId)
    .maybeSingle();
  if (error) throw error;
  if (data) return { userId, suspended: Boolean(data.suspended), reason: data.suspend_reason || null };
  // A deleted account has no status, as most others. A backend that does not know the question answers with an error.
  const deleted = (await backendClient.rpc('account_exists')).data === false;
  return { userId, suspended: deleted, reason: null, deleted };
}

/**
 * Whether an administrator has suspended or deleted the account. The last answer holds until a new one comes, so that
 * no start waits for the network but the first. Asked again whenever the window gets the focus: a suspension
 * reaches a running copy, too.
 */
export function useAccountStatus(userId: string | undefined) {
  const [answer, setAnswer] = useState(() => readJson(LAST_ANSWER_KEY) as Answer | null);

  useEffect(() => {
    if (!userId) return;
    let current = true;
    const take = (fresh: Answer) => {
      if (!current) return;
      setAnswer(fresh);
      writeStored(LAST_ANSWER_KEY, JSON.stringify(fresh));
    };
    const giveUp = () =>
      current &&
      setAnswer((known) => (known?.userId === userId ? known : { userId, suspended: false, reason: null }));
    const refresh = () => void ask(userId).then(take, giveUp);

    refresh();
    const timer = setTimeout(giveUp, LONGEST_WAIT_MS);
    window.addEventListener('focus', refresh);
    return () => {
      current = false;
      clearTimeout(timer);
      window.removeEventListener('focus', refresh);
    };
  }, [userId]);

  const known = answer && answer.userId === userId ? answer : null;
  return {
    loading: userId !== undefined && !known,
    suspended: known?.suspended ?? false,
    suspendReason: known?.reason ?? null,
    deleted: known?.deleted ?? false,
  };
}
