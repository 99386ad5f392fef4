/*
 * Checks the geometry of drawings on small elements whose results can be worked out by hand:
 * rings, bounds, bends, handles, dragging and moving. Several tests chain the functions:
 * elementBounds or elementHandles gives a position, applyHandleDrag drags from there, and the same
 * function measures what came out. applyHandleDrag is called with the element, a handle key, where
 * the pointer is now and where it started.
 */
import { describe, expect, test } from 'vitest';
import type { DrawingElement } from '../drawingElement';
import { applyHandleDrag } from './applyHandleDrag';
import { defaultArrowControlPoint } from './arrowCurve';
import { elementBounds, elementCenter } from './elementBounds';
import { elementHandles, type HandleKey } from './elementHandles';
import { magnifierCircle, ringEllipse } from './ringEllipse';
import { translateElement } from './translateElement';

const element = (tool: string, fields: Partial<DrawingElement> = {}): DrawingElement => ({
  id: 'el-1',
  tool,
  ...fields,
});
/**
 * Rounds every number at any depth to two decimals by a trip through JSON, so that results of
 * sines and cosines can be compared exactly. The trip also drops undefined fields and turns -0
 * into 0, which toEqual would tell apart.
 */
const rounded = (value: unknown) =>
  JSON.parse(JSON.stringify(value, (_, v) => (typeof v === 'number' ? Math.round(v * 100) / 100 : v)));

describe('rings', () => {
  // The height is 0.36 of rx: 52 gives 18.72. A scale of 3 is held at 2.2, so 52 becomes 114.4. In
  // the box of 60 by 120, 1.15 * 120 = 138 beats the width, so rx is 0.52 * 138 = 71.76, and the
  // centre lies 0.88 of the way down, at 205.6.
  test.each([
    ['a radius', { x: 300, y: 400, radius: 52 }, { cx: 300, cy: 400, rx: 52, ry: 18.72 }],
    [
      'at most 2.2 times as large',
      { x: 0, y: 0, radius: 52, ringScale: 3 },
      { cx: 0, cy: 0, rx: 114.4, ry: 41.18 },
    ],
    [
      'at the feet in a box',
      { x: 100, y: 100, width: 60, height: 120 },
      { cx: 130, cy: 205.6, rx: 71.76, ry: 25.83 },
    ],
    [
      'a box drawn upwards',
      { x: 160, y: 220, width: -60, height: -120 },
      { cx: 130, cy: 205.6, rx: 71.76, ry: 25.83 },
    ],
    ['no room', { x: 0, y: 0, width: 1, height: 1 }, null],
  ])('%s', (_, fields, ring) => expect(rounded(ringEllipse(element('circle', fields)))).toEqual(ring));
});

test('what an element covers', () => {
  const box = (tool: string, fields: Partial<DrawingElement>) => {
    const { x1, y1, x2, y2 } = elementBounds(element(tool, fields));
    return rounded([x1, y1, x2, y2]);
  };
  expect(box('x-marker', { x: 10, y: 10 })).toEqual([-6, -6, 26, 26]);
  // Without a sprite size, 96 by 148 holds: 48 to either side, 106.56 above the higher end and
  // 41.44 below the lower one.
  expect(box('move-player', { x: 100, y: 500, endX: 300, endY: 480 })).toEqual([52, 373.44, 348, 541.44]);
  expect(box('spotlight', { x: 500, y: 900, radius: 34 })).toEqual([437.78, -120, 562.22, 915.81]);
  expect(box('rect', { x: 50, y: 50, width: -50, height: -20 })).toEqual([0, 30, 50, 50]);
  expect(box('pen', { points: [3, 1, 2].map((n) => ({ x: n, y: n * 10 })) })).toEqual([1, 10, 3, 30]);
  expect(elementCenter(element('arrow', { x: 0, y: 0, endX: 10, endY: 4 }))).toEqual({ x: 5, y: 2 });
});

