/*
 * Computes, for one input of the pointer, the next state of the canvas and the effects that the
 * page has to carry out. A pick under way takes the input first; otherwise a press selects, grabs
 * or draws, and moves then change `drag` or `live`. New drawings enter `elements` through commit,
 * which takes the undo step: on the press, on the release, at the end of a chain, or when a player
 * is named. A drag takes its undo step at the press instead, and the release gives it back if
 * nothing moved.
 */
import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { type FindFeet, seedFollowAnchors, settleMovedElement } from '../../drawing/follow/seeds';
import { applyHandleDrag } from '../../drawing/geometry/applyHandleDrag';
import { translateElement } from '../../drawing/geometry/translateElement';
import type { PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import { tacticalForm } from '../../drawing/tacticalKinds';
import type { PickedPlayer } from '../tactical/pickedPlayer';
import { type Moment, newElement } from '../tools/newElement';
import { releasedElement, ruleOf, withOwnTrack } from '../tools/toolRules';
import {
  type CanvasState,
  type Drag,
  type Elements,
  namelessPlayer,
  type Picking,
  select,
  withUndoStep,
} from './canvasState';
import { elementAtPoint, type Grip, handleAtPoint, lonePlayerAt } from './hitTest';
import { closeMenu, confirmText, startWriting } from './menus/styling';
import { type DrawingNotice, fewPoints, NOTICES, notDragged } from './notices';
import { pickPress } from './picking';
import { tieLines, untieLines } from './tacticalTies';

export type PointerInput =
  | { do: 'press'; at: Point; isSecondary?: boolean; addsToSelection?: boolean }
  | { do: 'move'; at: Point }
  | { do: 'release' }
  /** A double-click, or Enter. */
  | { do: 'finish' };

export interface CanvasMoment extends Moment {
  tool: string;
  /** Pixels of the canvas for one on the screen: handles must not get too small for the hand. */
  canvasPerScreenPx: number;
}

export type CanvasEffect =
  | { do: 'pause' }
  | { do: 'say'; notice: DrawingNotice }
  | { do: 'setTool'; tool: string }
  /** What a new zone is called. */
  | { do: 'askName'; id: string }
  | { do: 'calibrate'; calibration: PitchCalibration };

interface CanvasStep {
  state: CanvasState;
  effects: CanvasEffect[];
}

const only = (state: CanvasState, ...effects: CanvasEffect[]): CanvasStep => ({ state, effects });
const say = (notice: DrawingNotice): CanvasEffect => ({ do: 'say', notice });
const PAUSE: CanvasEffect = { do: 'pause' };

/** What one input of the pointer does to the drawings. */
export function pointerStep(state: CanvasState, input: PointerInput, moment: CanvasMoment): CanvasStep {
  if (state.picking) return pick(state, state.picking, input, moment);
  if (input.do === 'press') return press(state, input, moment);
  if (input.do === 'move') return only(hover(move(state, input.at, moment), input.at, moment.tool));
  if (input.do === 'release') return release(state, moment);
  return finishChain(state, moment);
}

function pick(
  state: CanvasState,
  picking: Picking,
  input: PointerInput,
  { time, findFeet }: CanvasMoment,
): CanvasStep {
  if (input.do === 'move') return only({ ...state, hover: input.at });
  // Releases and finishes must not reach the tools while a pick waits, or Enter could end a chain
  // behind it.
  if (input.do !== 'press') return only(state);
  // The other button ends a wish, but not four corners that are half clicked.
  if (input.isSecondary)
    return only(picking.for === 'player' ? { ...state, picking: null, hover: null } : state);
  const picked = pickPress(state, picking, { at: input.at, time, findFeet });
  return only(
    picked.state,
    ...(picked.calibration ? [{ do: 'calibrate', calibration: picked.calibration } as const] : []),
    ...(picked.notice ? [say(picked.notice)] : []),
  );
}

/**
 * Hands back the same state when there is nothing to show and nothing to clear, so that plain
 * moves change nothing.
 */
const hover = (state: CanvasState, at: Point, tool: string): CanvasState =>
  ruleOf(tool)?.showsPlace ? { ...state, hover: at } : state.hover ? { ...state, hover: null } : state;

function press(
  old: CanvasState,
  { at, isSecondary, addsToSelection }: PointerInput & { do: 'press' },
  moment: CanvasMoment,
): CanvasStep {
  // Comes before the tool is looked at: what was tried in an open menu and not saved is undone, so
  // that drawing and selecting start from elements without it.
  const state = closeMenu(old, 'cancel');
  const { tool } = moment;
  // What else the other button does is up to the menu that it opens.
  if (isSecondary) return finishChain(state, moment);
  if (tool === 'select') return pressToSelect(state, at, Boolean(addsToSelection), moment);

  // With a lens at the press, the tool moves that one instead of laying a second over it. Handles
  // come first, and those of drawings by other tools are passed over.
  if (tool === 'magnifier') {
    const grip = handleAtPoint(state, at, moment);
    if (grip?.element.tool === tool)
      return only(grab(select(state, [grip.element.id]), at, moment, grip), PAUSE);
    const lens = elementAtPoint(state.elements, moment.visible, at, moment.time);
    if (lens?.tool === tool) return only(grab(select(state, [lens.id]), at, moment), PAUSE);
  }
  // Text being typed is confirmed first, so that the new drawing is added to elements that already
  // hold it.
  const step = draw(confirmText(state), at, moment);
  return { ...step, effects: [PAUSE, ...step.effects] };
}

function pressToSelect(
  old: CanvasState,
  at: Point,
  addsToSelection: boolean,
  moment: CanvasMoment,
): CanvasStep {
  const grip = handleAtPoint(old, at, moment);
  if (grip) return only(grab(old, at, moment, grip));
  const found = elementAtPoint(old.elements, moment.visible, at, moment.time);
  // The text that is being typed can be moved; a press elsewhere ends it.
  const state = found?.id === old.writing?.id ? old : confirmText(old);
  if (!found) return only(select(state, []));
  const { id } = found;
  const { selectedIds } = state;
  const toggled = selectedIds.includes(id)
    ? selectedIds.filter((other) => other !== id)
    : [...selectedIds, id];
  const next = { ...state, primaryId: id, selectedIds: addsToSelection ? toggled : [id] };
  // To show where he is, the others have to stay on theirs.
  const alone = addsToSelection ? undefined : lonePlayerAt(next, found, at, moment);
  return only(grab(next, at, moment, alone), PAUSE);
}

/** Begins to drag what is selected, or one of its handles. */
function grab(state: CanvasState, from: Point, { time }: CanvasMoment, grip?: Grip): CanvasState {
  // Taking the last drawing out of the selection with the key held leaves `selectedIds` empty; the
  // pressed one, in `primaryId`, is then what moves.
  const selected = state.selectedIds.length > 0 ? state.selectedIds : [state.primaryId!];
  const ids = grip ? [grip.element.id] : selected;
  // Undo goes back to the state before the untying, while `before` holds the untied drawings, from
  // which move and drop work.
  const elements = untieLines(state.elements, ids, time);
  const before = new Map(
    elements.filter(({ id }) => ids.includes(id)).map((element) => [element.id, element]),
  );
  // The offset belongs to the drawing as it was gripped. If untieLines has put another object in
  // its place, the offset no longer fits. The test by identity needs untouched drawings to be
  // handed on as they are.
  const isUntied = grip && before.get(grip.element.id) !== grip.element;
  const offset = isUntied ? undefined : grip?.offset;
  const { undo, redo } = state;
  // Undo and redo are kept because withUndoStep below changes them, and a press that turns out to
  // be a mere click must leave both as they were.
  const atPress = { elements: state.elements, undo, redo };
  const drag = { from, before, handle: grip?.handle, offset, held: elements, atPress };
  return { ...withUndoStep(state), elements, drag };
}

/**
 * With el-1000 and el-1001 taken, 1000 becomes 1002, so two drawings made in one millisecond do
 * not share an id.
 */
const freeId = (elements: Elements, nowMs: number): number =>
  elements.some(({ id }) => id === `el-${nowMs}`) ? freeId(elements, nowMs + 1) : nowMs;

function draw(state: CanvasState, pressed: Point, moment: CanvasMoment): CanvasStep {
  const { tool } = moment;
  const rule = ruleOf(tool);
  if (!rule) return only(state);
  const feet = rule.snapsToFeet ? moment.findFeet(pressed) : null;
  const at = feet ? { x: feet.x, y: feet.y } : pressed;
  // A press goes on with the open chain if that comes from the same tool; an open one of another
  // tool gives way to the new drawing. Rules for chains must have `extend`.
  if (state.live && state.live.tool === tool && rule.made === 'chain') {
    return only({ ...state, live: rule.extend!(state.live, at, moment) });
  }
  const base = newElement(tool, { ...moment, nowMs: freeId(state.elements, moment.nowMs) });
  const element = { ...base, ...rule.start(at, base, moment) };
  // Not committed yet: placePlayer does that when the user has named him.
  if (tool === 'tac-player') return only({ ...state, live: element });
  if (tool === 'tac-pass' && !element.tactical?.startId) {
    return only({ ...state, live: element }, say(NOTICES.notFromPlayer));
  }
  if (rule.made !== 'press') {
    // Nothing on the picture tells how a chain ends. The palette of the tactics layer says it of its own.
    const isUnexplained = rule.made === 'chain' && !element.tactical;
    return only({ ...state, live: element }, ...(isUnexplained ? [say(fewPoints(tool))] : []));
  }
  const drawn = commit(state, element, moment.findFeet);
  if (tool === 'text') return only(startWriting(drawn, element.id, true));
  if (tool !== 'highlight-player') return only(drawn);
  return only(drawn, say(feet ? NOTICES.highlightAtFeet : NOTICES.highlight));
}

/** Players are found when an element is made, so that it can follow them whenever the user wants it. */
function commit(state: CanvasState, element: DrawingElement, findFeet: FindFeet): CanvasState {
  // `startTime` must be set by now, since feet are looked for at that second.
  const follow = seedFollowAnchors(element, element.startTime!, findFeet);
  const next = {
    ...withUndoStep(state),
    elements: [...state.elements, withOwnTrack(follow ? { ...element, follow } : element)],
    live: null,
  };
  return ruleOf(element.tool)?.selects ? select(next, [element.id]) : next;
}

function move(state: CanvasState, at: Point, moment: CanvasMoment): CanvasState {
  const { drag, live } = state;
  if (drag) {
    const { from, handle, offset = { x: 0, y: 0 } } = drag;
    // Starts from the drawing at the press and takes the whole way since then, so roundings and
    // limits of single moves do not add up. The offset comes off both points, which keeps the way
    // between them: with an offset of 300, 402 to 440 becomes 102 to 140.
    const place = (element: DrawingElement) =>
      handle
        ? applyHandleDrag(
            element,
            handle,
            ...([at.x - offset.x, at.y - offset.y, from.x - offset.x, from.y - offset.y] as const),
          )
        : translateElement(element, at.x - from.x, at.y - from.y);
    // All others stay as they are now: they may have changed since the press.
    const elements = state.elements.map((element) => {
      const before = drag.before.get(element.id);
      return before ? place(before) : element;
    });
    return { ...state, elements };
  }
  if (!live) return state;
  // A rule without `drag`, or one that returns the same `live`, keeps the old state object.
  const next = ruleOf(live.tool)?.drag?.(live, at, moment) ?? live;
  return next === live ? state : { ...state, live: next };
}

/** Players who are followed are where the user has put the drawing. */
function drop(
  state: CanvasState,
  { before, handle, held, atPress }: Drag,
  moment: CanvasMoment,
): CanvasState {
  // move makes a new array even for a way of zero, so the same array means that no move came. The
  // press is then taken back whole, including the lines it untied.
  if (state.elements === held) return { ...state, ...atPress, drag: null };
  const { time, findFeet } = moment;
  // Ties come first, so that settleMovedElement compares the drawing at the press with one that is
  // already tied.
  const elements = tieLines(state.elements, [...before.keys()], moment).map((element) => {
    const old = before.get(element.id);
    return old ? settleMovedElement(old, element, { time, handle, findFeet }) : element;
  });
  return { ...state, elements, drag: null };
}

function release(state: CanvasState, moment: CanvasMoment): CanvasStep {
  // A drag goes before `live`, so an open chain stays as it is while something else is moved.
  if (state.drag) return only(drop(state, state.drag, moment));
  const { live } = state;
  if (!live || ruleOf(live.tool)?.made !== 'drag') return only(state);
  const element = releasedElement(live);
  if (!element) return only({ ...state, live: null }, say(notDragged(live.tool)));
  const drawn = commit(state, ruleOf(live.tool)?.settle?.(element, moment) ?? element, moment.findFeet);
  return live.tool === 'magnifier' ? only(drawn, { do: 'setTool', tool: 'select' }) : only(drawn);
}

/** Ends a chain at its last corner. Without enough corners it stays open; only a link of one player goes. */
export function finishChain(state: CanvasState, moment: Moment): CanvasStep {
  const { live } = state;
  const rule = live && ruleOf(live.tool);
  if (!live || rule?.made !== 'chain') return only(state);
  const { tool } = live;
  const element = rule.settle!(live, moment);
  // Counted after `settle`, so corners that it drops do not help to reach the least number.
  if (element.points!.length < (rule.leastPoints ?? 1)) {
    const rest = tool === 'connect-nodes' ? { ...state, live: null } : state;
    return only(rest, say(fewPoints(tool)));
  }
  const drawn = commit(state, element, moment.findFeet);
  if (tacticalForm(tool) === 'area') return only(drawn, { do: 'askName', id: element.id });
  const notice = NOTICES.chainDone[tool];
  return notice ? only(drawn, say(notice)) : only(drawn);
}

/** Puts a player on the tactics layer whom the user has named. */
export function placePlayer(
  state: CanvasState,
  { color, ...player }: PickedPlayer,
  findFeet: FindFeet,
): CanvasState {
  const nameless = namelessPlayer(state);
  if (!nameless) return state;
  // The picked data is spread last and so wins over what the nameless player held; the colour goes
  // on the drawing itself.
  const element = { ...nameless, color, tactical: { ...nameless.tactical!, ...player } };
  return commit(state, element, findFeet);
}
