// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '../../core/store';
import { MatchProvider } from '../../session/MatchContext';
import { PlaylistProvider } from '../../session/playlists/PlaylistProvider';
import { MATCH, setUpTestMatch } from '../../session/testMatch';
import { VideoSourceProvider } from '../../session/videos/VideoSourceProvider';
import { type CanvasState, EMPTY_CANVAS, undoStep } from './canvasState';
import type { DrawingCanvas } from './drawingCanvas';
import { openMenu, writeInMenu } from './menus/styling';
import { useDrawingKeys } from './useDrawingKeys';

setUpTestMatch();

const text = { id: 'a', tool: 'text', text: 'Free' };
/**
 * The menu is open on the text element before the hook is mounted, so each case starts in the
 * middle of styling.
 */
const open = openMenu({ ...EMPTY_CANVAS, isReady: true, elements: [text] }, text, { x: 0, y: 0 });

function TextField({ canvas }: { canvas: DrawingCanvas }) {
  const nothing = () => {};
  // The hook listens on the document in the capture phase, so a key pressed in the textarea
  // reaches it first. Escape counts as typing there unless a menu is open.
  useDrawingKeys(canvas, false, nothing, nothing);
  return <textarea aria-label="Text" />;
}

test.each<[string, CanvasState, string]>([
  ['before a word is typed', open, 'Free'],
  ['after it, which undo takes back', writeInMenu(open, 'a', 'Alone'), 'Alone'],
])('Escape closes the style menu from its text field: %s', (_, start, kept) => {
  const state = createStore(start);
  // Escape needs no more of the canvas than this: it changes the state, then sends a release to
  // end a drag.
  const canvas = { state, change: state.update, pointer: () => {} } as unknown as DrawingCanvas;
  render(
    <VideoSourceProvider matchId={MATCH} userId={null}>
      <MatchProvider matchId={MATCH} userId={null}>
        <PlaylistProvider matchId={MATCH} userId={null}>
          <TextField canvas={canvas} />
        </PlaylistProvider>
      </MatchProvider>
    </VideoSourceProvider>,
  );
  fireEvent.keyDown(screen.getByLabelText('Text'), { key: 'Escape' });
  const closed = state.get();
  expect([closed.menu, closed.writing, closed.elements[0]?.text]).toEqual([null, null, kept]);
  // Closing keeps the typed word as a step of its own: undo leads from "Alone" back to "Free".
  // With nothing typed, the text is the same after undo.
  expect(undoStep(closed).elements).toEqual([text]);
});
