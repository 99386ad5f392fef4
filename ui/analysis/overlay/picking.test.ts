import { describe, expect, test } from 'vitest';
import type { Point } from '../../drawing/drawingElement';
import { type CanvasState, EMPTY_CANVAS } from './canvasState';
import { NOTICES } from './notices';
import { pickCorners, pickPress } from './picking';

const nobody = () => null;
const PENALTY_AREA = { preset: 'penalty-area', widthM: 40.32, depthM: 16.5 };

describe('four corners of a rectangle', () => {
  const click = (...corners: Point[]) => {
    let state: CanvasState = pickCorners(EMPTY_CANVAS, PENALTY_AREA);
    let picked: ReturnType<typeof pickPress> | undefined;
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

  test('that cross or lie on one line leave the former calibration', () => {
    for (const corners of [
      [a, c, b, d],
      [a, { x: 950, y: 300 }, b, d],
    ]) {
      const { calibration, notice, state } = click(...corners);
      expect([calibration, notice, state.picking]).toEqual([undefined, NOTICES.wrongCorners, null]);
    }
  });
});
