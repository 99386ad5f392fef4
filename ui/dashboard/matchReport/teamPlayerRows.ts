import type { MatchEvent, Player } from '../../core/data/records';
import { computeEnduranceIndex } from '../../model/ratings/endurance';
import { estimateMinutesPlayed } from '../../model/ratings/minutesPlayed';
import { computeScoutingPillars, type ScoutingPillars } from '../../model/ratings/scoutingPillars';
import { playerRows } from '../../model/stats/byPlayer';
import { isLocated } from '../../model/stats/zones';

export interface TeamPlayerRatingRow {
  player: Player;
  events: MatchEvent[];
  /** His rating and its four pillars, 0 to 10. */
  scout: ScoutingPillars;
  /** What he did most. */
  top: { type: string; count: number }[];
  located: number;
  /** Endurance index, 0 to 100. */
  pei: number;
}

const MOST_TOP_TYPES = 5;

function topTypes(events: readonly MatchEvent[]) {
  const counts = new Map<string, number>();
  for (const { type } of events) counts.set(type, (counts.get(type) ?? 0) + 1);
  return [...counts]
    .map(([type, count]) => ({ type, count }))
    .sort((a, b) => b.count - a.count)
    .slice(0, MOST_TOP_TYPES);
}

/** The players of a team with events on a board, the busiest first. */
export function teamPlayerRows(
  players: readonly Player[],
  panelEvents: readonly MatchEvent[],
): TeamPlayerRatingRow[] {
  const substitutions = panelEvents.filter(({ type }) => type === 'substitution');
  const rowOf = (player: Player, events: MatchEvent[]): TeamPlayerRatingRow => {
    const minutes = estimateMinutesPlayed(player.id, events, substitutions);
    return {
      player,
      events,
      scout: computeScoutingPillars(events, player.position, minutes),
      top: topTypes(events),
      located: events.filter(isLocated).length,
      pei: computeEnduranceIndex(events, minutes).index,
    };
  };
  return playerRows(players, panelEvents, (player, events) => {
    try {
      return [rowOf(player, events)];
    } catch (error) {
      console.error('team player row failed', player.id, error);
      return [];
    }
  })
    .flat()
    .sort((a, b) => b.events.length - a.events.length);
}
