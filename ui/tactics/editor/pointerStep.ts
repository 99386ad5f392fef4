import { clamp } from '../../core/clamp';
import { uniqueMs } from '../../core/uniqueMs';
import type { Point } from '../../drawing/drawingElement';
import { angleTo, degrees, distance, pointToSegmentDistance } from '../../drawing/geometry/plane';
import { AS_DRAWN, type BoardStroke, boardRatio } from '../board';
import { hitTestBoardStroke, strokeCentre, untransformedPoint } from '../picture/strokeGeometry';
import { withBoard, withPlayer, withStroke, withVisionSwitched } from './boardEdits';
import {
  type BoardTool,
  currentFrame,
  type Editor,
  type Gesture,
  selectedPlayer,
  selectedStroke,
} from './editor';
import { captureAutoKeyframe, finishAutoKeyframe, finishWriting } from './frameList';
import { recorded } from './history';

/** What lies under the pointer. */
export type PointerTarget =
  | { kind: 'player' | 'stroke' | 'text'; id: string }
  | { kind: 'ball' }
  /** Of the selected drawing, or of the selected player's view. */
  | { kind: 'handle'; handle: 'rotate' | 'scale' | 'aim' | 'spread' };

/** Places are in percent of the board. */
export type PointerInput =
  | { do: 'press'; at: Point; target?: PointerTarget }
  | { do: 'move'; at: Point }
  | { do: 'release' }
  | { do: 'doublePress'; target?: PointerTarget };

const DRAWING_TOOLS: ReadonlySet<BoardTool> = new Set([
  'pen',
  'line',
  'arrow',
  'rect',
  'circle',
  'triangle',
  'zone',
  'text',
]);
export const isDrawingTool = (tool: BoardTool) => DRAWING_TOOLS.has(tool);

/** Less is a finger that trembles. */
const LEAST_MOVE = 1.2;
const SMALLEST_DRAWING = 0.8;
const NEAR_LINK = 3;
const NEW_FONT_SIZE = 3.4;

/** What one input of the pointer does. `now` is the page's clock, in milliseconds. */
export function pointerStep(editor: Editor, input: PointerInput, now: number): Editor {
  if (editor.isPlaying || editor.isExporting) return editor;
  switch (input.do) {
    case 'press':
      return editor.gesture ? editor : press(finishWriting(editor, now), input, now);
    case 'move':
      return editor.gesture ? move(editor, editor.gesture, input.at, now) : editor;
    case 'release':
      return editor.gesture ? release(editor, editor.gesture, now) : editor;
    case 'doublePress':
      return editText(editor, input.target, now);
  }
}

function press(before: Editor, { at, target }: PointerInput & { do: 'press' }, now: number): Editor {
  const editor: Editor = { ...before, openMenu: null };
  const { tool } = editor;
  if (tool === 'text') return startText(editor, at, now);
  if (isDrawingTool(tool)) return startDrawing(editor, at, now);
  if (target?.kind === 'ball')
    return {
      ...editor,
      selection: { kind: 'ball' },
      tool: 'select',
      gesture: { do: 'moveBall', start: at, isMoving: false },
    };
  if (tool === 'eraser')
    return eraseAt({ ...captureAutoKeyframe(editor, 'drag', now), gesture: { do: 'erase' } }, at);
  if (target?.kind === 'player') return pressPlayer(editor, target.id, at, now);
  if (tool !== 'select') return editor;
  if (target?.kind === 'handle') return pressHandle(editor, target.handle, at);
  if (target) return pressStroke(editor, target.id, at);
  return { ...editor, selection: null };
}

function startText(editor: Editor, at: Point, now: number): Editor {
  const captured = captureAutoKeyframe(editor, 'text', now);
  const stroke: BoardStroke = {
    ...newStroke(editor, at, now),
    tool: 'text',
    points: [at, { x: Math.min(98, at.x + 14), y: Math.min(98, at.y + 3.4) }],
    strokeWidth: 0.35,
    lineStyle: 'solid',
    filled: false,
    text: '',
    fontSize: NEW_FONT_SIZE,
  };
  return {
    ...withBoard(captured, { strokes: [...currentFrame(captured).strokes, stroke] }),
    selection: { kind: 'stroke', id: stroke.id },
    writing: stroke.id,
    tool: 'select',
  };
}

