import { expect, test } from 'vitest';
import type { DrawingElement } from './drawingElement';
import { appearance, drawingRevealDurationMs, overshootEase, revealEase, snapToFrame } from './timing';

test('how long a drawing sketches itself in', () => {
  const duration = (tool: string, points: number, own?: number, preset?: number) => {
    const element: DrawingElement = {
      id: 'el-1',
      tool,
      points: Array(points).fill({ x: 0, y: 0 }),
      revealPauseSec: own,
    };
    return drawingRevealDurationMs(element, preset);
  };
  expect(duration('pen', 0, 1.8, 4)).toBe(1800);
  expect(duration('pen', 0, 0.3)).toBe(550);
  expect(duration('pen', 0, 12)).toBe(8000);
  expect([undefined, 0, -1, Number.NaN].map((own) => duration('pen', 0, own, 2.5))).toEqual([
    2500, 2500, 2500, 2500,
  ]);
  expect([duration('connect-nodes', 0), duration('connect-nodes', 7)]).toEqual([1130, 3600]);
  expect([duration('formation-area', 2), duration('pen', 100), duration('x-marker', 0)]).toEqual([
    1240, 3600, 980,
  ]);
});

test('the paces of sketching and fading in', () => {
  expect([-1, 0.25, 0.5, 0.75, 2].map((t) => revealEase(t).toFixed(3))).toEqual([
    '0.000',
    '0.306',
    '0.775',
    '0.982',
    '1.000',
  ]);
  expect([0, 0.25, 0.5, 1].map((t) => Math.abs(overshootEase(t)).toFixed(3))).toEqual([
    '0.000',
    '0.782',
    '1.056',
    '1.000',
  ]);
  expect(appearance(0).scale).toBeCloseTo(0.72, 9);
  expect(appearance(390).alpha).toBeCloseTo(0.81, 2);
  // A minute ahead is the clock of the computer on which it was drawn.
  for (const ageMs of [780, -60_000]) expect(appearance(ageMs)).toEqual({ alpha: 1, scale: 1 });
});

test('drawings lie on frames', () => expect(snapToFrame(12.345)).toBeCloseTo(12.36, 10));
