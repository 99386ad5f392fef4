/*
 * Checks the figures drawn from a team's events: thirds, shots and goals, categories, attacks,
 * comparisons and passing. Events are made singly with event and times, or read from a short match
 * text by readMatch. Where two button presses may mean one goal, withMatchTime runs first and the
 * figures work on its result. Several tests put one list through different calculations, so that a
 * goal counted differently in one of them fails.
 */
import { describe, expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { readMatch } from '../samples/matchText';
import { event, times } from '../samples/testEvents';
import { actionMatrixRows, matrixTypesOfButtons } from './actionMatrix';
import { findAttackSequences } from './attackSequences';
import { collectCategoryStats } from './categoryStats';
import { computeExecutiveSummary, executiveSummaryInsights } from './executiveSummary';
import { isGoal, isScored } from './goals';
import { keptMatchOf } from './goalsAgainst';
import { squadMatrixRows } from './individual2';
import { withMatchTime } from './matchTime';
import { playerActionData } from './playerActions';
import { shotOutcomeCounts } from './shots';
import { teamComparisonRows } from './teamComparison';
import { pressureByPlayer, teamPassMatrix, topPassers } from './teamPasses';
import { countThirds, thirdOfPitch } from './thirds';

/**
 * An event made without a playerId belongs to p1, which the expected rankings below rely on.
 */
const players = ['p1', 'p2', 'p3'].map((id) => ({ id }));

test('thirds of the pitch, from the goal that the side defends', () => {
  // Each limit belongs to the upper third: 33.33 is not below 33.33, so it is 'mid', and 66.66 is
  // 'att'. When attacking left, 10 is 90 away from the defended goal.
  expect([thirdOfPitch(33.33, true), thirdOfPitch(66.66, true), thirdOfPitch(10, false)]).toEqual([
    'mid',
    'att',
    'att',
  ]);
  // The point without x is in no third and not in the total either, so three points give a total
  // of 2.
  expect(countThirds([{ x: 0 }, { x: 99 }, {}], true)).toEqual({ def: 1, mid: 0, att: 1, total: 2 });
});

test("the other team's own goal is a goal, but nobody's shot", () => {
  // At 95, 50 the own goal lies inside the attacked penalty area, so inBox 0 further down shows
  // that it is kept out of that figure as well.
  const ownGoal = event('goal-for', { type: 'Own Goal' }, { playerId: '', x: 95, y: 50 });
  const events = [event('shot', { outcome: 'Goal' }), event('goal-for', { type: 'Penalty' }), ownGoal];
  expect(isGoal(ownGoal)).toBe(true);
  expect(computeExecutiveSummary(events, true)).toMatchObject({ shots: { total: 2 }, onTarget: 2, inBox: 0 });
  expect(teamComparisonRows(events, []).find(({ key }) => key === 'shot')?.home).toBe(2);
  // No buttons are passed and the own goal opens no category, so shots has to be the sole entry.
  const [shots, ...others] = collectCategoryStats(events, players, events, true, []);
  expect([shots?.spec.key, shots?.events.length, others]).toEqual(['shots', 2, []]);
  expect(shotOutcomeCounts(events)).toMatchObject({ Goal: 2, total: 2 });
});

test('a goal for which both buttons were pressed is one shot, and one goal of its scorer', () => {
  // The shot at 10 and the goal-for at 13 are one goal. The goal-for at 2000 stands alone, and the
  // shot at 2100 is on target without being a goal. That makes 3 shots, all on target, and 2
  // goals.
  const told = readMatch(
    `8 home pass 7→9, 10 home shot 9 Goal, 13 home goal-for 9, 2000 home goal-for 9, 2100 home shot 9 On_Target`,
  );
  // Every event gets the same panelId, so the pair has to count once even when both presses name
  // one board.
  const onOneBoard = told.events.map((one) => ({ ...one, panelId: 'panel-scouting' }));
  const events = withMatchTime(onOneBoard, [], 'football');
  expect(computeExecutiveSummary(events, true)).toMatchObject({
    shots: { total: 3, success: 3 },
    onTarget: 3,
  });
  expect(events.filter(isScored)).toHaveLength(2);
  // The goal-for at 13 must neither lengthen the chain nor end one of its own. The events at 2000
  // and 2100 have nothing close before them, so a single attack remains.
  const attacks = findAttackSequences(events, 'home').map(({ chain }) => chain.map(({ type }) => type));
  expect(attacks).toEqual([['pass', 'shot']]);
  const { actions } = playerActionData({
    ...keptMatchOf(events),
    playerId: 'home-9',
    events,
    allPlayers: told.homePlayers,
    attackRight: true,
  });
  expect(actions.find(({ key }) => key === 'shots')?.match.total).toBe(3);
});

// Presses 3 apart are one goal, whichever came first, and also when the goal names no player, as
// in the fourth row. The pairs that lie 15 or 30 apart stay two.
test.each([
  ['10 home hb-shot 9 Goal, 13 home hb-goal 9', 1],
  ['10 home hb-goal 9, 13 home hb-shot 9 Goal', 1],
  ['10 home hb-7m 9 Goal, 13 home hb-goal 9', 1],
  ['10 home hb-shot 9 Goal, 13 home hb-goal', 1],
  ['10 home hb-shot 9 Goal, 40 home hb-goal 9', 2],
  ['10 home hb-goal 9, 25 home hb-goal 9', 2],
  ['10 home hb-7m 9 Goal, 25 home hb-goal 7', 2],
])('shots and goals of handball: %s are %i', (text, count) => {
  const told = readMatch(text);
  const events = withMatchTime(told.events, [], 'handball');
  expect(shotOutcomeCounts(events)).toMatchObject({ total: count, Goal: count });
  const match = {
    ...keptMatchOf(events, 'handball'),
    events,
    allPlayers: told.homePlayers,
    attackRight: true,
  };
  // A player without a goals entry adds 0. Summed over the squad the goals must equal the count,
  // so a goal credited to two players, or to nobody, breaks the test.
  const goals = told.homePlayers.map(({ id }) => {
    const { actions } = playerActionData({ ...match, playerId: id });
    return actions.find(({ key }) => key === 'goals')?.match.total ?? 0;
  });
  const shots = squadMatrixRows(events, told.homePlayers).map(({ shot }) => shot);
  // Without a start value reduce throws on an empty list, so every text in the table has to yield
  // at least one home player.
  for (const ofPlayers of [goals, shots]) expect(ofPlayers.reduce((sum, own) => sum + own)).toBe(count);
});

describe('the executive summary', () => {
  // 10 percent from the goal line when attacking right, well within the 17 that the penalty area
  // is deep.
  const BOX = { x: 90, y: 50 };
  // Gives the English texts alone, for a side that attacks right. h1 and h2 are the events of the
  // halves, empty unless a test is about comparing them.
  const remarks = (events: MatchEvent[], h1: MatchEvent[] = [], h2: MatchEvent[] = []) =>
    executiveSummaryInsights('Reds', computeExecutiveSummary(events, true), { h1, h2 }, true).map(
      ({ text }) => text.en,
    );

  test('turns the pitch for the side that attacks left', () => {
    // Attacking left, the shot at x 10 is the one in the box. The presses at 0 and 50 stand 100
    // and 50 up the pitch, 75 on average. The steal at 0 is in the opponent's half, and the pass
    // from 50 to 40 goes forward. Events given with x alone are among the six located ones.
    const events = [
      event('shot', { Outcome: 'Goal' }, { x: 10, y: 50 }),
      event('shot', {}, { x: 90, y: 50 }),
      event('ind-press', {}, { x: 0 }),
      event('pressure', {}, { x: 50 }),
      event('hb-steal', {}, { x: 0 }),
      event('pass', { Outcome: 'Complete' }, { x: 50, y: 50, endX: 40, endY: 50 }),
    ];
    expect(computeExecutiveSummary(events, false)).toMatchObject({
      inBox: 1,
      onTarget: 1,
      pressHeight: 75,
      recOppPct: 100,
      forward: 1,
      forwardOk: 1,
      located: 6,
    });
  });

  test('no shot comes from the box of a handball court, and none is missed there', () => {
    // In the football table below three shots from afar bring the remark on limited shots. Here
    // four do not, because inBox is null and not 0.
    const summary = computeExecutiveSummary(times(4, 'hb-shot'), true, 'handball');
    expect(summary.inBox).toBeNull();
    const [note, ...others] = executiveSummaryInsights('Reds', summary, { h1: [], h2: [] }, true);
    expect(note?.text.en).toMatch(/^Reds: tag/);
    expect(others).toEqual([]);
  });

  // These cases sit at the limits. Two shots from afar are too few for a remark on shots, three
  // are enough. 3 of 9 from the box earn the favourable remark, 1 of 13 the remark on limited
  // shots. A press line of exactly 55 already counts as aggressive. When nothing else applies, the
  // advice to tag more is what remains.
  test.each([
    ['nothing', [], ['Reds: tag more location-based events']],
    ['two shots from afar', times(2, 'shot'), ['Reds: tag']],
    ['three shots from afar', times(3, 'shot'), ['Limited shots']],
    [
      'a third of the shots from the box',
      [...times(3, 'shot', {}, BOX), ...times(6, 'shot')],
      ['3 shots from'],
    ],
    ['one of 13 shots from the box', [event('shot', {}, BOX), ...times(12, 'shot')], ['Limited shots']],
    ['one shot, from the box', [event('shot', {}, BOX)], ['Reds: tag']],
    [
      'a press at exactly 55',
      [event('pressure', {}, { x: 55 })],
      ['Average pressure line at 55% — aggressive'],
    ],
    [
      'half of the forward passes',
      times(2, 'pass', {}, { x: 1, y: 1, endX: 9, endY: 1 }),
      ['Forward passes below'],
    ],
  ])('notices %s', (_, events, beginnings) => {
    // Comparing whole lists also fixes the number of remarks, so a surplus one fails.
    expect(remarks(events)).toEqual(beginnings.map((text) => expect.stringContaining(text)));
  });

  test('makes at most four remarks, and compares the halves only after a busy first one', () => {
    // Enough for four remarks without any halves: shots from the box, recoveries, the pressure
    // line and forward passes.
    const all = [
      ...times(3, 'shot', {}, BOX),
      event('ball-recovery', {}, { x: 60 }),
      event('pressure', {}, { x: 60 }),
      event('pass', {}, { x: 1, y: 1, endX: 9, endY: 1 }),
    ];
    // With five events in the first half the fourth remark is still the one on forward passes.
    // With six, the comparison of the halves takes that place, and the forward passes drop off the
    // end of the list.
    const attacks = times(2, 'pass', {}, { x: 90 });
    expect(remarks(all, times(5, 'pass', {}, { x: 1 }), attacks)[3]).toMatch(/^Forward passes/);
    expect(remarks(all, times(6, 'pass', {}, { x: 1 }), attacks)).toEqual([
      expect.stringMatching(/^3 shots from/),
      expect.stringMatching(/^100% of recoveries/),
      expect.stringMatching(/^Average pressure/),
      expect.stringMatching(/^Second half more advanced/),
    ]);
  });
});

test('the chain before a shot holds the last four events, also those without a team', () => {
  // The given fields are spread last, so they override the pass that each event starts as.
  const at = (id: string, timestamp: number, fields: Partial<MatchEvent> = {}) => ({
    ...event('pass'),
    id,
    timestamp,
    ...fields,
  });
  // Listed out of order on purpose. Sorted by time, a to e run from 10 to 14, and 'free' shares
  // the shot's timestamp of 20 but still has to come before it.
  const events = [
    at('shot', 20, { type: 'shot' }),
    ...['a', 'b', 'c', 'd', 'e'].map((id, index) => at(id, 10 + index)),
    at('free', 20, { teamId: '' as never }),
    at('theirs', 19, { teamId: 'away' }),
    at('lost', Number.NaN),
    at('lonely', 100, { type: 'cross' }),
  ];
  const [sequence, ...others] = findAttackSequences(events, 'home');
  expect(others).toEqual([]);
  // Five events of the side precede the shot in time, and 'free' makes six, of which the last four
  // stay: a and b go. The other team's event and the one with NaN as its time are passed over, and
  // the cross at 100 has nothing near it to form a chain.
  expect(sequence?.chain.map(({ id }) => id)).toEqual(['c', 'd', 'e', 'free', 'shot']);
  expect(sequence?.label).toBe('Shot');
  expect(findAttackSequences(events, 'home', 12, 0)).toEqual([]);
});

test.each(['hb-shot', 'hb-goal', 'hb-7m'])('an attack ends with %s, too', (type) => {
  const events = [event('hb-pass', {}, { id: 'a' }), event(type, {}, { id: 'b' })];
  expect(findAttackSequences(events, 'home')).toMatchObject([{ end: { type } }]);
});

test('the comparison counts as the leading figures above it do', () => {
  // One of the two passes has an outcome, and it succeeded: the line reads 2 passes, 1 successful,
  // and 100% rather than 50%, since a pass without an outcome does not lower the rate. A beaten
  // press has an outcome and gives 0%, while a row without events shows a dash.
  const rows = teamComparisonRows(
    [event('ground-pass'), event('pass', { Outcome: 'Complete' })],
    [event('ind-press', { Outcome: 'Beaten' })],
  );
  expect(rows.map(({ homeLine, awayLine }) => `${homeLine}:${awayLine}`)).toEqual([
    '—:—',
    '2 / 1 100%:—',
    '—:—',
    '—:—',
    '—:—',
    '—:1 / 0 0%',
  ]);
});

test('a handball match is compared by what handball boards tag', () => {
  // hb-goal counts as a shot beside hb-shot. The list has not been through withMatchTime, and the
  // two count separately.
  const home = [event('hb-goal'), event('hb-shot'), event('hb-breakthrough'), event('hb-steal')];
  const rows = teamComparisonRows(home, [event('hb-steal')], 'handball');
  expect(rows.map(({ key, home: ours, away }) => [key, ours, away])).toEqual([
    ['shot', 2, 0],
    ['pass', 0, 0],
    ['breakthrough', 1, 0],
    ['tackle', 0, 0],
    ['steal', 1, 1],
  ]);
});

test('categories: players ranked, and the buttons of the board that no category covers', () => {
  // A cross counts among the passes, so p2 has 3 with 2 complete, 67 %. The pass of p1 has no
  // outcome, and his line is the bare count.
  const events = [
    ...times(2, 'pass', { Outcome: 'Complete' }, { playerId: 'p2' }),
    event('cross', { Outcome: 'Incomplete' }, { playerId: 'p2' }),
    event('pass'),
    event('shot', { Outcome: 'Goal' }),
    event('shot', { Outcome: 'Blocked' }),
    event('carry', {}, { playerId: 'stranger' }),
  ];
  // Shots already cover the first button, and nothing was tagged with the third, so the carry
  // alone adds a category. Its label is made from 'ball_carry' and serves as the Arabic one too.
  // Its player is not in the list, which leaves the ranking empty.
  const buttons = [
    { label: 'Shoot', eventType: 'shot' },
    { label: 'ball_carry', eventType: 'carry' },
    { label: 'Throw', eventType: 'throw' },
  ];
  const stats = collectCategoryStats(events, players, events, true, buttons);
  expect(stats.map(({ spec }) => spec.label.ar)).toEqual(['التسديدات', 'التمريرات', 'Ball Carry']);
  const told = stats.map((one) => one.players.map(({ player, secondaryLine }) => [player.id, secondaryLine]));
  expect(told).toEqual([
    [['p1', '2 / 1    50 %']],
    [
      ['p2', '3 / 2    67 %'],
      ['p1', '1'],
    ],
    [],
  ]);
});

test('the matrix takes its columns from the board, or from what was tagged', () => {
  const events = [event('pass'), ...times(2, 'shot'), ...times(20, 'goal-kick', {}, { playerId: 'p2' })];
  const button = (eventType: string, groupId: string) => ({ label: eventType, eventType, groupId });
  // The board offers just a tackle, so the attack columns come from the tagged events, two shots
  // before one pass. The 20 goal kicks stay out although they are the most frequent.
  expect(matrixTypesOfButtons(events, [button('tackle', 'grp-ind-attack')]).attack).toEqual(['shot', 'pass']);
  expect(matrixTypesOfButtons(events, [button('pass', ''), button('goal-kick', 'grp-ind-gk')])).toEqual({
    attack: ['pass'],
    defence: ['goal-kick'],
  });
  // p2 has goal kicks only, none of the requested types, and gets no row. The total of p1 is 2
  // shots and 1 pass.
  const rows = actionMatrixRows(events, players, ['shot', 'pass', 'tackle']);
  expect(rows).toHaveLength(1);
  expect(rows[0]).toMatchObject({ total: 3, cells: [{ line: '2' }, { line: '1' }, { line: '—' }] });
  expect(actionMatrixRows(events, players, [])).toEqual([]);
});

test('passers, links and pressers of a team', () => {
  const pass = (playerId: string, receiverId?: string) => event('pass', {}, { playerId, receiverId });
  // p2 passes three times, once without a receiver. He ranks first with 3 passes and 2 receivers,
  // but his row in the matrix adds up to 2, and the matrix total is 3 out of 4 passes.
  const events = [pass('p1', 'p2'), pass('p2', 'p1'), pass('p2', 'p3'), pass('p2'), event('pressure')];
  expect(
    topPassers(events, players).map(({ player, line, receivers }) => [player.id, line, receivers]),
  ).toEqual([
    ['p2', '3', 2],
    ['p1', '1', 1],
  ]);
  expect(teamPassMatrix(events, players)).toMatchObject({
    players: [{ id: 'p2' }, { id: 'p1' }, { id: 'p3' }],
    matrix: [
      [0, 1, 1],
      [1, 0, 0],
      [0, 0, 0],
    ],
    rowSums: [2, 1, 0],
    colSums: [1, 1, 1],
    total: 3,
  });
  // The receiver is not among the players, so p1 is the only one linked, and a matrix needs two.
  expect(teamPassMatrix([pass('p1', 'stranger')], players)).toBeNull();
  expect(pressureByPlayer(events, players)).toMatchObject([{ player: { id: 'p1' }, count: 1 }]);
});

test('no figure changes a list, or falls over a sub-tag that is none', () => {
  const events = [
    event('shot', {}, { x: 1 }),
    event('pass', {}, { timestamp: undefined as never }),
    event('???'),
  ];
  // The sub-tags must be set before the freeze, after which this assignment would throw.
  events[0]!.subTags = [null, 'text', {}] as never;
  Object.freeze(events);
  // Freezing the list does not freeze its records, so each is frozen as well. A figure that sorted
  // the list in place or wrote to an event would now throw.
  for (const one of events) Object.freeze(one);
  expect(computeExecutiveSummary(events, true).events).toBe(3);
  expect(
    collectCategoryStats(events, players, events, true, [{ label: 'Any', eventType: 'any' }]),
  ).toHaveLength(2);
  expect(findAttackSequences(events, 'home')).toHaveLength(1);
  expect(topPassers(events, players)).toHaveLength(1);
});
