import type { Sport } from '../core/data/records';
import { createStore } from '../core/store';
import type { InBothLanguages } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { migrateTagPanels } from '../model/migration';
import type { TagPanel } from '../model/tagPanel';
import { type BoardHistory, NO_BOARD_HISTORY, rememberBoards, stepBack, stepForward } from './boardHistory';
import {
  keepEditedFrom,
  loadPanelsFromLocalStorage,
  persistPanelsLocal,
  readEditedFrom,
  readLocalTagPanelsOwner,
  readLocalTagPanelsUpdatedAt,
} from './panelStorage';

interface BoardsState {
  /** All boards of the sport, hidden ones too, without the match's counters. */
  boards: TagPanel[];
  history: BoardHistory;
}

type BoardChange = TagPanel[] | ((boards: TagPanel[]) => TagPanel[]);

/**
 * The boards of one sport while the tagging screen is open. Each edit is on this device at once. Before the
 * match has said its sport there are none.
 */
export function createBoardStore(sport: Sport, isSportKnown = true) {
  let userId: string | null = null;
  let inTransaction = false;
  const opened = isSportKnown ? loadPanelsFromLocalStorage(sport) : [];
  /** What `stored` is on this device while the account lacks edits: they outlive the page. */
  let editedFrom = isSportKnown ? readEditedFrom(sport) : null;
  /**
   * When this device's boards were last written before they were opened, in ms; 0 when it had none of its own, or edits
   * that the account never got: it may have changed before them.
   */
  let openedUpdatedAt = editedFrom ? 0 : readLocalTagPanelsUpdatedAt(sport);
  /** The list that the account has, or that the edits began with. */
  let stored = editedFrom ?? opened;
  const state = createStore<BoardsState>({ boards: opened, history: NO_BOARD_HISTORY });
  const boards = () => state.get().boards;
  const isDirty = () => boards() !== stored;

  function noteEdits() {
    const next = isDirty() ? stored : null;
    if (next === editedFrom || !isSportKnown) return;
    editedFrom = next;
    keepEditedFrom(next, sport);
  }

  function saveLocally() {
    if (boards().length === 0) return true;
    noteEdits();
    return persistPanelsLocal(boards(), sport, userId ? { userId } : {});
  }

  /** False when the browser refuses to store them: they are still on screen, and go to the account. */
  function updateBoards(change: BoardChange): boolean {
    const previous = boards();
    const next = typeof change === 'function' ? change(previous) : change;
    if (next === previous) return true;
    state.update(({ history }) => ({
      boards: next,
      history: inTransaction ? history : rememberBoards(history, previous),
    }));
    return inTransaction || saveLocally();
  }

  function travel(step: typeof stepBack, nothing: InBothLanguages, done: InBothLanguages) {
    const { history } = state.get();
    const next = step(history, boards());
    if (!next) {
      showNotice({ kind: 'info', ...nothing });
      return;
    }
    state.update(() => next);
    saveLocally();
    showNotice({ kind: 'success', ...done });
  }

  return {
    sport,
    getOpenedUpdatedAt: () => openedUpdatedAt,
    state,
    saveLocally,
    setUserId(id: string | null) {
      userId = id;
      const owner = readLocalTagPanelsOwner(sport);
      if (!id || !owner || owner === id || !isSportKnown) return;
      // The boards of whoever used this device before: with the first edit they would become this user's.
      stored = migrateTagPanels([], sport);
      openedUpdatedAt = 0;
      state.update(() => ({ boards: stored, history: NO_BOARD_HISTORY }));
    },

    getStored: () => stored,
    /** Edited since the account had them. */
    isDirty,
    /** A save that took a while says which list it wrote: later edits are still to come. */
    wasStored(saved: TagPanel[]) {
      stored = saved;
      noteEdits();
    },
    /** Boards from outside. The history goes: its steps would bring back the whole list of before. */
    putInPlace(next: TagPanel[], { isStored }: { isStored: boolean }) {
      if (isStored) stored = next;
      state.update(() => ({ boards: next, history: NO_BOARD_HISTORY }));
      noteEdits();
    },

    operations: {
      getBoards: boards,
      updateBoards,
      /** Told at once, while the screen still shows what was there before. */
      onBoardsChange: (listener: (boards: TagPanel[]) => void) => state.subscribe(() => listener(boards())),

      /** A drag makes many changes: they are one step of the history and one save. */
      beginBoardTransaction() {
        if (inTransaction) return;
        inTransaction = true;
        state.update((now) => ({ ...now, history: rememberBoards(now.history, now.boards) }));
      },
      commitBoardTransaction() {
        if (!inTransaction) return;
        inTransaction = false;
        saveLocally();
      },

      undoBoardEdit: () =>
        travel(
          stepBack,
          { en: 'Nothing to undo', ar: 'لا يوجد تراجع' },
          { en: '↶ Undone', ar: '↶ تم التراجع' },
        ),
      redoBoardEdit: () =>
        travel(
          stepForward,
          { en: 'Nothing to redo', ar: 'لا يوجد إعادة' },
          { en: '↷ Redone', ar: '↷ تم الإعادة' },
        ),
    },
  };
}

export type BoardStore = ReturnType<typeof createBoardStore>;
