import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { event, times } from '../samples/testEvents';
import { challengeKind, onePagerEventSets, teamVolumeRows } from './challenges';
import {
  eventTypeDistribution,
  individual2RadarAxes,
  individual2Totals,
  squadMatrixRows,
  topSubTagValues,
} from './individual2';
import { playerPassGraph } from './passGraph';

const player = (id: string, number: number) => ({ id, number, name: id, teamId: 'home' });
const squad = [player('p1', 7), player('p2', 9), player('p3', 0)];

test.each([
  ['dribble', { Outcome: 'Unsuccessful' }, 'fail'],
  ['dribble', {}, 'dribble'],
  ['duel', { Type: 'Shield' }, 'tackle'],
  ['aerial-duel', {}, 'shield'],
  ['miscontrol', {}, 'dispossessed'],
  ['dribbled-past', {}, 'dribble-past'],
  ['hb-neutralization', { Type: 'Hold' }, 'shield'],
])('%s with %j is a challenge of the kind %s', (type, tags, kind) => {
  expect(challengeKind(event(type, tags))).toBe(kind);
  expect(onePagerEventSets([event(type, tags)]).challenges).toHaveLength(1);
});

test('the volume of a team goes by shirt number, players without one last', () => {
  const players = [player('p1', null as never), player('p2', 9), player('p3', 0), player('idle', 1)];
  const events = ['p1', 'p2', 'p2', 'p3'].map((playerId) => event('pass', {}, { playerId }));
  const { rows, avg } = teamVolumeRows(players, [...events, event('match-start')], 'p2');
  expect(rows.map(({ number, count, focus }) => [number, count, focus])).toEqual([
    ['9', 2, true],
    ['·', 1, false],
    ['·', 1, false],
  ]);
  expect(avg).toBeCloseTo(4 / 3);
  expect(teamVolumeRows([], [], '')).toEqual({ rows: [], avg: 0 });
});

const pass = (playerId: string, fields: Partial<MatchEvent>) => event('pass', {}, { playerId, ...fields });

test('passes link a player with his team-mates both ways', () => {
  const there = { x: 10, y: 20, endX: 30, endY: 40 };
  const graph = playerPassGraph(
    'p1',
    [
      ...times(2, 'pass', {}, { receiverId: 'p2', ...there }),
      pass('p1', { notes: '→ #9 Omar • @ (10,20) → (30,40)', ...there }),
      pass('p2', { receiverId: 'p1', x: 50, y: 50 }),
      pass('p2', { receiverId: 'p3' }),
      pass('p1', { receiverId: 'p1' }),
      pass('p1', { notes: '→ 7 himself' }),
    ],
    squad,
  );
  expect(graph.edges).toEqual([{ a: 'p1', b: 'p2', weight: 4, to: 3, from: 1 }]);
  expect(graph.passCount).toBe(4);
  expect(graph.nodes).toMatchObject([
    { id: 'p1', isSubject: true, x: 20, y: 27.5, weight: 4 },
    { id: 'p2', isSubject: false, x: 35, y: 42.5, weight: 4 },
  ]);
});

test('team-mates without a place stand around the subject', () => {
  const { nodes } = playerPassGraph(
    'p1',
    [pass('p1', { receiverId: 'p2' }), pass('p1', { receiverId: 'gone' })],
    squad,
  );
  expect(nodes.map(({ x, y }) => [Math.round(x), Math.round(y)])).toEqual([
    [50, 50],
    [50, 32],
    [50, 68],
  ]);
  expect(nodes[2]?.player).toBeUndefined();
});

test('the radar of a player is drawn against his longest axis', () => {
  const valuesOf = (events: MatchEvent[]) => individual2RadarAxes(events, false).map(({ value }) => value);
  expect(valuesOf([event('pass')])).toEqual([10, 0, 0, 0, 0, 0, 0, 0, 0]);
  expect(valuesOf([event('offside')])).toEqual([]);
  expect(
    valuesOf([...times(12, 'pass', { Outcome: 'Complete' }), ...times(3, 'shot', { Outcome: 'Blocked' })]),
  ).toEqual([10, 2.5, 0, 0, 0, 0, 0, 0, 6.7]);
});

test('totals, squad and types of a board', () => {
  const events = [
    event('pass', { Outcome: 'Complete' }, { x: 0, y: 0 }),
    event('pass', { GoalMouth: '1,1', __receiver: 'p1' }, { teamId: 'away', playerId: 'p2' }),
    event('gk-sweeper', {}, { playerId: 'p2' }),
  ];
  expect(individual2Totals(events)).toEqual({
    total: 3,
    home: 2,
    away: 1,
    atk: 2,
    def: 0,
    gk: 1,
    located: 1,
    withSubs: 1,
    success: 1,
    fail: 0,
    successPct: 33,
  });
  expect(squadMatrixRows(events, squad).map((row) => [row.player.id, row.total, row.pass])).toEqual([
    ['p2', 2, 1],
    ['p1', 1, 1],
  ]);
  expect(eventTypeDistribution(events, (type) => type.toUpperCase())[0]).toEqual({
    type: 'pass',
    label: 'PASS',
    home: 1,
    away: 1,
    total: 2,
  });
});

test('the table of sub-tags holds words for readers only', () => {
  const id = crypto.randomUUID();
  const events = [
    event('shot', { Outcome: 'Goal', Half: '1st Half', GoalMouth: '5,5', 'Goal-X': '12', Marker: id }),
    event('shot', { Outcome: ' Goal ', __receiver: 'p2', Empty: '' }),
    event('shot', { Quality: 'Good' }),
  ];
  expect(topSubTagValues(events)).toEqual([
    { category: 'Outcome', value: 'Goal', n: 2 },
    { category: 'Quality', value: 'Good', n: 1 },
  ]);
  expect(topSubTagValues(events, 1)).toHaveLength(1);
});
