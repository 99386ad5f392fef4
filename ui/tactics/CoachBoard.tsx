import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { Sport } from '../core/data/records';
import { showNotice } from '../core/texts/notice';
import { normalizeSport } from '../model/matchSport';
import { type Editor, hasWork } from './editor/editor';
import { BoardScreen } from './screen/BoardScreen';
import { BoardDeskProvider, createBoardDesk, UNDO_NOTICE } from './screen/boardDesk';

/** The board that the notice of its closing has brought back; the next opening shows it. */
let broughtBack: Editor | null = null;

interface CoachBoardProps {
  onClose: () => void;
  /** Opens the board again: with it, closing by mistake loses nothing. */
  onReopen?: () => void;
  sport?: Sport;
}

/** The tactics board. Nothing of it is stored: mount it anew for each opening. */
export default function CoachBoard({ onClose, onReopen, sport = 'football' }: CoachBoardProps) {
  const [desk] = useState(() => createBoardDesk(normalizeSport(sport), broughtBack ?? undefined));
  const isClosedByUser = useRef(false);
  const reopen = useRef(onReopen);
  reopen.current = onReopen;
  useEffect(() => {
    broughtBack = null;
    return () => {
      const editor = desk.store.get();
      // Once the board is gone: its own line would take the notice along.
      if (isClosedByUser.current && reopen.current && hasWork(editor))
        setTimeout(() => offerReopening(editor, reopen.current));
    };
  }, [desk]);
  const close = () => {
    isClosedByUser.current = true;
    onClose();
  };
  return createPortal(
    <BoardDeskProvider value={desk}>
      <BoardScreen desk={desk} onClose={close} />
    </BoardDeskProvider>,
    document.body,
  );
}

function offerReopening(editor: Editor, onReopen: (() => void) | undefined) {
  const { id, durationMs, undo } = UNDO_NOTICE;
  const run = () => {
    broughtBack = { ...editor, isPlaying: false, isExporting: false, gesture: null };
    onReopen?.();
  };
  showNotice({
    kind: 'info',
    en: 'Coach board closed',
    ar: 'أُغلقت لوحة المدرب',
    id,
    durationMs,
    action: { ...undo, run },
  });
}
