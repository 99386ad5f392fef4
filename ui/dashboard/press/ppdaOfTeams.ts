import type { MatchEvent, TeamSide } from '../../core/data/records';
import { isPassType } from '../../model/eventTypes';
import { allowedTypesOfButtons, isAllowed, type TypedButton } from '../../model/possession/individualSides';
import { computePpda, type PpdaHeightStats, type PpdaStats } from '../../model/possession/ppda';

interface PpdaQuestion {
  events: readonly MatchEvent[];
  sport: string;
  /** Those of a board of single players: their types are all that counts. */
  buttons?: readonly TypedButton[];
  isIndividual: boolean;
}

export type TeamsPpda = Record<TeamSide, PpdaStats>;

/** Many analysts tag their own team only: an opponent without passes says nothing of the press against him. */
function withoutGuess(stats: PpdaStats): PpdaStats {
  const unknown = (height: PpdaHeightStats) => ({ ...height, ppda: null });
  const { high, mid, low } = stats.byHeight;
  return { ...stats, ppda: null, byHeight: { high: unknown(high), mid: unknown(mid), low: unknown(low) } };
}

export function ppdaOfTeams({ events, sport, buttons, isIndividual }: PpdaQuestion): TeamsPpda {
  const countedButtons = isIndividual ? buttons : undefined;
  const allowedTypes = allowedTypesOfButtons(countedButtons);
  const hasPasses = (team: TeamSide) =>
    events.some(({ type, teamId }) => teamId === team && isPassType(type) && isAllowed(type, allowedTypes));
  const of = (teamId: TeamSide) => {
    const stats = computePpda({
      ...{ sport, events, teamId, attackRight: teamId === 'home' },
      ...{ buttons: countedButtons, individualFallback: isIndividual },
    });
    return hasPasses(teamId === 'home' ? 'away' : 'home') ? stats : withoutGuess(stats);
  };
  return { home: of('home'), away: of('away') };
}

export const hasPpdaData = (teams: TeamsPpda): boolean =>
  Object.values(teams).some(
    ({ totals, recovery }) => totals.windows + recovery.count + totals.defActions + totals.oppPasses > 0,
  );

/** Whose figure is the lower one; null where they are equal or one is missing. */
export function lowerSide(home: number | null, away: number | null): TeamSide | null {
  if (home === null || away === null || home === away) return null;
  return home < away ? 'home' : 'away';
}
