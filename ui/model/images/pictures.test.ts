/*
 * Checks the geometry and the choices behind the pictures, mostly without a canvas. Most tests
 * call a layout or colour function with small inputs and compare its numbers; only the bar chart
 * is really rendered, on a fake document that records the calls. Many expected values follow from
 * constants in the tested modules, so changing a size there means working them out again here.
 */
import { expect, test, vi } from 'vitest';
import { event, times } from '../samples/testEvents';
import { teamPassGraph } from '../stats/teamPassGraph';
import { actionMarkerLayout } from './actionMarkers';
import { type Disc, markLook } from './crowding';
import { arrowOutline } from './drawArrow';
import { heatColor, heatDensity } from './heatmap';
import { markerOf, ONE_PAGER_COLORS } from './onePagerMaps';
import { pointOnPitch } from './pitchPlacement';
import { networkLayout } from './playerPassNetwork';
import { radarValueAt } from './radar';
import { renderPlayerVsTeamBars } from './teamBars';
import { zoneGridCell, zoneGridStats, zoneText } from './zoneGrid';

/**
 * Offset and unequal sides on purpose: a forgotten offset or swapped width and height would show
 * in the results.
 */
const PITCH = { x: 10, y: 20, w: 200, h: 100 };

test.each([
  // Each corner of the lying pitch, where it is, and where it is on the standing one.
  [0, 0, { x: 10, y: 20 }, { x: 10, y: 120 }],
  [100, 0, { x: 210, y: 20 }, { x: 10, y: 20 }],
  [0, 100, { x: 10, y: 120 }, { x: 210, y: 120 }],
  [140, 120, { x: 210, y: 120 }, { x: 210, y: 20 }],
])('%d, %d on the pitch', (x, y, lying, standing) => {
  expect(pointOnPitch(PITCH, x, y)).toEqual(lying);
  // Upright, the length runs from bottom to top and the width from left to right. The last row
  // lies outside and is held at the edge in both positions.
  expect(pointOnPitch(PITCH, x, y, true)).toEqual(standing);
});

test('an arrow has a head of at most 45 % of its length, and needs 4 pixels', () => {
  const shape = { lineWidth: 4, headLen: 14, headSpread: 0.4 };
  expect(arrowOutline(0, 0, 3, 0, shape)).toEqual([]);
  const outline = arrowOutline(0, 0, 20, 0, shape);
  expect(outline).toHaveLength(7);
  // The head wants 14 but gets 0.45 * 20 = 9, so the neck is at 11. It appears twice, once for the
  // shaft and once for the wider head.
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
  // The failed pass comes out first although it was given second: what is first in the list is
  // drawn underneath. The pass without a place is dropped.
  const [failed, won, ...others] = layout(false);
  expect(others).toEqual([]);
  expect(failed?.event.subTags?.[0]?.value).toBe('Incomplete');
  // Moved apart by up to 5 pixels.
  expect(Math.abs(won!.x - (30.8 + 0.9 * 498.4))).toBeLessThan(5);
  expect(won?.r).toBe(28);
  // The attack points upwards, so what is near the own goal is near the bottom.
  expect(layout(true)[1]!.y).toBeGreaterThan(400);
});

test.each([
  // Few markers keep their size, however large the picture is shown.
  [12, 0.5, 20],
  [12, 2, 20],
  // Many have a diameter of 10 pixels on the screen.
  [600, 0.5, 10],
  [600, 1, 5],
  [5000, 2, 2.5],
])('%d markers on a map that is shown at %d of its size have a radius of %d', (count, zoom, radius) => {
  // The area stays the same in all rows, so only the number and the zoom change the scale.
  const { scale } = markLook(count, 20, { w: 570, h: 358 }, zoom);
  expect(20 * scale).toBeCloseTo(radius);
});

test('markers get fainter with their number, and are never out of sight', () => {
  const alphas = [1, 12, 60, 300, 1500, 20_000].map((count) => markLook(count, 20, { w: 570, h: 358 }).alpha);
  // Equal neighbours are allowed; the alpha just must not rise with the number.
  expect(alphas).toEqual(alphas.toSorted((a, b) => b - a));
  // Twelve markers are still opaque, and even 20,000 stay at 0.45.
  expect([alphas[1], alphas.at(-1)]).toEqual([1, 0.45]);
});

test('in a pass network no disc covers another or its count, also where all played on one spot', () => {
  const ids = times(23, 'pass').map((_, index) => `p${index}`);
  // The shared spot lies close to a corner, so the layout must both spread the discs and keep them
  // inside.
  const nodes = ids.map((id, index) => ({ id, x: 98, y: 3, weight: index, isSubject: index === 0 }));
  // Joins the first player to the 22 others, which is why 22 counts are expected beside 23 discs.
  const edges = ids.slice(1).map((b, index) => ({ a: 'p0', b, weight: index + 1, to: index, from: 1 }));
  const pitch = { x: 28, y: 18, w: 504, h: 304 };
  const { discs, counts } = networkLayout(nodes, edges, pitch);
  expect([discs.length, counts.length]).toEqual([23, 22]);
  const between = (one: Disc, other: Disc) => Math.hypot(one.x - other.x, one.y - other.y) - one.r - other.r;
  // Compares each pair of discs once. The count at position 0 belongs to disc 1, hence the own + 1
  // that leaves out a disc's own count.
  const gaps = discs.flatMap((disc, index) => [
    ...discs.slice(index + 1).map((other) => between(disc, other)),
    // A count lies on the rim of its own disc.
    ...counts.filter((_, own) => own + 1 !== index).map((count) => between(disc, count)),
  ]);
  expect(Math.min(...gaps)).toBeGreaterThan(0);
  for (const { x, y, r } of discs) {
    // The borders are those of the pitch: 28 + 504 = 532 and 18 + 304 = 322. The small tolerance
    // allows for rounding.
    expect(Math.min(x - r - 28, 532 - x - r, y - r - 18, 322 - y - r)).toBeGreaterThan(-0.01);
  }
});

