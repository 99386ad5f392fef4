import type { Point } from '../drawingElement';
import { computeHomography, type Homography } from './homography';

/** What four clicked corners of a known rectangle tell about one video; metres come from it by `metresBetween`. */
export interface PitchCalibration {
  /**
   * From pixels of the canvas to metres on the pitch: the first corner is (0, 0), the second (widthM, 0), and the fourth
   * (0, depthM).
   */
  h: Homography;
  quad: Point[];
  widthM: number;
  depthM: number;
  /** Which of `CALIBRATION_PRESETS` or `COURT_PRESETS`, or "custom". */
  preset: string;
  canvasWidth: number;
  canvasHeight: number;
}

export const CALIBRATION_PRESETS = [
  { id: 'penalty-area', en: 'Penalty area', ar: 'منطقة الجزاء', widthM: 40.32, depthM: 16.5 },
  { id: 'goal-area', en: 'Goal area', ar: 'منطقة المرمى', widthM: 18.32, depthM: 5.5 },
  { id: 'half-pitch', en: 'Half pitch', ar: 'نصف الملعب', widthM: 68, depthM: 52.5 },
] as const;

/** In handball the areas before the goals are round. */
export const COURT_PRESETS = [
  { id: 'half-court', en: 'Half court', ar: 'نصف الملعب', widthM: 20, depthM: 20 },
  { id: 'whole-court', en: 'Whole court', ar: 'الملعب كاملاً', widthM: 20, depthM: 40 },
] as const;

/** Null if the corners were not clicked in order around the rectangle, in whichever direction. */
export function buildPitchCalibration(
  quad: readonly Point[],
  widthM: number,
  depthM: number,
  preset: string,
  canvasWidth: number,
  canvasHeight: number,
): PitchCalibration | null {
  if (quad.length !== 4 || !(widthM > 0) || !(depthM > 0) || !turnsOneWay(quad)) return null;
  const h = computeHomography(quad, [
    { x: 0, y: 0 },
    { x: widthM, y: 0 },
    { x: widthM, y: depthM },
    { x: 0, y: depthM },
  ]);
  return (
    h && { h, quad: quad.map(({ x, y }) => ({ x, y })), widthM, depthM, preset, canvasWidth, canvasHeight }
  );
}

/** Crossed corners turn left and right; three on one line do not turn at all. */
function turnsOneWay(quad: readonly Point[]): boolean {
  const turns = quad.map((a, i) => {
    const b = quad[(i + 1) % 4]!;
    const c = quad[(i + 2) % 4]!;
    return (b.x - a.x) * (c.y - b.y) - (b.y - a.y) * (c.x - b.x);
  });
  return turns.every((turn) => turn >= 1) || turns.every((turn) => turn <= -1);
}
