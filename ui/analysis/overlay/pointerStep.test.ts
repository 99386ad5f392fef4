/*
 * Plays inputs of the pointer through pointerStep and checks the drawings, the selection, the
 * effects and the undo steps that result. `moment` supplies what the page would: second 10 unless
 * told otherwise, a fixed clock, a tool and the drawings visible then. `draw` makes a whole
 * gesture and gathers its effects, while `input` makes a single step, for cases that look at a
 * state halfway. Later cases pass such states on to the commands and menus, because these share
 * undo, redo, `live` and `writing` with the pointer.
 */
import { describe, expect, test } from 'vitest';
import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { defaultToolStyle } from '../../drawing/toolStyles';
import { inkOf } from '../tools/newElement';
import { type CanvasState, EMPTY_CANVAS, redoStep, undoStep } from './canvasState';
import {
  applyColor,
  clearAll,
  deleteElements,
  duplicateSelection,
  neighbourInTime,
  restyle,
  transform,
} from './commands';
import {
  changeBehindMenu,
  closeMenu,
  confirmText,
  openMenu,
  startWriting,
  write,
  writeInMenu,
} from './menus/styling';
import { newReveals } from './painting/reveal';
import { visibleAt } from './painting/visibleAt';
import { type CanvasEffect, type CanvasMoment, type PointerInput, pointerStep } from './pointerStep';

const NOTHING: CanvasState = { ...EMPTY_CANVAS, isReady: true };

function moment(state: CanvasState, tool: string, change: Partial<CanvasMoment> = {}): CanvasMoment {
  // Second 10 is also the startTime of `box`, so boxes are visible unless a case gives them
  // another time.
  const time = change.time ?? 10;
  return {
    tool,
    time,
    nowMs: 1000,
    ink: inkOf({ ...defaultToolStyle(tool), revealPauseSec: 1.8, ...change.ink }, '#22d3ee'),
    isDesktop: true,
    lang: 'en',
    capturePlayer: () => null,
    findFeet: change.findFeet ?? (() => null),
    canvasPerScreenPx: 1,
    visible: visibleAt(state.elements, time, newReveals(1.8), 0),
  };
}

/** Presses, moves and releases at the points, one after the other. */
function draw(state: CanvasState, tool: string, points: Point[], options: Partial<CanvasMoment> = {}) {
  const effects: CanvasEffect[] = [];
  const step = (now: CanvasState, input: PointerInput) => {
    const next = pointerStep(now, input, moment(now, tool, options));
    effects.push(...next.effects);
    return next.state;
  };
  let next = step(state, { do: 'press', at: points[0]! });
  for (const at of points.slice(1)) next = step(next, { do: 'move', at });
  return { state: step(next, { do: 'release' }), effects };
}
const input = (state: CanvasState, tool: string, what: PointerInput) =>
  pointerStep(state, what, moment(state, tool));
const p = (x: number, y: number): Point => ({ x, y });
const only = ({ elements }: CanvasState) => elements.at(-1)!;
const box = (id: string, x: number, change: Partial<DrawingElement> = {}): DrawingElement => ({
  id,
  tool: 'rect',
  x,
  y: 100,
  width: 100,
  height: 100,
  startTime: 10,
  ...change,
});
const having = (...elements: DrawingElement[]): CanvasState => ({ ...NOTHING, elements });

describe('players', () => {
  const findFeet = ({ x }: Point) => (x < 500 ? { ...p(300, 400), bodyH: 130 } : null);

  test('a ring jumps to his feet, and can follow him from there', () => {
    const ring = only(draw(NOTHING, 'highlight-player', [p(320, 380)], { findFeet }).state);
    expect(ring).toMatchObject({ x: 300, y: 400, follow: { center: { seed: { t: 10, x: 300, y: 400 } } } });
    const alone = draw(NOTHING, 'highlight-player', [p(900, 380)], { findFeet });
    expect(only(alone.state)).toMatchObject({ x: 900, y: 380 });
    expect(only(alone.state).follow).toBeUndefined();
    expect(alone.effects.at(-1)).toMatchObject({
      notice: { en: expect.stringMatching(/^Click at the shoes/) },
    });
  });

  // The light keeps (320, 380) because its rule does not snap to feet, yet commit still looks for
  // them and stores (300, 400) as the seed to follow from.
  test('a spotlight stays where it was pressed', () => {
    const light = only(draw(NOTHING, 'spotlight', [p(320, 380)], { findFeet }).state);
    expect(light).toMatchObject({ x: 320, y: 380, follow: { center: { seed: p(300, 400) } } });
  });
});

