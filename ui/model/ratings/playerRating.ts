import type { Language, MatchEvent, Player } from '../../core/data/records';
import { isGoalkeeperSaveType } from '../eventTypes';
import { eventsByPlayer } from '../stats/byPlayer';
import { isGoal } from '../stats/goals';
import type { KeptMatch } from '../stats/goalsAgainst';
import { isSubstitution } from '../stats/substitutions';
import { computeFairRating, type FairRating } from './fairRating';
import { type KeepingScore, keepingScoreOf } from './keepingScore';
import type { MinutesOf, PlayedMinutes } from './minutesPlayed';
import { shownTier } from './scoreBands';
import { computeScoutingPillars, type ScoutingPillars } from './scoutingPillars';

/** How good a player was, decided once for all that show it. */
export interface PlayerRating {
  /** 0 to 10, to one decimal; null when nobody tagged him. */
  overall: number | null;
  tier: string;
  minutes: number | null;
  /** Nothing tells them but his first and last action. */
  areMinutesEstimated: boolean;
  fair: FairRating;
  /** Of a scouted player only: then they lead. */
  pillars?: ScoutingPillars;
}

type RatedPlayer = Pick<Player, 'id'> & Partial<Pick<Player, 'position'>>;

interface RatingRules {
  sport: string | null | undefined;
  /** Rated on four pillars. */
  isScouting: boolean;
}

export function ratePlayer(
  events: readonly MatchEvent[],
  { position }: Pick<RatedPlayer, 'position'>,
  {
    sport,
    isScouting,
    minutes,
    areMinutesEstimated = false,
    keeping,
  }: RatingRules & { minutes: number | null; areMinutesEstimated?: boolean; keeping?: KeepingScore | null },
): PlayerRating {
  const fair = computeFairRating(events, position, sport, { minutesPlayed: minutes, keeping });
  const pillars = isScouting ? computeScoutingPillars(events, position, minutes, keeping) : undefined;
  const { overall, tier } = pillars ?? { ...fair, tier: shownTier(fair) };
  return { overall: events.length > 0 ? overall : null, tier, minutes, areMinutesEstimated, fair, pillars };
}

/** What follows a rating's minutes, or their caption, where they are no more than an estimate. */
export const estimateMark = ({ areMinutesEstimated }: PlayerRating, lang: Language): string =>
  areMinutesEstimated ? ` (${lang === 'ar' ? 'تقديرية' : 'estimated'})` : '';

/** A player with his events of a board. */
export type RankedPlayer<P> = PlayerRating & { player: P; events: readonly MatchEvent[] };

/** The events of one board, by which each player is rated once. */
export interface RatedBoard {
  minutesOf: MinutesOf;
  ratingOf: (player: RatedPlayer) => PlayerRating;
  /** Those with events, the best first; of equal ones the busier. */
  ranked: <P extends RatedPlayer>(players: readonly P[]) => RankedPlayer<P>[];
}

interface BoardRules extends KeptMatch, Pick<RatingRules, 'isScouting'>, Partial<PlayedMinutes> {
  minutesOf: MinutesOf;
}

const boards = new WeakMap<readonly MatchEvent[], { rules: BoardRules; board: RatedBoard }>();

/** Every part of a page asks for the ratings of the same list: they are made once. */
export function ratedBoard(events: readonly MatchEvent[], rules: BoardRules): RatedBoard {
  const known = boards.get(events);
  const isSame = (key: string) => known?.rules[key as keyof BoardRules] === rules[key as keyof BoardRules];
  if (known && Object.keys(rules).every(isSame)) return known.board;
  const board = newBoard(events, rules);
  boards.set(events, { rules, board });
  return board;
}

function newBoard(events: readonly MatchEvent[], rules: BoardRules): RatedBoard {
  const { match, minutesOf, areMinutesEstimated } = rules;
  const allEvents = rules.allEvents.filter(
    (event) => isGoalkeeperSaveType(event.type) || isGoal(event) || isSubstitution(event),
  );
  const groups = eventsByPlayer(events);
  const ratings = new Map<string, PlayerRating>();
  const rate = (player: RatedPlayer) => {
    const { id, position } = player;
    const own = groups.get(id) ?? [];
    const keeping = keepingScoreOf({ ...rules, allEvents, events: own, keeperId: id }, position);
    const played = { minutes: minutesOf(id), areMinutesEstimated: areMinutesEstimated?.(id) };
    return ratePlayer(own, player, { ...rules, ...played, sport: match.sport, keeping });
  };
  const ratingOf = (player: RatedPlayer): PlayerRating => {
    const key = `${player.id} ${player.position}`;
    const rating = ratings.get(key) ?? rate(player);
    ratings.set(key, rating);
    return rating;
  };
  return {
    minutesOf,
    ratingOf,
    ranked: (players) =>
      players
        .flatMap((player) => {
          const own = groups.get(player.id);
          return own ? { player, events: own, ...ratingOf(player) } : [];
        })
        .sort((a, b) => b.overall! - a.overall! || b.events.length - a.events.length),
  };
}
