/*
 * Clicks corners through pickCorners and pickPress and checks the calibration and the notice that
 * the fourth one brings. The state from one press goes into the next, so the corners gather in
 * `picking.points`. Besides the plain case, known distances are measured back through
 * metresBetween, and corners that make no usable rectangle are tried.
 */
import { describe, expect, test } from 'vitest';
import type { Point } from '../../drawing/drawingElement';
import { metresBetween } from '../../drawing/pitch/metres';
import { type CanvasState, EMPTY_CANVAS } from './canvasState';
import { NOTICES } from './notices';
import { pickCorners, pickPress } from './picking';

const nobody = () => null;
const PENALTY_AREA = { preset: 'penalty-area', widthM: 40.32, depthM: 16.5 };

describe('four corners of a rectangle', () => {
  const click = (...corners: Point[]) => {
    let state: CanvasState = pickCorners(EMPTY_CANVAS, PENALTY_AREA);
    let picked: ReturnType<typeof pickPress> | undefined;
    // Four corners at the most: the fourth sets `picking` to null, and a fifth would hand that to
    // pickPress, where reading its `for` throws.
    for (const at of corners) {
      picked = pickPress(state, state.picking!, { at, time: 0, findFeet: nobody });
      state = picked.state;
    }
    return picked!;
  };
  const [a, b, c, d] = [
    { x: 600, y: 300 },
    { x: 1300, y: 300 },
    { x: 1500, y: 800 },
    { x: 400, y: 800 },
  ] as const;

  test('make metres; the first edge is the width', () => {
    expect(click(a, b, c)).toMatchObject({ state: { picking: { points: [a, b, c] } } });
    const picked = click(a, b, c, d);
    expect(picked).toMatchObject({ state: { picking: null }, calibration: PENALTY_AREA });
    expect(picked.notice).toBe(NOTICES.calibrated);
  });

  test('read known distances right to 1 %, though clicks fall on whole pixels of the screen', () => {
    /** Metres from a corner of the penalty area, as a camera 14 m above the pitch and 45 m away sees them. */
    const seen = (across: number, deep: number): Point => {
      const far = 45 + deep;
      // The corner (0, 0) has far = 45 and lands at x = 960 - 851.2 = 108.8, y = 200 + 591.1 =
      // 791.1; (0, 16.5) has far = 61.5 and lands at about (337.2, 632.5).
      return { x: 960 + (1900 * (across - 20.16)) / far, y: 200 + (1900 * 14) / far };
    };
    const pixel = 1920 / 1163;
    const clicked = ({ x, y }: Point) => ({
      x: pixel * Math.round(x / pixel),
      y: pixel * Math.round(y / pixel),
    });
    const { calibration } = click(
      ...[seen(0, 0), seen(40.32, 0), seen(40.32, 16.5), seen(0, 16.5)].map(clicked),
    );
    const view = { canvasWidth: 1920, canvasHeight: 1080, calibration };
    const read = (a: Point, b: Point, metres: number) => metresBetween(a, b, view) / metres;
    expect(Math.abs(read(seen(11, 0), seen(29.32, 0), 18.32) - 1)).toBeLessThan(0.01);
    expect(Math.abs(read(seen(20.16, 0), seen(20.16, 11), 11) - 1)).toBeLessThan(0.01);
    expect(Math.abs(read(seen(0, 0), seen(40.32, 16.5), Math.hypot(40.32, 16.5)) - 1)).toBeLessThan(0.01);
  });

  test('that cross or lie on one line leave the former calibration', () => {
    // In the first the edges a to c and b to d cross; in the second the first three corners share
    // y = 300.
    for (const corners of [
      [a, c, b, d],
      [a, { x: 950, y: 300 }, b, d],
    ]) {
      const { calibration, notice, state } = click(...corners);
      expect([calibration, notice, state.picking]).toEqual([undefined, NOTICES.wrongCorners, null]);
    }
  });
});
