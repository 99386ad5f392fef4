import type { Session } from '@supabase/supabase-js';
import { useCallback, useEffect, useRef, useState } from 'react';
import { backendClient, SESSION_STORAGE_KEY } from '../core/data/backendClient';
import { runBackgroundSync } from '../core/data/backgroundSync';
import { isDesktop } from '../core/page/desktop';
import { readJson, removeStored } from '../core/page/storage';
import { forgetHomeSection } from '../projects/home/homeSection';
import { type GateState, type GateUser, HOME, type Navigation, navigated, withSession } from './gate';
import { queryClient } from './queryClient';

const SIGN_OUT_WAIT_MS = 2000;

const userOf = (session: Partial<Session> | null): GateUser | null =>
  session?.user?.id ? { id: session.user.id, email: session.user.email ?? null } : null;

/**
 * The user of the stored session. Without a network the client cannot renew an old session and reports
 * none at its start, but it keeps it: the user stays signed in. A session that the backend refuses is gone
 * from here.
 */
const storedUser = () => userOf(readJson(SESSION_STORAGE_KEY) as Partial<Session> | null);

/** A link out of a mail brings a session in the address, which only the client can check. */
const addressBringsSession = () =>
  !isDesktop() && /[#&](access_token|error_description)=/.test(location.hash);

function firstState(): GateState {
  const waiting: GateState = { user: null, sessionLoading: true, recovery: false, navigation: HOME };
  return addressBringsSession() ? waiting : withSession(waiting, storedUser());
}

async function endSession() {
  // The last seconds' work still goes out, with the session's last token. It may be wanted on another computer.
  void runBackgroundSync();
  const told = backendClient.auth.signOut().catch(() => undefined);
  await Promise.race([told, new Promise((resolve) => setTimeout(resolve, SIGN_OUT_WAIT_MS))]);
  // Without a network the client would keep the session for the next start.
  removeStored(SESSION_STORAGE_KEY);
}

/** Who is signed in, and where among the main screens. */
export function useGate() {
  const [state, setState] = useState(firstState);
  const lastUserId = useRef(state.user?.id);

  const report = useCallback((user: GateUser | null, byRecoveryLink = false) => {
    if (user?.id !== lastUserId.current) {
      // Answers that were fetched for one user are not for the next.
      queryClient.clear();
      forgetHomeSection();
    }
    lastUserId.current = user?.id;
    setState((current) => withSession(current, user, byRecoveryLink));
  }, []);

  useEffect(() => {
    const { subscription } = backendClient.auth.onAuthStateChange((event, session) => {
      // Only the first report can be wrong about a stored session; another tab's sign-out is always right.
      const user = userOf(session) ?? (event === 'INITIAL_SESSION' ? storedUser() : null);
      report(user, event === 'PASSWORD_RECOVERY');
    }).data;
    return () => subscription.unsubscribe();
  }, [report]);

  const navigate = useCallback(
    (step: Partial<Navigation>) => setState((current) => navigated(current, step)),
    [],
  );
  const endRecovery = useCallback(() => setState((current) => ({ ...current, recovery: false })), []);
  const signOut = useCallback(async () => {
    await endSession();
    report(null);
  }, [report]);

  return { state, navigate, endRecovery, signOut };
}
