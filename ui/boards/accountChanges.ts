import { boardContent, layEditsOver } from '../../bridge/joinBoards';
import { getDataAdapter } from '../core/data/getDataAdapter';
import type { Sport } from '../core/data/records';
import type { TagPanel } from '../model/tagPanel';
import type { BoardStore } from './boardStore';
import { stripPanelCounters } from './buttonCounters';
import {
  parseStoredPanels,
  persistPanelsLocal,
  readLocalTagPanelsUpdatedAt,
  stampSport,
} from './panelStorage';
import { readUserTagPanelsRow } from './userPanels';

/** The account's boards; those with nothing new in them are the known ones themselves. */
function withKnownBoards(theirs: TagPanel[], known: TagPanel[], sport: Sport): TagPanel[] {
  const asRead = parseStoredPanels(stampSport(stripPanelCounters(known), sport), sport) ?? [];
  const contents = new Map(asRead.map((board) => [board.id, boardContent(board)]));
  const knownById = new Map(known.map((board) => [board.id, board]));
  return theirs.map((board) =>
    contents.get(board.id) === boardContent(board) ? (knownById.get(board.id) ?? board) : board,
  );
}

/** Puts the account's boards in place; what was edited here since the store last had them stays on top. */
export function putBelowEdits(store: BoardStore, theirs: TagPanel[]) {
  const next = store.isDirty() ? layEditsOver(theirs, store.getStored(), store.state.get().boards) : theirs;
  store.wasStored(theirs);
  store.putInPlace(next, { isStored: false });
}

/**
 * Takes in what another computer has changed in the account since the store last saw it. Without this the next
 * edit would write the whole list of before over it.
 */
export async function takeAccountChanges(store: BoardStore, userId: string) {
  const { sport } = store;
  const row = await readUserTagPanelsRow(getDataAdapter(), userId, sport);
  if (!row) return null;
  const known = store.getStored();
  const theirs = withKnownBoards(row.panels, known, sport);
  if (theirs.length === known.length && theirs.every((board, at) => board === known[at])) return row;
  putBelowEdits(store, theirs);
  return row;
}

/** The same after a sync; this device then remembers the boards as a copy of the account's. */
export async function takePulledBoards(store: BoardStore, userId: string, isCurrent: () => boolean) {
  const row = await takeAccountChanges(store, userId);
  if (!row || store.isDirty() || !isCurrent()) return;
  if (readLocalTagPanelsUpdatedAt(store.sport) === row.updatedAt) return;
  persistPanelsLocal(store.state.get().boards, store.sport, { userId, updatedAt: row.updatedAt });
}
