import type { SubTagGroup, TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { withoutLinks } from './newIds';
import { categoryOf, withoutValue } from './subTagValues';

/** The given buttons, and the sub-tag buttons that only they have: alone these would be dead. */
function withTheirSubTags({ buttons }: TagPanel, ids: ReadonlySet<string>): Set<string> {
  const removed = new Set(ids);
  const kept = buttons.filter(({ id }) => !ids.has(id));
  for (const { linkedCompanions } of buttons.filter(({ id }) => ids.has(id))) {
    for (const id of linkedCompanions) {
      if (!kept.some((other) => other.linkedCompanions.includes(id))) removed.add(id);
    }
  }
  return removed;
}

/** A main tag offers what its sub-tag buttons say; without any it goes back to the factory's sub-tags. */
export const withOwnSubTags = (
  button: TagButtonConfig,
  groups: readonly SubTagGroup[] = [],
): TagButtonConfig => ({
  ...button,
  useCustomSubTags: groups.length > 0,
  customSubTagGroups: groups.length > 0 ? [...groups] : undefined,
});

function withoutValuesOf(button: TagButtonConfig, removed: readonly TagButtonConfig[]): TagButtonConfig {
  const linked = removed.filter(({ id }) => button.linkedCompanions.includes(id));
  const { useCustomSubTags, customSubTagGroups } = button;
  if (linked.length === 0 || !useCustomSubTags || !customSubTagGroups) return button;
  const groups = linked.reduce<readonly SubTagGroup[]>(
    (now, sub) => withoutValue(now, categoryOf(sub), sub.label),
    customSubTagGroups,
  );
  return withOwnSubTags(button, groups);
}

/** Takes buttons off a board, with everything on it that means them. */
export function removeButtons(board: TagPanel, buttonIds: Iterable<string>): TagPanel {
  const ids = withTheirSubTags(board, new Set(buttonIds));
  const removed = board.buttons.filter(({ id }) => ids.has(id));
  let hasChanged = removed.length > 0;
  const buttons = board.buttons
    .filter(({ id }) => !ids.has(id))
    .map((button) => {
      const next = withoutLinks(withoutValuesOf(button, removed), ids);
      if (next !== button) hasChanged = true;
      return next;
    });
  return hasChanged ? { ...board, buttons } : board;
}
