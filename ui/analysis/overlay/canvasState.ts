import type { DrawingElement, Point } from '../../drawing/drawingElement';
import type { HandleKey } from '../../drawing/geometry/elementHandles';
import type { CornerClicks } from '../calibration/cornerClicks';

export type Elements = readonly DrawingElement[];

/** What the pointer holds. Elements are placed from where they were at the press. */
export interface Drag {
  from: Point;
  before: ReadonlyMap<string, DrawingElement>;
  /** Left out, the elements move as a whole. */
  handle?: HandleKey;
  /** From where the handle is stored to where it is seen. */
  offset?: Point;
  /** The list since the press, until something moves. */
  held: Elements;
  /** To this goes back who has only pressed: nothing was done that could be undone. */
  atPress: Pick<CanvasState, 'elements' | 'undo' | 'redo'>;
}

/** The text that is being typed. */
export interface Writing {
  id: string;
  text: string;
  /** The list before the typing; null for a new text, whose creation is the step that undo takes back. */
  before: Elements | null;
}

export interface StyleMenu {
  elementId: string;
  /** Where it was asked for, in pixels of the canvas. */
  at: Point;
  /** The list to which "Cancel" goes back. */
  before: Elements;
}

/** What the next presses are for, whatever tool is chosen. */
export type Picking = { for: 'player'; linkId: string } | ({ for: 'corners' } & CornerClicks);

/** The drawings of one event on their canvas, and what the user does with them. Later elements lie on top. */
export interface CanvasState {
  elements: Elements;
  undo: readonly Elements[];
  redo: readonly Elements[];
  /** The one that was pressed last. It can be selected without being in the list. */
  primaryId: string | null;
  selectedIds: readonly string[];
  /**
   * Being drawn, and not in the list yet. Chains stay here between two presses, and players of the tactics layer until the
   * user has said who they are.
   */
  live: DrawingElement | null;
  drag: Drag | null;
  writing: Writing | null;
  menu: StyleMenu | null;
  picking: Picking | null;
  /** Where the pointer is, while a tool marks the place that a press would take. */
  hover: Point | null;
  /** False until the stored drawings are there: until then nothing can be drawn. */
  isReady: boolean;
}

export const EMPTY_CANVAS: CanvasState = {
  elements: [],
  undo: [],
  redo: [],
  primaryId: null,
  selectedIds: [],
  live: null,
  drag: null,
  writing: null,
  menu: null,
  picking: null,
  hover: null,
  isReady: false,
};

const MOST_UNDO_STEPS = 30;

const pushed = (steps: readonly Elements[], list: Elements) => [...steps, list].slice(-MOST_UNDO_STEPS);

/** What follows can be taken back to this moment, or to the list that is given. */
export const withUndoStep = (state: CanvasState, before = writtenElements(state)): CanvasState => ({
  ...state,
  undo: pushed(state.undo, before),
  redo: [],
});

export const select = (state: CanvasState, ids: readonly string[]): CanvasState => ({
  ...state,
  primaryId: ids[0] ?? null,
  selectedIds: ids,
});

/** The player of the tactics layer of whom the user has not said yet who he is. */
export const namelessPlayer = ({ live }: CanvasState) => (live?.tool === 'tac-player' ? live : null);

/** The elements that a command changes. */
export const targetIds = ({ selectedIds, primaryId }: CanvasState): readonly string[] =>
  selectedIds.length > 0 ? selectedIds : primaryId ? [primaryId] : [];

export const isSelected = ({ selectedIds, primaryId }: CanvasState, id: string) =>
  id === primaryId || selectedIds.includes(id);

/** The element whose values the style menu shows. */
export const selectedElement = ({ elements, primaryId, selectedIds }: CanvasState) =>
  elements.find(({ id }) => id === primaryId) ?? elements.find(({ id }) => selectedIds.includes(id));

export const changeElements = (
  state: CanvasState,
  ids: readonly string[],
  change: (element: DrawingElement) => DrawingElement,
): CanvasState => ({
  ...state,
  elements: state.elements.map((element) => (ids.includes(element.id) ? change(element) : element)),
});

const atRest = (state: CanvasState): CanvasState => ({
  ...select(state, []),
  drag: null,
  live: null,
  writing: null,
  menu: null,
  picking: null,
});

/** The drawings without the text of which no word is typed yet: nobody would see it, and playback would stop at it. */
export const writtenElements = ({ elements, writing }: CanvasState): Elements => {
  const isBlank = ({ id, text }: DrawingElement) => id === writing?.id && !text?.trim();
  return elements.some(isBlank) ? elements.filter((element) => !isBlank(element)) : elements;
};

/** What has only begun goes first: a drawing that waits for its end, a text that is typed, a style that is tried out. */
export function undoStep(state: CanvasState): CanvasState {
  if (state.live) return { ...state, live: null, hover: null };
  const begunAt = state.writing?.before ?? state.menu?.before;
  const hasBegun = begunAt !== undefined && begunAt !== state.elements;
  const before = hasBegun ? begunAt : state.undo.at(-1);
  if (!before) return state;
  return {
    ...atRest(state),
    elements: before,
    undo: hasBegun ? state.undo : state.undo.slice(0, -1),
    redo: [...state.redo, writtenElements(state)],
  };
}

export function redoStep(state: CanvasState): CanvasState {
  const after = state.redo.at(-1);
  if (!after) return state;
  return {
    ...atRest(state),
    elements: after,
    undo: pushed(state.undo, writtenElements(state)),
    redo: state.redo.slice(0, -1),
  };
}
