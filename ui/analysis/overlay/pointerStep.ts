import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { applyHandleDrag } from '../../drawing/geometry/applyHandleDrag';
import { translateElement } from '../../drawing/geometry/translateElement';
import { type Moment, newElement } from '../tools/newElement';
import { finalizeNewElement, releasedElement, ruleOf, withoutDoublePoints } from '../tools/toolRules';
import { type CanvasState, type Elements, select, withUndoStep } from './canvasState';
import { elementAtPoint, handleAtPoint } from './hitTest';
import { type DrawingNotice, NOTICES, notDragged } from './notices';
import { closeMenu, confirmText, startWriting } from './styling';

export type PointerInput =
  | { do: 'press'; at: Point; isSecondary?: boolean; addsToSelection?: boolean }
  | { do: 'move'; at: Point }
  | { do: 'release' }
  /** A double-click, or Enter. */
  | { do: 'finish' };

export interface CanvasMoment extends Moment {
  tool: string;
  visible: Elements;
  /** Pixels of the canvas for one on the screen: handles must not get too small for the hand. */
  canvasPerScreenPx: number;
}

export type CanvasEffect =
  { do: 'pause' } | { do: 'say'; notice: DrawingNotice } | { do: 'setTool'; tool: string };

export interface CanvasStep {
  state: CanvasState;
  effects: CanvasEffect[];
}

const only = (state: CanvasState, ...effects: CanvasEffect[]): CanvasStep => ({ state, effects });
const say = (notice: DrawingNotice): CanvasEffect => ({ do: 'say', notice });
const PAUSE: CanvasEffect = { do: 'pause' };

/** What one input of the pointer does to the drawings. */
export function pointerStep(state: CanvasState, input: PointerInput, moment: CanvasMoment): CanvasStep {
  if (input.do === 'press') return press(state, input, moment);
  if (input.do === 'move') return only(hover(move(state, input.at), input.at, moment.tool));
  if (input.do === 'release') return release(state);
  return finishChain(state);
}

/** These tools show where their ring would lie. */
export const HOVER_TOOLS: readonly string[] = ['connect-nodes', 'highlight-player'];

const hover = (state: CanvasState, at: Point, tool: string): CanvasState =>
  HOVER_TOOLS.includes(tool) ? { ...state, hover: at } : state.hover ? { ...state, hover: null } : state;

function press(
  old: CanvasState,
  { at, isSecondary, addsToSelection }: PointerInput & { do: 'press' },
  moment: CanvasMoment,
): CanvasStep {
  const state = closeMenu(old, 'cancel');
  const { tool } = moment;
  // What else the other button does is up to the menu that it opens.
  if (isSecondary) return finishChain(state);
  if (tool === 'select') return pressToSelect(state, at, Boolean(addsToSelection), moment);

  if (tool === 'magnifier') {
    const grip = handleAtPoint(state, at, moment);
    if (grip?.element.tool === tool)
      return only(grab(select(state, [grip.element.id]), at, grip.handle), PAUSE);
    const lens = elementAtPoint(state.elements, moment.visible, at, moment.time);
    if (lens?.tool === tool) return only(grab(select(state, [lens.id]), at), PAUSE);
  }
  const step = draw(confirmText(state), at, moment);
  return { ...step, effects: [PAUSE, ...step.effects] };
}

function pressToSelect(
  state: CanvasState,
  at: Point,
  addsToSelection: boolean,
  moment: CanvasMoment,
): CanvasStep {
  const grip = handleAtPoint(state, at, moment);
  if (grip) return only(grab(state, at, grip.handle, [grip.element.id]));
  const found = elementAtPoint(state.elements, moment.visible, at, moment.time);
  if (!found) return only(select(state, []));
  const { id } = found;
  const { selectedIds } = state;
  const toggled = selectedIds.includes(id)
    ? selectedIds.filter((other) => other !== id)
    : [...selectedIds, id];
  const next = { ...state, primaryId: id, selectedIds: addsToSelection ? toggled : [id] };
  return only(grab(next, at), PAUSE);
}

