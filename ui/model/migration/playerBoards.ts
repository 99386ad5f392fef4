import { INDIVIDUAL_GROUPS, SCOUTING_GROUPS } from '../data/footballBoards';
import { copyGroups } from '../factory/boardParts';
import { buildIndividualPanel, buildScoutingPanel, INDIVIDUAL_TYPE_COLORS } from '../factory/footballPanels';
import { readableTextColor } from '../format';
import { factorySubTagGroups } from '../subTagGroups';
import { isIndividual2Panel, type TagButtonConfig, type TagGroup, type TagPanel } from '../tagPanel';
import { isScoutingPanel } from './footballIdentity';
import { changeButtons } from './upgrades';

/** Event type, caption, and the captions that it had before; a caption of the user's own stays. */
const INDIVIDUAL_LABELS: [eventType: string, label: string, earlier: string[]][] = [
  ['dispossessed', 'Ball Lost', ['Dispossessed']],
  ['pressure', 'Press', ['Pressure']],
  ['interception', 'Intercept', ['Interception']],
  ['ball-recovery', 'Recovery', ['Ball Recovery']],
  ['aerial-duel', 'Aerial', ['Aerial Duel', 'Duel (Aerial)']],
  ['clearance', 'Clear', ['Clearance']],
  ['foul-committed', 'Foul', ['Foul Committed']],
  ['foul-conceded', 'Foul Won', ['Foul Conceded']],
  ['gk-saved-shot', 'Save', ['GK Saved Shot']],
  ['gk-cross-saved', 'Claim', ['GK Cross Saved']],
  ['gk-sweeper', 'Sweeper', ['GK Sweeper']],
  ['gk-conceded-goal', 'Conceded', ['GK Conceded Goal']],
];
const LABELS_BY_TYPE = new Map(INDIVIDUAL_LABELS.map(([eventType, ...labels]) => [eventType, labels]));

function currentLabel({ eventType, label }: TagButtonConfig): string {
  const [current, earlier] = LABELS_BY_TYPE.get(eventType) ?? [label, []];
  return label === '' || earlier.includes(label) ? current : label;
}

/** Groups that the factory knows take its names and colours; a board without groups gets the factory's. */
const withFactoryGroupLook = (groups: TagGroup[], factory: readonly TagGroup[]): TagGroup[] =>
  groups.length === 0
    ? copyGroups(factory)
    : groups.map((group) => {
        const same = factory.find(({ id }) => id === group.id);
        if (!same) return group;
        return { ...group, name: same.name, color: same.color, collapsed: group.collapsed ?? false };
      });

function withCurrentLook(button: TagButtonConfig): TagButtonConfig {
  const color = INDIVIDUAL_TYPE_COLORS.get(button.eventType);
  return {
    ...button,
    label: currentLabel(button),
    ...(button.shape === 'square' && { shape: 'float3d' }),
    ...(color && { color, textColor: readableTextColor(color) }),
  };
}

/** Puts the factory's buttons, groups and layout on a board; what else it has (hidden, password) stays. */
const withFactoryContent = (panel: TagPanel, factory: TagPanel): TagPanel => ({
  ...panel,
  ...factory,
  passwordProtected: panel.passwordProtected ?? false,
});

/** Gives a board the factory's content, and adds the board where it is missing. */
export const syncToFactory =
  (isBoard: (panel: TagPanel) => boolean, build: () => TagPanel) =>
  (panels: TagPanel[]): TagPanel[] =>
    panels.some(isBoard)
      ? panels.map((panel) => (isBoard(panel) ? withFactoryContent(panel, build()) : panel))
      : [...panels, build()];

export const syncIndividual2ToFactory = syncToFactory(isIndividual2Panel, buildIndividualPanel);

/** Boards from before there were "Tackle" and "Carry" are replaced, later ones follow the factory's look. */
export function updateIndividualBoard(panel: TagPanel): TagPanel {
  if (!isIndividual2Panel(panel)) return panel;
  const types = new Set(panel.buttons.map((button) => button.eventType));
  if (!types.has('tackle') || !types.has('carry')) return withFactoryContent(panel, buildIndividualPanel());
  return {
    ...panel,
    groups: withFactoryGroupLook(panel.groups, INDIVIDUAL_GROUPS),
    buttons: panel.buttons.map(withCurrentLook),
  };
}

/** Scouting buttons take the colours and groups of the factory's button of the same event type. */
export function applyScoutingLook(panel: TagPanel): TagPanel {
  if (!isScoutingPanel(panel)) return panel;
  const factory = new Map(buildScoutingPanel().buttons.map((button) => [button.eventType, button]));
  return {
    ...panel,
    groups: withFactoryGroupLook(panel.groups, SCOUTING_GROUPS),
    buttons: panel.buttons.map((button) => {
      const same = factory.get(button.eventType);
      if (!same) return button;
      const { color, textColor, groupId } = same;
      return { ...button, color, textColor, groupId };
    }),
  };
}

const isBallRecovery = ({ eventType }: TagButtonConfig) => eventType === 'ball-recovery';

const hasNoSubTagsOfItsOwn = ({ useCustomSubTags, customSubTagGroups }: TagButtonConfig) =>
  !useCustomSubTags && !Array.isArray(customSubTagGroups);

const withRecoverySubTags = (button: TagButtonConfig): TagButtonConfig => ({
  ...button,
  useCustomSubTags: true,
  customSubTagGroups: factorySubTagGroups('ball-recovery'),
});

const isFootballIndividual = (panel: TagPanel) =>
  isIndividual2Panel(panel) && (panel.sport ?? 'football') === 'football';

/** Ball recoveries without sub-tags of their own get the factory's. */
export const addRecoverySubTags = (panel: TagPanel): TagPanel =>
  isFootballIndividual(panel)
    ? changeButtons(
        panel,
        (button) => isBallRecovery(button) && hasNoSubTagsOfItsOwn(button),
        withRecoverySubTags,
      )
    : panel;

/** Gives every ball recovery the factory's sub-tags, whatever it had. */
export const syncBallRecoverySubTags = (panels: TagPanel[]): TagPanel[] =>
  panels.map((panel) =>
    isFootballIndividual(panel) ? changeButtons(panel, isBallRecovery, withRecoverySubTags) : panel,
  );

const word = (text: string) => text.trim().toLowerCase();

function hasRecoverySubTags({ customSubTagGroups = [] }: TagButtonConfig): boolean {
  const known = new Map(
    customSubTagGroups.map(({ category, values }) => [word(category), new Set(values.map(word))]),
  );
  return factorySubTagGroups('ball-recovery').every(({ category, values }) =>
    values.every((value) => known.get(word(category))?.has(word(value))),
  );
}

/** Whether a ball recovery lacks a part of the factory's sub-tags. */
export const footballPanelsNeedBallRecoverySync = (panels: TagPanel[]): boolean =>
  panels
    .filter(isFootballIndividual)
    .some(({ buttons }) => buttons.some((button) => isBallRecovery(button) && !hasRecoverySubTags(button)));
