import { uniqueMs } from '../../core/uniqueMs';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';

type NewIds = ReadonlyMap<string, string>;

const LINK_LISTS = [
  'linkedCompanions',
  'linkedMainCompanions',
  'linkedConflicts',
  'linkedTriggers',
  'labelTargets',
] as const;

const changeLinks = (
  button: TagButtonConfig,
  change: (ids: readonly string[]) => string[],
): TagButtonConfig => ({
  ...button,
  ...Object.fromEntries(LINK_LISTS.map((list) => [list, change(button[list])])),
});

/** Links to buttons that have a new id follow them. */
export const withTranslatedLinks = (button: TagButtonConfig, ids: NewIds): TagButtonConfig =>
  changeLinks(button, (links) => links.map((id) => ids.get(id) ?? id));

const isLinked = (button: TagButtonConfig, ids: ReadonlySet<string>) =>
  LINK_LISTS.some((list) => button[list].some((id) => ids.has(id)));

export const withoutLinks = (button: TagButtonConfig, ids: ReadonlySet<string>): TagButtonConfig =>
  isLinked(button, ids) ? changeLinks(button, (links) => links.filter((id) => !ids.has(id))) : button;

export const newButtonId = () => `btn-${uniqueMs()}`;

/** The same board with new ids throughout: a copy that steers nothing but itself. */
export function withNewIds(board: TagPanel): TagPanel {
  const buttonIds = new Map(board.buttons.map(({ id }) => [id, newButtonId()]));
  const groupIds = new Map(board.groups.map(({ id }, index) => [id, `grp-${uniqueMs()}-${index}`]));
  return {
    ...board,
    id: `panel-${uniqueMs()}`,
    groups: board.groups.map((group) => ({ ...group, id: groupIds.get(group.id)! })),
    buttons: board.buttons.map((button) => ({
      ...withTranslatedLinks(button, buttonIds),
      id: buttonIds.get(button.id)!,
      groupId: button.groupId && (groupIds.get(button.groupId) ?? button.groupId),
    })),
  };
}

/**
 * Gives a new id to each button whose id another board or an earlier button of the list has: one id on two boards
 * would be edited and counted as one button. Those that stay in their place keep theirs.
 */
export function withOwnButtonIds(board: TagPanel, others: readonly TagPanel[]): TagPanel {
  const taken = new Set(others.flatMap(({ buttons }) => buttons.map(({ id }) => id)));
  const ownIds = new Set<string>();
  const newIds = new Map<string, string>();
  let hasChanged = false;
  const buttons = board.buttons.map((button) => {
    const isRepeated = ownIds.has(button.id);
    ownIds.add(button.id);
    if (!isRepeated && !taken.has(button.id)) return button;
    hasChanged = true;
    const id = newButtonId();
    // Links mean the first button of an id.
    if (!isRepeated) newIds.set(button.id, id);
    return { ...button, id };
  });
  if (!hasChanged) return board;
  return { ...board, buttons: buttons.map((button) => withTranslatedLinks(button, newIds)) };
}
