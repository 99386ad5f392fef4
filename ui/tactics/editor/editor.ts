import type { Sport } from '../../core/data/records';
import type { Notice } from '../../core/texts/notice';
import type { Point } from '../../drawing/drawingElement';
import {
  type BoardFrame,
  type BoardLayout,
  type BoardPlayer,
  type BoardStroke,
  type BoardTeam,
  defaultBoardBall,
  type LineStyle,
  makeBoardFrame,
  STROKE_WIDTH,
} from '../board';
import { defaultBoardPlayers, defaultFormationId } from '../formations';
import { frameStartMs } from '../frames/timeline';

export type ArrowKind = 'ground' | 'high' | 'curve' | 'dotted';
export type ShapeKind = 'rect' | 'circle' | 'triangle' | 'zone';
export type BoardTool =
  'select' | 'eraser' | 'pen' | 'line' | 'arrow' | ShapeKind | 'connect' | 'vision' | 'text';

export type Selection = { kind: 'player' | 'stroke'; id: string } | { kind: 'ball' };

/** What the pressed pointer does. Those that move something wait until it has gone a little way: fingers tremble. */
export type Gesture =
  | { do: 'draw'; stroke: BoardStroke }
  | { do: 'erase' }
  | ({ start: Point; isMoving: boolean } & (
      | { do: 'movePlayer'; id: string }
      | { do: 'moveBall' }
      | { do: 'moveStroke'; id: string; points: Point[] }
      | { do: 'rotate'; id: string; centre: Point; angle: number; rotation: number }
      | { do: 'scale'; id: string; centre: Point; distance: number; scaleX: number; scaleY: number }
      | { do: 'aim' | 'spread'; id: string }
    ));

/** A board, and the frame in which it stood: undo goes there first. */
export interface HistoryStep {
  index: number;
  board: BoardFrame;
  /** What the same change took from other frames. */
  others?: readonly HistoryStep[];
}

/** Said once, after the step that it tells of. */
export type BoardNotice = Pick<Notice, 'kind' | 'en' | 'ar'> & {
  /** A whole board is gone: the notice offers to bring it back. */
  offersUndo?: boolean;
};

export interface Editor {
  sport: Sport;
  layout: BoardLayout;
  formations: Record<BoardTeam, string>;
  /** There is always one. The board is the current frame: whoever changes the one changes the other. */
  frames: BoardFrame[];
  /** The frame's index, with the part of the move to the next one. */
  position: number;
  isPlaying: boolean;
  playheadMs: number;
  speed: number;
  isExporting: boolean;

  tool: BoardTool;
  color: string;
  isFilled: boolean;
  lineStyle: LineStyle;
  arrowKind: ArrowKind;
  shapeKind: ShapeKind;
  strokeWidth: number;
  openMenu: 'arrow' | 'shape' | null;
  showNumbers: boolean;
  showPlayers: boolean;
  frameUrl: string | null;
  showSource: boolean;

  selection: Selection | null;
  /** Where a link begins. */
  linkFrom: string | null;
  /** The text whose editor is open. */
  writing: string | null;
  gesture: Gesture | null;

  autoKey: boolean;
  /** The frame that Auto Keyframe has just added; without a start, no drag gives it its time. */
  capture: { index: number; startedAt: number | null } | null;

  undo: HistoryStep[];
  redo: HistoryStep[];
  /** The board as the history knows it. */
  last: HistoryStep;
  /** What the last step was a part of: letters of one name are one step. */
  lastTyping: string | null;

  notice: BoardNotice | null;
}

export const firstFrame = (sport: Sport, layout: BoardLayout) =>
  makeBoardFrame(defaultBoardPlayers(layout, sport), defaultBoardBall(sport), [], []);

export function openEditor(sport: Sport): Editor {
  const frame = firstFrame(sport, 'horizontal');
  const formation = defaultFormationId(sport);
  return {
    sport,
    layout: 'horizontal',
    formations: { home: formation, away: formation },
    frames: [frame],
    position: 0,
    isPlaying: false,
    playheadMs: 0,
    speed: 1,
    isExporting: false,
    tool: 'select',
    color: '#22c55e',
    isFilled: false,
    lineStyle: 'solid',
    arrowKind: 'ground',
    shapeKind: 'rect',
    strokeWidth: STROKE_WIDTH,
    openMenu: null,
    showNumbers: true,
    showPlayers: true,
    frameUrl: null,
    showSource: true,
    selection: null,
    linkFrom: null,
    writing: null,
    gesture: null,
    autoKey: false,
    capture: null,
    undo: [],
    redo: [],
    last: { index: 0, board: frame },
    lastTyping: null,
    notice: null,
  };
}

export const currentIndex = ({ position, frames }: Pick<Editor, 'position' | 'frames'>) =>
  Math.min(frames.length - 1, Math.round(position));

export const currentFrame = (editor: Pick<Editor, 'position' | 'frames'>) =>
  editor.frames[currentIndex(editor)]!;

/** The user has made something that would be missed. */
export const hasWork = ({ frames }: Editor) =>
  frames.length > 1 || frames.some(({ strokes }) => strokes.length > 0);

/** Shows a frame: it stands on the board from then on. */
export const atFrame = (editor: Editor, index: number): Editor => ({
  ...editor,
  isPlaying: false,
  position: index,
  playheadMs: frameStartMs(editor.frames, index),
});

export function selectedPlayer(editor: Editor): BoardPlayer | undefined {
  const { selection } = editor;
  if (selection?.kind !== 'player') return;
  return currentFrame(editor).players.find(({ id }) => id === selection.id);
}

export function selectedStroke(editor: Editor): BoardStroke | undefined {
  const { selection } = editor;
  if (selection?.kind !== 'stroke') return;
  return currentFrame(editor).strokes.find(({ id }) => id === selection.id);
}

export const isBallSelected = (editor: Editor) =>
  editor.selection?.kind === 'ball' && currentFrame(editor).ball !== null;
