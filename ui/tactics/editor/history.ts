import type { BoardFrame } from '../board';
import { boardFrameSignature } from '../frames/boardAt';
import { atFrame, currentFrame, currentIndex, type Editor, type HistoryStep } from './editor';

const MOST_STEPS = 50;

/** Whether the board is in a hand, or shows what is not its own. */
const isBusy = ({ gesture, writing, isPlaying, isExporting }: Editor) =>
  gesture !== null || writing !== null || isPlaying || isExporting;

/**
 * The last line of each change: a board that differs from the last known one is a step, so a gesture or a text is
 * one. So are changes that follow each other with the same `typing`: the letters of a name, the ticks of a slider.
 */
export function recorded(editor: Editor, typing: string | null = null): Editor {
  if (isBusy(editor)) return editor;
  const { last } = editor;
  const index = currentIndex(editor);
  const board = currentFrame(editor);
  const goesOn = typing !== null && typing === editor.lastTyping;
  const now = { ...editor, last: { index, board } };
  if (last.board === board || boardFrameSignature(board) === boardFrameSignature(last.board))
    return { ...now, lastTyping: goesOn ? typing : null };
  if (goesOn) return { ...now, redo: [] };
  return { ...now, lastTyping: typing, undo: [...editor.undo, last].slice(-MOST_STEPS), redo: [] };
}

/** The next tick of a slider begins a new step. */
export const endTyping = (editor: Editor): Editor =>
  editor.lastTyping === null ? editor : { ...editor, lastTyping: null };

/** The frame keeps its own times. */
const putBack = (frames: BoardFrame[], { index, board }: HistoryStep): BoardFrame[] => {
  const { players, ball, strokes, connectors } = board;
  return frames.with(index, { ...frames[index]!, players, ball, strokes, connectors });
};

/** Goes to the frame of the step and puts its board there. */
function stepThrough(editor: Editor, from: 'undo' | 'redo', to: 'undo' | 'redo'): Editor {
  const step = editor[from].at(-1);
  if (!step || isBusy(editor)) return editor;
  const index = Math.min(step.index, editor.frames.length - 1);
  const steps = [{ ...step, index }, ...(step.others ?? [])];
  const frames = steps.reduce(putBack, editor.frames);
  // The way back changes each of them again, also where the board stood at another frame.
  const others = steps.map(({ index }) => ({ index, board: editor.frames[index]! }));
  const changed = {
    ...editor,
    frames,
    selection: null,
    linkFrom: null,
    [from]: editor[from].slice(0, -1),
    [to]: [...editor[to], { ...editor.last, others }],
    last: { index, board: frames[index]! },
    lastTyping: null,
  };
  return atFrame(changed, index);
}

export const undo = (editor: Editor) => stepThrough(editor, 'undo', 'redo');
export const redo = (editor: Editor) => stepThrough(editor, 'redo', 'undo');

const moved = (step: HistoryStep, move: (index: number) => number | null): HistoryStep[] => {
  const index = move(step.index);
  return index === null
    ? []
    : [{ ...step, index, others: step.others?.flatMap((other) => moved(other, move)) }];
};

/** Frames have come or gone: each step follows its own, and goes with it. */
export const followFrames = (editor: Editor, move: (index: number) => number | null): Editor => ({
  ...editor,
  undo: editor.undo.flatMap((step) => moved(step, move)),
  redo: editor.redo.flatMap((step) => moved(step, move)),
  last: moved(editor.last, move)[0] ?? { index: currentIndex(editor), board: currentFrame(editor) },
});
