/*
 * Runs the board editor without a screen: each test opens a football editor, chains edits, pointer
 * steps and frame changes, and looks at the Editor value that comes out. Pointer work goes through
 * drag, on which draw and dragTen build, and whole boards are compared by their signatures.
 * Earlier values are kept and compared after later steps, so the tests rely on edits leaving the
 * editor they were given untouched. Many numbers rest on the opening line-up, in which the home
 * ten stands at 48, 36.
 */
import { expect, test } from 'vitest';
import type { Point } from '../../drawing/drawingElement';
import { boardFrameSignature } from '../frames/boardAt';
import {
  addPlayer,
  bringBack,
  changeLayout,
  changePlayer,
  chooseTool,
  deleteSelectedPlayer,
  deleteSelectedStroke,
  placeNumber,
  readNumber,
  swapTeam,
  writeText,
} from './boardEdits';
import { type BoardTool, currentFrame, currentIndex, type Editor, openEditor } from './editor';
import {
  advancePlayback,
  captureFrame,
  clearAllFrames,
  deleteFrame,
  duplicateFrame,
  finishWriting,
  goToBoardFrame,
  hideStrokeFromHere,
  playOrPause,
  scrubTo,
} from './frameList';
import { redo, undo } from './history';
import { type PointerTarget, pointerStep } from './pointerStep';

const point = (x: number, y: number): Point => ({ x, y });
const football = () => openEditor('football');
/**
 * Finds him by team and number, so it fails once either has changed. Tests that swap or renumber
 * him keep his id instead.
 */
const homeTen = (editor: Editor) =>
  currentFrame(editor).players.find((p) => p.team === 'home' && p.number === 10)!;
const boardOf = (editor: Editor, index = currentIndex(editor)) => boardFrameSignature(editor.frames[index]!);

/** Press, moves and release, 100 ms apart. */
function drag(editor: Editor, target: PointerTarget | undefined, places: Point[], ms = 1000): Editor {
  const [at, ...way] = places as [Point, ...Point[]];
  // Press and moves carry the time 0 and the release carries ms, so ms is the length of the drag,
  // which Auto Keyframe turns into the time of a move.
  const pressed = pointerStep(editor, { do: 'press', at, target }, 0);
  // With a single place there is no move at all, and the result is a tap.
  const moved = way.reduce((now, to) => pointerStep(now, { do: 'move', at: to }, 0), pressed);
  return pointerStep(moved, { do: 'release' }, ms);
}
/**
 * Without a target the press falls on the empty board.
 */
const draw = (editor: Editor, tool: BoardTool, ...places: Point[]) =>
  drag(chooseTool(editor, tool), undefined, places);
/**
 * Goes by way of 60, 60, so that there are two moves to be joined into one step, and so that a
 * drag can also end where it began.
 */
const dragTen = (editor: Editor, x: number, y: number, ms?: number) =>
  drag(editor, { kind: 'player', id: homeTen(editor).id }, [homeTen(editor), point(60, 60), point(x, y)], ms);

test('a whole drag is one step back, and a tap is none', () => {
  const moved = dragTen(football(), 70, 20);
  expect(homeTen(moved)).toMatchObject({ x: 70, y: 20 });
  expect(moved.undo).toHaveLength(1);
  expect(homeTen(undo(moved))).toMatchObject({ x: 48, y: 36 });
  expect(homeTen(redo(undo(moved)))).toMatchObject({ x: 70, y: 20 });
  const id = homeTen(moved).id;
  // The pointer goes about 1.1 in all, too little to count as a drag, so he stays exactly where he
  // was.
  const tapped = drag(moved, { kind: 'player', id }, [point(70, 20), point(71, 20.5)]);
  expect(homeTen(tapped)).toMatchObject({ x: 70, y: 20 });
});

