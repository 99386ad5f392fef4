// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../../core/texts/lang';
import { createTagButton } from '../../model/tagPanel';
import { DraggableTagButton } from './DraggableTagButton';
import { LONG_PRESS_MS, useButtonDragDrop } from './useButtonDragDrop';

const BUTTONS = ['Pass', 'Shot'].map((label) => createTagButton({ id: label, label }));
const onMove = vi.fn();
const onClick = vi.fn();

function Board() {
  const { bindButton, bindGroup, over, drag, ghost } = useButtonDragDrop({ onMove });
  return (
    <div {...bindGroup('attack')}>
      {ghost}
      {BUTTONS.map((btn) => (
        <DraggableTagButton
          key={btn.id}
          btn={btn}
          bindButton={bindButton}
          over={over}
          isDraggingThis={drag?.id === btn.id}
          onClick={() => onClick(btn.id)}
        >
          <button type="button">{btn.label}</button>
        </DraggableTagButton>
      ))}
    </div>
  );
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
  // Nothing has a place in this document: whatever the point, it lies on the shot.
  document.elementsFromPoint = () => [screen.getByRole('button', { name: 'Shot' })];
  render(
    <LanguageProvider>
      <Board />
    </LanguageProvider>,
  );
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

type Pointer = 'mouse' | 'touch';

/** Presses "Pass", goes through the places on one line, lets go; the browser then reports a click. */
function drag(places: number[], pointerType: Pointer = 'mouse', holdMs = 0) {
  const pass = screen.getByRole('button', { name: 'Pass' });
  const pointer = { pointerId: 1, pointerType, button: 0, clientY: 0 };
  fireEvent.pointerDown(pass, { ...pointer, clientX: 0 });
  act(() => vi.advanceTimersByTime(holdMs));
  for (const clientX of places) fireEvent.pointerMove(window, { ...pointer, clientX });
  fireEvent.pointerUp(window, pointer);
  fireEvent.click(pass);
  vi.runAllTimers();
}

const TO_SHOT = ['Pass', { kind: 'btn', id: 'Shot', place: 'after', groupId: 'attack' }];

test.each([
  { name: 'less than 8 px is a click', places: [4, 7], clicks: 1, moves: [] },
  { name: '8 px start a drag, which has no target before the next move', places: [8], clicks: 0, moves: [] },
  { name: 'a drag moves the button and presses none', places: [8, 90], clicks: 0, moves: [TO_SHOT] },
  { name: 'a finger that moves at once scrolls', pointer: 'touch', places: [9, 90], clicks: 1, moves: [] },
  {
    name: 'a finger that rests drags',
    pointer: 'touch',
    hold: LONG_PRESS_MS,
    places: [8, 90],
    moves: [TO_SHOT],
  },
] as {
  name: string;
  pointer?: Pointer;
  hold?: number;
  places: number[];
  clicks?: number;
  moves: unknown[];
}[])('dragging: $name', ({ pointer, hold, places, clicks = 0, moves }) => {
  drag(places, pointer, hold);
  expect(onClick).toHaveBeenCalledTimes(clicks);
  expect(onMove.mock.calls).toEqual(moves);
});

test('the click after a drag presses again', () => {
  drag([8, 90]);
  fireEvent.click(screen.getByRole('button', { name: 'Pass' }));
  expect(onClick).toHaveBeenCalledExactlyOnceWith('Pass');
});
