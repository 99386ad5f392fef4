import type { Sport } from '../core/data/records';
import { panelBelongsToSport } from '../model/coreBoards';
import { migrateTagPanels, REMOVED_PANEL_IDS, REMOVED_PANEL_NAMES } from '../model/migration';
import type { TagButtonConfig, TagPanel } from '../model/tagPanel';

export const panelTabValue = ({ id }: Pick<TagPanel, 'id'>) => `panel:${id}`;

/** A button as reports count it. */
export type DashboardButton = Pick<
  TagButtonConfig,
  'id' | 'label' | 'eventType' | 'disabled' | 'locationMode'
>;

/**
 * The buttons that can have made events: those in use and with a name, of two with one name the first. Those that say
 * something about the events of others made none.
 */
export function dashboardPanelButtons({ buttons }: Partial<Pick<TagPanel, 'buttons'>>): DashboardButton[] {
  const byName = new Map<string, DashboardButton>();
  for (const { id, label, eventType, disabled, locationMode, type, mode } of buttons ?? []) {
    const name = label?.trim().toLowerCase();
    const makesEvents = !disabled && type !== 'descriptor' && mode !== 'label';
    if (makesEvents && name && !byName.has(name)) {
      byName.set(name, { id, label, eventType, disabled, locationMode });
    }
  }
  return [...byName.values()];
}

const hasTab = (panel: TagPanel, sport: Sport) =>
  panelBelongsToSport(panel, sport) &&
  !REMOVED_PANEL_IDS.includes(panel.id) &&
  !REMOVED_PANEL_NAMES.includes(panel.name);

/** The boards that get a tab, brought up to date; null where the list cannot be read. */
export function preparePanels(panels: readonly TagPanel[], sport: Sport): TagPanel[] | null {
  try {
    return migrateTagPanels([...panels], sport).filter((panel) => hasTab(panel, sport));
  } catch (error) {
    console.warn('tag boards not read', error);
    return null;
  }
}