describe('what each tool makes', () => {
  // Sizes too small for use are raised: the drag 10 high becomes a box of 96, and the ring drawn 1
  // wide gets a radius of 28. A click at (500, 500) is the centre of its box, as 445 + 55 = 500.
  test.each([
    ['a click makes a box', 'rect', [p(500, 500)], { x: 445, y: 445, width: 110, height: 110 }],
    ['a flat drag a usable one', 'rect', [p(100, 100), p(300, 110)], { width: 200, height: 96 }],
    ['a player moves a little by a click', 'move-player', [p(100, 100)], { endX: 190, endY: 80 }],
    ['a ring gets no smaller than a player', 'circle', [p(100, 100), p(101, 100)], { radius: 28 }],
    ['a lens grows', 'magnifier', [p(100, 100), p(500, 100)], { radius: 220, zoom: 1.5 }],
    ['arrows say whether they show metres', 'arrow', [p(0, 0), p(90, 0)], { endX: 90, showMeters: false }],
    ['thin and faint strokes get readable', 'pen', [p(0, 0)], { strokeWidth: 5, opacity: 0.9 }],
  ] as const)('%s', (_, tool, points, wanted) => {
    const ink = tool === 'pen' ? { ...defaultToolStyle('pen'), strokeWidth: 2, opacity: 0.5 } : undefined;
    const { state } = draw(NOTHING, tool, [...points], ink && { ink: { ...ink, revealPauseSec: 1.8 } });
    expect(only(state)).toMatchObject({ tool, startTime: 10, ...wanted });
    expect(undoStep(state).elements).toEqual([]);
  });

  // Two pixels are no arrow for releasedElement, so `live` is dropped before commit could take an
  // undo step. The effects hold a pause as well, hence the filter.
  test('a click with an arrow makes nothing, and says why', () => {
    const { state, effects } = draw(NOTHING, 'arrow', [p(100, 100), p(102, 100)]);
    expect([state.elements, state.undo]).toEqual([[], []]);
    expect(effects.filter(({ do: what }) => what === 'say')).toHaveLength(1);
  });

  test('a quick stroke gets points in between', () => {
    const { state } = draw(NOTHING, 'pen', [p(0, 0), p(60, 0), p(60.5, 0)]);
    expect(only(state).points).toHaveLength(9);
  });

  test('a transparent tool draws barely visible, in the last colour', () => {
    const ink = { ...defaultToolStyle('spotlight'), color: 'transparent', revealPauseSec: 1.8 };
    const { state } = draw(NOTHING, 'spotlight', [p(100, 500)], { ink });
    expect(only(state)).toMatchObject({ color: '#22d3ee', opacity: 0.15, boundTrackId: only(state).id });
  });
});

describe('chains', () => {
  // Each corner is a press and a release of its own. The release leaves a chain in `live`, where
  // the next press extends it.
  const link = (tool: string, corners: Point[]) =>
    corners.reduce((state, at) => draw(state, tool, [at]).state, NOTHING);

  test('hold the corners that were pressed, not where the pointer went afterwards', () => {
    // The fourth corner lies 1 px from the third and is missing in the end, as is (900, 900), to
    // which the pointer merely moved.
    const open = input(link('area', [p(0, 0), p(100, 0), p(100, 100), p(100, 101)]), 'area', {
      do: 'move',
      at: p(900, 900),
    }).state;
    const { state } = input(open, 'area', { do: 'finish' });
    expect(only(state).points).toEqual([p(0, 0), p(100, 0), p(100, 100)]);
    expect(state.selectedIds).toEqual([only(state).id]);
  });

  // The second press extends the chain in `live` and returns before a notice is made.
  test('tell at their first corner how they end', () => {
    const first = draw(NOTHING, 'area', [p(0, 0)]);
    const second = draw(first.state, 'area', [p(100, 0)]);
    const told = [first, second].map(({ effects }) => effects.filter(({ do: what }) => what === 'say'));
    expect(told).toMatchObject([[{ notice: { en: expect.stringContaining('Enter') } }], []]);
  });

  test('without enough corners an area stays open, and a link goes', () => {
    const finish = (tool: string, corners: Point[]) =>
      input(link(tool, corners), tool, { do: 'finish' }).state;
    expect(finish('area', [p(0, 0), p(100, 0)]).live).not.toBeNull();
    // Corners 1 px apart are too few for a link, which goes from `live`; 90 px apart they make
    // one.
    expect(finish('connect-nodes', [p(0, 0), p(1, 0)]).live).toBeNull();
    expect(finish('connect-nodes', [p(0, 0), p(90, 0)]).elements).toHaveLength(1);
  });
});

