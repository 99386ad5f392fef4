import { QUICK_ATTACK_TYPES, QUICK_DEFENCE_TYPES } from '../../model/data/eventTypeSets';
import { isEnabledCategoryButton, type TagButtonConfig, type TagGroup } from '../../model/tagPanel';

type GroupIdentity = Pick<TagGroup, 'id' | 'name'>;

/** A titled group of buttons as the Individual boards show it. */
export interface ButtonSection extends GroupIdentity {
  color: string;
  buttons: TagButtonConfig[];
}

/** For buttons that belong nowhere: whatever a board holds can be pressed. */
const OTHER_GROUP = { id: '_other', name: 'Other', color: '#64748b' };

type IndividualGroupKind = 'attack' | 'defense' | 'gk' | 'other';

/** Boards are free to name their groups; ids are mostly those of the factory. */
export function individualGroupKind(group: GroupIdentity): IndividualGroupKind {
  if (group.id === OTHER_GROUP.id) return 'other';
  const id = group.id.toLowerCase();
  const name = group.name.toLowerCase();
  if (id.includes('gk') || name.includes('goalkeep') || name === 'gk') return 'gk';
  if (id.includes('def') || /out of possession|defence|defense/.test(name)) return 'defense';
  return 'attack';
}

const DEFAULT_GROUPS: readonly Omit<ButtonSection, 'buttons'>[] = [
  { id: 'grp-ind-attack', name: 'In Possession', color: '#AEE51A' },
  { id: 'grp-ind-defense', name: 'Out of Possession', color: '#6366F1' },
  { id: 'grp-ind-gk', name: 'Goalkeeping', color: '#1E3A8A' },
];

function inSections(
  groups: readonly Omit<ButtonSection, 'buttons'>[],
  buttons: readonly TagButtonConfig[],
  groupIdOf: (button: TagButtonConfig) => string | undefined,
  withEmpty = false,
): ButtonSection[] {
  const sections = [...groups, OTHER_GROUP].map(
    ({ id, name, color }): ButtonSection => ({
      id,
      name,
      color,
      buttons: [],
    }),
  );
  const other = sections.at(-1)!;
  for (const button of buttons) {
    const groupId = groupIdOf(button);
    (sections.find(({ id }) => id === groupId) ?? other).buttons.push(button);
  }
  return sections.filter((section) => section.buttons.length > 0 || (withEmpty && section !== other));
}

/** The record-first board: every button that stands for an event, by its group. */
export const recordFirstSections = (
  buttons: readonly TagButtonConfig[],
  groups: readonly TagGroup[],
): ButtonSection[] =>
  inSections(
    groups.length > 0 ? groups : DEFAULT_GROUPS,
    buttons.filter(({ type, disabled, eventType }) => type !== 'descriptor' && !disabled && eventType),
    ({ groupId }) => groupId,
  );

function wordsOfGroup(eventType: string): RegExp | undefined {
  if (/^gk[-_]/.test(eventType)) return /gk|keeper/i;
  if (QUICK_ATTACK_TYPES.includes(eventType)) return /attack/i;
  return QUICK_DEFENCE_TYPES.includes(eventType) ? /defen/i : undefined;
}

/**
 * The quick and detailed boards: a button without a group of the board finds one by its event type. Empty groups
 * are for editing alone.
 */
export function autoGroupIndividualButtons(
  buttons: readonly TagButtonConfig[],
  groups: readonly TagGroup[],
  withEmpty = false,
): ButtonSection[] {
  const shown = buttons.filter(isEnabledCategoryButton);
  if (groups.length === 0) return [{ id: '_all', name: '', color: '', buttons: shown }];
  const groupIdOf = ({ groupId, eventType }: TagButtonConfig) => {
    if (groups.some(({ id }) => id === groupId)) return groupId;
    const words = wordsOfGroup(eventType);
    return words && groups.find(({ id, name }) => words.test(`${id} ${name}`))?.id;
  };
  return inSections(groups, shown, groupIdOf, withEmpty);
}
