/*
 * Provides two board editors, one for a grid and one for a free board, that work on local state.
 * Both go through the same component, which passes the board and its editing functions to the
 * context menu and to the editor that fits the layout.
 */
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { createTagButton, type TagPanel } from '../model/tagPanel';
import { TagButtonContextMenu } from '../tagging/buttons/TagButtonContextMenu';
import { FreeBoardEditor } from '../tagging/free/FreeBoardEditor';
import { GridBoardEditor } from '../tagging/grid/GridBoardEditor';
import { useLocalEditing } from './useLocalEditing';

/**
 * The cast presumes that the id belongs to a default football board.
 */
const boardNamed = (id: string) =>
  createDefaultPanelsForSport('football').find((board) => board.id === id) as TagPanel;

const GROUPS = ['Attack', 'Defence', 'Set Pieces', 'Transition'].map((name, index) => ({
  id: `g${index}`,
  name,
  color: ['#22c55e', '#ef4444', '#06b6d4', '#a855f7'][index]!,
  collapsed: false,
}));

/**
 * Starts from the scouting board and overrides its identity, layout and content. Buttons fill
 * groups by fours: "Block" has index 5, so it gets group g1 and its red. Indices 9 and 10 have no
 * group, and the fourth group stays empty.
 */
const GRID_BOARD: TagPanel = {
  ...boardNamed('panel-scouting'),
  id: 'grid',
  name: 'Grid',
  kind: 'custom',
  flowMode: undefined,
  layout: 'grid',
  groups: GROUPS,
  buttons: 'Pass Shot Cross Dribble Tackle Block Press Corner Kick Foul Card'.split(' ').map((label, index) =>
    createTagButton({
      id: label,
      label,
      eventType: label,
      color: GROUPS[Math.floor(index / 4)]!.color,
      shape: index % 3 ? 'rounded' : 'bevel3d',
      clickCount: index,
      groupId: index < 9 ? `g${Math.floor(index / 4)}` : undefined,
    }),
  ),
};

const NONE: ReadonlySet<string> = new Set();

function Edited({ start }: { start: () => TagPanel }) {
  const { board, editing, steps, inTransaction } = useLocalEditing(start);
  const edited = { board, editing, recording: NONE, activeDescriptors: NONE };
  return (
    <div data-steps={steps} data-in-transaction={inTransaction}>
      <TagButtonContextMenu buttons={board.buttons} {...editing}>
        {board.layout === 'free' ? (
          <FreeBoardEditor {...edited} />
        ) : (
          <GridBoardEditor {...edited} search="" />
        )}
      </TagButtonContextMenu>
    </div>
  );
}

export const EditedGrid = () => <Edited start={() => GRID_BOARD} />;

export const EditedFree = () => <Edited start={() => boardNamed('panel-game-phases')} />;
