/*
 * Moves board lists between the open store, this device and the user's row in the account. A load
 * reads the row, then either lays it below unsent edits or picks one source and puts that in
 * place. A save writes here first, then takes in what the account has new, and only then writes
 * there. Both share one write helper, which tells the store which list has arrived, so that
 * `isDirty` stays right.
 */
import { isOffline } from '../core/data/backgroundSync';
import type { Sport } from '../core/data/records';
import { announce } from '../core/page/windowEvents';
import type { InBothLanguages } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { migrateTagPanels } from '../model/migration';
import { putBelowEdits, takeAccountChanges } from './accountChanges';
import type { BoardStore } from './boardStore';
import { isOwnCopy, preferredBoards } from './ownBoards';
import { persistPanelsLocal, readStoredTagPanels } from './panelStorage';
import { fetchGlobalTagPanelDefaults } from './platformPanels';
import { fetchUserTagPanelsRow, persistTagPanelsForUser } from './userPanels';

async function writeToAccount(store: BoardStore, userId: string) {
  // Taken before the wait: an edit during the write makes a new list, which then still differs
  // from the stored one.
  const { boards } = store.state.get();
  await persistTagPanelsForUser(userId, boards, { sport: store.sport, silent: true });
  store.wasStored(boards);
}

/**
 * Brings the boards of the account and those of this device together. Rejects when the account can't be read;
 * `isCurrent` tells whether anybody still waits for the answer.
 */
export async function loadUserBoards(
  store: BoardStore,
  userId: string,
  isCurrent: () => boolean,
): Promise<boolean> {
  const { sport } = store;
  // Strict, because a failed read taken for "no row" would let other boards be written over the
  // account's.
  const row = await fetchUserTagPanelsRow(userId, sport, { strict: true });
  const hasBoards = row || (isOwnCopy(sport, userId) && readStoredTagPanels(sport));
  const defaults =
    hasBoards || isOffline() ? null : await fetchGlobalTagPanelDefaults(sport).catch(() => null);
  // From here on store and device are changed, so an outdated answer has to stop now.
  if (!isCurrent()) return false;

  if (store.isDirty() && isOwnCopy(sport, userId)) {
    const openedUpdatedAt = store.getOpenedUpdatedAt();
    // Opened at 5 with a row of 10, the edits are joined with the row. With equal times they were
    // made on that very row and go out as they are.
    if (row && (!openedUpdatedAt || row.updatedAt > openedUpdatedAt)) putBelowEdits(store, row.panels);
    await writeToAccount(store, userId).catch((error) => console.warn('tag panels persist failed', error));
    return true;
  }

  try {
    const { panels, source } = preferredBoards(userId, sport, row);
    const chosen = [panels, defaults].find((list) => list && list.length > 0);
    const boards = migrateTagPanels(chosen ?? [], sport);
    store.putInPlace(boards, { isStored: source === 'cloud' });
    if (source === 'cloud') {
      // Keeping the row's time lets the next opening recognise this as a copy; a time of 0 is
      // passed as undefined.
      persistPanelsLocal(boards, sport, { userId, updatedAt: row?.updatedAt || undefined });
    } else {
      persistPanelsLocal(boards, sport, { userId });
      await writeToAccount(store, userId);
    }
  } catch (error) {
    console.warn('tag panels initial persist failed', error);
  }
  return true;
}

const SAVE_FAILED: Record<Sport, InBothLanguages> = {
  handball: {
    en: 'Could not save handball tag panels',
    ar: 'تعذر حفظ لوحات كرة اليد على الحساب',
  },
  football: {
    en: 'Could not save tag panels to your account',
    ar: 'تعذر حفظ لوحات التاج على الحساب',
  },
};

const LOCAL_SAVE_FAILED = { en: 'Could not save panels locally', ar: 'تعذر الحفظ محلياً (مساحة التخزين؟)' };

interface PersistOptions {
  /** In the background: a failure is reported, but not passed on. */
  silent: boolean;
  force?: boolean;
  /** Set once the account's boards have been read: before that, nothing may overwrite them. */
  userId: string | null;
}

export async function persistBoards(
  store: BoardStore,
  { silent, force, userId }: PersistOptions,
): Promise<void> {
  const { sport } = store;
  const { boards } = store.state.get();
  // An empty list is what a store holds before the sport is known, so it is not saved, even with
  // `force`.
  if (boards.length === 0 || !(force || store.isDirty())) return;
  const savedHere = store.saveLocally();
  announce('tag-panels-updated', { panels: boards, sport });
  if (!userId) return;
  try {
    await takeAccountChanges(store, userId);
    // Reads the store again, and so sends the joined list.
    await writeToAccount(store, userId);
  } catch (error) {
    console.warn('tag panels persist failed', error);
    showNotice({ kind: 'error', ...SAVE_FAILED[sport] });
    if (!silent) throw error;
    return;
  }
  if (!silent && !savedHere) showNotice({ kind: 'error', ...LOCAL_SAVE_FAILED });
}
