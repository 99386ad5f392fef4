import { clamp } from '../../core/clamp';
import { type BoardFrame, makeBoardFrame } from '../board';
import { boardFrameSignature } from '../frames/boardAt';
import { boardTimelineDuration, frameAtTime, frameStartMs, moveOf } from '../frames/timeline';
import { atFrame, currentFrame, currentIndex, type Editor } from './editor';
import { followFrames, recorded } from './history';

const copyOf = (
  { players, ball, strokes, connectors, holdMs, transitionMs }: BoardFrame,
  keepsTimes = true,
) =>
  keepsTimes
    ? makeBoardFrame(players, ball, strokes, connectors, holdMs, transitionMs)
    : makeBoardFrame(players, ball, strokes, connectors);

/** Puts a frame behind another, and goes there. */
function insertFrame(editor: Editor, after: number, frame: BoardFrame): Editor {
  const frames = editor.frames.toSpliced(after + 1, 0, frame);
  const followed = followFrames(editor, (index) => (index > after ? index + 1 : index));
  return atFrame({ ...followed, frames }, after + 1);
}

function takeFrameOut(editor: Editor, index: number, next: number): Editor {
  const frames = editor.frames.toSpliced(index, 1);
  return followFrames(atFrame({ ...editor, frames }, next), (step) =>
    step === index ? null : step - (step > index ? 1 : 0),
  );
}

/** The time of the move that Auto Keyframe records: as long as the drag. */
export const AUTO_KEYFRAME_RANGE_MS = [300, 3000] as const;

/** Before a recorded action: the present frame keeps the board as it is, and the action goes into a new one. */
export function captureAutoKeyframe(editor: Editor, kind: 'drag' | 'instant' | 'text', now: number): Editor {
  if (!editor.autoKey || editor.isPlaying || editor.isExporting || editor.capture) return editor;
  const index = currentIndex(editor);
  const added = insertFrame(editor, index, copyOf(currentFrame(editor), false));
  // The step belongs to the new frame, in which the action happens.
  const captured = { ...added, last: { index: index + 1, board: currentFrame(added) } };
  if (kind === 'instant') return captured;
  return { ...captured, capture: { index: index + 1, startedAt: kind === 'drag' ? now : null } };
}

/** After it: what has changed nothing leaves no frame. */
export function finishAutoKeyframe(editor: Editor, now: number): Editor {
  const { capture, frames } = editor;
  if (!capture || editor.writing) return editor;
  const done = { ...editor, capture: null };
  const [before, added] = [frames[capture.index - 1], frames[capture.index]];
  if (!before || !added) return done;
  if (boardFrameSignature(before) === boardFrameSignature(added))
    return takeFrameOut(done, capture.index, capture.index - 1);
  if (capture.startedAt === null) return done;
  const transitionMs = clamp(Math.round((now - capture.startedAt) / 50) * 50, ...AUTO_KEYFRAME_RANGE_MS);
  return { ...done, frames: frames.with(capture.index - 1, { ...before, transitionMs }) };
}

/** The open text is done; one without letters goes away. */
export function finishWriting(editor: Editor, now: number): Editor {
  const { writing } = editor;
  if (!writing) return editor;
  const index = currentIndex(editor);
  const frame = editor.frames[index]!;
  const isBlank = !frame.strokes.find(({ id }) => id === writing)?.text?.trim();
  const strokes = isBlank ? frame.strokes.filter(({ id }) => id !== writing) : frame.strokes;
  const frames = isBlank ? editor.frames.with(index, { ...frame, strokes }) : editor.frames;
  const selection = isBlank ? null : editor.selection;
  return recorded(finishAutoKeyframe({ ...editor, frames, selection, writing: null }, now));
}

/** Playback ends on the nearest frame, and an open text is done. Null while a video is made: nothing may change then. */
function ready(editor: Editor): Editor | null {
  if (editor.isExporting || editor.gesture) return null;
  if (editor.isPlaying) return recorded(atFrame(editor, currentIndex(editor)));
  return finishWriting(editor, performance.now());
}

/** Wraps what changes the board or its frames. */
export const onReadyBoard = (editor: Editor, change: (editor: Editor) => Editor): Editor => {
  const still = ready(editor);
  return still ? change(still) : editor;
};

export const goToBoardFrame = (editor: Editor, index: number) =>
  onReadyBoard(editor, (still) => (still.frames[index] ? recorded(atFrame(still, index)) : still));

/** The board shows the nearest frame. One drag along the line is one step of the history. */
export const scrubTo = (editor: Editor, position: number) =>
  onReadyBoard(editor, (still) => {
    const { frames } = still;
    const index = Math.min(frames.length - 1, Math.round(position));
    const beyond = index < frames.length - 1 ? Math.max(0, position - index) : 0;
    const playheadMs = frameStartMs(frames, index) + beyond * moveOf(frames[index]!);
    return recorded({ ...still, position: Math.min(position, frames.length - 1), playheadMs }, 'scrub');
  });

