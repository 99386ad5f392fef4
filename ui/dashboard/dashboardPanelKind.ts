/*
 * Sorts a board into the kind of report its tab shows. The live check comes first, so a board it
 * accepts is shown as live whatever kind it stores. After that the kind passes through as it is,
 * except that individual boards are split further by flow mode, id and name.
 */
import { isLivePanel, panelKindOf, type TagPanel } from '../model/tagPanel';

/** What a board's tab shows. The three kinds of player boards begin with "individual". */
export type DashboardPanelKind =
  | 'handball-live'
  | 'phases'
  | 'team'
  | 'individual-scouting'
  | 'individual-v2'
  | 'individual-quick'
  | 'custom';

type PanelIdentity = Pick<TagPanel, 'id' | 'name' | 'kind' | 'flowMode'>;

export function dashboardPanelKind(panel: PanelIdentity): DashboardPanelKind {
  if (isLivePanel(panel)) return 'handball-live';
  const kind = panelKindOf(panel);
  return kind === 'individual' ? individualKind(panel) : kind;
}

function individualKind({ id, name, flowMode }: PanelIdentity): DashboardPanelKind {
  // Tested before the rest, so a location-first board named "Match Scouting" still counts as
  // scouting.
  if (flowMode === 'detailed' || id === 'panel-scouting' || /scout/i.test(name)) return 'individual-scouting';
  const recordsFirst = flowMode === 'location-first' || flowMode === 'record-first';
  const isIndividual2 = id === 'panel-individual-2' || name === 'Individual 2' || name === 'Individual';
  return recordsFirst || isIndividual2 ? 'individual-v2' : 'individual-quick';
}

export const isScoutingKind = (kind: DashboardPanelKind): boolean => kind === 'individual-scouting';
