import type { MatchEvent, Player, TeamSide } from '../../core/data/records';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import type { HbPlayerStats } from '../handballLive/figures';
import { decodeHbLiveEvent, type HbLiveResult } from '../handballLive/liveEvents';
import { buildHandballLiveReport } from '../handballLive/liveReport';
import { FAST_BREAK_LABEL, type HandballHeadlineCounts } from './handballClasses';

const SHOT = 'hb-shot';

/** What the live board's results are on the other boards. Its events belong to the side that attacked. */
const PLAIN_EVENTS: Readonly<Record<HbLiveResult, readonly [type: string, outcome?: string]>> = {
  goal: ['hb-goal'],
  save: [SHOT, 'Saved'],
  miss: [SHOT, 'Off Target'],
  post: [SHOT, 'Post'],
  block: [SHOT, 'Blocked'],
  turnover: ['hb-turnover'],
  offensive_foul: ['hb-offensive-foul'],
  steal: ['hb-steal'],
  seven_m_won: ['hb-7m'],
  yellow: ['hb-yellow'],
  red: ['hb-red'],
  two_min: ['hb-2min'],
  timeout: ['hb-timeout'],
};

/** A live event as ratings and phases know it; any other stays as it is. */
export function plainHandballEvent(event: MatchEvent): MatchEvent {
  const live = decodeHbLiveEvent(event);
  if (!live) return event;
  const [type, outcome] = PLAIN_EVENTS[live.result];
  return {
    ...event,
    type,
    eventLabel: live.fastBreak ? FAST_BREAK_LABEL : EVENT_TYPE_LABELS.get(type),
    subTags: outcome ? [{ category: 'Outcome', value: outcome }] : [],
  };
}

interface LiveQuestion {
  events: readonly MatchEvent[];
  players: readonly Player[];
  teamId?: TeamSide;
  playerId?: string;
}

export interface LiveBoardFacts {
  counts: HandballHeadlineCounts;
  players: Player[];
  /** Undefined where one player was asked for, or nobody scored. */
  topScorer?: Pick<HbPlayerStats, 'name' | 'goals' | 'shots'>;
  /** Shots at the goalkeepers. */
  faced: number;
}

/** The live board's own numbers, and its players: some are known by their shirts only. */
export function readLiveBoard({ events, players, teamId, playerId }: LiveQuestion): LiveBoardFacts {
  const squad = (side: TeamSide) => players.filter((player) => player.teamId === side);
  const report = buildHandballLiveReport({ events, homePlayers: squad('home'), awayPlayers: squad('away') });
  const sides = (['home', 'away'] as const).filter((side) => !teamId || side === teamId);
  const rows = (side: TeamSide) => report[`${side}Players`];
  const counts = { goals: 0, shots: 0, saves: 0, turnovers: 0, suspensions: 0, fastBreaks: 0 };
  let faced = 0;
  for (const side of sides) {
    const player = playerId ? rows(side).find((row) => row.playerId === playerId) : undefined;
    if (playerId && !player) continue;
    const own = player ?? report[side];
    counts.goals += own.goals;
    counts.shots += own.shots;
    counts.turnovers += own.turnovers;
    counts.suspensions += own.twoMin;
    // Nobody tags which goalkeeper it was.
    if (player) continue;
    counts.saves += report[side].gkSaves;
    faced += report[side].gkFaced;
    counts.fastBreaks += report[side].fbShots;
  }
  const known = new Set(players.map(({ id }) => id));
  const byShirt = (['home', 'away'] as const).flatMap((side) =>
    rows(side)
      .filter((row) => !known.has(row.playerId))
      .map(
        ({ playerId: id, name, number }): Player => ({
          id,
          name,
          number: Number(number) || 0,
          position: '',
          teamId: side,
        }),
      ),
  );
  const [topScorer] = sides.flatMap(rows).sort((a, b) => b.goals - a.goals || a.shots - b.shots);
  return {
    counts,
    players: [...players, ...byShirt],
    topScorer: playerId || !topScorer?.goals ? undefined : topScorer,
    faced,
  };
}
