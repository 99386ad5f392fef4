import type { Session } from '@supabase/supabase-js';
import { useCallback, useEffect, useRef, useState } from 'react';
import { backendClient, SESSION_STORAGE_KEY } from '../core/data/backendClient';
import { endSession } from '../core/data/endSession';
import { isDesktop } from '../core/page/desktop';
import { mayLeaveScreen } from '../core/page/leaving';
import { readJson, readStored, removeStored, writeStored } from '../core/page/storage';
import { type GateState, type GateUser, HOME, type Navigation, navigated, withSession } from './gate';
import { queryClient } from './queryClient';
import {
  forgetOpenScreens,
  noteOpenScreens,
  readTrail,
  recoverScreens,
  stepTo,
  writeTrail,
} from './screenHistory';

/** Whose new password is awaited: a recovery link works once, and the page may be loaded anew before it is typed. */
const RECOVERY_KEY = 'zv_recovery';

const userOf = (session: Partial<Session> | null): GateUser | null =>
  session?.user?.id ? { id: session.user.id, email: session.user.email ?? null } : null;

/**
 * The user of the stored session. Without a network the client cannot renew an old session and reports
 * none at its start, but it keeps it: the user stays signed in. A session that the backend refuses is gone
 * from here.
 */
const storedUser = () => userOf(readJson(SESSION_STORAGE_KEY) as Partial<Session> | null);

/** A link out of a mail brings a session in the address, which only the client can check. */
export const addressBringsSession = () =>
  !isDesktop() && /[#&](access_token|error_description)=/.test(location.hash);

function firstState(): GateState {
  recoverScreens();
  const waiting: GateState = { user: null, sessionLoading: true, recovery: false, navigation: HOME };
  if (addressBringsSession()) return waiting;
  const user = storedUser();
  const isRecovering = user !== null && readStored(RECOVERY_KEY, 'session') === user.id;
  return withSession(waiting, user, isRecovering, readTrail(user?.id).at(-1));
}

/** Who is signed in, and where among the main screens. Each screen has its entry in the browser's history. */
export function useGate() {
  const [state, setState] = useState(firstState);
  const lastUserId = useRef(state.user?.id);
  const trail = useRef<Navigation[]>(undefined);
  trail.current ??= lastUserId.current
    ? [...readTrail(lastUserId.current).slice(0, -1), state.navigation]
    : [HOME];

  const report = useCallback((user: GateUser | null, byRecoveryLink = false) => {
    if (user?.id !== lastUserId.current) {
      // Answers that were fetched for one user are not for the next.
      queryClient.clear();
      trail.current = [HOME];
      removeStored(RECOVERY_KEY, 'session');
      if (user) writeTrail('replace', user.id, trail.current);
    }
    if (user && byRecoveryLink) writeStored(RECOVERY_KEY, user.id, 'session');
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

  const navigate = useCallback((change: Partial<Navigation>) => {
    const userId = lastUserId.current;
    const next = { ...(trail.current?.at(-1) ?? HOME), ...change };
    const step = stepTo(trail.current ?? [HOME], next);
    trail.current = step.trail;
    if (userId) noteOpenScreens(userId, step.trail);
    if (step.by > 0) window.history.go(-step.by);
    else if (userId && step.kind !== 'go') writeTrail(step.kind, userId, step.trail);
    setState((current) => navigated(current, next));
  }, []);

  useEffect(() => {
    let isLeaving = false;
    if (lastUserId.current) writeTrail('replace', lastUserId.current, trail.current ?? [HOME]);
    async function follow() {
      const shown = trail.current ?? [HOME];
      const isShown = () => JSON.stringify(readTrail(lastUserId.current)) === JSON.stringify(shown);
      // A step of `navigate` comes by here as well, after it has been taken.
      if (isLeaving || !lastUserId.current || isShown()) return;
      isLeaving = true;
      const mayLeave = await mayLeaveScreen();
      isLeaving = false;
      const wanted = readTrail(lastUserId.current);
      if (!mayLeave) {
        const back = shown.length - wanted.length;
        // Going nowhere would load the page anew.
        if (back === 0) writeTrail('replace', lastUserId.current ?? '', shown);
        else window.history.go(back);
        return;
      }
      trail.current = wanted;
      if (lastUserId.current) writeTrail('replace', lastUserId.current, wanted);
      setState((current) => navigated(current, wanted.at(-1) ?? HOME));
    }
    window.addEventListener('popstate', follow);
    return () => {
      window.removeEventListener('popstate', follow);
      forgetOpenScreens();
    };
  }, []);

  const endRecovery = useCallback(() => {
    removeStored(RECOVERY_KEY, 'session');
    setState((current) => ({ ...current, recovery: false }));
  }, []);
  const signOut = useCallback(async () => {
    await endSession();
    report(null);
  }, [report]);

  return { state, navigate, endRecovery, signOut };
}
