/*
 * Turns pointer presses on the canvas into a new selection or into changes of the board. A press
 * on a button selects it and may become a drag, a press on bare ground draws a selection
 * rectangle, and the two resize functions are for handles that the caller draws. Moving and
 * resizing share `changeByDragging`, which opens a transaction at the first real movement and
 * commits it at the end. One gesture runs at a time: `leave` holds the way to stop it, and the
 * next press calls that first.
 */
import { type MouseEvent, type PointerEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { followPointer, swallowClick } from '../../core/followPointer';
import type { TagPanel } from '../../model/tagPanel';
import type { BoardEditing } from '../boardEditing';
import { tagButtonIdAt } from '../buttons/tagButtonIdAt';
import { type Box, buttonSize, canvasSize } from './boardGeometry';
import {
  boxBetween,
  buttonsInBox,
  draggedPlaces,
  hasMoved,
  type Point,
  type ResizeAxis,
  resizedButton,
  resizedCanvas,
  type Selection,
  selectionAfterClick,
  selectionAtPress,
} from './freeBoardGestures';

const isAdding = ({ shiftKey, ctrlKey, metaKey }: PointerEvent | MouseEvent) =>
  shiftKey || ctrlKey || metaKey;

interface GestureOptions {
  /** The element that shows the canvas, smaller than it where there is no room. */
  surface: RefObject<HTMLElement | null>;
  panel: TagPanel;
  editing: BoardEditing;
  selection: Selection;
  onSelect: (selection: Selection) => void;
}

/** What the pointer does on a free board in edit mode. */
export function useFreeBoardGestures({ surface, panel, editing, selection, onSelect }: GestureOptions) {
  /** The selection rectangle while it is drawn. */
  const [frame, setFrame] = useState<Box | null>(null);
  // The selection as it was before the press. The press has already replaced it by the time the
  // click comes, so the click has to start from this one to decide what a modifier key adds or
  // takes away. It is null after each click, and a click without a press before it uses the
  // current selection.
  const foundAtPress = useRef<Selection | null>(null);
  // Stops the gesture that is running, null where there is none. It is also called on unmount, so
  // no pointer listener outlives the board.
  const leave = useRef<(() => void) | null>(null);
  useEffect(() => () => leave.current?.(), []);

  const canvas = canvasSize(panel);
  // Window pixels per canvas unit. A canvas 1000 wide that is shown 500 wide gives 0.5, so a
  // pointer that moves 50 pixels has moved 100 units. Without a surface element it is 1.
  const scale = () => (surface.current?.clientWidth ?? canvas.width) / canvas.width;

  /** `change` is told how far the pointer has come. All changes of one gesture are one step of the history. */
  const changeByDragging = (press: PointerEvent, change: (moved: Point) => void) => {
    if (press.button !== 0) return;
    // A second finger takes over.
    leave.current?.();
    // Read once for the whole gesture: resizing the canvas changes the scale, and the same pointer
    // distance would then mean something else halfway through.
    const startScale = scale();
    let hasBegun = false;
    // A press that never became a drag has no transaction to commit, and its click must still
    // arrive. After a drag the click is swallowed, or it would change the selection again.
    const end = () => {
      leave.current = null;
      if (!hasBegun) return;
      swallowClick();
      editing.commitBoardTransaction();
    };
    const unfollow = followPointer(press.pointerId, {
      onMove({ clientX, clientY }) {
        // Measured from the press and not from the last event, so `change` must work from the
        // state at the start and must not add the distances up.
        const moved = {
          x: (clientX - press.clientX) / startScale,
          y: (clientY - press.clientY) / startScale,
        };
        if (!hasBegun) {
          if (!hasMoved(moved)) return;
          hasBegun = true;
          editing.beginBoardTransaction();
        }
        change(moved);
      },
      onEnd: end,
    });
    // Ends a drag that is cut short by another press or by unmounting. What was changed so far is
    // committed, so no transaction stays open.
    leave.current = () => {
      unfollow();
      end();
    };
  };

  const dragButtons = (press: PointerEvent, id: string) => {
    const selected = selectionAtPress(selection, id, isAdding(press));
    foundAtPress.current = selection;
    onSelect(selected);
    // The pressed button comes first and the others keep their order, since the sort is stable and
    // finds them equal. `filter` has made a new array, so the panel's own order is untouched.
    const start = panel.buttons
      .filter((button) => selected.has(button.id))
      .sort((a, b) => Number(b.id === id) - Number(a.id === id));
    let last = start.map(({ id, x, y }) => ({ id, x, y }));
    changeByDragging(press, (moved) => {
      // Worked out from the places at the press each time, so rounding does not add up over many
      // events. The result has to keep the order of `start`, because `last` is compared by index;
      // buttons that stay where they were are not updated.
      const places = draggedPlaces(start, moved, canvas);
      places.forEach(({ id, x, y }, index) => {
        if (x !== last[index]!.x || y !== last[index]!.y) editing.updateButton(id, { x, y });
      });
      last = places;
    });
  };

  const selectByFrame = (press: PointerEvent) => {
    leave.current?.();
    const pointAt = ({ clientX, clientY }: { clientX: number; clientY: number }): Point => {
      const { left, top } = surface.current!.getBoundingClientRect();
      return { x: (clientX - left) / scale(), y: (clientY - top) / scale() };
    };
    const from = pointAt(press);
    let drawn = boxBetween(from, from);
    const end = (cancelled: boolean) => {
      leave.current = null;
      setFrame(null);
      // With Shift the buttons in the rectangle join the earlier selection, without it they
      // replace it. A press that never moves ends with the rectangle of no size from the start,
      // and a cancelled one leaves the selection alone.
      const kept = press.shiftKey ? selection : [];
      if (!cancelled) onSelect(new Set([...kept, ...buttonsInBox(panel.buttons, drawn)]));
    };
    leave.current = followPointer(press.pointerId, {
      onMove(event) {
        drawn = boxBetween(from, pointAt(event));
        setFrame(drawn);
      },
      onEnd: (_, cancelled) => end(cancelled),
    });
  };

  return {
    frame,
    /** For the canvas: presses on buttons and on the bare ground. */
    canvasHandlers: {
      onPointerDown(event: PointerEvent) {
        if (event.button !== 0 || (event.target as Element).closest('[data-no-drag]')) return;
        const id = tagButtonIdAt(event.target);
        if (id) dragButtons(event, id);
        else selectByFrame(event);
      },
      onClick(event: MouseEvent) {
        const id = tagButtonIdAt(event.target);
        if (id) onSelect(selectionAfterClick(foundAtPress.current ?? selection, id, isAdding(event)));
        foundAtPress.current = null;
      },
    },
    resizeButton(press: PointerEvent, id: string) {
      const button = panel.buttons.find((known) => known.id === id);
      if (!button) return;
      const start = buttonSize(button);
      changeByDragging(press, (moved) => editing.updateButton(id, resizedButton(start, moved)));
    },
    resizeCanvas(press: PointerEvent, axis: ResizeAxis) {
      let last = canvas;
      changeByDragging(press, (moved) => {
        const size = resizedCanvas(canvas, moved, axis);
        // Several pointer positions can give the same size, and those need no update.
        if (size.width === last.width && size.height === last.height) return;
        last = size;
        editing.resizeBoardCanvas(size, panel);
      });
    },
  };
}