describe('selecting and moving', () => {
  test('what is visible catches the press before a mark of another moment that lies over it', () => {
    // Both boxes cover the press, and 'later' comes second in the list. At second 10 it is 4 s
    // away from its startTime and so not in `visible`, but without a rival it is still found.
    const state = having(box('seen', 100), box('later', 100, { startTime: 14 }));
    expect(input(state, 'select', { do: 'press', at: p(150, 150) }).state.primaryId).toBe('seen');
    const alone = having(box('later', 100, { startTime: 14 }));
    expect(input(alone, 'select', { do: 'press', at: p(150, 150) }).state.primaryId).toBe('later');
  });

  test('a drag moves from the place at the press, and leaves what has changed elsewhere', () => {
    const pressed = input(having(box('a', 100), box('b', 500)), 'select', {
      do: 'press',
      at: p(150, 150),
    }).state;
    // Stands for a change from elsewhere while the button is held. 'b' is not in `drag.before`, so
    // move leaves it at 900. 'a' is placed from its x at the press, 100 + 20 = 120, where adding
    // up both moves would give 130.
    const changed = { ...pressed, elements: [pressed.elements[0]!, box('b', 900)] };
    const once = input(changed, 'select', { do: 'move', at: p(160, 150) }).state;
    const twice = input(once, 'select', { do: 'move', at: p(170, 150) }).state;
    expect(twice.elements.map(({ x }) => x)).toEqual([120, 900]);
    expect(undoStep(twice).elements.map(({ x }) => x)).toEqual([100, 500]);
  });

  test('with a key held, a press adds and takes away', () => {
    const add = (state: CanvasState, x: number) =>
      input(state, 'select', { do: 'press', at: p(x, 150), addsToSelection: true }).state;
    const both = add(add(having(box('a', 100), box('b', 500)), 150), 550);
    expect(both.selectedIds).toEqual(['a', 'b']);
    // 'b' spans 500 to 600, so the press at 575 meets it a second time and takes it out.
    expect(add({ ...both, drag: null }, 575).selectedIds).toEqual(['a']);
  });

  test('a mark that runs with its player is grabbed where it is seen, and corrects his way', () => {
    // His x is 100, 400 and 700 at seconds 10, 11 and 12, while the stored end stays at 100. At
    // second 11 the end is thus seen 300 further right, which is the offset of the grip.
    const points = [0, 1, 2].map((t) => ({ t: 10 + t, x: 100 + 300 * t, y: 200 }));
    const follow = { end: { seed: points[0]!, track: { startT: 10, endT: 12, points } } };
    const arrow = { id: 'a', tool: 'arrow', x: 50, y: 700, endX: 100, endY: 200, startTime: 10, follow };
    const later = (state: CanvasState, what: PointerInput) =>
      pointerStep(state, what, moment(state, 'select', { time: 11 })).state;
    const held = later({ ...having(arrow), primaryId: 'a' }, { do: 'press', at: p(402, 200) });
    expect(held.drag).toMatchObject({ handle: 'end', offset: p(300, 0) });
    // Less the offset, 440 puts the end at 140, a correction of 40. The release moves this into
    // the track: the points at seconds 11 and 12 go from 400 and 700 to 440 and 740, the one
    // before stays, and the stored end returns to 100.
    const dragged = later(held, { do: 'move', at: p(440, 200) });
    expect(only(dragged)).toMatchObject({ x: 50, endX: 140 });
    const corrected = only(later(dragged, { do: 'release' }));
    expect(corrected).toMatchObject({ endX: 100 });
    expect(corrected.follow!.end!.track!.points.map(({ x }) => x)).toEqual([100, 440, 740]);
  });

  test('a corner reshapes', () => {
    const selected = input(having(box('a', 100)), 'select', { do: 'press', at: p(150, 150) }).state;
    const held = input({ ...selected, drag: null }, 'select', { do: 'press', at: p(200, 200) }).state;
    expect(only(input(held, 'select', { do: 'move', at: p(260, 220) }).state)).toMatchObject({
      width: 160,
      height: 120,
    });
  });
});

