/*
 * Builds one football match tagged only on the board for single players, with the full home squad
 * and four opponents. Position and role select counts, ranges and chances from the tables; each
 * action then goes through one shared function that numbers it, rounds it and keeps its start on
 * the pitch. All draws come from one seeded generator, so the home players have to be handled
 * before the away players. The list is put in order of time at the end, and the shared demo match
 * lends its score and teams.
 */
import { clamp } from '../../core/clamp';
import type { Match, MatchEvent, Player, SubTag, TeamSide } from '../../core/data/records';
import {
  DEFENSIVE_ACTIONS,
  DEMO_MATCH,
  type DemoRole,
  DRIBBLES,
  demoSquad,
  outcome,
  rangeOfPosition,
  roleOfPosition,
  SHOTS,
  type Span,
} from './demoSquad';
import { seededRandom } from './seededRandom';

interface IndividualReportsDemo {
  match: Match;
  homePlayers: Player[];
  awayPlayers: Player[];
  events: MatchEvent[];
}

const SEED = 20261203;

const PASSES: Record<DemoRole, { count: number; success: number }> = {
  goalkeeper: { count: 18, success: 0.84 },
  midfielder: { count: 30, success: 0.87 },
  defender: { count: 24, success: 0.89 },
  forward: { count: 16, success: 0.79 },
};
const CROSSING = ['RB', 'LB', 'RW', 'LW'];
/**
 * Picks the GK, a CB, the CM and the ST. The filter keeps the squad's order, so the ST remains
 * last, and the away goal depends on that.
 */
const AWAY_NUMBERS = [1, 4, 8, 9];

/**
 * Wide forwards already get 3 from the first line, so the crossing list matters here only for RB
 * and LB, who get 2. A CB and the goalkeeper get none.
 */
function keyDeliveries(position: string, role: DemoRole): number {
  if (role === 'midfielder' || role === 'forward') return 3;
  return CROSSING.includes(position) ? 2 : 0;
}

/**
 * A match in which a whole squad was tagged on the board for single players, the same at every call. Each number is
 * drawn in the order of the code: another order makes another match.
 */