test('undo goes to the frame of its step, and the others stay whole', () => {
  const first = captureFrame(dragTen(football(), 70, 20));
  const second = dragTen(first, 90, 50);
  // Going to a frame with a different board is a step of its own, so these two visits add two
  // steps after the drag to 90.
  const played = goToBoardFrame(goToBoardFrame(second, 0), 1);
  const back = undo(played);
  expect([currentIndex(back), boardOf(back, 0), boardOf(back, 1)]).toEqual([
    0,
    boardOf(second, 0),
    boardOf(second, 1),
  ]);
  // The first undo went back to frame 0. The second leads to frame 1, and the third takes out the
  // drag there, from 90 back to 70.
  const further = undo(undo(back));
  expect(currentIndex(further)).toBe(1);
  expect(homeTen(further)).toMatchObject({ x: 70, y: 20 });
  const again = redo(redo(redo(further)));
  expect([0, 1].map((index) => boardOf(again, index))).toEqual([0, 1].map((index) => boardOf(second, index)));
});

test('undo does nothing while the board plays or a piece is dragged', () => {
  const moved = captureFrame(dragTen(football(), 70, 20));
  const playing = advancePlayback(playOrPause(moved), 700);
  // toBe asks for the very same object: a refused undo hands back its editor and makes no copy.
  expect(undo(playing)).toBe(playing);
  // A press without a release, so that the gesture is still open.
  const pressed = pointerStep(
    moved,
    { do: 'press', at: point(70, 20), target: { kind: 'player', id: homeTen(moved).id } },
    0,
  );
  expect(undo(pressed)).toBe(pressed);
});

test('the history keeps fifty steps, and a name is one', () => {
  // The ten is on the board already, so this just selects him, which changePlayer needs. It adds
  // no step.
  let editor = placeNumber(football(), 'home', 10);
  // One typing key for the three names joins them, so a single undo leads back to no name.
  for (const name of ['A', 'Al', 'Ali']) editor = changePlayer(editor, { name }, 'name');
  expect(homeTen(undo(editor)).name).toBeUndefined();
  // No typing key here, so the sixty changes are separate steps and the oldest ones drop out.
  for (let step = 0; step < 60; step++) editor = changePlayer(editor, { x: step });
  expect(editor.undo).toHaveLength(50);
  const back = undo(editor);
  // One step back leaves one to redo, and a new edit empties that list. The three is deleted first
  // because a full team would get a notice from addPlayer and no new piece.
  expect([
    back.redo.length,
    addPlayer(deleteSelectedPlayer(placeNumber(back, 'home', 3)), 'home').redo,
  ]).toEqual([1, []]);
});

test('a player has his team, name and number in every frame, and his place in each', () => {
  // Captured first and dragged afterwards, so he stands at 48 in frame 0 and at 70 in frame 1.
  const moved = dragTen(captureFrame(football()), 70, 20);
  const typed = ['A', 'Al', 'Ali'].reduce((now, name) => changePlayer(now, { name }, 'name'), moved);
  const named = swapTeam(changePlayer(typed, { number: 18 }));
  // Taken from the editor before the swap, since afterwards he is number 18 of the away team and
  // homeTen would not find him.
  const { id } = homeTen(moved);
  const tens = ({ frames }: Editor) =>
    frames.map(({ players }) => {
      const { team, name, number, x } = players.find((player) => player.id === id)!;
      return [team, name, number, x];
    });
  const expected = [
    ['away', 'Ali', 18, 48],
    ['away', 'Ali', 18, 70],
  ];
  expect(tens(named)).toEqual(expected);
  // Three steps back for five edits: the swap, the number, and the three letters together.
  const back = undo(undo(undo(named)));
  expect(tens(back)).toEqual(tens(moved));
  expect(tens(redo(redo(redo(back))))).toEqual(expected);
});

test('what one press takes away comes back whole', () => {
  // Three frames with the last one shown, so that each of the three presses has something to take
  // away.
  const work = dragTen(duplicateFrame(captureFrame(dragTen(football(), 70, 20))), 90, 50);
  for (const gone of [changeLayout(work, 'vertical'), deleteFrame(work), clearAllFrames(work)]) {
    expect(gone.notice?.offersUndo).toBe(true);
    const back = bringBack(gone, work);
    expect([back.frames, back.position, back.layout, back.undo]).toEqual([
      work.frames,
      work.position,
      work.layout,
      work.undo,
    ]);
  }
  const vertical = changeLayout(work, 'vertical');
  // The new layout opens with its own line-up, in which the ten has y 52.
  expect([vertical.frames.length, homeTen(vertical).y]).toEqual([1, 52]);
  // Plain undo works across the change of layout too, because changeLayout has pointed the old
  // steps at frame 0.
  expect(homeTen(undo(vertical))).toMatchObject({ x: 90, y: 50 });
});

