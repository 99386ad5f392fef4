/*
 * Works out new feature switches from a press in the console, and the boards that can be offered
 * for hiding. The functions that change switches copy them and leave their input as it was. Those
 * for sports and modules return null for a change that would leave users without a sport or a main
 * workspace, so callers have to handle a refusal; pressing a board is never refused.
 */
import { readStoredTagPanels } from '../../boards/panelStorage';
import type { Sport } from '../../core/data/records';
import type { FeatureModuleId, FeatureSwitches } from '../../core/platform/featureSwitches';
import type { InBothLanguages } from '../../core/texts/lang';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import type { TagPanel } from '../../model/tagPanel';

/**
 * Partial, so a kind without an entry gives undefined and the caller has to cope with that.
 */
export const PANEL_KIND_LABELS: Partial<Record<string, InBothLanguages>> = {
  individual: { en: 'Individual', ar: 'فردي' },
  team: { en: 'Team', ar: 'فريق' },
  phases: { en: 'Phases', ar: 'مراحل' },
  custom: { en: 'Custom', ar: 'مخصص' },
};

type PanelChoice = Pick<TagPanel, 'id' | 'name' | 'kind'>;

/**
 * Boards that are absent or cannot be read count as none, so the factory's boards can still be
 * offered.
 */
function storedPanels(sport: Sport): TagPanel[] {
  try {
    return readStoredTagPanels(sport) ?? [];
  } catch {
    return [];
  }
}

/** The factory's boards, then those of this device that are not among them. */
export function featurePanelChoices(sport: Sport): PanelChoice[] {
  // The first board with an id wins and the map keeps the order of insertion. A factory board that
  // was renamed on this device is therefore listed once, under its factory name.
  const choices = new Map<string, PanelChoice>();
  // A stored board that names no sport belongs to the sport whose storage it came from.
  const own = storedPanels(sport).filter((panel) => (panel.sport ?? sport) === sport);
  for (const { id, name, kind } of [...createDefaultPanelsForSport(sport), ...own])
    if (!choices.has(id)) choices.set(id, { id, name, kind });
  return [...choices.values()];
}

/** Null where nothing would be left for the users. */
export function withSport(switches: FeatureSwitches, sport: Sport, isOn: boolean): FeatureSwitches | null {
  const sports = { ...switches.sports, [sport]: isOn };
  return sports.football || sports.handball ? { ...switches, sports } : null;
}

/** Null where no main workspace would be left. */
export function withModule(
  switches: FeatureSwitches,
  id: FeatureModuleId,
  isOn: boolean,
): FeatureSwitches | null {
  // With tag and analysis already off, switching dashboard off gives null; other modules are not
  // looked at.
  const modules = { ...switches.modules, [id]: isOn };
  return modules.tag || modules.analysis || modules.dashboard ? { ...switches, modules } : null;
}

/**
 * An entry equal to the id or to the name hides the board, so boards of the same name are hidden
 * together by a name entry.
 */
export const isPanelShown = ({ hiddenPanels }: FeatureSwitches, { id, name }: PanelChoice) =>
  !hiddenPanels.includes(id) && !hiddenPanels.includes(name);

/** Boards are hidden by their id; older consoles wrote names. */
export function withPanelPressed(switches: FeatureSwitches, panel: PanelChoice): FeatureSwitches {
  // Both forms are taken out first, so one press shows the board again however it was hidden, and
  // an id is never listed twice.
  const others = switches.hiddenPanels.filter((entry) => entry !== panel.id && entry !== panel.name);
  return { ...switches, hiddenPanels: isPanelShown(switches, panel) ? [...others, panel.id] : others };
}