export const captureFrame = (editor: Editor) =>
  onReadyBoard(editor, (still) => {
    const count = still.frames.length + 1;
    const added = insertFrame(still, count - 2, copyOf(currentFrame(still), false));
    return recorded({ ...added, notice: { kind: 'success', en: `Frame ${count}`, ar: `الإطار ${count}` } });
  });

export const updateFrame = (editor: Editor) =>
  onReadyBoard(editor, (still) => {
    const number = currentIndex(still) + 1;
    const frames = still.frames.with(number - 1, copyOf(currentFrame(still)));
    const notice = {
      kind: 'success',
      en: `Updated frame ${number}`,
      ar: `تم تحديث الإطار ${number}`,
    } as const;
    return recorded({ ...still, frames, notice });
  });

export const duplicateFrame = (editor: Editor) =>
  onReadyBoard(editor, (still) =>
    recorded({
      ...insertFrame(still, currentIndex(still), copyOf(currentFrame(still))),
      notice: { kind: 'success', en: 'Frame duplicated', ar: 'تم تكرار الإطار' },
    }),
  );

export const deleteFrame = (editor: Editor) =>
  onReadyBoard(editor, (still) => {
    if (still.frames.length < 2)
      return {
        ...still,
        notice: { kind: 'info', en: 'Need at least one frame', ar: 'يلزم إطار واحد على الأقل' },
      };
    const index = currentIndex(still);
    return {
      ...takeFrameOut(still, index, Math.min(index, still.frames.length - 2)),
      selection: null,
      notice: { kind: 'info', en: 'Frame deleted', ar: 'تم حذف الإطار', offersUndo: true },
    };
  });

/** The board stays, as the only frame. */
export const clearAllFrames = (editor: Editor) =>
  onReadyBoard(editor, (still) => {
    if (still.frames.length < 2) return still;
    const kept = currentIndex(still);
    const frames = [copyOf(currentFrame(still), false)];
    return {
      ...followFrames(atFrame({ ...still, frames }, 0), (index) => (index === kept ? 0 : null)),
      notice: { kind: 'success', en: 'All frames cleared', ar: 'تم مسح كل الإطارات', offersUndo: true },
    };
  });

export const setFrameTimes = (editor: Editor, times: Partial<Pick<BoardFrame, 'holdMs' | 'transitionMs'>>) =>
  onReadyBoard(editor, (still) => {
    const frames = still.frames.with(currentIndex(still), { ...currentFrame(still), ...times });
    return recorded({ ...still, frames }, still.lastTyping);
  });

/** From the current frame to the last one; earlier frames keep theirs. */
export const hideStrokeFromHere = (editor: Editor, strokeId: string, hidden: boolean) =>
  onReadyBoard(editor, (still) => {
    const first = currentIndex(still);
    const frames = still.frames.map((frame, index) =>
      index < first
        ? frame
        : {
            ...frame,
            strokes: frame.strokes.map((stroke) => (stroke.id === strokeId ? { ...stroke, hidden } : stroke)),
          },
    );
    const notice = hidden
      ? { en: `Drawing hidden from frame ${first + 1}`, ar: `الرسم مخفي بدءاً من الإطار ${first + 1}` }
      : { en: `Drawing shown from frame ${first + 1}`, ar: `الرسم ظاهر بدءاً من الإطار ${first + 1}` };
    const later = still.frames.map((board, index) => ({ index, board })).slice(first + 1);
    const last = { ...still.last, others: later };
    return recorded({ ...still, frames, last, notice: { kind: 'success', ...notice } });
  });

export function playOrPause(editor: Editor): Editor {
  if (editor.isPlaying) return onReadyBoard(editor, (still) => still);
  return onReadyBoard(editor, (still) =>
    still.frames.length < 2
      ? { ...still, notice: { kind: 'info', en: 'Add frames with + first', ar: 'أضف إطارات بزر + أولاً' } }
      : { ...still, position: 0, playheadMs: 0, isPlaying: true, openMenu: null },
  );
}

/** The time that has passed since the last picture of the screen. */
export function advancePlayback(editor: Editor, elapsedMs: number): Editor {
  if (!editor.isPlaying) return editor;
  const { frames } = editor;
  const playheadMs = editor.playheadMs + elapsedMs * editor.speed;
  const duration = boardTimelineDuration(frames);
  if (playheadMs >= duration)
    return recorded({ ...atFrame(editor, frames.length - 1), playheadMs: duration });
  const { index, frac } = frameAtTime(frames, playheadMs);
  return { ...editor, playheadMs, position: index + frac };
}

export const changeSpeed = (editor: Editor, by: number): Editor => ({
  ...editor,
  speed: clamp(Math.round((editor.speed + by) * 100) / 100, 0.25, 3),
});
