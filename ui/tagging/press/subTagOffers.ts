import { descriptorScaleGroups, subTagGroupsOfType } from '../../model/subTagGroups';
import { panelKindOf, type SubTagGroup, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { cloneSubTagGroups, sameWord } from '../subTagEditor/subTagGroupEdits';
import { boardOfButton, findButton } from './buttonEvent';

/** Under which category a descriptor button's caption is shown and stored. */
export const descriptorCategory = (button: TagButtonConfig): string => button.subCategory?.trim() || 'Other';

/** Adds the captions of descriptor and label buttons to the groups, each under its category. */
export function subTagGroupsFromButtons(
  buttonIds: readonly string[],
  buttons: readonly TagButtonConfig[],
  initial: readonly SubTagGroup[] = [],
): SubTagGroup[] {
  const groups = cloneSubTagGroups(initial);
  for (const id of buttonIds) {
    const button = buttons.find((candidate) => candidate.id === id);
    const value = button?.label.trim();
    if (!button || !value || (button.type !== 'descriptor' && button.mode !== 'label')) continue;
    const category = button.subCategory?.trim() || 'Type';
    const group = groups.find((known) => known.category === category);
    if (!group) groups.push({ category, values: [value] });
    else if (!group.values.some((known) => sameWord(known, value))) group.values.push(value);
  }
  return groups;
}

const SCALE_GROUPS = descriptorScaleGroups();

// Two goalkeeping captions have sub-tags of their own, whatever their event type.
const EXTRA_GROUPS: readonly [label: string, group: SubTagGroup][] = [
  ['gk shot outcome', { category: 'Outcome', values: ['Successes', 'Touched in'] }],
  ['gk positioning', { category: 'Action', values: ['Stance', 'Set', 'Prone', 'Moving', 'Diving'] }],
];

/** The fixed sub-tags that the chips and the player flows offer for a button, or for an event type alone. */
export function staticSubTagGroupsFor(
  boards: readonly TagPanel[],
  eventType: string,
  buttonId?: string,
): SubTagGroup[] {
  const board = buttonId === undefined ? undefined : boardOfButton(boards, buttonId);
  const button = board?.buttons.find(({ id }) => id === buttonId);
  const own = button?.useCustomSubTags ? button.customSubTagGroups : undefined;
  if (button && panelKindOf(board) === 'phases') {
    if (own?.length) return cloneSubTagGroups(own);
    const descriptors = boards.flatMap(({ buttons }) => buttons).filter(({ type }) => type === 'descriptor');
    return subTagGroupsFromButtons(button.linkedCompanions, descriptors);
  }
  const extra = EXTRA_GROUPS.filter(([label]) => sameWord(label, button?.label ?? '')).map(
    ([, group]) => group,
  );
  if (own) return cloneSubTagGroups([...own, ...extra]);
  const ofType = button?.useCustomSubTags ? [] : subTagGroupsOfType(eventType);
  return cloneSubTagGroups([...ofType, ...extra, ...SCALE_GROUPS]);
}

/** What a player flow offers for the sub-tags of a button. */
export function subTagSources(boards: readonly TagPanel[], buttonId: string | undefined) {
  const button = buttonId === undefined ? undefined : findButton(boards, buttonId);
  if (!button) return { linkedSubButtons: [], staticSubTagGroups: [] };
  return {
    linkedSubButtons: button.linkedCompanions.flatMap((id) => {
      const linked = findButton(boards, id);
      return linked?.type === 'descriptor' ? [linked] : [];
    }),
    staticSubTagGroups: staticSubTagGroupsFor(boards, button.eventType, button.id),
  };
}

/** The flow over the window takes the button's own groups as they are. */
export function overWindowSubTagSources(boards: readonly TagPanel[], buttonId: string) {
  const button = findButton(boards, buttonId);
  const sources = subTagSources(boards, buttonId);
  if (!button?.customSubTagGroups && !button?.useCustomSubTags) return sources;
  return { ...sources, staticSubTagGroups: button.customSubTagGroups ?? [] };
}

interface FlowSubTag {
  id: string;
  label: string;
  /** Set where the value is a button of its own. */
  color?: string;
  textColor?: string;
}

interface FlowSubTagGroup {
  category: string;
  items: FlowSubTag[];
}

/** The player flows ask these questions elsewhere, or not at all. Lower case. */
export const HIDDEN_FLOW_SUB_TAG_CATEGORIES: ReadonlySet<string> = new Set([
  'cross',
  'pass origin',
  'pressure',
  'progression',
  'set piece',
]);

/** What a player flow offers: linked buttons before fixed values, no category and no value twice. */
export function mergeFlowSubTagGroups(
  linkedButtons: readonly TagButtonConfig[],
  staticGroups: readonly SubTagGroup[],
): FlowSubTagGroup[] {
  const offers = [
    ...linkedButtons.map(({ id, label, color, textColor, ...button }) => ({
      category: button.subCategory?.trim() || 'Other',
      item: { id, label, color, textColor },
    })),
    ...staticGroups.flatMap(({ category, values }) =>
      values.map((label, index) => ({
        category,
        item: { id: `static-${category}-${index}-${label}`, label },
      })),
    ),
  ];
  const groups: FlowSubTagGroup[] = [];
  for (const { category, item } of offers) {
    if (HIDDEN_FLOW_SUB_TAG_CATEGORIES.has(category.trim().toLowerCase())) continue;
    const group = groups.find((known) => sameWord(known.category, category));
    if (!group) groups.push({ category, items: [item] });
    else if (!group.items.some(({ label }) => sameWord(label, item.label))) group.items.push(item);
  }
  return groups;
}
