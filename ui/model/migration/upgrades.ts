import type { TagButtonConfig, TagPanel } from '../tagPanel';

/** Ids of the upgrades that a board gets once; it carries the list of those it had. */
export const TAG_PRE_DURATION_UPGRADE = 'tag-pre-3s-v1';
export const GAME_PHASES_TIMING_UPGRADE = 'gp-no-location-pre3';
export const GAME_PHASES_LAYOUT_UPGRADE = 'gp-layout-v3';

/** Marks of the user's, kept in the same list: it travels with the board to wherever it is read. */
const EDITED_MARK = 'edited';
const ORDERED_MARK = 'ordered';

export const needsUpgrade = (panel: TagPanel, upgrade: string): boolean =>
  !panel.appliedUpgrades?.includes(upgrade);

export const markUpgraded = (panel: TagPanel, upgrade: string): TagPanel => ({
  ...panel,
  appliedUpgrades: [...(panel.appliedUpgrades ?? []), upgrade],
});

export const marked = (panel: TagPanel, mark: string): TagPanel =>
  needsUpgrade(panel, mark) ? markUpgraded(panel, mark) : panel;

/** A factory board that the user has edited follows the factory's look no longer. */
export const markEdited = (panel: TagPanel): TagPanel => marked(panel, EDITED_MARK);
export const isEditedBoard = (panel: TagPanel): boolean => !needsUpgrade(panel, EDITED_MARK);

/** The user has moved this board: the list keeps its order. */
export const markOrdered = (panel: TagPanel): TagPanel => marked(panel, ORDERED_MARK);
export const isOrderedByUser = (panel: TagPanel): boolean => !needsUpgrade(panel, ORDERED_MARK);

/** Changes the buttons of a board that `applies` to and leaves the others as they are. */
export const changeButtons = (
  panel: TagPanel,
  applies: (button: TagButtonConfig) => boolean,
  change: (button: TagButtonConfig) => TagButtonConfig,
): TagPanel => ({
  ...panel,
  buttons: panel.buttons.map((button) => (applies(button) ? change(button) : button)),
});

/** A button that only puts a sub-tag on the recordings of others. */
export function asLabelButton(
  { exclusionGroup: _, ...button }: TagButtonConfig,
  subCategory: string,
  labelTargets: readonly string[],
): TagButtonConfig {
  return {
    ...button,
    mode: 'label',
    subCategory,
    labelTargets: [...labelTargets],
    locationMode: 'none',
    preDuration: 0,
    postDuration: 0,
  };
}
