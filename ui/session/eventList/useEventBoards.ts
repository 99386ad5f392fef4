import { useMemo } from 'react';
import { loadPanelsFromLocalStorage } from '../../boards/panelStorage';
import { normalizeSport } from '../../model/matchSport';
import type { TagPanel } from '../../model/tagPanel';
import { useMatchPart } from '../MatchContext';

/** The boards that tell what an event can be made into. */
export function useEventBoards(panels: readonly TagPanel[] | undefined): readonly TagPanel[] {
  const { sport } = useMatchPart('match');
  return useMemo(
    () => (panels?.length ? panels : loadPanelsFromLocalStorage(normalizeSport(sport))),
    [panels, sport],
  );
}