describe('taking back', () => {
  test('30 steps, and what was taken back until something new is done', () => {
    let state = NOTHING;
    for (let i = 0; i < 32; i += 1) state = draw(state, 'rect', [p(50 * i, 50)], { nowMs: i }).state;
    // The clock of `moment` stands at 1000, so distinct ids depend on freeId counting on past
    // those already taken.
    expect(new Set(state.elements.map(({ id }) => id)).size).toBe(32);
    for (let i = 0; i < 40; i += 1) state = undoStep(state);
    // 30 of the 32 steps are kept, which leaves two drawings; the last ten calls find nothing to
    // take back. One redo brings the third, and after clearAll there is nothing left to redo.
    expect(state.elements).toHaveLength(2);
    expect(redoStep(state).elements).toHaveLength(3);
    expect(redoStep(clearAll(state)).elements).toHaveLength(0);
  });

  test('who only looks does nothing that undo could take back, and can still do again what he undid', () => {
    const drawn = draw(having(box('a', 100, { text: 'Free' })), 'rect', [p(500, 500)]).state;
    const undone = undoStep(drawn);
    // The press takes an undo step for a drag that may follow. As nothing moves, the release puts
    // back undo and redo from `atPress`, without which the undone box could not be brought back.
    const pressed = draw(undone, 'select', [p(150, 150)]).state;
    expect(pressed.selectedIds).toEqual(['a']);
    const menuClosed = closeMenu(openMenu(pressed, pressed.elements[0], p(0, 0)), 'save');
    const read = confirmText(startWriting(menuClosed, 'a'));
    expect([read.undo, redoStep(read).elements]).toEqual([[], drawn.elements]);
  });

  test('a new text is one step, and one without words none', () => {
    const { state } = draw(NOTHING, 'text', [p(500, 500)]);
    // The words join the step that made the text, so one undo removes both. Blanks are trimmed,
    // and if nothing is left the drawing goes together with its step.
    const written = confirmText(write(state, ' Free '));
    expect(only(written).text).toBe('Free');
    expect(undoStep(written).elements).toEqual([]);
    expect(confirmText(write(state, '  '))).toMatchObject({ elements: [], undo: [] });
  });

  test('no way leads back to a text without words', () => {
    const { state } = draw(having(box('a', 100)), 'text', [p(900, 500)]);
    const menu = openMenu(state, box('a', 100), p(150, 150));
    const ends = [
      input(state, 'select', { do: 'press', at: p(150, 150) }).state,
      undoStep(input(state, 'select', { do: 'press', at: p(900, 500) }).state),
      redoStep(undoStep(state)),
      ...(['save', 'keep', 'cancel'] as const).map((how) => closeMenu(menu, how)),
    ];
    for (const { elements } of ends) expect(elements.map(({ id }) => id)).toEqual(['a']);
  });

  test('what has only begun goes before what was done', () => {
    const drawn = draw(NOTHING, 'rect', [p(50, 50)]).state;
    const [{ id }] = drawn.elements as [DrawingElement];
    const chain = input(drawn, 'area', { do: 'press', at: p(500, 500) }).state;
    const menu = openMenu(drawn, only(drawn), p(0, 0));
    // An open chain, a new colour in an open menu, and words begun in a menu. The first undo ends
    // these and leaves the rectangle, the second takes the rectangle.
    const begun = [chain, restyle(menu, () => ({ color: '#ff0000' })), writeInMenu(menu, id, 'Free')];
    for (const state of begun) {
      const before = undoStep(state);
      expect(before).toMatchObject({ elements: drawn.elements, live: null, menu: null });
      expect(undoStep(before).elements).toEqual([]);
    }
  });

  test('a menu is one step where it is saved, and none where it is left', () => {
    const open = openMenu(having(box('a', 100)), box('a', 100), p(0, 0));
    // The colour changes while the menu is open, so saving has to make it one step, and leaving
    // has to bring back the elements from before.
    const red = { ...open, elements: [box('a', 100, { color: '#ff0000' })] };
    expect(undoStep(closeMenu(red, 'save')).elements[0]!.color).toBeUndefined();
    expect(closeMenu(red, 'cancel').elements[0]!.color).toBeUndefined();
    const longer = (elements: readonly DrawingElement[]) => elements.map((one) => ({ ...one, endTime: 15 }));
    // A change made behind the menu outlives its cancelling: endTime 15 stays while the red goes.
    const kept = closeMenu(changeBehindMenu(red, longer), 'cancel');
    expect([only(kept).endTime, only(kept).color]).toEqual([15, undefined]);
    expect(closeMenu(writeInMenu(red, 'a', 'Free'), 'keep')).toMatchObject({ menu: null, writing: null });
    const pressed = input(red, 'select', { do: 'press', at: p(900, 900) }).state;
    expect([pressed.menu, pressed.elements[0]!.color]).toEqual([null, undefined]);
  });
});

