import type { DrawingElement, Point } from '../../../drawing/drawingElement';
import { hasFollowTrack } from '../../../drawing/follow/applyFollowTracks';
import { type FindFeet, seedFollowAnchors } from '../../../drawing/follow/seeds';
import { tiesOf } from '../../../drawing/tactical/links';
import {
  type CanvasState,
  changeElements,
  type Elements,
  isSelected,
  type StyleMenu,
  select,
  withUndoStep,
  writtenElements,
} from '../canvasState';
import { startOf } from '../painting/reveal';

/** What stands in a new text until somebody writes in it. */
const PLACEHOLDER = 'Text';

export function startWriting(state: CanvasState, id: string, isNew = false): CanvasState {
  const text = state.elements.find((element) => element.id === id)?.text ?? '';
  return {
    ...select(state, [id]),
    drag: null,
    writing: { id, text: text === PLACEHOLDER ? '' : text, before: isNew ? null : state.elements },
  };
}

export function write(state: CanvasState, text: string): CanvasState {
  if (!state.writing) return state;
  const changed = changeElements(state, [state.writing.id], (element) => ({ ...element, text }));
  return { ...changed, writing: { ...state.writing, text } };
}

/** Keeps the typed text. A text without words goes. */
export function confirmText(state: CanvasState): CanvasState {
  const { writing } = state;
  if (!writing) return state;
  const text = writing.text.trim();
  if (!text) return deleteText(state);
  if (state.elements === writing.before) return { ...state, writing: null };
  const next = changeElements(state, [writing.id], (element) => ({ ...element, text }));
  return { ...(writing.before ? withUndoStep(next, writing.before) : next), writing: null };
}

export function deleteText(state: CanvasState): CanvasState {
  const { writing } = state;
  if (!writing) return state;
  const elements = state.elements.filter(({ id }) => id !== writing.id);
  const next = { ...select(state, []), elements, writing: null, menu: null };
  // Nobody wants to take back to a text that never had a word.
  return writing.before ? withUndoStep(next, writing.before) : { ...next, undo: state.undo.slice(0, -1) };
}

/** Opens for the element that was pressed, or for the one that is selected. */
export function openMenu(state: CanvasState, found: DrawingElement | undefined, at: Point): CanvasState {
  const elementId = found?.id ?? state.selectedIds[0] ?? state.primaryId;
  if (!elementId) return { ...state, menu: null };
  const next =
    found && !isSelected(state, found.id) ? select(state, [found.id]) : { ...state, primaryId: elementId };
  return {
    ...next,
    drag: null,
    menu: { elementId, at, before: writtenElements(state) } satisfies StyleMenu,
  };
}

const SAME_MOMENT_SECONDS = 0.5;

/**
 * Looks for the players under the element of the menu, which offers to follow them. "Cancel" keeps them: the user has not
 * changed anything yet.
 */
export function seedForMenu(state: CanvasState, time: number, findFeet: FindFeet): CanvasState {
  const { menu, elements } = state;
  const element = elements.find(({ id }) => id === menu?.elementId);
  if (!menu || !element) return state;
  const meant = [element.id, ...tiesOf(element)];
  const seeds = new Map(
    elements.flatMap((found) => {
      const isNow = Math.abs(startOf(found) - time) <= SAME_MOMENT_SECONDS;
      if (!meant.includes(found.id) || !isNow || hasFollowTrack(found)) return [];
      const follow = seedFollowAnchors(found, time, findFeet);
      return follow ? [[found.id, follow]] : [];
    }),
  );
  if (seeds.size === 0) return state;
  const next = changeElements(state, [...seeds.keys()], (now) => ({ ...now, follow: seeds.get(now.id) }));
  return { ...next, menu: { ...menu, before: next.elements } };
}

/** "save": all changes are one step for undo. "keep": they stay without one. */
export function closeMenu(state: CanvasState, how: 'save' | 'keep' | 'cancel'): CanvasState {
  const { menu } = state;
  if (!menu) return state;
  // Else the editor of the text would open in its place.
  const closed = { ...state, elements: writtenElements(state), menu: null, writing: null };
  if (how === 'keep' || closed.elements === menu.before) return closed;
  return how === 'save' ? withUndoStep(closed, menu.before) : { ...closed, elements: menu.before };
}

/** A step that was not made in the menu, which may be open: its "Cancel" keeps it. */
export const changeBehindMenu = (
  state: CanvasState,
  change: (elements: Elements) => Elements,
): CanvasState => ({
  ...withUndoStep(state),
  elements: change(state.elements),
  menu: state.menu && { ...state.menu, before: change(state.menu.before) },
});

/** The menu's own field: an empty text keeps a word, so that it can be found again. */
export function writeInMenu(state: CanvasState, id: string, text: string): CanvasState {
  const before = state.writing?.before ?? state.menu?.before ?? state.elements;
  const changed = changeElements(state, [id], (element) => ({ ...element, text: text || PLACEHOLDER }));
  return { ...changed, writing: { id, text, before } };
}
