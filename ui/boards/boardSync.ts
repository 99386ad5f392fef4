import type { Sport } from '../core/data/records';
import { announce } from '../core/page/windowEvents';
import type { InBothLanguages } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { migrateTagPanels } from '../model/migration';
import { putBelowEdits, takeAccountChanges } from './accountChanges';
import type { BoardStore } from './boardStore';
import {
  loadPanelsFromLocalStorage,
  persistPanelsLocal,
  readLocalTagPanelsOwner,
  readLocalTagPanelsUpdatedAt,
  readStoredTagPanels,
} from './panelStorage';
import { fetchGlobalTagPanelDefaults } from './platformPanels';
import { fetchUserTagPanelsRow, persistTagPanelsForUser, pickPreferredTagPanels } from './userPanels';

async function writeToAccount(store: BoardStore, userId: string) {
  const { boards } = store.state.get();
  await persistTagPanelsForUser(userId, boards, { sport: store.sport, silent: true });
  store.wasStored(boards);
}

/** Whether what this device holds is the user's, or nobody's. */
const isOwnCopy = (sport: Sport, userId: string) => [null, userId].includes(readLocalTagPanelsOwner(sport));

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
  const row = await fetchUserTagPanelsRow(userId, sport, { strict: true });
  const hasBoards = row || (isOwnCopy(sport, userId) && readStoredTagPanels(sport));
  const defaults =
    hasBoards || !navigator.onLine ? null : await fetchGlobalTagPanelDefaults(sport).catch(() => null);
  if (!isCurrent()) return false;

  const isOwn = isOwnCopy(sport, userId);
  if (store.isDirty() && isOwn) {
    const openedUpdatedAt = store.getOpenedUpdatedAt();
    if (row && (!openedUpdatedAt || row.updatedAt > openedUpdatedAt)) putBelowEdits(store, row.panels);
    await writeToAccount(store, userId).catch((error) => console.warn('tag panels persist failed', error));
    return true;
  }

  try {
    const localUpdatedAt = isOwn ? readLocalTagPanelsUpdatedAt(sport) : 0;
    // A copy of the account's boards is no edit: written back, it would undo what another computer has changed.
    const isCopy = localUpdatedAt > 0 && localUpdatedAt === row?.updatedAt;
    const { panels, source } = pickPreferredTagPanels({
      cloud: row,
      local: isOwn && !isCopy ? readStoredTagPanels(sport) : null,
      localUpdatedAt,
    });
    const chosen = [panels, defaults].find((list) => list && list.length > 0);
    const factory = () => (isOwn ? loadPanelsFromLocalStorage(sport) : createDefaultPanelsForSport(sport));
    const boards = migrateTagPanels(chosen ?? factory(), sport);
    store.putInPlace(boards, { isStored: source === 'cloud' });
    if (source === 'cloud') {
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
  if (boards.length === 0 || !(force || store.isDirty())) return;
  const savedHere = store.saveLocally();
  announce('tag-panels-updated', { panels: boards, sport });
  if (!userId) return;
  try {
    await takeAccountChanges(store, userId);
    await writeToAccount(store, userId);
  } catch (error) {
    console.warn('tag panels persist failed', error);
    showNotice({ kind: 'error', ...SAVE_FAILED[sport] });
    if (!silent) throw error;
    return;
  }
  if (!silent && !savedHere) showNotice({ kind: 'error', ...LOCAL_SAVE_FAILED });
}
