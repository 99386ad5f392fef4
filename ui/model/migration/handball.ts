import { HANDBALL_PHASES_GROUPS } from '../data/handballBoards';
import { buildHandballIndividualPanel, buildHandballPhasesPanel } from '../factory/handballPanels';
import { isKnownAs } from '../knownBoards';
import type { TagButtonConfig, TagGroup, TagPanel } from '../tagPanel';
import { syncToFactory } from './playerBoards';

const isHandballIndividual = (panel: TagPanel) => isKnownAs(panel, 'panel-handball-individual');

const isHandballPhases = (panel: TagPanel) => isKnownAs(panel, 'panel-handball-phases');

export const syncHandballIndividualToFactory = syncToFactory(
  isHandballIndividual,
  buildHandballIndividualPanel,
);
export const syncHandballPhasesToFactory = syncToFactory(isHandballPhases, buildHandballPhasesPanel);

const OLD_GROUP_NAMES = [
  'Attack',
  'Transitions',
  'Restarts',
  'Defence',
  'Defence → Attack',
  'Attack → Defence',
];
const SURE_SIGNS = ['Attack', 'Transitions', 'Defence → Attack'];

const ATTACK_TO_DEFENCE = 'grp-hb-ph-att-def';
const TRANSITION = 'grp-hb-ph-trans';

/**
 * Whether the board still has the groups of its first version. The group of the way back into defence came
 * later: a board that has it is a current one from which the user took other groups away.
 */
export function handballPhasesIsStale(panel: TagPanel): boolean {
  if (!isHandballPhases(panel)) return false;
  const names = (panel.groups ?? []).map((group) => group.name.trim());
  return (
    names.every((name) => OLD_GROUP_NAMES.includes(name)) &&
    names.some((name) => SURE_SIGNS.includes(name)) &&
    !panel.groups.some(({ id }) => id === ATTACK_TO_DEFENCE)
  );
}

const isMisnamedTransition = ({ id, name }: TagGroup) =>
  id === TRANSITION && name.trim() === 'Attack → Defence';

/** Whether the board has one transition group only, named after the other direction. */
export const handballPhasesNeedsGroupOrder = (panel: TagPanel): boolean =>
  isHandballPhases(panel) &&
  !(panel.groups ?? []).some(({ id }) => id === ATTACK_TO_DEFENCE) &&
  (panel.groups ?? []).some(isMisnamedTransition);

const FACTORY_ORDER = HANDBALL_PHASES_GROUPS.map((group) => group.id);

function inFactoryOrder(groups: TagGroup[]): TagGroup[] {
  const place = ({ id }: TagGroup) =>
    FACTORY_ORDER.includes(id) ? FACTORY_ORDER.indexOf(id) : FACTORY_ORDER.length;
  return groups.toSorted((a, b) => place(a) - place(b));
}

const MARGIN = 10;
const GROUP_GAP = 32;

/** Puts the groups one below the other; buttons keep their places within their group. */
function restack(buttons: TagButtonConfig[], groups: TagGroup[]) {
  let top = MARGIN;
  const stacked = groups.flatMap(({ id }) => {
    const members = buttons.filter((button) => button.groupId === id);
    if (members.length === 0) return [];
    const oldTop = Math.min(...members.map((button) => button.y ?? 0));
    const oldBottom = Math.max(...members.map((button) => (button.y ?? 0) + (button.height ?? 42)));
    const shift = top - oldTop;
    top += oldBottom - oldTop + GROUP_GAP;
    return members.map((button) => ({ ...button, y: (button.y ?? 0) + shift }));
  });
  const groupIds = groups.map((group) => group.id);
  const ungrouped = buttons.filter((button) => !groupIds.includes(button.groupId ?? ''));
  return { buttons: [...stacked, ...ungrouped], bottom: top + MARGIN };
}

/** Splits the one transition group of older boards into the two directions of today. */
export function upgradeHandballPhasesGroupOrder(panel: TagPanel): TagPanel {
  if (!handballPhasesNeedsGroupOrder(panel)) return panel;
  const factory = buildHandballPhasesPanel();
  const renamed = panel.groups.map((group) =>
    isMisnamedTransition(group) ? { ...group, name: 'Defence → Attack' } : group,
  );
  const groups = inFactoryOrder([...renamed, ...factory.groups.filter(({ id }) => id === ATTACK_TO_DEFENCE)]);
  const added = factory.buttons
    .filter((button) => button.groupId === ATTACK_TO_DEFENCE)
    .filter(({ id, eventType }) =>
      panel.buttons.every((button) => button.id !== id && button.eventType !== eventType),
    );
  const { buttons, bottom } = restack([...panel.buttons, ...added], groups);
  return { ...panel, groups, buttons, canvasHeight: Math.max(panel.canvasHeight ?? 0, bottom) };
}
