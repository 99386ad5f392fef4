import { useEffect, useRef } from 'react';
import { isTextField } from '../../core/page/shortcutKeys';
import { usePlaylist } from '../../session/playlists/PlaylistProvider';
import { ruleOf } from '../tools/toolRules';
import { targetIds } from './canvasState';
import type { DrawingCanvas } from './drawingCanvas';
import { drawingCommand } from './drawingKeys';
import { closeMenu, confirmText } from './menus/styling';

/** Those of a drawing leave Escape and Delete to it. */
const PANELS = '[role=dialog]:not([data-drawing-panel]), [role=alertdialog], [role=menu], [role=listbox]';
/** They leave the focus where it is, and close before all else. */
const TOOL_SETTINGS = '.glint-settings-pop';

/**
 * The keys of the drawings. They are taken before the player and the workspace hear of them: there Space plays, and
 * arrows jump. Undo and redo come through the history that the canvas offers.
 */
export function useDrawingKeys(
  canvas: DrawingCanvas,
  isPresenting: boolean,
  onExit: () => void,
  onEscape: () => void,
) {
  const { playingPlaylistId } = usePlaylist();
  const latest = useRef({ isPresenting, onExit, onEscape, playsPlaylist: Boolean(playingPlaylistId) });
  latest.current = { isPresenting, onExit, onEscape, playsPlaylist: Boolean(playingPlaylistId) };

  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      const state = canvas.state.get();
      const { target } = event;
      const isOn = (selector: string) => target instanceof Element && target.closest(selector) !== null;
      const command = drawingCommand(event, {
        ...latest.current,
        // In the style menu, Enter saves all of it, and Escape closes it.
        isWriting: state.writing !== null && !state.menu,
        hasChain: Boolean(state.live) && ruleOf(state.live!.tool)?.made === 'chain',
        hasSelection: targetIds(state).length > 0,
        isTyping: isTextField(event.target) && !(state.menu && event.key === 'Escape'),
        isInPanel: isOn(PANELS) || (event.key === 'Escape' && document.querySelector(TOOL_SETTINGS) !== null),
      });
      if (!command || event.isComposing) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (event.repeat && command !== 'next' && command !== 'previous') return;
      run(command);
    }
    function run(command: NonNullable<ReturnType<typeof drawingCommand>>) {
      if (command === 'next') canvas.navigate(1);
      else if (command === 'previous') canvas.navigate(-1);
      else if (command === 'exit') latest.current.onExit();
      else if (command === 'confirmText') canvas.change(confirmText);
      else if (command === 'finish') canvas.pointer({ do: 'finish' });
      else if (command === 'delete') canvas.removeSelected();
      else if (command === 'duplicate') canvas.duplicate();
      else if (canvas.state.get().picking) canvas.change((now) => ({ ...now, picking: null, hover: null }));
      else {
        canvas.change((now) => ({
          // What was typed can be taken back.
          ...closeMenu(now, now.writing ? 'save' : 'keep'),
          live: null,
          hover: null,
        }));
        // A drag ends where it is.
        canvas.pointer({ do: 'release' });
        latest.current.onEscape();
      }
    }
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, [canvas]);
}
