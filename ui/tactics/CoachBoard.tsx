import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { Sport } from '../core/data/records';
import { showNotice } from '../core/texts/notice';
import { normalizeSport } from '../model/matchSport';
import { detectPlayersFromVideoFrame } from './detection/detectPlayersFromVideoFrame';
import { withBoard } from './editor/boardEdits';
import { type Editor, hasWork, openEditor } from './editor/editor';
import { recorded } from './editor/history';
import { BoardScreen } from './screen/BoardScreen';
import { BoardDeskProvider, createBoardDesk, UNDO_NOTICE } from './screen/boardDesk';

/** The board that the notice of its closing has brought back; the next opening shows it. */
let broughtBack: Editor | null = null;

interface CoachBoardProps {
  onClose: () => void;
  /** Opens the board again: with it, closing by mistake loses nothing. */
  onReopen?: () => void;
  sport?: Sport;
  /** A picture to put behind the pieces. */
  initialFrameUrl?: string;
}

/** Over a video that is being analysed its players come onto the board; one step back brings the formation. */
function firstBoard(sport: Sport, initialFrameUrl?: string): Editor {
  const video = document.querySelector<HTMLVideoElement>('video[data-analysis-video="true"]');
  const found = video?.videoWidth ? detectPlayersFromVideoFrame(video, sport) : null;
  const editor = openEditor(sport);
  const board = found?.frameUrl ? recorded(withBoard(editor, { players: found.players })) : editor;
  return { ...board, frameUrl: initialFrameUrl ?? found?.frameUrl ?? null };
}

/** The tactics board. Nothing of it is stored: mount it anew for each opening. */
export default function CoachBoard({ onClose, onReopen, sport, initialFrameUrl }: CoachBoardProps) {
  const [desk] = useState(() =>
    createBoardDesk(broughtBack ?? firstBoard(normalizeSport(sport), initialFrameUrl)),
  );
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
