import type { SubTagGroup, TagButtonConfig, TagGroup, TagPanel } from '../tagPanel';

const records = <Item>(value: unknown): Item[] =>
  Array.isArray(value)
    ? value.filter((item) => item !== null && typeof item === 'object' && !Array.isArray(item))
    : [];

const text = (value: unknown) => (typeof value === 'string' ? value : String(value ?? ''));

const soundButton = (button: TagButtonConfig): TagButtonConfig => ({
  ...button,
  id: text(button.id),
  label: text(button.label),
  autoDescriptors: button.autoDescriptors ?? [],
  linkedCompanions: button.linkedCompanions ?? [],
  linkedMainCompanions: button.linkedMainCompanions ?? [],
  linkedConflicts: button.linkedConflicts ?? [],
  linkedTriggers: button.linkedTriggers ?? [],
  labelTargets: button.labelTargets ?? [],
  ...(Array.isArray(button.customSubTagGroups) && {
    customSubTagGroups: records<SubTagGroup>(button.customSubTagGroups).map((group) => ({
      ...group,
      category: text(group.category),
      values: Array.isArray(group.values) ? group.values.map(text) : [],
    })),
  }),
});

/**
 * The boards of a stored value with every list and text that the rest of the program counts on. One broken
 * entry must not take the user's other boards with it, so only the entry itself is left out.
 */
export const soundBoards = (value: unknown): TagPanel[] =>
  records<TagPanel>(value).map((panel) => ({
    ...panel,
    id: text(panel.id),
    name: text(panel.name),
    buttons: records<TagButtonConfig>(panel.buttons).map(soundButton),
    groups: records<TagGroup>(panel.groups).map((group) => ({ ...group, name: text(group.name) })),
  }));
