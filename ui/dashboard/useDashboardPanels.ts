import { useEffect, useMemo, useState } from 'react';
import { boardContent } from '../../bridge/joinBoards';
import { boardsOfUser, isOwnCopy } from '../boards/ownBoards';
import { loadPanelsFromLocalStorage } from '../boards/panelStorage';
import type { Sport } from '../core/data/records';
import { useSignedInUserId } from '../core/data/useSignedInUserId';
import { onAnnounced } from '../core/page/windowEvents';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { tagTemplateStorageKey } from '../model/coreBoards';
import { normalizeSport } from '../model/matchSport';
import type { TagPanel } from '../model/tagPanel';
import { preparePanels } from './dashboardPanels';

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

/** New records would count the whole match anew. */
function keptIfSame(before: TagPanel[], panels: TagPanel[] | null): TagPanel[] {
  const isSame =
    JSON.stringify(before) === JSON.stringify(panels) || boardContent(before) === boardContent(panels);
  return !panels || isSame ? before : panels;
}

const onDevice = (sport: Sport) => preparePanels(loadPanelsFromLocalStorage(sport), sport);

/** Those of this device are there at the first drawing, those of the account follow. */
function useStoredPanels(sport: Sport, isRead: boolean): TagPanel[] {
  const userId = useSignedInUserId();
  const [read, setRead] = useState(() => ({ sport, panels: (isRead && onDevice(sport)) || [] }));
  if (isRead && read.sport !== sport) setRead({ sport, panels: onDevice(sport) ?? read.panels });

  useEffect(() => {
    if (!isRead) return;
    let isCurrent = true;
    const take = (boards: TagPanel[]) => {
      const panels = preparePanels(boards, sport);
      if (!isCurrent) return;
      setRead((now) => {
        const next = keptIfSame(now.panels, panels);
        return next === now.panels ? now : { ...now, panels: next };
      });
    };
    const readAgain = () =>
      userId
        ? void boardsOfUser(userId, sport).then(take, (error) => console.warn('tag boards not read', error))
        : take(loadPanelsFromLocalStorage(sport));
    // Somebody else may have left his here. Without any there are the factory's.
    if (userId && !isOwnCopy(sport, userId)) take([]);
    if (userId) readAgain();
    const stops = [
      onAnnounced('zv-data-pulled', readAgain),
      onAnnounced('tag-panels-updated', (update) => {
        if (update?.sport && normalizeSport(update.sport) !== sport) return;
        if (update?.panels?.length) take(update.panels);
        else readAgain();
      }),
    ];
    // Other windows store many things; without a key they have cleared everything.
    const onStorage = ({ key }: StorageEvent) => {
      if (key === null || key === tagTemplateStorageKey(sport)) readAgain();
    };
    window.addEventListener('storage', onStorage);
    return () => {
      isCurrent = false;
      for (const stop of stops) stop();
      window.removeEventListener('storage', onStorage);
    };
  }, [sport, isRead, userId]);

  return read.panels;
}
