import { useMemo } from 'react';
import type { ReportButton } from '../../boards/reportButtons';
import type { MatchEvent, Player } from '../../core/data/records';
import { useMatchPart } from '../../session/MatchContext';

/** What each of the three reports is written from. */
export interface Individual2ReportProps {
  /** Those of the board. */
  events: readonly MatchEvent[];
  buttons: readonly ReportButton[];
  /** Opens the report of a player. */
  onSelectPlayer?: (playerId: string) => void;
}

/** Both squads, the home players first. */
export function useSquads(): readonly Player[] {
  const home = useMatchPart('homePlayers');
  const away = useMatchPart('awayPlayers');
  return useMemo(() => [...home, ...away], [home, away]);
}