test('the steps of a deleted frame go with it', () => {
  const editor = dragTen(captureFrame(dragTen(football(), 70, 20)), 90, 50);
  const left = deleteFrame(editor);
  // The drag to 90 belonged to frame 1 and goes with it; the drag in frame 0 is left and can still
  // be undone.
  expect(left.undo.map(({ index }) => index)).toEqual([0]);
  expect(homeTen(undo(left))).toMatchObject({ x: 48, y: 36 });
  // The one frame that remains cannot be deleted, which keeps frames from ever being empty.
  expect(deleteFrame(left).frames).toHaveLength(1);
});

test('playback ends on the last frame, and a pause on the nearest one', () => {
  const editor = dragTen(captureFrame(football()), 90, 50);
  const playing = playOrPause(editor);
  // Frame 1, the last, was shown, so playing starts again from the beginning.
  expect(playing.position).toBe(0);
  const later = advancePlayback(playing, 1100);
  expect(later.position).toBeCloseTo(0.6);
  const paused = playOrPause(later);
  // 0.6 rounds to frame 1, and playing has changed no board.
  expect([paused.position, paused.frames]).toEqual([1, editor.frames]);
  const ended = advancePlayback(later, 5000);
  // 5000 ms run past the end, so position and playhead are held at the last frame and at 2000.
  expect([ended.isPlaying, ended.position, ended.playheadMs]).toEqual([false, 1, 2000]);
  expect(playOrPause(football()).notice?.en).toBe('Add frames with + first');
});

test('one drag along the timeline is one step', () => {
  // Four frames with the last one shown, so the way from 2.6 down to 0.2 passes several of them.
  const editor = duplicateFrame(dragTen(captureFrame(dragTen(captureFrame(football()), 90, 50)), 20, 20));
  const scrubbed = [2.6, 2.2, 1.4, 0.8, 0.2].reduce(scrubTo, editor);
  expect(scrubbed.undo.length).toBe(editor.undo.length + 1);
  // A scrubbed position keeps its fraction; it is not moved to the nearest frame.
  expect(scrubTo(editor, 1.2)).toMatchObject({ position: 1.2, playheadMs: 1700 });
});

// The length of the drag becomes the length of the move: 1230 is rounded to 1250, while a very
// short drag is raised to 300 and a very long one cut to 3000.
test.each([
  [1230, 1250],
  [100, 300],
  [5000, 3000],
])('Auto Keyframe gives a drag of %d ms a move of %d ms', (dragged, moveMs) => {
  const editor = { ...football(), autoKey: true };
  const moved = dragTen(editor, 70, 20, dragged);
  // The time belongs to the frame that the move starts from; the new frame has 1000.
  expect(moved.frames.map(({ transitionMs }) => transitionMs)).toEqual([moveMs, 1000]);
  // The drag changed the new frame, and frame 0 still shows the board of before.
  expect([moved.position, boardOf(moved, 0)]).toEqual([1, boardOf(editor)]);
});

test('with Auto Keyframe, what changes nothing leaves no frame', () => {
  const editor = { ...football(), autoKey: true };
  // He is dragged to 60, 60 and back to his own place, so in the end nothing has moved.
  expect(dragTen(editor, 48, 36).frames).toHaveLength(1);
  // The eraser passes over an empty part of the board.
  expect(draw(editor, 'eraser', point(1, 1), point(20, 1)).frames).toHaveLength(1);
  const writing = draw(editor, 'text', point(20, 20));
  // An opened text has its frame at once, before a letter is written. Whether the frame stays is
  // settled when the writing ends: blanks and line breaks count as nothing.
  expect([writing.frames.length, writing.writing !== null]).toEqual([2, true]);
  expect(finishWriting(writeText(writing, ' \n'), 0).frames).toHaveLength(1);
  expect(finishWriting(writeText(writing, 'Run'), 0).frames).toHaveLength(2);
});

