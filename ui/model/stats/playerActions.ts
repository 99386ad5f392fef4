import type { MatchEvent, Player, Sport } from '../../core/data/records';
import {
  type ActionCell,
  FOOTBALL_ACTION_ROWS,
  HANDBALL_ACTION_ROWS,
  type KeeperCell,
} from '../data/playerActionRows';
import { isPassType } from '../eventTypes';
import { normalizeSport } from '../matchSport';
import { isGoalOrShotOnTarget } from '../shotOnTarget';
import { computeGoalkeeperMetrics, hasGoalkeeperContext } from './goalkeeping';
import { isScored } from './goals';
import type { KeptMatch } from './goalsAgainst';
import { splitByHalf } from './halves';
import { outcomeClassOf } from './outcomes';
import { passStatRows } from './passRows';
import { isGoalWithoutShot } from './shots';
import {
  type CellBuilder,
  eventCountCell,
  type MatchParts,
  outcomeCell,
  type StatRow,
  shareCell,
  statRow,
} from './statCells';
import { isInOpponentHalf, isInOwnHalf } from './zones';

/** A team-mate and how many passes reached him, or may have. */
export interface PassTarget<P = Player> {
  player: P;
  count: number;
}

export interface PlayerActionData<P = Player> {
  actions: StatRow[];
  passes: StatRow[];
  passTargets: PassTarget<P>[];
}

/** Rows of the pages about goalkeepers; the second stands where goals are missing, and with them the rate. */
const KEEPER_ROWS: Readonly<Record<KeeperCell, string[]>> = {
  saves: ['saves'],
  'saves of faced': ['save-pct', 'saves'],
  conceded: ['conceded'],
};

function actionStatRows(
  parts: MatchParts,
  attackRight: boolean,
  sport: Sport,
  keeping: readonly StatRow[],
): StatRow[] {
  const cells: Record<ActionCell, CellBuilder> = {
    outcome: outcomeCell,
    count: eventCountCell,
    scored: (events) => eventCountCell(events.filter(isScored)),
    'on target': shareCell(isGoalOrShotOnTarget),
    'own half': shareCell((event) => isInOwnHalf(event, attackRight)),
    'opponent half': shareCell((event) => isInOpponentHalf(event, attackRight)),
  };
  const rows = sport === 'handball' ? HANDBALL_ACTION_ROWS : FOOTBALL_ACTION_ROWS;
  return rows.flatMap(([key, en, ar, types, cell]) => {
    const label = { en, ar };
    if (types === 'keeper') {
      const found = KEEPER_ROWS[cell]
        .map((wanted) => keeping.find((row) => row.key === wanted))
        .find(Boolean);
      return found ? { ...found, key, label } : [];
    }
    const counts = (event: MatchEvent) =>
      types === 'all' || (types.includes(event.type) && !isGoalWithoutShot(event));
    return statRow(key, label, parts, counts, cells[cell]);
  });
}

function passTargets<P extends Pick<Player, 'id'>>(
  playerId: string,
  events: readonly MatchEvent[],
  players: readonly P[],
): PassTarget<P>[] {
  const counts = new Map<string, number>();
  for (const event of events) {
    if (!event.receiverId || !isPassType(event.type) || outcomeClassOf(event) === 'fail') continue;
    counts.set(event.receiverId, (counts.get(event.receiverId) ?? 0) + 1);
  }
  return players
    .map((player) => ({ player, count: player.id === playerId ? 0 : (counts.get(player.id) ?? 0) }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count);
}

const TOP_TARGETS = 3;

/** The team-mates whom most passes reached, and those passes: without the failed ones, as the targets are counted. */
export function topPasses<P extends Pick<Player, 'id'>>(
  playerEvents: readonly MatchEvent[],
  passTargets: readonly PassTarget<P>[],
) {
  const targets = passTargets.slice(0, TOP_TARGETS);
  const receivers = new Set(targets.map(({ player }) => player.id));
  return {
    targets,
    count: targets.reduce((sum, target) => sum + target.count, 0),
    passes: playerEvents.filter(
      (event) =>
        isPassType(event.type) && receivers.has(event.receiverId ?? '') && outcomeClassOf(event) !== 'fail',
    ),
  };
}

/** A player's match as two tables and a list of those he passed to. `allEvents` brings the match's half markers. */
export function playerActionData<P extends Pick<Player, 'id' | 'position'>>({
  playerId,
  events,
  attackRight,
  ...kept
}: KeptMatch & {
  playerId: string;
  events: readonly MatchEvent[];
  allPlayers: readonly P[];
  attackRight: boolean;
}): PlayerActionData<P> {
  const { allPlayers, allEvents } = kept;
  const match = events.filter((event) => event.playerId === playerId);
  const { h1, h2 } = splitByHalf(match, allEvents);
  const parts = { match, h1, h2 };
  const sport = normalizeSport(kept.match.sport);
  const player = allPlayers.find(({ id }) => id === playerId);
  const keeping = hasGoalkeeperContext({ position: player?.position ?? '' }, match)
    ? computeGoalkeeperMetrics({ ...kept, events: match, keeperId: playerId }).rows
    : [];
  const hasEvents = (row: StatRow) => row.match.total > 0;
  return {
    actions: actionStatRows(parts, attackRight, sport, keeping).filter(hasEvents),
    passes: passStatRows(parts, attackRight, sport).filter(hasEvents),
    passTargets: passTargets(playerId, match, allPlayers),
  };
}
