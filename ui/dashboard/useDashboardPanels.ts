import { useEffect, useMemo, useState } from 'react';
import type { Sport } from '../core/data/records';
import { onAnnounced } from '../core/page/windowEvents';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { tagTemplateStorageKey } from '../model/coreBoards';
import { normalizeSport } from '../model/matchSport';
import type { TagPanel } from '../model/tagPanel';
import { preparePanels, readPanels } from './dashboardPanels';

/** The boards with a tab: those of this device, or those that were shared with a viewer. */
export function useDashboardPanels(sport: Sport, viewerPanels: readonly TagPanel[] | undefined): TagPanel[] {
  const { panelVisible } = useFeatureVisibility();
  const stored = useStoredPanels(sport, !viewerPanels);
  const shared = useMemo(() => {
    // Bringing boards up to date adds the factory's, which nobody has shared.
    const isShared = ({ id }: TagPanel) => viewerPanels?.some((panel) => panel.id === id);
    return viewerPanels && (preparePanels(viewerPanels, sport) ?? []).filter(isShared);
  }, [viewerPanels, sport]);
  return useMemo(() => (shared ?? stored).filter(panelVisible), [shared, stored, panelVisible]);
}

const NONE: TagPanel[] = [];

/** They are there at the first drawing. A list that cannot be read leaves the one before it. */
function useStoredPanels(sport: Sport, isRead: boolean): TagPanel[] {
  const [read, setRead] = useState(() => ({ sport, panels: (isRead && readPanels(sport)) || NONE }));
  if (isRead && read.sport !== sport) setRead({ sport, panels: readPanels(sport) ?? read.panels });

  useEffect(() => {
    if (!isRead) return;
    const take = (panels: TagPanel[] | null) => panels && setRead({ sport, panels });
    const stopNews = onAnnounced('tag-panels-updated', (update) => {
      if (update?.sport && normalizeSport(update.sport) !== sport) return;
      const panels = update?.panels && preparePanels(update.panels, sport);
      take(panels?.length ? panels : readPanels(sport));
    });
    // Other windows store many things; without a key they have cleared everything.
    const onStorage = ({ key }: StorageEvent) => {
      if (key === null || key === tagTemplateStorageKey(sport)) take(readPanels(sport));
    };
    window.addEventListener('storage', onStorage);
    return () => {
      stopNews();
      window.removeEventListener('storage', onStorage);
    };
  }, [sport, isRead]);

  return read.panels;
}