test('with Auto Keyframe, steps back take each action out of its frame, and steps forward put it there', () => {
  const opened = { ...football(), autoKey: true };
  const drawn = draw(dragTen(dragTen(opened, 70, 20), 90, 50), 'line', point(10, 10), point(30, 10));
  const written = finishWriting(writeText(draw(drawn, 'text', point(20, 20)), 'Run'), 0);
  const work = deleteSelectedStroke(written, 0);
  const boards = ({ frames }: Editor) => frames.map((frame) => boardFrameSignature(frame));
  // Array.from fills the list with undefined instead of leaving holes, which reduce would skip, so
  // step runs count times.
  const times = (count: number, step: (editor: Editor) => Editor, from: Editor) =>
    Array.from({ length: count }).reduce<Editor>(step, from);
  // The opening frame and one for each of five actions: two drags, a line, a text and the deletion
  // of that text.
  expect(work.frames).toHaveLength(6);
  const shown = [work];
  for (let step = 0; step < 5; step++) shown.push(undo(shown.at(-1)!));
  expect(shown.map((now) => [homeTen(now).x, currentFrame(now).strokes.length])).toEqual([
    [90, 1],
    [90, 2],
    [90, 1],
    [90, 0],
    [70, 0],
    [48, 0],
  ]);
  const back = shown.at(-1)!;
  // Undo has emptied the actions out of their frames but not removed the frames, so the board
  // stands on frame 1, where the first drag had been.
  expect([back.undo, currentIndex(back)]).toEqual([[], 1]);
  expect(boards(times(5, redo, back))).toEqual(boards(work));
  // Frames that have become alike are no step for whoever goes from one to the other.
  const elsewhere = redo(goToBoardFrame(undo(work), 4));
  // With the deletion undone, frames 4 and 5 are alike. Going from one to the other adds no step,
  // so the redo is still there to be used.
  expect(boards(elsewhere)).toEqual(boards(work));
  expect(boards(undo(elsewhere))).toEqual(boards(undo(work)));
});

test('drawing tools draw one drawing, and tiny ones none', () => {
  expect(currentFrame(draw(football(), 'line', point(10, 10))).strokes).toEqual([]);
  // The pen has gone only about 1 unit, too little for a drawing.
  expect(currentFrame(draw(football(), 'pen', point(10, 10), point(10.5, 10.9))).strokes).toEqual([]);
  const pen = draw(football(), 'pen', point(10, 10), point(20, 10));
  // One move of 10 is filled in with points 2.5 apart; the start stands there twice.
  expect(currentFrame(pen).strokes[0]!.points.map(({ x }) => x)).toEqual([10, 10, 12.5, 15, 17.5, 20]);
  const arrow = draw({ ...football(), arrowKind: 'dotted' }, 'arrow', point(10, 10), point(30, 10));
  const [stroke] = currentFrame(arrow).strokes;
  expect(stroke).toMatchObject({ lineStyle: 'dotted', color: '#22c55e' });
  // A finished arrow is selected and the tool goes back to select, ready for the arrow to be
  // changed.
  expect([arrow.tool, arrow.selection]).toEqual(['select', { kind: 'stroke', id: stroke!.id }]);
});

test('a drawing is moved, turned and scaled by its handles', () => {
  const box = draw(football(), 'rect', point(40, 40), point(60, 60));
  const { id } = currentFrame(box).strokes[0]!;
  const strokeOf = (editor: Editor) => currentFrame(editor).strokes[0]!;
  const moved = drag(box, { kind: 'stroke', id }, [point(50, 50), point(0, 50)]);
  // Moved left by 50, the corners would come to -10 and 10. The first is held at the edge, 0.
  expect(strokeOf(moved).points.map(({ x }) => x)).toEqual([0, 10]);
  const handle = (name: 'rotate' | 'scale', from: Point, to: Point) =>
    strokeOf(drag(box, { kind: 'handle', handle: name }, [from, to]));
  // The centre is 50, 50, and the pointer goes from above it to its left, a quarter turn against
  // the clock.
  expect(handle('rotate', point(50, 30), point(30, 50)).rotation).toBeCloseTo(-90);
  // The distance from the centre doubles from 10 to 20, and so does the scale. In the next case it
  // shrinks to 0, and the scale stops at 0.2.
  expect(handle('scale', point(60, 50), point(70, 50)).scaleX).toBeCloseTo(2);
  expect(handle('scale', point(60, 50), point(50, 50)).scaleY).toBe(0.2);
});

