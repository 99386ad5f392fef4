/*
 * Plays through a handball match on a running clock and turns each attack into an event in the
 * form of live tagging. Every round of the loop draws a result, a zone and a player, lets the live
 * event builder make the fields, and adds the id and the clip bounds. The sides alternate, and the
 * seeded generator makes equal options give equal matches.
 */
import type { Match, MatchEvent, Player, TeamSide } from '../../core/data/records';
import type { HbLineupSnapshot } from '../handballLive/lineups';
import { HB_SHOT_RESULTS, type HbLiveResult, shirtPlayerId } from '../handballLive/liveEvents';
import { buildHandballLiveEvent } from '../handballLive/newLiveEvent';
import { DEFAULT_MATCH } from '../sport';
import { seededRandom } from './seededRandom';

const SQUAD = [
  [1, 'Nasser Al-Qahtani', 'GK'],
  [3, 'Omar Haddad', 'LW'],
  [4, 'Bilal Mansour', 'P'],
  [7, 'يوسف المطيري', 'LB'],
  [11, 'Karim Saleh', 'CB'],
  [18, 'Tariq Ben Youssef', 'RW'],
  [23, 'Stefan Kovačević', 'RB'],
  [5, 'Hamad Al-Dosari', 'P'],
  [8, 'Ibrahim Nour', 'CB'],
  [9, 'Faisal Al-Anazi', 'LB'],
] as const;
/**
 * Repeated shirts weigh the choice: number 9 is drawn three times in eight, number 14 twice.
 */
const THEIR_SHIRTS = [2, 5, 9, 9, 9, 14, 14, 21];

/**
 * Places are given for the home attack; for the opponents both axes are mirrored, so [94, 10]
 * becomes [6, 90] before the small scatter is added.
 */
const SPOTS: Record<string, [x: number, y: number]> = {
  left_wing: [94, 10],
  right_wing: [94, 90],
  left_9m: [77, 28],
  center_9m: [76, 50],
  right_9m: [77, 72],
  center_6m: [85, 50],
  seven_m: [82.5, 50],
  long: [66, 45],
};
/**
 * Repeats act as weights here too: 8 of the 21 entries are goals, about 38 percent.
 */
const RESULTS: HbLiveResult[] = [
  ...Array<HbLiveResult>(8).fill('goal'),
  ...(['save', 'save', 'save', 'save', 'miss', 'post', 'block', 'turnover', 'turnover'] as const),
  ...(['offensive_foul', 'steal', 'two_min', 'yellow'] as const),
];

/** A handball match tagged live, each attack after the other. The opponents are in no squad. */
export function buildLiveHandballMatch({
  endSec = 3590,
  everySec = 38,
  names = {} as Partial<Record<TeamSide, string>>,
} = {}) {
  const next = seededRandom(11);
  const oneOf = <Item>(items: readonly Item[]) => items[Math.floor(next() * items.length)]!;
  const homePlayers: Player[] = SQUAD.map(([number, name, position]) => ({
    id: `home-${number}`,
    name,
    number,
    position,
    teamId: 'home',
  }));
  const events: MatchEvent[] = [];
  // The step varies from 0.6 to 1.4 times everySec, which is about 23 to 53 seconds by default.
  for (let clockSec = 15; clockSec < endSec; clockSec += everySec * (0.6 + next() * 0.8)) {
    // Works as a turn counter because each round adds exactly one event; skipping one would give
    // the same side the ball again.
    const teamId: TeamSide = events.length % 2 ? 'away' : 'home';
    const phase = teamId === 'home' ? 'attack' : 'defense';
    const result = oneOf(RESULTS);
    const zone = oneOf(Object.keys(SPOTS));
    const [x, y] = SPOTS[zone]!;
    const isShot = HB_SHOT_RESULTS.includes(result);
    const timestamp = clockSec + 40;
    // The draws run from top to bottom of this literal. Those behind a condition use up a number
    // only when it holds, so reordering fields changes the match.
    const { extras, type, subTags } = buildHandballLiveEvent({
      result,
      teamId,
      playerId:
        teamId === 'home'
          ? oneOf(homePlayers.slice(1, 8)).id
          : shirtPlayerId('away', String(oneOf(THEIR_SHIRTS))),
      x: (phase === 'attack' ? x : 100 - x) + next() * 3,
      y: (phase === 'attack' ? y : 100 - y) + next() * 6 - 3,
      zone,
      fastBreak: isShot && next() < 0.12,
      emptyGoal: isShot && next() < 0.05,
      goalCorner: result === 'goal' || result === 'save' ? Math.floor(next() * 9) : null,
      half: clockSec < 1800 ? 1 : 2,
      clockSec,
      phase,
      attackSystem: next() < 0.7 ? '3-3' : '2-4',
      defenseSystem: clockSec < 1500 ? '6-0' : '5-1',
    });
    // The two durations are taken out because the event stores the clip's start and end instead.
    const { preDuration, postDuration, ...fields } = extras;
    events.push({
      ...fields,
      id: `live-${events.length}`,
      type,
      subTags,
      timestamp,
      startClip: timestamp - preDuration,
      endClip: timestamp + postDuration,
    });
  }
  const match: Match = {
    ...DEFAULT_MATCH,
    id: 'live-sample',
    sport: 'handball',
    competition: 'Premier League',
    homeTeam: { ...DEFAULT_MATCH.homeTeam, name: names.home ?? 'Al-Waha' },
    awayTeam: { ...DEFAULT_MATCH.awayTeam, name: names.away ?? 'Falcons Athletic' },
  };
  const ids = homePlayers.map(({ id }) => id);
  // At 1380 seconds home-5 replaces home-4, both of position P, and seven players stay on.
  const lineupTimeline: HbLineupSnapshot[] = [
    { clockSec: 0, home: ids.slice(0, 7), away: [] },
    { clockSec: 1380, home: [...ids.slice(0, 2), ...ids.slice(3, 8)], away: [] },
  ];
  return { match, events, homePlayers, awayPlayers: [] as Player[], lineupTimeline };
}
