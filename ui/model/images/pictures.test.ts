import { expect, test } from 'vitest';
import { event, times } from '../samples/testEvents';
import { teamPassGraph } from '../stats/teamPassGraph';
import { actionMarkerLayout } from './actionMarkers';
import { arrowOutline } from './drawArrow';
import { heatColor, heatDensity } from './heatmap';
import { markerOf, ONE_PAGER_COLORS } from './onePagerMaps';
import { pointOnPitch } from './pitchPlacement';
import { zoneGridCell, zoneGridStats, zoneText } from './zoneGrid';

const PITCH = { x: 10, y: 20, w: 200, h: 100 };

test.each([
  // Each corner of the lying pitch, where it is, and where it is on the standing one.
  [0, 0, { x: 10, y: 20 }, { x: 10, y: 120 }],
  [100, 0, { x: 210, y: 20 }, { x: 10, y: 20 }],
  [0, 100, { x: 10, y: 120 }, { x: 210, y: 120 }],
  [140, 120, { x: 210, y: 120 }, { x: 210, y: 20 }],
])('%d, %d on the pitch', (x, y, lying, standing) => {
  expect(pointOnPitch(PITCH, x, y)).toEqual(lying);
  expect(pointOnPitch(PITCH, x, y, true)).toEqual(standing);
});

test('an arrow has a head of at most 45 % of its length, and needs 4 pixels', () => {
  const shape = { lineWidth: 4, headLen: 14, headSpread: 0.4 };
  expect(arrowOutline(0, 0, 3, 0, shape)).toEqual([]);
  const outline = arrowOutline(0, 0, 20, 0, shape);
  expect(outline).toHaveLength(7);
  expect(outline.slice(0, 4).map(([x]) => x)).toEqual([0, 11, 11, 20]);
});

test('markers of an action map lie where they were tagged, failures under the rest', () => {
  const layout = (portrait: boolean) =>
    actionMarkerLayout(
      [
        event('pass', { Outcome: 'Complete' }, { x: 90, y: 50 }),
        event('pass', { Outcome: 'Incomplete' }, { x: 0, y: 0 }),
        event('pass'),
      ],
      [],
      { attackRight: false, portrait },
    );
  const [failed, won, ...others] = layout(false);
  expect(others).toEqual([]);
  expect(failed?.event.subTags?.[0]?.value).toBe('Incomplete');
  // Moved apart by up to 5 pixels.
  expect(Math.abs(won!.x - (30.8 + 0.9 * 498.4))).toBeLessThan(5);
  expect(won?.r).toBe(28);
  // The attack points upwards, so what is near the own goal is near the bottom.
  expect(layout(true)[1]!.y).toBeGreaterThan(400);
});

test('a crowded map has smaller markers', () => {
  const radius = (count: number) =>
    actionMarkerLayout(times(count, 'pass', {}, { x: 1, y: 1 }), [], { width: 420 })[0]!.r - 8;
  expect([radius(12), radius(62), radius(200)]).toEqual(
    [17.64, 12.348, 12.348].map((r) => expect.closeTo(r)),
  );
});

test('zones begin at the attacked goal', () => {
  expect([zoneGridCell(95, 10, true), zoneGridCell(0, 100, true), zoneGridCell(95, 10, false)]).toEqual([
    { row: 0, col: 0, index: 0 },
    { row: 5, col: 2, index: 17 },
    { row: 5, col: 0, index: 15 },
  ]);
  const stats = zoneGridStats([event('tackle', { Outcome: 'Won' }, { x: 0, y: 0 }), event('tackle')], true);
  expect(stats.filter(({ n }) => n > 0)).toEqual([{ n: 1, ok: 1, fail: 0 }]);
  const zone = { n: 7, ok: 0, fail: 0 };
  expect([zoneText(zone, 'count', true), zoneText(zone, 'count', false)]).toEqual(['7 / 0', '7']);
});

test('one event warms a place, and the busiest place of a long match still stands out', () => {
  const at = (x: number) => ({ x, y: 5 });
  const row = (places: { x: number; y: number }[]) => [
    ...heatDensity(places, 5, 30, 11).slice(5 * 30, 6 * 30),
  ];
  const single = row([at(5)]);
  expect(single.slice(4, 11)).toEqual(
    [0.44, 0.55, 0.44, 0.33, 0.22, 0.11, 0].map((heat) => expect.closeTo(heat)),
  );
  const busy = row([...Array(200).fill(at(5)), ...Array(100).fill(at(20))]);
  expect([busy[5], busy[20]]).toEqual([expect.closeTo(1), expect.closeTo(0.5)]);
  expect(heatColor(0.38)).toEqual([240, 230, 70, 170]);
  expect([heatColor(0)[3], heatColor(1)[3]]).toEqual([0, 245]);
});

test('the network of a team places players by all that they did', () => {
  const players = [
    { id: 'p1', number: 7, teamId: 'home' },
    { id: 'p2', number: 9, teamId: 'home' },
  ];
  const { nodes, links } = teamPassGraph(
    [
      event('pass', {}, { receiverId: 'p2', x: 0, y: 0, endX: 30, endY: 30 }),
      event('pass', {}, { playerId: 'p2', notes: '→ #7', x: 90, y: 90 }),
      event('pass', {}, { receiverId: 'p1', x: 0, y: 0 }),
      event('shot', {}, { playerId: 'stranger', x: 1, y: 1 }),
    ],
    players,
  );
  expect(links).toMatchObject([{ a: { player: { id: 'p1' } }, b: { player: { id: 'p2' } }, count: 2 }]);
  expect(nodes.map(({ player, touches, x }) => [player.id, touches, x])).toEqual([
    ['p1', 5, 18],
    ['p2', 3, 70],
  ]);
});

test.each([
  ['gk-conceded-goal', {}, 'cross'],
  ['hb-gk-conceded', {}, 'cross'],
  ['gk-saved-shot', {}, 'dot'],
  ['pass', { Outcome: 'Incomplete' }, 'cross'],
  ['pass', {}, 'dot'],
])('among all actions of a player %s %o is a %s', (type, tags, shape) => {
  expect(markerOf(event(type, tags), 'all', ONE_PAGER_COLORS).shape).toBe(shape);
});
