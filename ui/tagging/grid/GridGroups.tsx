/*
 * Lays out the buttons of a grid board by group, for tagging as well as for editing. `groupBlocks`
 * sorts the given buttons into groups and a rest, and `gridLayout` decides from the board and the
 * screen width whether the groups stand side by side. How a button looks is left to the caller's
 * function, and the editor adds its own parts through `extras` and `bind`.
 */
import type { ReactNode } from 'react';
import { useNarrowScreen } from '../../core/page/useNarrowScreen';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { ButtonGroup, GroupsBeside, rowsOf } from '../buttons/ButtonGroup';
import { FittedButtons } from '../buttons/FittedButtons';
import { type GroupBlock, gridLayout, groupBlocks } from './shownButtons';

const SMALL_SCREEN_PX = 640;
/**
 * The rest has its own number of columns, whatever the groups use.
 */
const UNGROUPED_COLUMNS = 3;

interface GridGroupsProps {
  board: TagPanel;
  buttons: TagButtonConfig[];
  /** Tagging has no use for empty groups. */
  withEmpty?: boolean;
  /**
   * Called by `map`, so the element it returns needs a key of its own.
   */
  children: (button: TagButtonConfig) => ReactNode;
  /** What an edited group has besides its buttons. */
  extras?: (block: GroupBlock) => { end: ReactNode; empty: ReactNode; className: string };
  /** Attributes of the room of a group, or of the buttons without one. */
  bind?: (groupId: string | undefined) => object;
}

/** The buttons of a grid board in their groups, then those that belong to none. */
export function GridGroups({
  board,
  buttons,
  withEmpty,
  children: cell,
  extras,
  bind = () => ({}),
}: GridGroupsProps) {
  const { blocks, ungrouped } = groupBlocks(board, buttons, withEmpty);
  const { isBeside, columns } = gridLayout(board, useNarrowScreen(SMALL_SCREEN_PX));
  // Side by side, the columns add up: three groups of 2 columns make a board of 6. One below the
  // other, the board is as wide as one group.
  const boardColumns = isBeside ? columns * blocks.length : columns;
  // The tallest group sets the rows for all of them, so they line up. The 1 keeps the result valid
  // when there are no groups or all are empty, as `Math.max` of nothing is -Infinity.
  const rows = Math.max(1, ...blocks.map((block) => rowsOf(block.buttons.length, columns)));
  const groups = blocks.map((block) => {
    const { group, buttons: grouped } = block;
    // Without `extras` all three are undefined, and a group then shows just its count and its
    // buttons.
    const { end, empty, className } = extras?.(block) ?? {};
    return (
      <ButtonGroup
        key={group.id}
        {...bind(group.id)}
        name={group.name}
        color={group.color}
        count={grouped.length}
        columns={columns}
        boardColumns={boardColumns}
        end={
          <>
            <span className="font-normal text-muted-foreground tabular-nums">({grouped.length})</span>
            {end}
          </>
        }
        className={className}
      >
        {grouped.map(cell)}
        {grouped.length === 0 && empty}
      </ButtonGroup>
    );
  });
  return (
    <FittedButtons buttons={buttons} className="flex flex-1 flex-col gap-2 short:gap-1.5">
      {isBeside && groups.length > 0 ? (
        <GroupsBeside rows={rows} boardColumns={boardColumns}>
          {groups}
        </GroupsBeside>
      ) : (
        groups
      )}
      {ungrouped.length > 0 && (
        <ButtonGroup
          {...bind(undefined)}
          name=""
          color=""
          count={ungrouped.length}
          columns={UNGROUPED_COLUMNS}
        >
          {ungrouped.map(cell)}
        </ButtonGroup>
      )}
    </FittedButtons>
  );
}