test('arrows bend to the right of their way, long balls upwards', () => {
  const bend = (tool: string, endX = 300) =>
    defaultArrowControlPoint(element(tool, { x: 0, y: 0, endX, endY: 0 }));
  expect(bend('arrow')).toEqual({ x: 150, y: 0 });
  expect(bend('arrow-curved')).toEqual({ x: 150, y: 60 });
  expect(bend('lob-arrow')).toEqual({ x: 150, y: -96 });
  // Drawn leftwards, the bend still lies above. A rule by the side of travel would give +96 here.
  expect(bend('lob-arrow', -300)).toEqual({ x: -150, y: -96 });
  expect(bend('arrow-return')).toEqual({ x: 150, y: -80 });
});

describe('handles', () => {
  const cone = element('vision-cone', { x: 100, y: 100, endX: 200, endY: 100 });

  test('each kind has its own', () => {
    const keys = (tool: string, fields: Partial<DrawingElement>) =>
      elementHandles(element(tool, fields))
        .map(({ key }) => key)
        .join(' ');
    const line = { x: 0, y: 0, endX: 10, endY: 10 };
    const points = [
      { x: 0, y: 0 },
      { x: 9, y: 9 },
    ];
    expect(keys('tac-player', { x: 1, y: 1 })).toBe('');
    expect(keys('tac-zone', { points })).toBe('point-0 point-1');
    expect(keys('tac-pass', line)).toBe('start middle end');
    expect(keys('arrow', line)).toBe('start middle end rotate');
    expect(keys('connect-nodes', { points })).toBe('point-0 point-1 rotate');
    // This kind has points but no tactical form, so it is reshaped by its box.
    expect(keys('area', { points })).toBe('nw n ne e se s sw w rotate');
    // Skips the apex and the tip. With no fov, 60 degrees hold: the sides lie 30 degrees off a
    // length of 100, at 86.6 along and 50 across.
    expect(rounded(elementHandles(cone).slice(2))).toEqual([
      { key: 'cone-left', x: 186.6, y: 50 },
      { key: 'cone-right', x: 186.6, y: 150 },
      { key: 'rotate', x: 236, y: 100 },
    ]);
  });

  const rect = element('rect', { x: 0, y: 0, width: 100, height: 50 });
  const arrow = { x: 0, y: 0, endX: 100, endY: 0 };
  // Each row gives the element, the handle, the pointer's new position and the fields expected.
  // The cone's side at 200, 0 is 45 degrees off the heading, so the opening is twice that, 90; it
  // is held between 8 and 170. The line moves by the pointer's way from 50, 50 to 60, 45, which is
  // 10, -5, while the bend is put at the pointer itself. The lens is dragged to a box of 600 by
  // 300 from 0, 0, whose shorter side gives the radius 150.
  test.each<[string, DrawingElement, HandleKey, [number, number], Partial<DrawingElement>]>([
    ['a cone opens', cone, 'cone-left', [200, 0], { fov: 90 }],
    ['a cone stays below a half circle', cone, 'cone-left', [100, 0], { fov: 170 }],
    ['a cone never closes', cone, 'cone-left', [200, 101], { fov: 8 }],
    ['a cone moves with its apex', cone, 'start', [110, 120], { x: 110, y: 120, endX: 210, endY: 120 }],
    ['up is no turn', element('x-marker', { x: 0, y: 0 }), 'rotate', [0, -50], { rotation: 0 }],
    ['left is three quarters', element('x-marker', { x: 0, y: 0 }), 'rotate', [-50, 0], { rotation: 270 }],
    ['an edge stops before the other', rect, 'n', [0, 60], { y: 46, height: 4 }],
    ['a corner turns the box over', rect, 'se', [-20, -10], { x: -20, y: -10, width: 20, height: 10 }],
    [
      'a line moves by its middle',
      element('line', arrow),
      'middle',
      [60, 45],
      { x: 10, y: -5, endX: 110, endY: -5 },
    ],
    ['an arrow bends by it', element('arrow-curved', arrow), 'middle', [60, 45], { bendX: 60, bendY: 45 }],
    [
      'a lens stays round',
      element('magnifier', { x: 50, y: 50, radius: 50 }),
      'se',
      [600, 300],
      { radius: 150 },
    ],
    [
      'a lens keeps a size',
      element('magnifier', { x: 50, y: 50, radius: 50 }),
      'se',
      [20, 20],
      { radius: 24 },
    ],
  ])('%s', (_, before, key, [x, y], change) => {
    // A drag must return a new element and leave the old one as it was; `cone` and `rect` also
    // serve several rows.
    const copy = structuredClone(before);
    expect(applyHandleDrag(before, key, x, y, 50, 50)).toMatchObject(change);
    expect(before).toEqual(copy);
  });

  test('the points of an area stretch with its box and keep their times', () => {
    const area = element('area', {
      points: [
        { x: 0, y: 0, t: 3 },
        { x: 10, y: 0 },
        { x: 10, y: 10 },
      ],
    });
    // The box from 0, 0 to 10, 10 grows to 20 by 30, so x doubles and y triples.
    expect(applyHandleDrag(area, 'se', 20, 30, 10, 10).points).toEqual([
      { x: 0, y: 0, t: 3 },
      { x: 20, y: 0 },
      { x: 20, y: 30 },
    ]);
  });
});

