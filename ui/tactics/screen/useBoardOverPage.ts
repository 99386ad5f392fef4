import { useEffect, useRef } from 'react';
import { registerBusyCheck } from '../../core/page/busyCheck';
import { onParting } from '../../core/page/leaving';
import { claimHistory } from '../../core/page/sharedHistory';
import { hasWork } from '../editor/editor';
import { redo, undo } from '../editor/history';
import { type BoardDesk, useEditor } from './boardDesk';

/** While the board is open, the page around it rests, and its keys are the board's: Tab begins at its first tool. */
export function useBoardOverPage({ store, act }: BoardDesk, onClose: () => void) {
  const screen = useRef<HTMLDivElement>(null);
  const close = useRef(onClose);
  close.current = onClose;
  useEffect(() => {
    const page = document.getElementById('root');
    const focused = document.activeElement;
    if (page) page.inert = true;
    screen.current?.focus();
    const stopParting = onParting(async () => {
      close.current();
      return false;
    });
    const stopBusy = registerBusyCheck(() => hasWork(store.get()) || store.get().isExporting);
    return () => {
      stopParting();
      stopBusy();
      if (page) page.inert = false;
      if (focused instanceof HTMLElement) focused.focus();
    };
  }, [store]);

  const canUndo = useEditor((editor) => editor.undo.length > 0);
  const canRedo = useEditor((editor) => editor.redo.length > 0);
  useEffect(
    () => claimHistory({ undo: () => act(undo), redo: () => act(redo), canUndo, canRedo }),
    [act, canUndo, canRedo],
  );
  return screen;
}
