import { panelKindOf, type TagButtonConfig, type TagGroup, type TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';

/** The stored caption, and what is read on the button in either language. */
const namesOf = (label: string) => [label, translateLabel(label, 'en'), translateLabel(label, 'ar')];

/**
 * The buttons that a board shows one by one. Descriptors appear as chips of others, and on a grid of phases the
 * labels of a phase are asked for when it ends.
 */
export function shownButtons(board: TagPanel, search = ''): TagButtonConfig[] {
  const { buttons } = board;
  const ids = new Set(buttons.map(({ id }) => id));
  const asksForLabels = panelKindOf(board) === 'phases' && board.layout !== 'free';
  const wanted = search.trim().toLowerCase();
  return buttons.filter(
    ({ type, mode, label, labelTargets }, index) =>
      type !== 'descriptor' &&
      !(asksForLabels && mode === 'label' && labelTargets?.some((id) => ids.has(id))) &&
      (!wanted || namesOf(label).some((name) => name.toLowerCase().includes(wanted))) &&
      buttons.findIndex(({ id }) => id === buttons[index]!.id) === index,
  );
}

interface GridLayout {
  /** Whether the groups stand side by side. */
  isBeside: boolean;
  /** Of buttons in a group. */
  columns: number;
}

export function gridLayout(board: TagPanel, isNarrow = false): GridLayout {
  const count = board.groups.length;
  const kind = panelKindOf(board);
  if (count === 2) return { isBeside: true, columns: 2 };
  if (count !== 3) return { isBeside: false, columns: 3 };
  if (kind === 'individual') return { isBeside: false, columns: 5 };
  if (kind === 'phases') return { isBeside: false, columns: isNarrow ? 2 : 4 };
  return { isBeside: !isNarrow, columns: 1 };
}

export interface GroupBlock {
  group: TagGroup;
  buttons: TagButtonConfig[];
}

/** The shown buttons by group, and those of no group of the board. Tagging has no use for empty groups. */
export function groupBlocks({ groups }: TagPanel, buttons: TagButtonConfig[], withEmpty = false) {
  const blocks: GroupBlock[] = groups
    .map((group) => ({ group, buttons: buttons.filter(({ groupId }) => groupId === group.id) }))
    .filter((block) => withEmpty || block.buttons.length > 0);
  const ungrouped = buttons.filter(({ groupId }) => !groups.some(({ id }) => id === groupId));
  return { blocks, ungrouped };
}