test('a view is switched on and aimed in one press, and widened', () => {
  const editor = chooseTool(football(), 'vision');
  const { id, x, y } = homeTen(editor);
  const aimed = drag(editor, { kind: 'player', id }, [point(x, y), point(x, y + 80)]);
  // Straight down is 90 degrees. The pull is 80 long, but the range comes out as 55.
  expect(homeTen(aimed)).toMatchObject({ visionOn: true, visionAngle: 90, visionRange: 55 });
  const wide = drag(aimed, { kind: 'handle', handle: 'spread' }, [point(x, y), point(x + 1, y + 20)]);
  expect(homeTen(wide).visionSpread).toBe(24);
});

test('links join two players, and go with either', () => {
  const editor = chooseTool(football(), 'connect');
  const [a, b] = currentFrame(editor).players;
  // The target says who is tapped, so the same point serves for any player.
  const tap = (now: Editor, id: string) => drag(now, { kind: 'player', id }, [point(0, 0)]);
  // Tapping one player twice makes no link to himself.
  expect(currentFrame(tap(tap(editor, a!.id), a!.id)).connectors).toEqual([]);
  const linked = tap(tap(editor, a!.id), b!.id);
  expect(currentFrame(linked).connectors).toMatchObject([{ from: a!.id, to: b!.id }]);
  // After linking, one of the two is selected, so this delete takes him and the link.
  expect(currentFrame(deleteSelectedPlayer(linked)).connectors).toEqual([]);
  // Halfway between the two players lies on the link, where a tap of the eraser meets it.
  const between = point((a!.x + b!.x) / 2, (a!.y + b!.y) / 2);
  expect(currentFrame(draw(linked, 'eraser', between)).connectors).toEqual([]);
});

test('a side takes no more players than it may have, and the lowest free number', () => {
  const full = addPlayer(football(), 'home');
  expect([full.notice?.en, full.frames[0]!.players.length]).toEqual(['Maximum 11 players per team', 22]);
  // Placing the ten, who is there already, selects him, and deleting him frees his number between
  // 9 and 11.
  const gap = deleteSelectedPlayer(placeNumber(football(), 'home', 10));
  expect(addPlayer(gap, 'home').notice?.en).toBe('Home 10');
});

test('a drawing is hidden from one frame on, and one step back shows it in all of them', () => {
  // Drawn before both captures, so the three frames hold the same drawing under one id.
  const drawn = captureFrame(captureFrame(draw(football(), 'line', point(1, 1), point(9, 9))));
  const { id } = currentFrame(drawn).strokes[0]!;
  const hidden = hideStrokeFromHere(goToBoardFrame(drawn, 1), id, true);
  const hiddenIn = ({ frames }: Editor) => frames.map(({ strokes }) => Boolean(strokes[0]?.hidden));
  expect(hiddenIn(hidden)).toEqual([false, true, true]);
  expect(hiddenIn(undo(hidden))).toEqual([false, false, false]);
  expect(hiddenIn(redo(undo(hidden)))).toEqual([false, true, true]);
  // A frame that came in between moves the later ones.
  expect(hiddenIn(undo(duplicateFrame(hidden)))).toEqual([false, false, true, false]);
});

// Empty and unreadable input falls back to 1, values out of range are held at 1 or 99, and Arabic
// digits are read like Latin ones.
test.each([
  ['', 1],
  ['abc', 1],
  ['0', 1],
  ['120', 99],
  ['٢٣', 23],
])('the number "%s" is %d', (typed, number) => expect(readNumber(typed)).toBe(number));
