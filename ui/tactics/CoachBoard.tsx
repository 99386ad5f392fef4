import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { Sport } from '../core/data/records';
import { showNotice } from '../core/texts/notice';
import { normalizeSport } from '../model/matchSport';
import { detectPlayersFromVideoFrame } from './detection/detectPlayersFromVideoFrame';
import { withBoard } from './editor/boardEdits';
import { type Editor, hasWork, openEditor } from './editor/editor';
import { recorded } from './editor/history';
import { boardToShow, forgetBoard, keepBoard, showBoardNext } from './keptBoard';
import { BoardScreen } from './screen/BoardScreen';
import { type BoardDesk, BoardDeskProvider, createBoardDesk, UNDO_NOTICE } from './screen/boardDesk';

const KEEP_EVERY_MS = 1000;

interface CoachBoardProps {
  onClose: () => void;
  /** Opens the board again: with it, closing by mistake loses nothing. */
  onReopen?: () => void;
  sport?: Sport;
  /** Whose board it is: if the window closes over it, it is there again at his next start. */
  userId?: string;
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

function openingBoard(sport: Sport, initialFrameUrl?: string): Editor {
  const returning = boardToShow();
  if (!returning) return firstBoard(sport, initialFrameUrl);
  const atRest = { isPlaying: false, isExporting: false, gesture: null, writing: null };
  return { ...openEditor(sport), ...returning, ...atRest };
}

/** The tactics board. Each opening begins anew, unless the last one ended by mistake. */
export default function CoachBoard({ onClose, onReopen, sport, userId, initialFrameUrl }: CoachBoardProps) {
  const [desk] = useState(() => createBoardDesk(openingBoard(normalizeSport(sport), initialFrameUrl)));
  const isClosedByUser = useRef(false);
  const reopen = useRef(onReopen);
  reopen.current = onReopen;
  useEffect(() => {
    showBoardNext(null);
    return () => {
      const editor = desk.store.get();
      // Once the board is gone: its own line would take the notice along.
      if (isClosedByUser.current && reopen.current && hasWork(editor))
        setTimeout(() => offerReopening(editor, reopen.current));
    };
  }, [desk]);
  useEffect(() => (userId ? keepWhileOpen(desk, userId) : undefined), [desk, userId]);
  const close = () => {
    isClosedByUser.current = true;
    if (userId) forgetBoard(userId);
    onClose();
  };
  return createPortal(
    <BoardDeskProvider value={desk}>
      <BoardScreen desk={desk} onClose={close} />
    </BoardDeskProvider>,
    document.body,
  );
}

function keepWhileOpen({ store }: BoardDesk, userId: string) {
  let kept: Editor['frames'] | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  function keep() {
    timer = undefined;
    const editor = store.get();
    if (editor.frames === kept) return;
    kept = editor.frames;
    if (hasWork(editor)) keepBoard(userId, editor);
    else forgetBoard(userId);
  }
  const keepSoon = () => {
    timer ??= setTimeout(keep, KEEP_EVERY_MS);
  };
  keep();
  const stop = store.subscribe(keepSoon);
  window.addEventListener('pagehide', keep);
  return () => {
    stop();
    clearTimeout(timer);
    window.removeEventListener('pagehide', keep);
  };
}

function offerReopening(editor: Editor, onReopen: (() => void) | undefined) {
  const { id, durationMs, undo } = UNDO_NOTICE;
  const run = () => {
    showBoardNext(editor);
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