function newStroke(editor: Editor, at: Point, now: number): BoardStroke {
  const { tool, color, lineStyle, strokeWidth, isFilled, arrowKind } = editor;
  const isArrow = tool === 'arrow';
  return {
    id: `stroke-${uniqueMs()}`,
    tool: tool === 'zone' ? 'rect' : (tool as BoardStroke['tool']),
    points: [at, at],
    color,
    strokeWidth,
    lineStyle: isArrow && arrowKind === 'dotted' ? 'dotted' : lineStyle,
    ...(isArrow && (arrowKind === 'high' || arrowKind === 'curve') && { arc: arrowKind }),
    filled: tool === 'zone' || (isFilled && ['rect', 'circle', 'triangle'].includes(tool)),
    ...AS_DRAWN,
    createdAt: now,
  };
}

const startDrawing = (editor: Editor, at: Point, now: number): Editor => ({
  ...editor,
  selection: null,
  gesture: { do: 'draw', stroke: newStroke(editor, at, now) },
});

function pressPlayer(editor: Editor, id: string, at: Point, now: number): Editor {
  const player = currentFrame(editor).players.find((one) => one.id === id);
  if (!player) return editor;
  const selected: Editor = { ...editor, selection: { kind: 'player', id } };
  if (editor.tool === 'connect') return link(selected, id, now);
  if (editor.tool === 'vision') {
    const isGoingOn = !player.visionOn;
    const captured = captureAutoKeyframe(selected, isGoingOn ? 'drag' : 'instant', now);
    const switched = withPlayer(captured, id, withVisionSwitched);
    if (!isGoingOn) return recorded(switched);
    return { ...switched, tool: 'select', gesture: { do: 'aim', id, start: at, isMoving: false } };
  }
  return { ...selected, gesture: { do: 'movePlayer', id, start: at, isMoving: false } };
}

function link(editor: Editor, id: string, now: number): Editor {
  const { linkFrom: from, color, lineStyle } = editor;
  const isThere = currentFrame(editor).players.some((player) => player.id === from);
  if (!from || !isThere) return { ...editor, linkFrom: id };
  if (from === id) return editor;
  const captured = captureAutoKeyframe(editor, 'instant', now);
  const connector = { id: `connector-${uniqueMs()}`, from, to: id, color, lineStyle };
  const connectors = [...currentFrame(captured).connectors, connector];
  return recorded({ ...withBoard(captured, { connectors }), linkFrom: null });
}

function pressStroke(editor: Editor, id: string, at: Point): Editor {
  const stroke = currentFrame(editor).strokes.find((one) => one.id === id);
  if (!stroke) return editor;
  return {
    ...editor,
    selection: { kind: 'stroke', id },
    gesture: { do: 'moveStroke', id, points: stroke.points, start: at, isMoving: false },
  };
}

function pressHandle(editor: Editor, handle: 'rotate' | 'scale' | 'aim' | 'spread', at: Point): Editor {
  const held = { start: at, isMoving: false };
  if (handle === 'aim' || handle === 'spread') {
    const id = selectedPlayer(editor)?.id;
    return id ? { ...editor, gesture: { do: handle, id, ...held } } : editor;
  }
  const stroke = selectedStroke(editor);
  if (!stroke) return editor;
  const { id, rotation = 0, scaleX = 1, scaleY = 1 } = stroke;
  const { cx, cy } = strokeCentre(stroke);
  const centre = { x: cx, y: cy };
  const gesture: Gesture =
    handle === 'rotate'
      ? { do: 'rotate', id, centre, angle: degrees(angleTo(centre, at)), rotation, ...held }
      : { do: 'scale', id, centre, distance: Math.max(0.001, distance(centre, at)), scaleX, scaleY, ...held };
  return { ...editor, gesture };
}

function eraseAt(editor: Editor, at: Point): Editor {
  const { strokes, connectors, players } = currentFrame(editor);
  const ratio = boardRatio(editor.sport, editor.layout);
  const stroke = strokes.find((one) => {
    const { x, y } = untransformedPoint(one, at, ratio);
    return hitTestBoardStroke(one, x, y);
  });
  const connector = connectors.find(({ from, to }) => {
    const [start, end] = [from, to].map((id) => players.find((player) => player.id === id));
    return start && end && pointToSegmentDistance(at, start, end) <= NEAR_LINK;
  });
  if (!stroke && !connector) return editor;
  const { selection } = editor;
  return {
    ...withBoard(editor, {
      strokes: strokes.filter((one) => one !== stroke),
      connectors: connectors.filter((one) => one !== connector),
    }),
    selection: selection?.kind === 'stroke' && selection.id === stroke?.id ? null : selection,
  };
}

