import type { Point } from '../drawingElement';
import { distance } from '../geometry/plane';
import { applyHomography } from './homography';
import type { PitchCalibration } from './pitchCalibration';

/** The canvas on which the points lie, and what is known of the pitch under it. */
export interface PitchView {
  canvasWidth: number;
  canvasHeight: number;
  /** Without one, metres are estimates from how tall players look at each height of the picture. */
  calibration?: PitchCalibration | null;
}

const PLAYER_HEIGHT_M = 1.8;
/** The assumed camera, in widths of the picture. */
const FOCAL_LENGTH = 1.6;

export function canvasPointToMetres(
  point: Point,
  { canvasWidth, canvasHeight, calibration }: PitchView,
): Point {
  if (calibration) {
    return applyHomography(calibration.h, {
      x: (point.x * calibration.canvasWidth) / canvasWidth,
      y: (point.y * calibration.canvasHeight) / canvasHeight,
    });
  }
  const playerPx = Math.max(0.02 * canvasHeight, 0.06 * canvasHeight + 0.13 * point.y);
  const pxPerMetre = playerPx / PLAYER_HEIGHT_M;
  return { x: (point.x - canvasWidth / 2) / pxPerMetre, y: (FOCAL_LENGTH * canvasWidth) / pxPerMetre };
}

export const metresBetween = (a: Point, b: Point, view: PitchView) =>
  distance(canvasPointToMetres(a, view), canvasPointToMetres(b, view));

export function polygonAreaSquareMetres(points: readonly Point[], view: PitchView): number {
  if (points.length < 3) return 0;
  const corners = points.map((point) => canvasPointToMetres(point, view));
  const twice = corners.reduce((sum, a, i) => {
    const b = corners[(i + 1) % corners.length]!;
    return sum + a.x * b.y - b.x * a.y;
  }, 0);
  return Math.abs(twice) / 2;
}

const estimateMark = (view: PitchView) => (view.calibration ? '' : '≈');

export const formatMetres = (value: number, view: PitchView, decimals = 1) =>
  `${estimateMark(view)}${value.toFixed(decimals)}m`;

export const formatSquareMetres = (value: number, view: PitchView) =>
  `${estimateMark(view)}${Math.round(value)} m²`;
