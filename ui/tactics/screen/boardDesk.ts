import { createContext, useContext, useMemo } from 'react';
import { createStore, useStore } from '../../core/store';
import { dismissNotice, showNotice } from '../../core/texts/notice';
import { bringBack } from '../editor/boardEdits';
import type { BoardNotice, Editor } from '../editor/editor';

export const UNDO_NOTICE = {
  id: 'coach-board-undo',
  durationMs: 10_000,
  undo: { en: 'Undo', ar: 'تراجع' },
};

/** The open board: each press is a step from one state to the next, and says what it has to say. */
export function createBoardDesk(first: Editor) {
  const store = createStore(first);
  /** The frames behind which the notice offers to go back. */
  let offeredAt: Editor['frames'] | null = null;

  function say({ offersUndo, ...notice }: BoardNotice, before: Editor, after: Editor) {
    if (!offersUndo) return showNotice(notice);
    const { id, durationMs, undo } = UNDO_NOTICE;
    offeredAt = after.frames;
    const run = () => act((now) => bringBack(now, before));
    showNotice({ ...notice, id, durationMs, action: { ...undo, run } });
  }

  function act(change: (editor: Editor) => Editor) {
    const before = store.get();
    const after = change(before);
    const { notice } = after;
    store.update(() => (notice ? { ...after, notice: null } : after));
    // It would take newer work back.
    if (offeredAt && after.frames !== offeredAt) {
      offeredAt = null;
      dismissNotice(UNDO_NOTICE.id);
    }
    if (notice) say(notice, before, after);
  }

  return { store, act };
}

export type BoardDesk = ReturnType<typeof createBoardDesk>;

const DeskContext = createContext<BoardDesk | null>(null);
export const BoardDeskProvider = DeskContext;

export function useBoardDesk(): BoardDesk {
  const desk = useContext(DeskContext);
  if (!desk) throw new Error('useBoardDesk must be used on the board');
  return desk;
}

/** Pick what changes seldom: the state itself changes with each picture of the playback. */
export const useEditor = <Part>(pick: (editor: Editor) => Part): Part => useStore(useBoardDesk().store, pick);

/** A record of the board without its place: while it is dragged, its panel need not be drawn with each move. */
export function useWithoutPlace<Item extends object, Place extends keyof Item>(
  pick: (editor: Editor) => Item | undefined,
  place: readonly Place[],
): Omit<Item, Place> | undefined {
  const text = useEditor((editor) =>
    JSON.stringify(pick(editor), (key, value) => (place.includes(key as Place) ? undefined : value)),
  );
  return useMemo(() => text && JSON.parse(text), [text]);
}