test('a turned box has its handles on its corners, and keeps the others where they are', () => {
  const box = element('rect', { x: 100, y: 100, width: 200, height: 100, rotation: 90 });
  const corner = (of: DrawingElement, wanted: HandleKey) => {
    const { x, y } = elementHandles(of).find(({ key }) => key === wanted)!;
    return rounded([x, y]);
  };
  expect([corner(box, 'nw'), corner(box, 'se')]).toEqual([
    [250, 50],
    [150, 250],
  ]);
  // The centre moves with the size, from 200, 150 to 175, 200. As the turn is about the centre,
  // the stored x and y must change too, or the opposite corner would drift on screen.
  const larger = applyHandleDrag(box, 'se', 100, 350, 150, 250);
  expect([corner(larger, 'nw'), corner(larger, 'se')]).toEqual([
    [250, 50],
    [100, 350],
  ]);
  expect(larger).toMatchObject({ rotation: 90 });
});

test.each(['circle', 'highlight-player', 'spotlight'])(
  'a %s is as wide as it is dragged, and stays on its feet',
  (tool) => {
    const ring = element(tool, { x: 600, y: 700, radius: 60 });
    const { x1, x2, y2 } = elementBounds(ring);
    const wider = elementBounds(applyHandleDrag(ring, 'e', x2 + 40, 700, x2, 700));
    // Only the dragged side moves: the ring grows by 40 in all, so its centre shifts by 20.
    expect(rounded([wider.x1, wider.x2])).toEqual(rounded([x1, x2 + 40]));
    // A drag that goes nowhere must leave the lower edge in place, although the seen ring is
    // larger than the stored radius.
    expect(elementBounds(applyHandleDrag(ring, 'e', x2, 700, x2, 700)).y2).toBeCloseTo(y2, 3);
  },
);

test('moving leaves what is missing missing', () => {
  // An offset of 0 counts as present and moves to 5. Adding to a missing field would make it NaN,
  // and the comparison would fail.
  const moved = translateElement(element('circle', { x: 1, y: 2, offsetX: 0, radius: 30 }), 5, 6);
  expect(moved).toEqual(element('circle', { x: 6, y: 8, offsetX: 5, radius: 30 }));
});

test('a lens of an older drawing is the circle in its box', () => {
  expect(magnifierCircle(element('magnifier', { x: 0, y: 0, width: 200, height: 100 }))).toEqual({
    cx: 100,
    cy: 50,
    r: 50,
  });
});