/** Begins to drag what is selected, or one of its handles. */
function grab(
  state: CanvasState,
  from: Point,
  handle?: NonNullable<CanvasState['drag']>['handle'],
  ids: readonly string[] = state.selectedIds.length > 0 ? state.selectedIds : [state.primaryId!],
): CanvasState {
  const before = new Map(
    state.elements.filter(({ id }) => ids.includes(id)).map((element) => [element.id, element]),
  );
  return { ...withUndoStep(state), drag: { from, before, handle } };
}

const freeId = (elements: Elements, nowMs: number): number =>
  elements.some(({ id }) => id === `el-${nowMs}`) ? freeId(elements, nowMs + 1) : nowMs;

function draw(state: CanvasState, at: Point, moment: CanvasMoment): CanvasStep {
  const { tool } = moment;
  const rule = ruleOf(tool);
  if (!rule) return only(state);
  if (state.live && state.live.tool === tool && rule.made === 'chain') {
    const corners = (state.live.points ?? []).slice(0, -1);
    return only({ ...state, live: { ...state.live, points: [...corners, at, at] } });
  }
  const base = newElement(tool, { ...moment, nowMs: freeId(state.elements, moment.nowMs) });
  const element = { ...base, ...rule.start(at, base, moment) };
  if (rule.made !== 'press') return only({ ...state, live: element });
  const drawn = commit(state, element);
  if (tool === 'text') return only(startWriting(drawn, element.id, true));
  return tool === 'highlight-player' ? only(drawn, say(NOTICES.highlight)) : only(drawn);
}

function commit(state: CanvasState, element: DrawingElement): CanvasState {
  const next = {
    ...withUndoStep(state),
    elements: [...state.elements, finalizeNewElement(element)],
    live: null,
  };
  return ruleOf(element.tool)?.selects ? select(next, [element.id]) : next;
}

function move(state: CanvasState, at: Point): CanvasState {
  const { drag, live } = state;
  if (drag) {
    const place = (element: DrawingElement) =>
      drag.handle
        ? applyHandleDrag(element, drag.handle, at.x, at.y, drag.from.x, drag.from.y)
        : translateElement(element, at.x - drag.from.x, at.y - drag.from.y);
    // All others stay as they are now: they may have changed since the press.
    const elements = state.elements.map((element) => {
      const before = drag.before.get(element.id);
      return before ? place(before) : element;
    });
    return { ...state, elements };
  }
  if (!live) return state;
  const rule = ruleOf(live.tool);
  if (rule?.made === 'chain') {
    return { ...state, live: { ...live, points: [...(live.points ?? []).slice(0, -1), at] } };
  }
  const next = rule?.drag?.(live, at) ?? live;
  return next === live ? state : { ...state, live: next };
}

function release(state: CanvasState): CanvasStep {
  if (state.drag) return only({ ...state, drag: null });
  const { live } = state;
  if (!live || ruleOf(live.tool)?.made === 'chain') return only(state);
  const element = releasedElement(live);
  if (!element) return only({ ...state, live: null }, say(notDragged(live.tool)));
  const drawn = commit(state, element);
  return live.tool === 'magnifier' ? only(drawn, { do: 'setTool', tool: 'select' }) : only(drawn);
}

/** Ends a chain at its last corner. Areas without enough corners stay open; a link of one player goes. */
export function finishChain(state: CanvasState): CanvasStep {
  const { live } = state;
  const rule = live && ruleOf(live.tool);
  if (!live || rule?.made !== 'chain') return only(state);
  const points = withoutDoublePoints((live.points ?? []).slice(0, -1));
  if (points.length >= (rule.leastPoints ?? 1)) {
    return only(commit(state, { ...live, points }), say(NOTICES.chainDone[live.tool] ?? NOTICES.highlight));
  }
  return live.tool === 'connect-nodes'
    ? only({ ...state, live: null }, say(NOTICES.fewPlayers))
    : only(state, say(NOTICES.fewCorners));
}