export function buildIndividualReportsDemo(): IndividualReportsDemo {
  const next = seededRandom(SEED);
  const draw = ([from, to]: Span) => from + next() * (to - from);
  // Draws as soon as it is called, so where the call stands decides which number it receives.
  const judged = (limit: number, won = 'Successful', lost = 'Unsuccessful') =>
    outcome(next() < limit ? won : lost);

  const homePlayers = demoSquad('home');
  const awayPlayers = demoSquad('away').filter(({ number }) => AWAY_NUMBERS.includes(number));
  const events: MatchEvent[] = [];

  const add = (
    { id, teamId }: Player,
    type: string,
    { timestamp, x, y }: { timestamp: number; x: number; y: number },
    rest: Pick<MatchEvent, 'subTags' | 'endX' | 'endY' | 'receiverId'>,
  ) => {
    // Callers hand over unrounded starts; rounding and the limits of 2 to 98 and 4 to 96 are
    // applied here.
    events.push({
      id: `demo-ev-${events.length + 1}`,
      type,
      teamId: teamId as TeamSide,
      playerId: id,
      timestamp: Math.round(timestamp),
      x: clamp(Math.round(x), 2, 98),
      y: clamp(Math.round(y), 4, 96),
      panelName: 'Individual',
      ...rest,
    });
  };
  /** Actions of one kind; what their sub-tags say may be drawn after the place. */
  const repeat = (
    player: Player,
    count: number,
    typeOf: (index: number) => string,
    [time, x, y]: [time: Span, x: Span, y: Span],
    subTagsOf: (index: number) => SubTag[],
  ) => {
    for (let index = 0; index < count; index += 1) {
      const place = { timestamp: draw(time), x: draw(x), y: draw(y) };
      add(player, typeOf(index), place, { subTags: subTagsOf(index) });
    }
  };

  function addPass(player: Player, success: number) {
    const { x, y } = rangeOfPosition(player.position);
    const place = { timestamp: draw([40, 5340]), x: draw(x), y: draw(y) };
    const others = homePlayers.filter(({ id }) => id !== player.id);
    // The passer is left out first, so nobody passes to himself. Each ordinary pass names a
    // receiver, even when its outcome is unsuccessful.
    const receiverId = others[Math.floor(next() * others.length)]!.id;
    const subTags = [judged(success), { category: 'direction', value: 'Forward' }];
    const endX = clamp(place.x + draw([6, 26]), 8, 96);
    const endY = clamp(place.y + draw([-22, 22]), 6, 94);
    add(player, 'pass', place, { subTags, endX, endY, receiverId });
  }

  function addKeyDelivery(player: Player) {
    const { x, y } = rangeOfPosition(player.position);
    // Shifts the player's range towards the opponents' goal: not below 55, and up to 8 beyond its
    // usual end but not past 92. An RB with [22, 72] delivers from [55, 80], an ST with [66, 95]
    // from [66, 92]. Here the place is drawn before the time.
    const [placeX, placeY] = [draw([Math.max(55, x[0]), Math.min(92, x[1] + 8)]), draw(y)];
    const place = { timestamp: draw([200, 5200]), x: placeX, y: placeY };
    const subTags = [judged(0.65), { category: 'Effect', value: 'Key Pass' }];
    const type = CROSSING.includes(player.position) ? 'cross' : 'pass';
    add(player, type, place, { subTags, endX: draw([84, 96]), endY: draw([35, 65]) });
  }

  function addHomePlayer(player: Player, index: number) {
    const { position } = player;
    const role = roleOfPosition(position);
    const isKeeper = role === 'goalkeeper';
    const { x, y } = rangeOfPosition(position);
    const { count, success } = PASSES[role];
    for (let at = 0; at < count; at += 1) addPass(player, success);
    if (isKeeper) {
      // No draw is made for these tags: the six saves alternate, starting with Reflex Save, three
      // of each.
      const catches = (at: number): SubTag[] => [
        outcome('Successful'),
        { category: 'technique', value: at % 2 ? 'Shot Caught' : 'Reflex Save' },
      ];
      const nearGoal: [Span, Span, Span] = [
        [180, 5100],
        [5, 11],
        [42, 58],
      ];
      const inTheBox: [Span, Span, Span] = [
        [300, 4900],
        [6, 14],
        [38, 62],
      ];
      repeat(player, 6, () => 'gk-saved-shot', nearGoal, catches);
      repeat(
        player,
        4,
        () => 'gk-cross-saved',
        inTheBox,
        () => [outcome('Successful')],
      );
    }
    const defends = (at: number) => ['tackle', 'interception', 'clearance'][at % 3]!;
    repeat(player, DEFENSIVE_ACTIONS[role], defends, [[120, 5300], x, y], () => [judged(0.78)]);
    // Every third one, from the first, is aerial: 7 fights give 3 aerial duels and 4 duels, and
    // the goalkeeper's 2 give one of each.
    const fights = (at: number) => (at % 3 ? 'duel' : 'aerial-duel');
    repeat(player, isKeeper ? 2 : 7, fights, [[100, 5280], x, y], () => [judged(0.68, 'Won', 'Lost')]);
    repeat(
      player,
      DRIBBLES[role],
      () => 'dribble',
      [[160, 5200], x, y],
      () => [judged(0.72)],
    );
    for (let at = 0; at < keyDeliveries(position, role); at += 1) addKeyDelivery(player);
    // Shots use this area in place of the player's own range, so a CM also shoots from near the
    // box.
    const nearBox: [Span, Span, Span] = [
      [400 + 90 * index, 5150],
      [78, 94],
      [34, 66],
    ];
    repeat(
      player,
      SHOTS[position] ?? 0,
      () => 'shot',
      nearBox,
      (at) => {
        // Exactly two home players score, one goal each, in line with the home score of 2 in the
        // shared match.
        const isGoal = at === 0 && (position === 'ST' || position === 'CAM');
        return [outcome(isGoal ? 'Goal' : at % 2 ? 'Off Target' : 'On Target')];
      },
    );
  }

  homePlayers.forEach(addHomePlayer);
  awayPlayers.forEach((player, index) => {
    const anywhere: [Span, Span, Span] = [
      [200, 5200],
      [20, 75],
      [20, 80],
    ];
    // Goes by place in the list, not by position. His first action has index 0, which makes it a
    // shot, and it becomes the only away goal without a draw.
    const isStriker = index === awayPlayers.length - 1;
    repeat(
      player,
      8,
      (at) => (at % 3 ? 'pass' : 'shot'),
      anywhere,
      (at) => [isStriker && at === 0 ? outcome('Goal') : judged(0.74)],
    );
  });
  events.sort((a, b) => a.timestamp - b.timestamp);
  // Spreads the shared match into new objects, so the changed colours and texts do not reach other
  // users of it.
  return {
    match: {
      ...DEMO_MATCH,
      id: 'demo-ind-match-01',
      homeTeam: { ...DEMO_MATCH.homeTeam, color: '#2563eb' },
      awayTeam: { ...DEMO_MATCH.awayTeam, color: '#ef4444' },
      date: '2026-12-03',
      competition: 'Brellik Demo — Individual Tagging',
    },
    homePlayers,
    awayPlayers,
    events,
  };
}