test('zones begin at the attacked goal', () => {
  // Six rows of three, numbered row by row: row 5 and column 2 give 5 * 3 + 2 = 17. Attacking the
  // other way turns length and width, so 95, 10 lands in the opposite corner.
  expect([zoneGridCell(95, 10, true), zoneGridCell(0, 100, true), zoneGridCell(95, 10, false)]).toEqual([
    { row: 0, col: 0, index: 0 },
    { row: 5, col: 2, index: 17 },
    { row: 5, col: 2, index: 17 },
  ]);
  // The second tackle has no place and must not be counted in any zone.
  const stats = zoneGridStats([event('tackle', { Outcome: 'Won' }, { x: 0, y: 0 }), event('tackle')], true);
  expect(stats.filter(({ n }) => n > 0)).toEqual([{ n: 1, ok: 1, fail: 0 }]);
  const zone = { n: 7, ok: 0, fail: 0 };
  expect([zoneText(zone, 'count', true), zoneText(zone, 'count', false)]).toEqual(['7 / 0', '7']);
});

test('one event warms a place, and the busiest place of a long match still stands out', () => {
  const at = (x: number) => ({ x, y: 5 });
  // Cuts row 5, on which the spots are centred, out of the flat array of 30 columns.
  const row = (places: { x: number; y: number }[]) => [
    ...heatDensity(places, 5, 30, 11).slice(5 * 30, 6 * 30),
  ];
  // Heat falls evenly from 0.55 in the middle by 0.11 per column and is 0 at the radius of 5.
  const single = row([at(5)]);
  expect(single.slice(4, 11)).toEqual(
    [0.44, 0.55, 0.44, 0.33, 0.22, 0.11, 0].map((heat) => expect.closeTo(heat)),
  );
  // The spots are 15 columns apart and do not overlap. They add up to 110 and 55, and dividing by
  // the peak of 110 gives 1 and 0.5.
  const busy = row([...Array(200).fill(at(5)), ...Array(100).fill(at(20))]);
  expect([busy[5], busy[20]]).toEqual([expect.closeTo(1), expect.closeTo(0.5)]);
  // Exactly on a stop the ramp must return that stop's colour unmixed.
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
  // Passes in both directions share one link. The second names its receiver only by shirt number
  // in the notes, and the third, to p1, adds nothing to the count.
  expect(links).toMatchObject([{ a: { player: { id: 'p1' } }, b: { player: { id: 'p2' } }, count: 2 }]);
  // The shot of someone who is not among the players must not create a node.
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
  // Conceded goals carry no outcome here, so their cross comes from the type alone.
  expect(markerOf(event(type, tags), 'all', ONE_PAGER_COLORS).shape).toBe(shape);
});

test.each([
  ['nothing', Array<number>(9).fill(0)],
  ['little', [0, 5, 21, 25, 0, 8, 26, 44, 3]],
])('the values of a radar of %s can be read', (_, radii) => {
  // With nine zeros all values would fall on the centre, so radarValueAt has to move them apart.
  const places = radii.map((radius, index) =>
    radarValueAt({ size: 480, count: radii.length }, index, radius),
  );
  for (const [index, { x, y }] of places.entries()) {
    // Two numbers count as covering each other when they are less than 16 pixels apart across and
    // less than 8 down. Looking only at later ones tests each pair once.
    const covered = places.slice(index + 1).filter((at) => Math.abs(at.x - x) < 16 && Math.abs(at.y - y) < 8);
    expect(covered).toEqual([]);
  }
});

test('a bar of three actions ends at the line of the number three', () => {
  const calls: [name: string, values: unknown[]][] = [];
  const context = new Proxy({} as Record<string, unknown>, {
    // A property that was assigned, such as a colour, reads back its value; any other name yields
    // a function that records its call. So no list of canvas methods is needed.
    get: (set, name: string) => set[name] ?? ((...values: unknown[]) => calls.push([name, values])),
  });
  const canvas = { getContext: () => context, toDataURL: () => 'picture' };
  // Has to stand before the rendering, which gets its canvas from the document.
  vi.stubGlobal('document', { createElement: () => canvas });
  const players = [{ id: '7', name: 'Sami', number: 7 }];
  const teamEvents = times(3, 'pass', {}, { playerId: '7' });
  expect(renderPlayerVsTeamBars({ players, teamEvents, focusPlayerId: '7' })).toBe('picture');
  vi.unstubAllGlobals();
  // The first rectangle is skipped; the second is the bar.
  const [, bar] = calls.filter(([name]) => name === 'fillRect');
  const [number] = calls.filter(([name, [text]]) => name === 'fillText' && text === '3');
  // Compares heights: y is the third argument of fillText but the second of fillRect, where it is
  // the top of the bar.
  expect(number![1][2]).toBeCloseTo(bar![1][1] as number);
});