test('an element goes with those that follow it; copies follow nobody', () => {
  const state = { ...having(box('a', 0), box('b', 0, { boundTrackId: 'a' })), selectedIds: ['b'] };
  expect(deleteElements(state, ['a']).elements).toEqual([]);
  // The copy lies 28 px to the right of its model and below it, from (0, 100) to (28, 128). It
  // drops `boundTrackId`, or deleting 'a' would take the copy too.
  expect(only(duplicateSelection(state, 5))).toMatchObject({ id: 'el-5-0', x: 28, y: 128 });
  expect(only(duplicateSelection(state, 5)).boundTrackId).toBeUndefined();
});

test('"transparent" fades, and the next colour brings back', () => {
  // The red is kept under an opacity of 0.12, so the drawing stays faintly in sight; choosing a
  // real colour sets the opacity back to 1.
  const faded = applyColor({ ...having(box('a', 0, { color: '#ff0000' })), primaryId: 'a' }, 'transparent');
  expect(only(faded)).toMatchObject({ color: '#ff0000', opacity: 0.12 });
  expect(only(applyColor(faded, '#00ff00'))).toMatchObject({ color: '#00ff00', opacity: 1 });
});

test('a new colour goes to the border too, unless that has one of its own', () => {
  const [red, white, green] = ['#ff0000', '#ffffff', '#00ff00'];
  // A border equal to the old colour goes along with it; the white one differs and stays; a
  // missing one is not filled in.
  const bordersAfter = [red, white, undefined].map((borderColor) => {
    const state = { ...having(box('a', 0, { color: red, borderColor })), primaryId: 'a' };
    return only(applyColor(state, green)).borderColor;
  });
  expect(bordersAfter).toEqual([green, white, undefined]);
});

test('from drawing to drawing in the order of time, and round', () => {
  // Stored as c, a, b but timed a, b, c. From 'c', the latest, one step on leads round to 'a'.
  const state = having(
    box('c', 0, { startTime: 3 }),
    box('a', 0, { startTime: 1 }),
    box('b', 0, { startTime: 2 }),
  );
  expect([1, -1].map((step) => neighbourInTime(state, step)?.id)).toEqual(['a', 'b']);
  expect(neighbourInTime({ ...state, primaryId: 'c' }, 1)?.id).toBe('a');
});

test('a turn leaves the lean alone, and the other way round', () => {
  const state = having(box('a', 0, { tilt: 5, rotation: 7 }));
  // The names of the arguments are not those of the fields: `tilt` sets `rotation`, and `skew`
  // sets `tilt`. Size 2 doubles the width of 100.
  expect(only(transform(state, { tilt: 15 }))).toMatchObject({ tilt: 5, rotation: 15, width: 100 });
  expect(only(transform(state, { skew: 15, size: 2 }))).toMatchObject({ tilt: 15, rotation: 7, width: 200 });
});
