import type { Sport } from '../core/data/records';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { sideOfPlay } from '../model/data/eventTypeSets';
import { normalizeSport } from '../model/matchSport';
import type { LocationMode, TagPanel } from '../model/tagPanel';
import { loadPanelsFromLocalStorage } from './panelStorage';

export const REPORT_BUTTON_GROUPS = {
  attack: 'grp-ind-attack',
  defense: 'grp-ind-defense',
  gk: 'grp-ind-gk',
} as const;

export type ReportButtonGroup = (typeof REPORT_BUTTON_GROUPS)[keyof typeof REPORT_BUTTON_GROUPS];

export interface ReportButton {
  id: string;
  label: string;
  eventType: string;
  locationMode: LocationMode;
  groupId: ReportButtonGroup;
  color?: string;
}

/** Boards that users know by a name that may no longer be the stored one. */
const ID_BY_NAME: Readonly<Record<string, string>> = {
  Individual: 'panel-individual-2',
  'Individual 2': 'panel-individual-2',
  Scouting: 'panel-scouting',
  'Handball Individual': 'panel-handball-individual',
};

const { attack, defense, gk } = REPORT_BUTTON_GROUPS;

/** The group of a button says its side, before its event type does. */
export function classifyButtonGroup(eventType: string, groupId?: string | null): ReportButtonGroup {
  const group = String(groupId ?? '').toLowerCase();
  if (group.includes('gk') || group.includes('keeper')) return gk;
  if (group.includes('defen')) return defense;
  if (group.includes('attack')) return attack;
  return REPORT_BUTTON_GROUPS[sideOfPlay(eventType)];
}

export function readStoredPanelsSafe(sport: Sport): TagPanel[] {
  try {
    const panels: unknown = loadPanelsFromLocalStorage(sport);
    return Array.isArray(panels) ? panels : [];
  } catch (error) {
    console.warn('stored tag panels not read', error);
    return [];
  }
}

function buttonsOfPanel(name: string, id: string | undefined, sport: Sport): TagPanel['buttons'] {
  const stored = readStoredPanelsSafe(sport);
  const panel =
    (id && stored.find((one) => one.id === id)) ||
    stored.find((one) => one.name === name) ||
    stored.find((one) => one.id === ID_BY_NAME[name]);
  if (panel && panel.buttons?.length > 0) return panel.buttons;
  return createDefaultPanelsForSport(sport).find((one) => one.name === name)?.buttons ?? [];
}

/** A board's buttons by which a report on it is ordered, one for each event type. */
export function reportButtonsOf(buttons: TagPanel['buttons']): ReportButton[] {
  const byType = new Map<string, ReportButton>();
  for (const button of buttons) {
    const { id, label, eventType, locationMode = 'single', groupId, color, disabled } = button;
    const type = eventType?.toLowerCase();
    if (disabled || !label?.trim() || !type || byType.has(type)) continue;
    const group = classifyButtonGroup(eventType, groupId);
    byType.set(type, { id, label, eventType, locationMode, groupId: group, color });
  }
  return [...byType.values()];
}

/** The same for who knows no more of the board than its name: those of this device, else the factory's. */
export const reportButtonsForPanel = (
  panelName: string | null | undefined,
  panelId?: string,
  sport: Sport = 'football',
): ReportButton[] => reportButtonsOf(buttonsOfPanel(panelName?.trim() ?? '', panelId, normalizeSport(sport)));

/** Those of the sport's board for single players. */
export const defaultIndividualReportButtons = (sport: Sport = 'football'): ReportButton[] =>
  sport === 'handball'
    ? reportButtonsForPanel('Handball Individual', 'panel-handball-individual', 'handball')
    : reportButtonsForPanel('Individual', 'panel-individual-2', 'football');
