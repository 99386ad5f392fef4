/*
 * Builds one football match whose events cover the Game Phases, Individual and Scouting boards,
 * for both teams where a board has them. Every random value comes from a single seeded generator,
 * which the nested functions share along with one growing event list. Phases come first, then the
 * home players, the away players and the scouting pass over the home squad; receivers are filled
 * in afterwards, and sorting by time is the last step. How many events there are follows from the
 * tables and fixed loops, while the draws decide times, places, most outcomes and receivers.
 */
import { clamp } from '../../core/clamp';
import type { Match, MatchEvent, Player, SubTag, TeamSide } from '../../core/data/records';
import { createFootballFactoryPanels } from '../factory/footballPanels';
import type { TagPanel } from '../tagPanel';
import {
  DEFENSIVE_ACTIONS,
  DEMO_MATCH,
  type DemoRole,
  DRIBBLES,
  demoSquad,
  INDIVIDUAL_BOARD,
  outcome,
  rangeOfPosition,
  roleOfPosition,
  SHOTS,
  type Span,
} from './demoSquad';
import { seededRandom } from './seededRandom';

interface AllReportsDemo {
  match: Match;
  homePlayers: Player[];
  awayPlayers: Player[];
  events: MatchEvent[];
  panels: TagPanel[];
}

/**
 * Another seed moves times, places and drawn outcomes, but leaves the event counts and the goals
 * on the Individual board as they are, since no draw decides those.
 */
const SEED = 20261212;

/**
 * Each row yields exactly its count of events, and a type may have one row for each team. The rows
 * add up to 139 events, 112 for home and 27 for away.
 */
const PHASES: [type: string, label: string, teamId: TeamSide, count: number][] = [
  ['phase-build-up', 'Build Up', 'home', 14],
  ['phase-progression', 'Progression', 'home', 12],
  ['phase-final-third', 'Final Third', 'home', 10],
  ['phase-att-wingplay', 'Att Wingplay', 'home', 8],
  ['phase-box-att', 'Box Att', 'home', 6],
  ['phase-chance-for', 'Chance For', 'home', 5],
  ['phase-high-press', 'High Press', 'home', 9],
  ['phase-mid-press', 'Mid Press', 'home', 7],
  ['phase-low-block', 'Low Block', 'home', 4],
  ['phase-def-trans', 'Def Trans', 'home', 8],
  ['phase-att-trans', 'Att Trans', 'home', 7],
  ['phase-corner-kick', 'Corner Kick', 'home', 4],
  ['phase-direct-fk', 'Direct FK', 'home', 3],
  ['phase-throw-in', 'Throw-in', 'home', 6],
  ['phase-build-up', 'Build Up', 'away', 11],
  ['phase-final-third', 'Final Third', 'away', 7],
  ['phase-chance-against', 'Chance Against', 'home', 4],
  ['phase-box-def', 'Box Def', 'home', 5],
  ['phase-high-press', 'High Press', 'away', 6],
  ['phase-corner-kick', 'Corner Kick', 'away', 3],
];

/**
 * The count is exact, while success is a chance taken anew for each pass: 28 passes at 0.87 give
 * about 24 successful ones, not a fixed number.
 */
const PASSES: Record<DemoRole, { count: number; success: number }> = {
  goalkeeper: { count: 18, success: 0.84 },
  midfielder: { count: 28, success: 0.87 },
  defender: { count: 22, success: 0.89 },
  forward: { count: 16, success: 0.79 },
};

const GOALKEEPER_SCOUTING = ['gk-primary', 'gk-additional', 'pass'];
const OUTFIELD_SCOUTING = [
  'pass',
  'shot',
  'dribble',
  'cross',
  'carry',
  'off-ball-run',
  'tackle',
  'interception',
  'clearance',
  'block',
  'ball-recovery',
  'pressure',
  'aerial-duel',
  'fifty-fifty',
  'foul-committed',
];

const SCOUTING = { panelName: 'Scouting', panelId: 'panel-scouting' };

const judged = (isSuccess: boolean) => [outcome(isSuccess ? 'Successful' : 'Unsuccessful')];

/**
 * A match that was tagged on all three boards, the same at every call. Each number is drawn in the order of the
 * code: another order makes another match.
 */
