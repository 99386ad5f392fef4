import type { MatchEvent, Player, TeamSide } from '../../core/data/records';
import { markedHalf } from '../stats/halfMarkers';
import {
  addHbShots,
  addHbSystemTally,
  type HandballLiveReport,
  type HbPlayerStats,
  type HbShotTally,
  type HbTeamStats,
  hbPercent,
} from './figures';
import { buildHbInsights } from './insights';
import { type HbLineupSnapshot, readHbLineup, readHbLineupTimeline } from './lineups';
import {
  type DecodedLiveEvent,
  HB_LOSS_RESULTS,
  HB_SHOT_RESULTS,
  type HbLiveResult,
  liveEventsInOrder,
  shirtOfPlayerId,
  sideOf,
} from './liveEvents';
import { HB_HALF_LENGTH_SEC } from './matchClock';
import { hbMinutesAndPlusMinus } from './minutesOnCourt';

interface LiveReportInput {
  events: readonly MatchEvent[];
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
  /** Under it this device keeps the line-ups. */
  matchId?: string;
  /** In place of the stored ones. */
  lineupTimeline?: readonly HbLineupSnapshot[];
  halfLengthSec?: number;
  scope?: 'full' | 'h1';
  /** Until the scope is over, whoever is on court has played up to its last event only. */
  isOver?: boolean;
}

const noShots = (): HbShotTally[] => Array.from({ length: 9 }, () => ({ goals: 0, shots: 0 }));

const noStats = (): HbTeamStats => ({
  goals: 0,
  shots: 0,
  shotPct: 0,
  sevenMMade: 0,
  sevenMAtt: 0,
  gkSaves: 0,
  gkFaced: 0,
  gkPct: 0,
  fastBreakGoals: 0,
  turnovers: 0,
  steals: 0,
  twoMin: 0,
  attacks: 0,
  attackEff: 0,
  orgGoals: 0,
  orgShots: 0,
  orgSevenM: { goals: 0, shots: 0 },
  fbGoals: 0,
  fbShots: 0,
  emptyGoals: 0,
  emptyShots: 0,
  byAttackSystem: new Map(),
  byDefenseSystem: new Map(),
  goalGrid: noShots(),
  shotPoints: [],
  lossesByZone: new Map(),
});

function playerRow(playerId: string, player: Player | undefined): HbPlayerStats {
  const number = player?.number ? String(player.number) : shirtOfPlayerId(playerId);
  return {
    playerId,
    number,
    name: player?.name || `#${number || '?'}`,
    position: player?.position || undefined,
    minutes: null,
    plusMinus: null,
    goals: 0,
    shots: 0,
    pct: 0,
    sevenMMade: 0,
    sevenMAtt: 0,
    turnovers: 0,
    steals: 0,
    twoMin: 0,
    positive: 0,
    negative: 0,
    rating: 0,
    byZone: new Map(),
    byOrigin: new Map(),
    goalCorners: noShots(),
  };
}

interface Counted {
  own: HbTeamStats;
  other: HbTeamStats;
  player: HbPlayerStats;
}

function countShot({ own, other, player }: Counted, { event, meta }: DecodedLiveEvent) {
  const { result, zone, goalCorner } = meta;
  const goals = result === 'goal' ? 1 : 0;
  for (const one of [own, player]) {
    one.shots += 1;
    one.goals += goals;
    if (zone !== 'seven_m') continue;
    one.sevenMAtt += 1;
    one.sevenMMade += goals;
  }
  own.attacks += 1;
  player[goals ? 'positive' : 'negative'] += 1;
  const shot = { goals, shots: 1 };
  if (zone) addHbShots(player.byZone, zone, shot);
  addHbShots(player.byOrigin, meta.fastBreak ? 'fast_break' : zone || 'none', shot);
  for (const grid of [own.goalGrid, player.goalCorners]) {
    const cell = goalCorner === null ? undefined : grid[goalCorner];
    if (!cell) continue;
    cell.shots += 1;
    cell.goals += goals;
  }
  const kind = meta.fastBreak ? 'fb' : meta.emptyGoal ? 'empty' : 'org';
  own[`${kind}Shots`] += 1;
  own[`${kind}Goals`] += goals;
  if (kind === 'org' && zone === 'seven_m') {
    own.orgSevenM.shots += 1;
    own.orgSevenM.goals += goals;
  }
  const tally = { ...shot, attacks: 1 };
  addHbSystemTally(own.byAttackSystem, meta.attackSystem || '—', tally);
  addHbSystemTally(other.byDefenseSystem, meta.defenseSystem || '—', tally);
  if (Number.isFinite(event.x) && Number.isFinite(event.y))
    own.shotPoints.push({ x: event.x!, y: event.y!, result, playerId: event.playerId });
  if (result !== 'block') other.gkFaced += 1;
  if (result === 'save') other.gkSaves += 1;
}

function countLoss({ own, player }: Counted, { meta }: DecodedLiveEvent) {
  own.turnovers += 1;
  own.attacks += 1;
  player.turnovers += 1;
  player.negative += 1;
  const zone = meta.zone || 'none';
  own.lossesByZone.set(zone, (own.lossesByZone.get(zone) ?? 0) + 1);
  addHbSystemTally(own.byAttackSystem, meta.attackSystem || '—', { attacks: 1 });
}

