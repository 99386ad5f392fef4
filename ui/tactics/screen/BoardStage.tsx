/*
 * Draws the pitch and turns pointer input on it into steps of the editor. A press, move, release
 * or double press becomes a place in percent and perhaps a target, goes through pointerStep inside
 * act, and comes back as a new editor that is drawn again. While playing, the picture is worked
 * out between frames; otherwise it is the current frame plus the stroke under the pen. Times are
 * taken from the performance clock, so a stroke's createdAt has to be on that clock as well.
 */
import { type MouseEvent, type PointerEvent, useEffect, useRef, useState } from 'react';
import { clamp } from '../../core/clamp';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';
import type { Point } from '../../drawing/drawingElement';
import { AROUND_BOARD } from '../board';
import { ballName } from '../editor/boardEdits';
import { currentFrame, type Editor } from '../editor/editor';
import { isDrawingTool, type PointerTarget, pointerStep } from '../editor/pointerStep';
import { type BoardView, boardAt } from '../frames/boardAt';
import { revealEase } from '../frames/timeline';
import { BoardBackground } from '../picture/BoardBackground';
import { BoardPicture } from '../picture/BoardPicture';
import type { BoardLook } from '../picture/look';
import { BoardHandles } from './BoardHandles';
import { useBoardDesk, useEditor } from './boardDesk';
import { TextEditor } from './TextEditor';

const SKETCHED_MS = 780;
/**
 * Longer than the sketching time, so the redraws go on until the reveal has passed its end and no
 * drawing stays partly drawn.
 */
const FRESH_MS = 900;
const HIDDEN = { text: 0.3, drawing: 0.25 };

/** While it is edited: new drawings sketch themselves in, and hidden ones are faint. */
function editedView(editor: Editor, now: number): BoardView {
  const { players, ball, connectors, strokes } = currentFrame(editor);
  // A stroke without createdAt is whole at once. One made 390 ms ago gets revealEase(390 / 780),
  // that is revealEase(0.5).
  const shown = strokes.map((stroke) => ({
    stroke,
    reveal: stroke.createdAt === undefined ? 1 : revealEase((now - stroke.createdAt) / SKETCHED_MS),
    opacity: stroke.hidden ? (stroke.tool === 'text' ? HIDDEN.text : HIDDEN.drawing) : 1,
  }));
  // The stroke under the pen is added after the frame's own strokes and fully revealed, because it
  // grows with the pointer and needs no animation.
  const { gesture } = editor;
  if (gesture?.do === 'draw') shown.push({ stroke: gesture.stroke, reveal: 1, opacity: 1 });
  return { players, ball, connectors, strokes: shown };
}

/**
 * The position counts in frames, with the fraction as the way to the next one: 2.25 gives index 2
 * and 0.25 of the step after it.
 */
function viewOf(editor: Editor, now: number): BoardView {
  if (!editor.isPlaying) return editedView(editor, now);
  const index = Math.floor(editor.position);
  return boardAt(editor.frames, index, editor.position - index);
}

/** Draws anew with each picture of the screen while a drawing is new. */
function useSketching(editor: Editor) {
  // The state's value is not read. Setting it to a new time merely forces another render, in which
  // viewOf takes the current time.
  const [, redraw] = useState(0);
  // The leading 0 covers a frame without strokes, for which Math.max would give -Infinity. Strokes
  // without createdAt count as 0 too.
  const newest = Math.max(0, ...currentFrame(editor).strokes.map(({ createdAt = 0 }) => createdAt));
  // Runs again when a newer stroke appears, and the cleanup cancels the pending request, so two
  // loops do not run side by side. The loop stops by itself once the newest stroke is 900 ms old.
  useEffect(() => {
    let request = 0;
    const draw = (now: number) => {
      redraw(now);
      if (now - newest < FRESH_MS) request = requestAnimationFrame(draw);
    };
    if (performance.now() - newest < FRESH_MS) request = requestAnimationFrame(draw);
    return () => cancelAnimationFrame(request);
  }, [newest]);
}

/** After a quick stroke the browser thinks that the page still glides, and would take the next tap on a button for its stop. */
function useNoGliding() {
  const board = useRef<HTMLDivElement>(null);
  // The listener is added by hand because preventDefault on touchmove has an effect only in a
  // listener that is not passive, and React registers its own as passive. Aborting the signal
  // removes it on unmount.
  useEffect(() => {
    const listeners = new AbortController();
    const { signal } = listeners;
    board.current!.addEventListener('touchmove', (event) => event.preventDefault(), {
      passive: false,
      signal,
    });
    return () => listeners.abort();
  }, []);
  return board;
}

/**
 * Looks upwards from the touched element to the nearest marked one, since a press often lands on a
 * shape inside it. Handles are tested first, and what is left after player and stroke is the ball.
 * A stroke counts as text as soon as the data-text attribute exists, even when it is empty, hence
 * the comparison with undefined.
 */
function targetOf(element: Element | null): PointerTarget | undefined {
  const found = element?.closest<SVGElement>('[data-handle], [data-player], [data-ball], [data-stroke]');
  if (!found) return;
  const { handle, player, stroke, text } = found.dataset;
  if (handle) return { kind: 'handle', handle: handle as 'aim' };
  if (player) return { kind: 'player', id: player };
  if (stroke) return { kind: text === undefined ? 'stroke' : 'text', id: stroke };
  return { kind: 'ball' };
}

function cursorOf({ tool, isPlaying, isExporting }: Editor) {
  if (isPlaying || isExporting) return '';
  if (tool === 'eraser') return 'cursor-cell';
  if (isDrawingTool(tool)) return 'cursor-crosshair';
  if (tool === 'select')
    return '[&_[data-ball]]:cursor-grab [&_[data-player]]:cursor-grab [&_[data-stroke]]:cursor-move';
  return 'cursor-pointer';
}

