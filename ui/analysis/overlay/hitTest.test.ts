/*
 * Pins down which drawing or handle a press on the canvas means, mostly with pairs of points on
 * both sides of a limit. Drawings are plain objects in canvas coordinates, listed from the lowest
 * to the uppermost, and the time given with a point decides where moving ones are. The last test
 * sends stored data through readElements first, as hit testing has to cope with what that lets
 * through.
 */
import { expect, test } from 'vitest';
import type { DrawingElement } from '../../drawing/drawingElement';
import { readElements } from '../../drawing/readElements';
import { EMPTY_CANVAS } from './canvasState';
import { elementAtPoint, handleAtPoint, hitTestElements } from './hitTest';

/**
 * The tool serves as the id too, so a result can be compared by the tool's name.
 */
const element = (tool: string, rest: Partial<DrawingElement>): DrawingElement => ({
  id: tool,
  tool,
  ...rest,
});
const arrow = element('arrow', { x: 0, y: 100, endX: 400, endY: 100, strokeWidth: 7 });
const link = element('connect-nodes', {
  points: [
    { x: 0, y: 0 },
    { x: 400, y: 0 },
  ],
  strokeWidth: 4,
});

// Each row has a point that hits and one that misses. The backwards box covers 100 to 200 and is
// still hit 12 outside, at 88. The turned one stands upright around (100, 100), so (20, 100) is no
// longer on it. The bend is the control point of a curve: with ends at 100 and the bend at 400,
// its middle passes 250. The slanted side of the zone is where x + y is 600, which leaves (400,
// 400) outside.
test.each<[string, DrawingElement, hit: [number, number], missed: [number, number]]>([
  [
    'a box, also drawn backwards',
    element('rect', { x: 200, y: 200, width: -100, height: -100 }),
    [88, 150],
    [87, 150],
  ],
  [
    'a turned box',
    element('rect', { x: 0, y: 90, width: 200, height: 20, rotation: 90 }),
    [100, 10],
    [20, 100],
  ],
  ['a line as wide as it is', arrow, [200, 119], [200, 120]],
  ['an arrow along its bend', { ...arrow, bendX: 200, bendY: 400 }, [200, 250], [200, 300]],
  [
    'a text at a point',
    element('text', { x: 0, y: 0, text: '0123456789', fontSize: 34 }),
    [199, 0],
    [200, 0],
  ],
  ['a link near its players', link, [0, 22], [200, 22]],
  ['a beam far above its player', element('spotlight', { x: 300, y: 900, radius: 34 }), [300, 60], [400, 60]],
  // On their line, as it is seen.
  ['a beam by its ring', element('spotlight', { x: 300, y: 900, radius: 34 }), [362, 900], [380, 900]],
  ['a highlight', element('highlight-player', { x: 300, y: 900, radius: 48 }), [372, 900], [390, 900]],
  ['the ring of a linked player', link, [48, 0], [0, 24]],
  ['a ring on the grass', element('circle', { x: 300, y: 300, radius: 100 }), [462, 300], [490, 300]],
  [
    'a zone inside',
    element('tac-zone', {
      points: [
        { x: 0, y: 0 },
        { x: 600, y: 0 },
        { x: 0, y: 600 },
      ],
    }),
    [200, 200],
    [400, 400],
  ],
])('%s is hit', (_, target, hit, missed) => {
  const at = ([x, y]: [number, number]) => hitTestElements([target], { x, y }, 0)?.id;
  expect([at(hit), at(missed)]).toEqual([target.id, undefined]);
});

test('the uppermost one is meant, but a player before the zone that covers him', () => {
  const zone = element('tac-zone', {
    points: [
      { x: 0, y: 0 },
      { x: 600, y: 0 },
      { x: 0, y: 600 },
    ],
  });
  const player = element('tac-player', { x: 100, y: 100, radius: 20 });
  // The zone comes later in the list and also covers this point, yet the player wins.
  expect(hitTestElements([player, zone], { x: 105, y: 105 }, 0)).toBe(player);
  const box = element('rect', { x: 0, y: 0, width: 200, height: 200 });
  expect(hitTestElements([box, { ...box, id: 'upper' }], { x: 50, y: 50 }, 0)?.id).toBe('upper');
});

test('an area is hit by its sides, and inside where nothing else lies', () => {
  const points = [
    { x: 0, y: 0 },
    { x: 600, y: 0 },
    { x: 0, y: 600 },
  ];
  const inIt = element('rect', { x: 100, y: 100, width: 50, height: 50 });
  for (const tool of ['area', 'formation-area', 'connect-nodes']) {
    const area = element(tool, { points, formationMode: 'area', strokeWidth: 4 });
    const at = (x: number, y: number) => hitTestElements([inIt, area], { x, y }, 0)?.tool;
    // The box wins at 125 although the area lies above it. At 308 the point is about 11 outside
    // the slanted side, near enough for the line; at 400 it is about 141 away.
    expect([at(125, 125), at(220, 220), at(308, 308), at(400, 400)]).toEqual(['rect', tool, tool, undefined]);
  }
});

test('what is bound to a player is where he is', () => {
  const player = element('spotlight', {
    id: 'p',
    points: [
      { x: 0, y: 500, t: 0 },
      { x: 1000, y: 500, t: 10 },
    ],
  });
  const label = element('arrow', {
    x: 0,
    y: 0,
    endX: 50,
    endY: 0,
    boundTrackId: 'p',
    offsetX: 0,
    offsetY: -100,
  });
  // At second 5 the player is at (500, 500), so the offset puts the arrow from (500, 400) to (550,
  // 400), whatever its own x and y say. The point at 25 would be on it only at second 0.
  expect(hitTestElements([player, label], { x: 525, y: 400 }, 5)?.id).toBe('arrow');
  expect(hitTestElements([player, label], { x: 25, y: 400 }, 5)).toBeUndefined();
});

test('handles of selected drawings, and larger where the picture is small', () => {
  const state = { ...EMPTY_CANVAS, elements: [arrow], primaryId: 'arrow' };
  const at = (x: number, canvasPerScreenPx: number) =>
    handleAtPoint(state, { x, y: 100 }, { time: 0, canvasPerScreenPx })?.handle;
  // The arrow ends at 400: the handle reaches 14 but not 15 canvas pixels, and further when a
  // screen pixel covers two of them.
  expect([at(414, 1), at(415, 1), at(415, 2)]).toEqual(['end', undefined, 'end']);
  expect(
    handleAtPoint({ ...state, primaryId: null }, { x: 400, y: 100 }, { time: 0, canvasPerScreenPx: 1 }),
  ).toBeUndefined();
});

test('broken drawings of a foreign file leave the others to be pressed', () => {
  const sound = element('rect', { x: 0, y: 0, width: 100, height: 100 });
  const stored = [
    ...[sound, null, 'rect', { id: 'a' }, { id: 'b', tool: 'area', points: 'none' }],
    ...[
      { id: 3, tool: 'tac-zone', points: [null, { x: 900, y: 900 }] },
      { tool: 'text', x: 900, y: 0, text: 7 },
    ],
  ];
  const elements = readElements(stored);
  expect(elements[0]).toBe(sound);
  // What is not an object is dropped, a number becomes a text id, and a missing id is made from
  // the place in the stored list, 6, with the dropped entries counted.
  expect(elements.map(({ id }) => id)).toEqual(['rect', 'a', 'b', '3', 'el-unnamed-6']);
  expect(elementAtPoint(elements, elements, { x: 50, y: 50 }, 0)).toBe(sound);
});