function countCard({ player }: Counted) {
  player.negative += 1;
}

/** What is neither a shot nor a lost ball. */
const OTHER_RESULTS: Partial<Record<HbLiveResult, (counted: Counted) => void>> = {
  steal({ own, player }) {
    own.steals += 1;
    player.steals += 1;
    player.positive += 1;
  },
  seven_m_won({ player }) {
    player.positive += 1;
  },
  two_min({ own, player }) {
    own.twoMin += 1;
    player.twoMin += 1;
    player.negative += 1;
  },
  yellow: countCard,
  red: countCard,
};

const count = (counted: Counted, live: DecodedLiveEvent) => {
  const { result } = live.meta;
  if (HB_SHOT_RESULTS.includes(result)) countShot(counted, live);
  else if (HB_LOSS_RESULTS.includes(result)) countLoss(counted, live);
  else OTHER_RESULTS[result]?.(counted);
};

function lineupHistory({ matchId, lineupTimeline }: LiveReportInput): readonly HbLineupSnapshot[] {
  if (lineupTimeline?.length) return lineupTimeline;
  if (!matchId) return [];
  const stored = readHbLineupTimeline(matchId);
  const current = stored.length === 0 && readHbLineup(matchId);
  return current ? [{ clockSec: 0, ...current }] : stored;
}

/** Everything about a handball match that was tagged live. */
export function buildHandballLiveReport(input: LiveReportInput): HandballLiveReport {
  const { events, scope = 'full', halfLengthSec = HB_HALF_LENGTH_SEC, isOver = true } = input;
  const squads = { home: input.homePlayers, away: input.awayPlayers };
  const players = new Map([...squads.home, ...squads.away].map((player) => [player.id, player]));
  const table = (side: TeamSide) =>
    new Map(squads[side].map((player) => [player.id, playerRow(player.id, player)]));
  const tables = { home: table('home'), away: table('away') };
  const stats = { home: noStats(), away: noStats() };
  const h1Score = { home: 0, away: 0 };
  const scoreTimeline = [{ t: 0, home: 0, away: 0 }];
  const attackByAttack: HandballLiveReport['attackByAttack'] = [];
  const goals: { clockSec: number; teamId: TeamSide }[] = [];

  const all = liveEventsInOrder(events);
  const live = all.filter(({ meta }) => scope === 'full' || meta.half === 1);
  for (const one of live) {
    const { half, result, clockSec } = one.meta;
    const teamId = sideOf(one.event);
    const playerId = one.event.playerId || 'unknown';
    const player = tables[teamId].get(playerId) ?? playerRow(playerId, players.get(playerId));
    tables[teamId].set(playerId, player);
    attackByAttack.push({ half, teamId, playerNumber: player.number, result });
    count({ own: stats[teamId], other: stats[teamId === 'home' ? 'away' : 'home'], player }, one);
    if (result !== 'goal') continue;
    goals.push({ clockSec, teamId });
    if (half === 1) h1Score[teamId] += 1;
    scoreTimeline.push({ t: clockSec, home: stats.home.goals, away: stats.away.goals });
  }
  for (const team of Object.values(stats)) {
    team.fastBreakGoals = team.fbGoals;
    team.shotPct = hbPercent(team.goals, team.shots);
    team.gkPct = hbPercent(team.gkSaves, team.gkFaced);
    team.attackEff = hbPercent(team.goals, Math.max(team.attacks, team.shots));
  }

  const history = lineupHistory(input);
  const playedSec = Math.max(0, ...live.map(({ meta }) => meta.clockSec));
  const isInSecondHalf =
    all.some(({ meta }) => meta.half === 2) ||
    events.some((event) => event.type === 'match-start' && markedHalf(event) === 2);
  const hasEnded = isOver || (scope === 'h1' && isInSecondHalf);
  const wholeSec = scope === 'h1' ? halfLengthSec : Math.max(2 * halfLengthSec, playedSec);
  const times =
    history.length > 0
      ? hbMinutesAndPlusMinus(history, goals, hasEnded ? wholeSec : Math.min(wholeSec, playedSec), [
          ...players.keys(),
        ])
      : null;
  const rows = (side: TeamSide) =>
    [...tables[side].values()]
      .map((row) => ({
        ...row,
        pct: hbPercent(row.goals, row.shots),
        rating: row.positive - row.negative,
        minutes: times?.get(row.playerId)?.minutes ?? null,
        plusMinus: times?.get(row.playerId)?.plusMinus ?? null,
      }))
      .filter((row) => row.minutes || row.positive || row.negative)
      .sort((a, b) => b.goals - a.goals || b.shots - a.shots);

  const [homePlayers, awayPlayers] = [rows('home'), rows('away')];
  return {
    ...stats,
    homePlayers,
    awayPlayers,
    scoreTimeline,
    attackByAttack,
    insights: buildHbInsights(stats.home, stats.away, homePlayers, awayPlayers, attackByAttack),
    h1Score,
  };
}
