import type { Sport } from '../../core/data/records';
import {
  corePanelOrder,
  createDefaultPanelsForSport,
  hasForeignCoreName,
  isForeignSportCorePanel,
} from '../coreBoards';
import { HANDBALL_PANEL_NAMES } from '../knownBoards';
import type { TagButtonConfig, TagPanel } from '../tagPanel';
import { canonicaliseCorePanel, nameBeside, separateNamesakes } from './footballIdentity';
import {
  addMissingOutcomes,
  applyGamePhasesLook,
  upgradeGamePhasesLayout,
  upgradeGamePhasesTiming,
} from './gamePhases';
import {
  handballPhasesIsStale,
  syncHandballPhasesToFactory,
  upgradeHandballPhasesGroupOrder,
} from './handball';
import { convertLegacyPhasePanel } from './legacy';
import { addRecoverySubTags, applyScoutingLook, updateIndividualBoard } from './playerBoards';
import { soundBoards } from './soundBoards';
import {
  changeButtons,
  isEditedBoard,
  isOrderedByUser,
  markUpgraded,
  needsUpgrade,
  TAG_PRE_DURATION_UPGRADE,
} from './upgrades';

/** Boards that no longer exist. */
export const REMOVED_PANEL_IDS: readonly string[] = ['panel-phases', 'panel-advanced', 'panel-individual'];

/** Names of earlier boards that an import corrects; a stored board is never dropped for its name. */
export const REMOVED_PANEL_NAMES: readonly string[] = ['Teams Stats', 'Advanced', 'Team Phases', 'Standard'];

type Step = (panels: TagPanel[], sport: Sport) => TagPanel[];

const onEach =
  (change: (panel: TagPanel) => TagPanel): Step =>
  (panels) =>
    panels.map(change);

/** What keeps a board in step with the factory would take back the user's own changes at each start. */
const onUnedited = (change: (panel: TagPanel) => TagPanel): Step =>
  onEach((panel) => (isEditedBoard(panel) ? panel : change(panel)));

const dropStrangers: Step = (panels, sport) =>
  panels.filter(
    (panel) =>
      !REMOVED_PANEL_IDS.includes(panel.id) &&
      (!panel.sport || panel.sport === sport) &&
      !isForeignSportCorePanel(panel, sport),
  );

/** A user's own board may be called like a board of the other sport, and would be taken for it elsewhere. */
const renameForeignNamesakes: Step = (panels, sport) =>
  panels.map((panel) =>
    hasForeignCoreName(panel, sport) ? { ...panel, name: nameBeside(panel.name, panels) } : panel,
  );

const records = ({ type, mode, disabled }: TagButtonConfig) =>
  (mode === 'manual' || mode === 'auto') && type !== 'descriptor' && !disabled;

/** Clips begin 3 seconds before the press. On boards that the user has edited it is for him to say. */
function upgradePreDuration(panel: TagPanel): TagPanel {
  if (isEditedBoard(panel) || !needsUpgrade(panel, TAG_PRE_DURATION_UPGRADE)) return panel;
  return changeButtons(markUpgraded(panel, TAG_PRE_DURATION_UPGRADE), records, (button) => ({
    ...button,
    preDuration: 3,
  }));
}

/** The switch for sub-tags of a button's own means nothing where it has none. */
const clearEmptySubTagSwitch = (panel: TagPanel): TagPanel =>
  changeButtons(
    panel,
    ({ useCustomSubTags, customSubTagGroups, linkedCompanions }) =>
      Boolean(useCustomSubTags) && !Array.isArray(customSubTagGroups) && linkedCompanions.length === 0,
    (button) => ({ ...button, useCustomSubTags: false }),
  );

// The added boards get the upgrade that the others had: without its mark they would change on the next read.
const addMissingCoreBoards: Step = (panels, sport) => {
  const ids = new Set(panels.map((panel) => panel.id));
  const missing = createDefaultPanelsForSport(sport).filter((panel) => !ids.has(panel.id));
  return [...panels, ...missing.map(upgradePreDuration)];
};

const coreBoardsFirst: Step = (panels, sport) => {
  if (panels.some(isOrderedByUser)) return panels;
  const order = corePanelOrder(sport);
  const place = ({ id }: TagPanel) => (order.includes(id) ? order.indexOf(id) : order.length);
  return panels.toSorted((a, b) => place(a) - place(b));
};

const stampHandball = (panel: TagPanel): TagPanel => ({ ...panel, sport: panel.sport ?? 'handball' });

const renameLiveBoard = (panel: TagPanel): TagPanel =>
  panel.id === 'panel-handball-live' && panel.name === 'Handball Live'
    ? { ...panel, name: HANDBALL_PANEL_NAMES.live }
    : panel;

/** A board of the user's own may share the name. */
const replaceStalePhases = (panel: TagPanel): TagPanel =>
  panel.id === 'panel-handball-phases' && handballPhasesIsStale(panel)
    ? (syncHandballPhasesToFactory([panel])[0] ?? panel)
    : panel;

// The order counts. The pre-roll comes before the conversion of early boards, some of whose buttons start at
// the press itself; each later step reads the names, ids and groups that those before it put in order.
const STEPS: Record<Sport, Step[]> = {
  football: [
    dropStrangers,
    renameForeignNamesakes,
    separateNamesakes,
    onEach(upgradePreDuration),
    onUnedited(convertLegacyPhasePanel),
    onUnedited(canonicaliseCorePanel),
    onEach(clearEmptySubTagSwitch),
    addMissingCoreBoards,
    onEach(addRecoverySubTags),
    addMissingOutcomes,
    onEach(upgradeGamePhasesTiming),
    onEach(upgradeGamePhasesLayout),
    onUnedited(applyGamePhasesLook),
    onUnedited(applyScoutingLook),
    onUnedited(updateIndividualBoard),
    coreBoardsFirst,
  ],
  handball: [
    dropStrangers,
    renameForeignNamesakes,
    onEach(stampHandball),
    onEach(clearEmptySubTagSwitch),
    onEach(upgradePreDuration),
    onEach(renameLiveBoard),
    addMissingCoreBoards,
    onUnedited(replaceStalePhases),
    onUnedited(upgradeHandballPhasesGroupOrder),
    coreBoardsFirst,
  ],
};

/**
 * Boards of any age, as the boards of today. It runs on every read, so it must change nothing in what it
 * gave before. Whatever is not a list counts as an empty one.
 */
export const migrateTagPanels = (panels: unknown, sport: Sport = 'football'): TagPanel[] =>
  STEPS[sport].reduce((boards, step) => step(boards, sport), soundBoards(panels));
