/*
 * Builds the rows of two comparisons by type of event: a player against his team-mates, and two
 * players against each other. Both start from a distribution of types, and its order decides which
 * rows survive the cut to 8 or 10.
 */
import type { Language, MatchEvent, Player } from '../../core/data/records';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { toTenth } from '../../model/format';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import { eventTypeDistribution } from '../../model/stats/individual2';

const MOST_TEAMMATE_ROWS = 8;
const MOST_COMPARED_ROWS = 10;

/** How often the player did something, beside the others of his team. */
export interface TeammateComparisonRow {
  type: string;
  label: string;
  player: number;
  /** To one decimal. */
  teamAvg: number;
  teamMax: number;
}

/**
 * A type that just one of the two did keeps its row, with an empty list for the other.
 */
interface ComparedRow {
  type: string;
  label: string;
  /** Of either player. */
  own: MatchEvent[];
  other: MatchEvent[];
}

const typesOf = (events: readonly MatchEvent[], lang: Language) =>
  eventTypeDistribution(events, (type) => eventTypeDisplayLabel(type, lang));

/** Against the team-mates of whom anything was tagged: who never played would halve the average. */
export function teammateComparison(
  player: Pick<Player, 'id' | 'teamId'>,
  playerEvents: readonly MatchEvent[],
  scopeEvents: readonly MatchEvent[],
  players: readonly Player[],
  lang: Language,
): { rows: TeammateComparisonRow[]; teammates: number } {
  const byPlayer = eventsByPlayer(scopeEvents);
  const ofMates = players
    .filter(({ id, teamId }) => teamId === player.teamId && id !== player.id)
    .flatMap(({ id }) => {
      const own = byPlayer.get(id);
      return own ? [new Map(typesOf(own, lang).map(({ type, total }) => [type, total]))] : [];
    });
  // The rows follow the player's own types: what only his team-mates did gets no row.
  const rows = typesOf(playerEvents, lang)
    .slice(0, MOST_TEAMMATE_ROWS)
    .map(({ type, label, total }) => {
      // A mate who was tagged, but never for this type, counts as 0 and still divides: 4, 0 and 3
      // give 7 / 3, so teamAvg is 2.3 and teamMax 4.
      const counts = ofMates.map((mate) => mate.get(type) ?? 0);
      const sum = counts.reduce((all, count) => all + count, 0);
      // Without any tagged mate the 1 and the 0 below keep both numbers at 0; otherwise they would
      // be NaN and -Infinity.
      return {
        type,
        label,
        player: total,
        teamAvg: toTenth(sum / Math.max(1, counts.length)),
        teamMax: Math.max(0, ...counts),
      };
    });
  return { rows, teammates: ofMates.length };
}

/** What two players did most, taken together. */
export const comparePlayers = (
  own: readonly MatchEvent[],
  other: readonly MatchEvent[],
  lang: Language,
): ComparedRow[] =>
  typesOf([...own, ...other], lang)
    .slice(0, MOST_COMPARED_ROWS)
    .map(({ type, label }) => ({
      type,
      label,
      own: own.filter((event) => event.type === type),
      other: other.filter((event) => event.type === type),
    }));
