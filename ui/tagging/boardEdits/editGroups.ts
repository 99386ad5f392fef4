/*
 * Edits the groups of a board together with the buttons that belong to them through `groupId`.
 * Deleting leaves the clean-up of links to `removeButtons`; copying gives group and buttons new
 * ids and translates the links between them.
 */
import { uniqueMs } from '../../core/uniqueMs';
import type { TagGroup, TagPanel } from '../../model/tagPanel';
import { withTranslatedLinks } from './newIds';
import { removeButtons } from './removeButtons';

export const addGroup = (board: TagPanel, name: string): TagPanel => ({
  ...board,
  groups: [...board.groups, { id: `grp-${uniqueMs()}`, name, color: '#6366f1', collapsed: false }],
});

/** A shape goes to every button of the group. */
export const updateGroup = (board: TagPanel, groupId: string, changes: Partial<TagGroup>): TagPanel => ({
  ...board,
  groups: board.groups.map((group) => (group.id === groupId ? { ...group, ...changes } : group)),
  buttons: changes.shape
    ? board.buttons.map((button) =>
        button.groupId === groupId ? { ...button, shape: changes.shape! } : button,
      )
    : board.buttons,
});

export const buttonsOfGroup = ({ buttons }: TagPanel, groupId: string) =>
  buttons.filter((button) => button.groupId === groupId);

/**
 * `groups` has to follow the spread, which brings along the old list. Sub-tag buttons outside the
 * group go too if only its buttons had them.
 */
export const deleteGroup = (board: TagPanel, groupId: string): TagPanel => ({
  ...removeButtons(
    board,
    buttonsOfGroup(board, groupId).map(({ id }) => id),
  ),
  groups: board.groups.filter(({ id }) => id !== groupId),
});

export function duplicateGroup(board: TagPanel, groupId: string, name: string): TagPanel {
  const group = board.groups.find(({ id }) => id === groupId);
  if (!group) return board;
  const id = `grp-${uniqueMs()}`;
  const buttons = buttonsOfGroup(board, groupId);
  // Complete before any button is copied, since a label may target a button that comes later in
  // the list.
  const newIds = new Map(buttons.map((button, index) => [button.id, `btn-${uniqueMs()}-${index}`]));
  // The translated button is spread first, so the fields below win: counts start at 0 and the
  // listed links are emptied, while the translated `labelTargets` remain.
  const copies = buttons.map((button) => ({
    // Labels of the copy mark the buttons of the copy.
    ...withTranslatedLinks(button, newIds),
    id: newIds.get(button.id)!,
    groupId: id,
    clickCount: 0,
    totalDuration: 0,
    linkedCompanions: [],
    linkedMainCompanions: [],
    linkedConflicts: [],
    linkedTriggers: [],
  }));
  return {
    ...board,
    groups: [...board.groups, { ...group, id, name }],
    buttons: [...board.buttons, ...copies],
  };
}
