import type { Sport } from '../../core/data/records';
import { uniqueMs } from '../../core/uniqueMs';
import { corePanelOrder } from '../../model/coreBoards';
import { markEdited, markOrdered } from '../../model/migration/upgrades';
import { type PanelKind, panelKindOf, type TagPanel } from '../../model/tagPanel';
import { boxAround, canvasSize } from '../free/boardGeometry';
import { placedButtons } from '../free/freeBoard';
import { withNewIds, withOwnButtonIds } from './newIds';

export const newBoard = (name: string, layout: TagPanel['layout'], sport: Sport): TagPanel =>
  markEdited({
    id: `panel-${uniqueMs()}`,
    name,
    buttons: [],
    groups: [],
    passwordProtected: false,
    layout,
    kind: 'custom',
    sport,
    // Grids have no canvas.
    canvasWidth: layout === 'free' ? 600 : 0,
    canvasHeight: layout === 'free' ? 800 : 0,
  });

/** Stands behind the board; all its links mean its own buttons. */
export function duplicateBoard(boards: TagPanel[], boardId: string): TagPanel[] {
  const at = boards.findIndex(({ id }) => id === boardId);
  const board = boards[at];
  if (!board) return boards;
  const copy = markEdited(withNewIds({ ...board, name: `${board.name} (Copy)` }));
  return boards.toSpliced(at + 1, 0, copy);
}

/** A factory board that is missing comes back at the next start, so it can only be hidden. */
export const isFactoryBoard = ({ id }: TagPanel, sport: Sport): boolean => corePanelOrder(sport).includes(id);

export const deleteBoard = (boards: TagPanel[], boardId: string, sport: Sport): TagPanel[] =>
  boards.flatMap((board) => {
    if (board.id !== boardId) return [board];
    return isFactoryBoard(board, sport) ? [{ ...board, hidden: true }] : [];
  });

/** Puts one board into the place of another. */
export function moveBoard(boards: TagPanel[], boardId: string, targetId: string): TagPanel[] {
  const from = boards.findIndex(({ id }) => id === boardId);
  const to = boards.findIndex(({ id }) => id === targetId);
  if (from < 0 || to < 0 || from === to) return boards;
  return boards.toSpliced(from, 1).toSpliced(to, 0, markOrdered(boards[from]!));
}

const COLUMNS = 5;
const STEP = { x: 120, y: 64 };
const MARGIN = 16;

/** Buttons without a place get one, and the canvas room for it. */
export function toggleBoardLayout(board: TagPanel): TagPanel {
  if (board.layout === 'free') return { ...board, layout: 'grid' };
  const buttons = board.buttons.map((button, index) => ({
    ...button,
    x: button.x ?? MARGIN + (index % COLUMNS) * STEP.x,
    y: button.y ?? MARGIN + Math.floor(index / COLUMNS) * STEP.y,
  }));
  const free: TagPanel = { ...board, layout: 'free', buttons };
  const { width, height } = canvasSize(free);
  const shown = placedButtons(free);
  const used = shown.length > 0 ? boxAround(shown) : { x: 0, y: 0, width: 0, height: 0 };
  return {
    ...free,
    canvasWidth: Math.max(width, used.x + used.width),
    canvasHeight: Math.max(height, used.y + used.height),
  };
}

/** All boards that users make are "custom", so that kind says nothing of a board. */
const TELLING_KINDS: readonly PanelKind[] = ['individual', 'team', 'phases'];

/** The board of the platform's defaults that the given one began as. */
export const defaultOfBoard = (board: TagPanel, defaults: readonly TagPanel[]): TagPanel | undefined =>
  defaults.find(({ id }) => id === board.id) ??
  defaults.find((known) => {
    const kind = panelKindOf(known);
    return TELLING_KINDS.includes(kind) && kind === panelKindOf(board);
  }) ??
  defaults.find(({ name }) => name === board.name);

/** The board keeps its identity and takes the content of the default. */
export function restoreBoard(
  boards: TagPanel[],
  boardId: string,
  { buttons, groups, canvasWidth, canvasHeight, bgColor, layout, flowMode }: TagPanel,
  sport: Sport,
): TagPanel[] {
  return boards.map((board) => {
    if (board.id !== boardId) return board;
    const restored = { ...board, buttons, groups, canvasWidth, canvasHeight, bgColor, layout, sport };
    return markEdited(
      withOwnButtonIds(
        { ...restored, flowMode: board.flowMode ?? flowMode },
        boards.filter((other) => other !== board),
      ),
    );
  });
}
