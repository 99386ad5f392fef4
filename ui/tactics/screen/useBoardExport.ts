import { useEffect, useRef } from 'react';
import { importWithChunkReload } from '../../core/page/chunkReload';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { currentIndex, type Editor } from '../editor/editor';
import { onReadyBoard } from '../editor/frameList';
import type { BoardScene } from '../export/boardImage';
import { boardAt } from '../frames/boardAt';
import type { BoardLook } from '../picture/look';
import type { StageSize } from './BoardStage';
import type { BoardDesk } from './boardDesk';

const load = () => importWithChunkReload(() => import('../export/exportBoard'));

const sceneOf = (editor: Editor, size: StageSize, look: BoardLook): BoardScene => ({
  ...size,
  look,
  sport: editor.sport,
  layout: editor.layout,
  showNumbers: editor.showNumbers,
  showPlayers: editor.showPlayers,
  frameUrl: editor.showSource ? editor.frameUrl : null,
});

/** Saves what the board shows. A video is made of copies: meanwhile the board rests, and closing it ends the export. */
export function useBoardExport({ store, act }: BoardDesk, size: StageSize, look: BoardLook) {
  const showFailure = useFailureToast();
  const tellOfFailure = (error: unknown) => void showFailure(error, 'Could not export', 'تعذّر التصدير');
  const running = useRef<AbortController | null>(null);
  useEffect(() => () => running.current?.abort(new DOMException('Aborted', 'AbortError')), []);

  async function saveImage() {
    const editor = store.get();
    const { frames, position, isPlaying } = editor;
    const index = isPlaying ? Math.floor(position) : currentIndex(editor);
    const view = boardAt(frames, index, isPlaying ? position - index : 0);
    const exporter = await load().catch(tellOfFailure);
    await exporter?.exportBoardPng(view, sceneOf(editor, size, look));
  }

  async function saveVideo() {
    if (store.get().frames.length < 2)
      return showNotice({ kind: 'info', en: 'Add at least 2 frames', ar: 'أضف إطارين على الأقل' });
    act((editor) => onReadyBoard(editor, (still) => ({ ...still, isExporting: true, openMenu: null })));
    const editor = store.get();
    if (!editor.isExporting || running.current) return;
    const controller = new AbortController();
    running.current = controller;
    try {
      const exporter = await load().catch(tellOfFailure);
      await exporter?.exportBoardVideo(editor.frames, sceneOf(editor, size, look), controller.signal);
    } finally {
      running.current = null;
      act((now) => ({ ...now, isExporting: false }));
    }
  }
  return { saveImage, saveVideo };
}