function move(editor: Editor, gesture: Gesture, at: Point, now: number): Editor {
  if (gesture.do === 'erase') return eraseAt(editor, at);
  if (gesture.do === 'draw') {
    const { stroke } = gesture;
    const points = stroke.tool === 'pen' ? withPenPoint(stroke.points, at) : [stroke.points[0]!, at];
    return points === stroke.points
      ? editor
      : { ...editor, gesture: { do: 'draw', stroke: { ...stroke, points } } };
  }
  if (gesture.isMoving) return drag(editor, gesture, at);
  if (distance(gesture.start, at) < LEAST_MOVE) return editor;
  const captured = captureAutoKeyframe(editor, 'drag', now);
  return drag({ ...captured, gesture: { ...gesture, isMoving: true } }, gesture, at);
}

/** Quick strokes leave gaps, which are filled. */
function withPenPoint(points: Point[], at: Point): Point[] {
  const last = points.at(-1)!;
  const gap = distance(last, at);
  if (gap <= LEAST_MOVE) return points;
  const steps = gap > 4 ? Math.min(6, Math.ceil(gap / 2.5)) : 1;
  const added = Array.from({ length: steps }, (_, step) => {
    const part = (step + 1) / steps;
    return { x: last.x + (at.x - last.x) * part, y: last.y + (at.y - last.y) * part };
  });
  return [...points, ...added];
}

/** From -180 to 180. */
const turned = (angle: number) => angle - 360 * Math.round(angle / 360);

function drag(editor: Editor, gesture: Exclude<Gesture, { do: 'draw' | 'erase' }>, at: Point): Editor {
  switch (gesture.do) {
    case 'movePlayer':
      return withPlayer(editor, gesture.id, (player) => ({ ...player, ...at }));
    case 'moveBall': {
      const { ball } = currentFrame(editor);
      return ball ? withBoard(editor, { ball: { ...ball, ...at } }) : editor;
    }
    case 'moveStroke': {
      const { start, id } = gesture;
      const points = gesture.points.map(({ x, y }) => ({
        x: clamp(x + at.x - start.x, 0, 100),
        y: clamp(y + at.y - start.y, 0, 100),
      }));
      return withStroke(editor, id, { points });
    }
    case 'rotate': {
      const rotation = turned(gesture.rotation + degrees(angleTo(gesture.centre, at)) - gesture.angle);
      return withStroke(editor, gesture.id, { rotation });
    }
    case 'scale': {
      const factor = Math.max(0.1, distance(gesture.centre, at) / gesture.distance);
      const scaled = (scale: number) => (scale < 0 ? -1 : 1) * Math.max(0.2, Math.abs(scale) * factor);
      return withStroke(editor, gesture.id, {
        scaleX: scaled(gesture.scaleX),
        scaleY: scaled(gesture.scaleY),
      });
    }
    case 'aim':
      return withPlayer(editor, gesture.id, (player) => ({
        ...player,
        visionAngle: degrees(angleTo(player, at)),
        visionRange: clamp(distance(player, at), 6, 55),
      }));
    case 'spread':
      return withPlayer(editor, gesture.id, (player) => {
        const aside = Math.abs(turned(degrees(angleTo(player, at)) - (player.visionAngle ?? 0)));
        return { ...player, visionSpread: 2 * clamp(aside, 12, 85) };
      });
  }
}

function release(editor: Editor, gesture: Gesture, now: number): Editor {
  const drawn = gesture.do === 'draw' ? withDrawing(editor, gesture.stroke, now) : editor;
  return recorded(finishAutoKeyframe({ ...drawn, gesture: null }, now));
}

/** Each drawing tool draws one: it is selected, and the hand is free to move it. */
function withDrawing(editor: Editor, stroke: BoardStroke, now: number): Editor {
  const { tool, points } = stroke;
  const isTooSmall = tool === 'pen' ? points.length < 3 : distance(points[0]!, points[1]!) < SMALLEST_DRAWING;
  if (isTooSmall) return editor;
  const captured = captureAutoKeyframe(editor, 'instant', now);
  const strokes = [...currentFrame(captured).strokes, { ...stroke, createdAt: now }];
  return {
    ...withBoard(captured, { strokes }),
    selection: { kind: 'stroke', id: stroke.id },
    tool: 'select',
  };
}

function editText(editor: Editor, target: PointerTarget | undefined, now: number): Editor {
  if (target?.kind !== 'text' || editor.tool !== 'select' || editor.writing === target.id) return editor;
  const { id } = target;
  return {
    ...finishWriting({ ...editor, gesture: null }, now),
    selection: { kind: 'stroke', id },
    writing: id,
  };
}
