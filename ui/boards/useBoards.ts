/*
 * Gives a screen the tag boards of one sport and keeps them in step with this device and the
 * user's account. The hook creates a store, and its effects connect that store to the account and
 * to announced replacements. Once connected, the account is read when the page is idle, edits are
 * saved after a short delay, and hiding, leaving or unmounting saves at once. Saves carry the user
 * id only after a load has reported the account as read.
 */
import { useContext, useEffect } from 'react';
import type { Sport } from '../core/data/records';
import { isDesktop } from '../core/page/desktop';
import { registerPersistFlush } from '../core/page/persistFlush';
import { whenIdle } from '../core/page/whenIdle';
import { onAnnounced } from '../core/page/windowEvents';
import { AccountStatusContext } from '../core/platform/accountStatus';
import { useStore } from '../core/store';
import { useOwnStore } from '../core/useOwnStore';
import { migrateTagPanels } from '../model/migration';
import { takePulledBoards } from './accountChanges';
import { type BoardStore, createBoardStore } from './boardStore';
import { loadUserBoards, persistBoards } from './boardSync';

const LOAD_RETRY_MS = 5000;
/** Opening the screen must not wait for the account. */
const IDLE_WAIT_MS = 1200;
const SAVE_DELAY_MS = { desktop: 1400, page: 500 };

/** Keeps the store and the user's account in step while the store is shown. */
function connectToAccount(store: BoardStore, userId: string | null): () => void {
  // Asynchronous work outlives the cleanup, so it asks this flag before it touches the store or
  // starts a timer.
  let isOpen = true;
  let accountRead = false;
  let saveTimer: ReturnType<typeof setTimeout> | undefined;
  let retryTimer: ReturnType<typeof setTimeout> | undefined;
  store.setUserId(userId);

  // Drops the waiting save first, so a flush isn't followed by a second save of the same edits.
  // Before the account is read, the user id passed on is null.
  const save = (silent: boolean) => {
    clearTimeout(saveTimer);
    saveTimer = undefined;
    return persistBoards(store, { silent, userId: accountRead ? userId : null });
  };
  // Each change restarts the wait, so a run of quick edits ends in one save. A store that is no
  // longer dirty just loses its timer.
  const saveSoon = () => {
    clearTimeout(saveTimer);
    if (store.isDirty()) {
      saveTimer = setTimeout(() => void save(true), SAVE_DELAY_MS[isDesktop() ? 'desktop' : 'page']);
    }
  };

  async function load() {
    if (!userId) return;
    try {
      accountRead = await loadUserBoards(store, userId, () => isOpen);
    } catch (error) {
      console.warn('tag panels load failed', error);
      // Without the check, a failure that arrives after the cleanup would start a retry that
      // nobody clears.
      if (isOpen) retryTimer = setTimeout(load, LOAD_RETRY_MS);
    }
  }

  // A pull announced before the first successful load is ignored.
  const takePulled = () =>
    accountRead &&
    userId &&
    void takePulledBoards(store, userId, () => isOpen).catch((error) =>
      console.warn('pulled tag panels not read', error),
    );

  const saveNow = () => void save(true);
  // Mobile browsers may drop a hidden page without a pagehide event, so hiding counts as leaving.
  const saveOnHiding = () => document.visibilityState === 'hidden' && saveNow();
  const stops = [
    whenIdle(() => void load(), IDLE_WAIT_MS),
    store.state.subscribe(saveSoon),
    registerPersistFlush(() => save(false)),
    onAnnounced('zv-data-pulled', takePulled),
  ];
  window.addEventListener('pagehide', saveNow);
  document.addEventListener('visibilitychange', saveOnHiding);
  // The subscriptions end before the last save, so store changes made by that save can't start a
  // new timer.
  return () => {
    isOpen = false;
    clearTimeout(retryTimer);
    window.removeEventListener('pagehide', saveNow);
    document.removeEventListener('visibilitychange', saveOnHiding);
    for (const stop of stops) stop();
    saveNow();
  };
}

/** Boards of an imported file replace the user's. So do those that an administrator hands to everybody else. */
const followReplacements = (store: BoardStore, isAdmin: boolean) =>
  onAnnounced('zvp-admin-config-updated', (update) => {
    if (isAdmin && !update?.isOwnChoice) return;
    // An update without a sport counts as meant for this store; one for another sport is left
    // alone.
    if (!update?.force || !update.panels?.length || (update.sport ?? store.sport) !== store.sport) return;
    store.putInPlace(migrateTagPanels(update.panels, store.sport), { isStored: true });
  });

/** The tag boards of the open match's sport; none until that is known. */
export function useBoards(sport: Sport, isSportKnown: boolean, userId: string | null) {
  const { isAdmin } = useContext(AccountStatusContext);
  // The key changes from "football false" to "football true" when the sport is confirmed, even
  // though the sport itself stays the same.
  const store = useOwnStore(`${sport} ${isSportKnown}`, () => createBoardStore(sport, isSportKnown));
  useEffect(
    () => (isSportKnown ? connectToAccount(store, userId) : undefined),
    [store, isSportKnown, userId],
  );
  useEffect(() => followReplacements(store, isAdmin), [store, isAdmin]);
  const { boards, history } = useStore(store.state, (now) => now);
  return {
    boards,
    canUndoEdit: history.undo.length > 0,
    canRedoEdit: history.redo.length > 0,
    ...store.operations,
  };
}
