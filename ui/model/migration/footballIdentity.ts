import { GAME_PHASES_GROUPS, INDIVIDUAL_GROUPS, SCOUTING_GROUPS } from '../data/footballBoards';
import { copyGroups } from '../factory/boardParts';
import { FOOTBALL_CORE_PANEL_ORDER, isKnownAs } from '../knownBoards';
import {
  isIndividual2Panel,
  panelKindOf,
  type TagButtonConfig,
  type TagGroup,
  type TagPanel,
} from '../tagPanel';

export const isGamePhasesPanel = (panel: TagPanel): boolean => isKnownAs(panel, 'panel-game-phases');

export const isScoutingPanel = (panel: TagPanel): boolean => isKnownAs(panel, 'panel-scouting');

/** Groups as the user left them, or the factory's on a board without any. */
const groupsOr = (groups: TagGroup[], factory: readonly TagGroup[]): TagGroup[] =>
  groups.length > 0 ? groups : copyGroups(factory);

/** "<name> (2)", or the next number that no other board has. */
export function nameBeside(name: string, panels: readonly TagPanel[]): string {
  const taken = new Set(panels.map((panel) => panel.name));
  let number = 2;
  while (taken.has(`${name} (${number})`)) number += 1;
  return `${name} (${number})`;
}

function coreIdOf(panel: TagPanel): string | undefined {
  if (FOOTBALL_CORE_PANEL_ORDER.includes(panel.id)) return panel.id;
  if (isScoutingPanel(panel)) return 'panel-scouting';
  if (isIndividual2Panel(panel)) return 'panel-individual-2';
  return isGamePhasesPanel(panel) ? 'panel-game-phases' : undefined;
}

/**
 * The steps after this one know the core boards by their names too, since early ones had other ids. A board
 * of the user's own that only shares the name would lose its buttons to them, so it gets another name.
 */
export function separateNamesakes(panels: TagPanel[]): TagPanel[] {
  const ids = new Set(panels.map((panel) => panel.id));
  return panels.map((panel) => {
    const coreId = coreIdOf(panel);
    if (!coreId || panel.id === coreId) return panel;
    if (ids.has(coreId)) return { ...panel, kind: panelKindOf(panel), name: nameBeside(panel.name, panels) };
    ids.add(coreId);
    return panel;
  });
}

// Scouting buttons had this size before the board became denser.
const withScoutingSize = (button: TagButtonConfig): TagButtonConfig =>
  button.id.startsWith('sco-') && button.width === 100 && button.height === 48
    ? { ...button, width: 78, height: 36, fontSize: 10 }
    : button;

/** Gives the core boards the id, name and kind by which the screens know them. */
export function canonicaliseCorePanel(panel: TagPanel): TagPanel {
  const football = { ...panel, sport: panel.sport ?? 'football' };
  if (isScoutingPanel(panel)) {
    return {
      ...football,
      id: 'panel-scouting',
      name: 'Scouting',
      kind: 'individual',
      flowMode: panel.flowMode ?? 'detailed',
      groups: groupsOr(panel.groups, SCOUTING_GROUPS),
      buttons: panel.buttons.map(withScoutingSize),
    };
  }
  if (isIndividual2Panel(panel)) {
    return {
      ...football,
      id: 'panel-individual-2',
      name: 'Individual',
      kind: 'individual',
      flowMode: 'record-first',
      groups: groupsOr(panel.groups, INDIVIDUAL_GROUPS),
    };
  }
  if (isGamePhasesPanel(panel)) {
    return {
      ...football,
      id: 'panel-game-phases',
      name: 'Game Phases',
      kind: 'phases',
      groups: groupsOr(panel.groups, GAME_PHASES_GROUPS),
    };
  }
  return football;
}