/** One gesture belongs to one pointer: a second finger or a resting palm changes nothing. */
function usePointer() {
  const { act, store } = useBoardDesk();
  // The id of the pointer that owns the gesture, or null. It is a ref because the handlers need
  // the new value at once and nothing drawn depends on it.
  const held = useRef<number | null>(null);

  // Places are percentages of the board, so they do not depend on its size on screen. With the
  // board's left edge at 100 and a width of 800, clientX 300 gives 25. A captured pointer can
  // leave the board, and clamping then keeps the place on its edge.
  const placeOf = ({ clientX, clientY }: { clientX: number; clientY: number }, board: Element): Point => {
    const { left, top, width, height } = board.getBoundingClientRect();
    return {
      x: clamp(((clientX - left) / width) * 100, 0, 100),
      y: clamp(((clientY - top) / height) * 100, 0, 100),
    };
  };
  // Up, cancel and lost capture all end here, and one release can raise two of them. Clearing the
  // id before the step makes the second one return early, so the editor gets a single release.
  const end = ({ pointerId }: PointerEvent) => {
    if (pointerId !== held.current) return;
    held.current = null;
    act((editor) => pointerStep(editor, { do: 'release' }, performance.now()));
  };
  return {
    onPointerDown(event: PointerEvent<HTMLDivElement>) {
      if (event.button !== 0 || held.current !== null) return;
      // The board takes no focus: whoever writes a name is done with it.
      (document.activeElement as HTMLElement | null)?.blur();
      const board = event.currentTarget;
      const target = targetOf(event.target as Element);
      act((editor) =>
        pointerStep(editor, { do: 'press', at: placeOf(event, board), target }, performance.now()),
      );
      // The store is read right after act, so this relies on the press being applied by then. A
      // press that starts no gesture leaves the pointer free, and its moves are ignored.
      if (!store.get().gesture) return;
      held.current = event.pointerId;
      board.setPointerCapture(event.pointerId);
    },
    onPointerMove(event: PointerEvent<HTMLDivElement>) {
      // With nothing held the id is compared with null, so plain hovering ends here as well.
      if (event.pointerId !== held.current) return;
      const board = event.currentTarget;
      // A quick pen has been to more places than the page was told of.
      const moves = event.nativeEvent.getCoalescedEvents?.() ?? [];
      // Where the browser has no getCoalescedEvents, or it returns an empty list, the event itself
      // is the one place.
      const places = (moves.length > 0 ? moves : [event]).map((move) => placeOf(move, board));
      // The places are folded in order into one editor inside a single act, so a fast stroke keeps
      // its points without one act for each of them.
      act((editor) =>
        places.reduce((now, at) => pointerStep(now, { do: 'move', at }, performance.now()), editor),
      );
    },
    onPointerUp: end,
    onPointerCancel: end,
    onLostPointerCapture: end,
    // A captured pointer gives its double press to the board: what lies there has to be looked up.
    onDoubleClick({ clientX, clientY }: MouseEvent) {
      const target = targetOf(document.elementFromPoint(clientX, clientY));
      act((editor) => pointerStep(editor, { do: 'doublePress', target }, performance.now()));
    },
    // Stops the browser's own reaction to a mouse press, such as moving the focus or starting a
    // text selection. The pointer events have their own handlers and still arrive.
    onMouseDown: (event: MouseEvent) => event.preventDefault(),
  };
}

export interface StageSize {
  width: number;
  height: number;
  windowSide: number;
}

interface BoardStageProps extends StageSize {
  look: BoardLook;
}

/** The pitch with all that stands on it. */
export function BoardStage({ width, height, windowSide, look }: BoardStageProps) {
  const pick = usePick();
  // Takes the whole editor, since the picture depends on nearly everything in it. The stage
  // therefore follows each change of the editor.
  const editor = useEditor((now) => now);
  const pointer = usePointer();
  const board = useNoGliding();
  useSketching(editor);
  const { sport, layout, selection, writing, isPlaying, isExporting } = editor;
  const isEdited = !isPlaying && !isExporting;
  // Undefined when nothing is being written or the text is not in the current frame, and then no
  // text editor is shown. The key on the stroke's id gives another text a fresh one.
  const written = currentFrame(editor).strokes.find(({ id }) => id === writing);
  const { en, ar } = ballName(sport);
  return (
    <div
      {...pointer}
      ref={board}
      dir="ltr"
      data-board
      style={{ width, height, background: AROUND_BOARD }}
      className={cx('relative shrink-0 touch-none select-none', cursorOf(editor))}
    >
      <BoardBackground
        sport={sport}
        layout={layout}
        width={width}
        height={height}
        accent={look.accent}
        frameUrl={editor.showSource ? editor.frameUrl : null}
      />
      <BoardPicture
        view={viewOf(editor, performance.now())}
        sport={sport}
        width={width}
        height={height}
        windowSide={windowSide}
        look={look}
        showNumbers={editor.showNumbers}
        showPlayers={editor.showPlayers}
        selectedStroke={isEdited && selection?.kind === 'stroke' ? selection.id : undefined}
        aimedPlayer={isEdited && selection?.kind === 'player' ? selection.id : undefined}
        writtenStroke={writing ?? undefined}
        textPlaceholder={pick('Text…', 'نص…')}
        ballName={pick(en, ar)}
      />
      {isEdited && <BoardHandles editor={editor} width={width} height={height} />}
      {written && (
        <TextEditor key={written.id} stroke={written} windowSide={windowSide} fontFamily={look.fontFamily} />
      )}
    </div>
  );
}
