import { FOOTBALL_SUB_TAG_GROUPS, HANDBALL_SUB_TAG_GROUPS, type SubTagLists } from './data/subTagGroups';
import { DESCRIPTOR_SCALES, eventTypeEntry } from './eventTypes';
import type { SubTagGroup, TagButtonConfig } from './tagPanel';

const FACTORY_GROUPS: ReadonlyMap<string, SubTagLists> = new Map([
  ...Object.entries(FOOTBALL_SUB_TAG_GROUPS),
  ...Object.entries(HANDBALL_SUB_TAG_GROUPS),
]);

const groupsOf = (lists: Readonly<Record<string, readonly string[]>>): SubTagGroup[] =>
  Object.entries(lists).map(([category, values]) => ({ category, values: [...values] }));

const withValues = (groups: SubTagGroup[]) => groups.filter(({ values }) => values.length > 0);

/** The factory's sub-tags of an event type; new records on every call. */
export const factorySubTagGroups = (eventType: string): SubTagGroup[] =>
  groupsOf(FACTORY_GROUPS.get(eventType) ?? {});

const capitalised = (key: string) => key.charAt(0).toUpperCase() + key.slice(1);

/** What the catalogue knows of an event type. */
export const catalogueSubTagGroups = (eventType: string): SubTagGroup[] =>
  withValues(groupsOf(eventTypeEntry(eventType)?.subTags ?? {})).map(({ category, values }) => ({
    category: capitalised(category),
    values,
  }));

/** What tagging offers for an event type, when no button says otherwise. */
export const subTagGroupsOfType = (eventType: string): SubTagGroup[] => {
  const factory = factorySubTagGroups(eventType);
  return factory.length > 0 ? factory : catalogueSubTagGroups(eventType);
};

export const descriptorScaleGroups = (): SubTagGroup[] => withValues(groupsOf(DESCRIPTOR_SCALES));

/** What the editors start from when a button has no sub-tags of its own: the words that its presses offer. */
export const editableSubTagGroups = (eventType: string, hasScales: boolean): SubTagGroup[] => [
  ...subTagGroupsOfType(eventType),
  ...(hasScales ? descriptorScaleGroups() : []),
];

const sameWord = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();

/** What descriptor and label buttons offer: their captions, collected by sub-category. */
function groupsOfButtons(buttons: TagButtonConfig[]): SubTagGroup[] {
  const groups = new Map<string, string[]>();
  for (const button of buttons) {
    const value = button.label?.trim();
    if (!value) continue;
    const category = button.subCategory?.trim() || 'Other';
    const values = groups.get(category) ?? [];
    if (!values.some((known) => sameWord(known, value))) values.push(value);
    groups.set(category, values);
  }
  return Array.from(groups, ([category, values]) => ({ category, values }));
}

interface SubTagSources<Factory> {
  parent?: TagButtonConfig | null;
  /** The buttons that serve the parent as descriptors. */
  linked?: TagButtonConfig[];
  /** Offered when neither the parent nor the linked buttons have anything. */
  factory?: Factory;
}

/** A button's own groups win, even an empty list; then its linked buttons; then the factory's groups. */
export function resolveSubTagGroups<Factory extends SubTagGroup[] | null | undefined>({
  parent,
  linked = [],
  factory,
}: SubTagSources<Factory>): SubTagGroup[] | Factory | undefined {
  if (Array.isArray(parent?.customSubTagGroups)) {
    return parent.customSubTagGroups
      .filter((group) => group.category)
      .map(({ category, values }) => ({ category, values: [...(values ?? [])] }));
  }
  const groups = groupsOfButtons(linked);
  return groups.length > 0 ? groups : factory;
}