export function buildAllReportsDemo(): AllReportsDemo {
  const next = seededRandom(SEED);
  const draw = ([from, to]: Span) => from + next() * (to - from);
  const rounded = (span: Span) => Math.round(draw(span));
  // Limits the value before it rounds it. The spans given here have whole ends, so rounding cannot
  // push the result back outside them.
  const clamped = (value: number, [from, to]: Span) => Math.round(clamp(value, from, to));

  const homePlayers = demoSquad('home');
  const awayPlayers = demoSquad('away');
  const events: MatchEvent[] = [];
  // Ids are numbered from 1 in the order of adding. The later sort by time does not renumber them,
  // so a higher id can come earlier in the match.
  const add = (event: Omit<MatchEvent, 'id'>) => {
    events.push({ id: `demo-full-${events.length + 1}`, ...event });
  };

  function addPhases() {
    for (const [type, eventLabel, teamId, count] of PHASES) {
      for (let index = 0; index < count; index += 1) {
        const value = next() < 0.62 ? 'Success' : 'Unsuccess';
        const timestamp = rounded([30, 5340]);
        const tail = rounded([6, 22]);
        add({
          type,
          eventLabel,
          teamId,
          playerId: '',
          timestamp,
          subTags: [{ category: 'Outcome', value }],
          panelName: 'Game Phases',
          panelId: 'panel-game-phases',
          panelKind: 'phases',
          startClip: Math.max(0, timestamp - 3),
          endClip: timestamp + tail,
        });
      }
    }
  }

  /** One action at a moment and a place that are drawn in this order; what it says may be drawn after them. */
  function addAction(
    { id, teamId }: Player,
    type: string,
    [time, x, y]: [time: Span, x: Span, y: Span],
    subTags: () => SubTag[],
    board: typeof INDIVIDUAL_BOARD = INDIVIDUAL_BOARD,
  ) {
    // The sub-tags come as a function so that their draw happens after time, x and y. A ready
    // array would be drawn before the call and shift all the numbers that follow.
    const place = { timestamp: rounded(time), x: rounded(x), y: rounded(y) };
    add({ type, teamId: teamId as TeamSide, playerId: id, ...place, subTags: subTags(), ...board });
  }

  function addPass(player: Player, success: number) {
    const range = rangeOfPosition(player.position);
    // The start stays unrounded here because the end is reckoned from it. A start of x 92 with a
    // gain of 20 would reach 112 and is held at 96.
    const [x, y] = [draw(range.x), draw(range.y)];
    const isSuccess = next() < success;
    const timestamp = rounded([40, 5340]);
    const endX = clamped(x + draw([6, 26]), [8, 96]);
    const endY = clamped(y + draw([-22, 22]), [6, 94]);
    add({
      type: 'pass',
      teamId: 'home',
      playerId: player.id,
      timestamp,
      x: Math.round(x),
      y: Math.round(y),
      endX,
      endY,
      subTags: [...judged(isSuccess), { category: 'direction', value: 'Forward' }],
      ...INDIVIDUAL_BOARD,
    });
  }

  function addCarry(player: Player) {
    const range = rangeOfPosition(player.position);
    const place = { timestamp: rounded([160, 5200]), x: rounded(range.x), y: rounded(range.y) };
    // The end is a fresh draw from the player's own range, moved 12 forward, and does not depend
    // on the start, so a carry can also end behind where it began. For a striker, a draw of 90
    // gives 102, which is cut to 96.
    const endX = Math.round(Math.min(96, draw(range.x) + 12));
    const endY = rounded(range.y);
    add({
      type: 'carry',
      teamId: 'home',
      playerId: player.id,
      ...place,
      endX,
      endY,
      subTags: judged(true),
      ...INDIVIDUAL_BOARD,
    });
  }

  function addHomePlayer(player: Player, index: number) {
    const { position } = player;
    const role = roleOfPosition(position);
    const { x, y } = rangeOfPosition(position);
    const repeat = (count: number, addOne: (index: number) => void) => {
      for (let at = 0; at < count; at += 1) addOne(at);
    };
    // Gives back a function and draws nothing yet; addAction calls it once the place is fixed.
    const chance = (limit: number) => () => judged(next() < limit);

    repeat(PASSES[role].count, () => addPass(player, PASSES[role].success));
    if (role === 'goalkeeper') {
      repeat(6, () =>
        addAction(
          player,
          'gk-saved-shot',
          [
            [180, 5100],
            [5, 11],
            [42, 58],
          ],
          () => judged(true),
        ),
      );
      repeat(3, () =>
        addAction(
          player,
          'gk-cross-saved',
          [
            [300, 4900],
            [6, 14],
            [38, 62],
          ],
          () => judged(true),
        ),
      );
    }
    repeat(DEFENSIVE_ACTIONS[role], (at) => {
      // The three types take turns, so the 10 actions of a defender become 4 tackles, 3
      // interceptions and 3 clearances. The goalkeeper has a count of 0 and gets none.
      const type = ['tackle', 'interception', 'clearance'][at % 3]!;
      addAction(player, type, [[120, 5300], x, y], chance(0.78));
    });
    repeat(role === 'goalkeeper' ? 2 : 6, (at) =>
      addAction(player, at % 2 ? 'pressure' : 'aerial-duel', [[100, 5280], x, y], chance(0.68)),
    );
    if (role !== 'goalkeeper') {
      repeat(DRIBBLES[role], () => addAction(player, 'dribble', [[160, 5200], x, y], chance(0.72)));
      repeat(role === 'forward' ? 4 : 2, () => addCarry(player));
      repeat(3, (at) =>
        addAction(player, 'ball-recovery', [[200, 5100], x, y], () => [
          { category: 'Outcome', value: next() < 0.7 ? 'Successful' : 'Failed' },
          { category: 'Context', value: at % 2 ? 'Transition Recovery' : 'Defensive Recovery' },
          { category: 'Zone', value: ['Defensive Third', 'Middle Third', 'Attacking Third'][at]! },
        ]),
      );
    }
    // Positions without an entry in the table take no shots. The first shot of the ST and of the
    // CAM is a goal, which makes the two goals of the home score; the other shots alternate, so
    // the five of the ST read Goal, Off Target, On Target, Off Target, On Target. Changing the
    // squad or the table can break the match with the score. The earliest possible time rises by
    // 90 seconds with each place in the squad.
    repeat(SHOTS[position] ?? 0, (at) => {
      const isGoal = at === 0 && (position === 'ST' || position === 'CAM');
      const value = isGoal ? 'Goal' : at % 2 ? 'Off Target' : 'On Target';
      addAction(
        player,
        'shot',
        [
          [400 + 90 * index, 5150],
          [78, 94],
          [34, 66],
        ],
        () => [outcome(value)],
      );
    });
  }

  function addAwayPlayer(player: Player, index: number) {
    const { x, y } = rangeOfPosition(player.position);
    // Mirrors a range to the other end of the pitch, as the ranges are written for a team
    // attacking towards 100. The ends swap so that the lower one stays first: [66, 95] becomes [5,
    // 34].
    const turned = ([from, to]: Span): Span => [100 - to, 100 - from];
    // The last player of the squad is the ST, whose first action is a shot and the one away goal
    // on this board. That goal takes no draw for its outcome.
    const isLast = index === awayPlayers.length - 1;
    // Indexes 0, 4 and 8 are shots and the other seven are passes.
    for (let at = 0; at < 10; at += 1) {
      addAction(player, at % 4 ? 'pass' : 'shot', [[200, 5200], turned(x), turned(y)], () =>
        isLast && at === 0 ? [outcome('Goal')] : judged(next() < 0.74),
      );
    }
  }

  function scoutPlayer(player: Player) {
    const { x, y } = rangeOfPosition(player.position);
    const isStriker = player.position === 'ST';
    // Types that are not named here occur 3 times. That gives 18 events for the goalkeeper, 55 for
    // the ST and 52 for each of the others.
    const counts: Partial<Record<string, number>> = { pass: 12, shot: isStriker ? 4 : 1 };
    for (const type of player.position === 'GK' ? GOALKEEPER_SCOUTING : OUTFIELD_SCOUTING) {
      for (let at = 0; at < (counts[type] ?? 3); at += 1) {
        // Drawn before time and place, unlike on the Individual board, and also for types and
        // shots that do not use it. Skipping the draw in those cases would change everything after
        // it.
        const isHit = next() < 0.7;
        const shot = isStriker && at === 0 ? 'Goal' : isHit ? 'On Target' : 'Off Target';
        const subTags = type === 'shot' ? [outcome(shot)] : judged(isHit);
        addAction(player, type, [[50, 5300], x, y], () => subTags, SCOUTING);
      }
    }
  }

  function nameReceivers() {
    for (const event of events) {
      // The draw stands last, so only home passes with a player use up a number. Moving it forward
      // would spend numbers on other events and change the receivers. Passes from both player
      // boards qualify, whether successful or not, and about 55 percent of them get a receiver.
      if (event.type !== 'pass' || event.teamId !== 'home' || !event.playerId || next() >= 0.55) continue;
      const others = homePlayers.filter(({ id }) => id !== event.playerId);
      event.receiverId = others[Math.floor(next() * others.length)]?.id;
    }
  }

  addPhases();
  homePlayers.forEach(addHomePlayer);
  awayPlayers.forEach(addAwayPlayer);
  homePlayers.forEach(scoutPlayer);
  // Needs all passes in the list, and has to run before the sort, because it hands out its draws
  // in list order.
  nameReceivers();
  events.sort((a, b) => a.timestamp - b.timestamp);
  return { match: DEMO_MATCH, homePlayers, awayPlayers, events, panels: createFootballFactoryPanels() };
}
