// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { beforeEach, describe, expect, test } from 'vitest';
import { restoreStoredCopies } from '../../core/page/storedCopies';
import { wait } from '../../core/wait';
import { calibrationVideoKey, loadPitchCalibration, savePitchCalibration } from './calibrationStore';
import { canvasPointToMetres, formatMetres, metresBetween, polygonAreaSquareMetres } from './metres';
import { buildPitchCalibration } from './pitchCalibration';

const points = (...pairs: [number, number][]) => pairs.map(([x, y]) => ({ x, y }));
/** A penalty area as a camera beside the pitch sees it. */
const QUAD = points([600, 300], [1500, 340], [1700, 700], [420, 620]);
const FULL_HD = { canvasWidth: 1920, canvasHeight: 1080 };
const calibrate = (quad: typeof QUAD) => buildPitchCalibration(quad, 40.32, 16.5, 'penalty-area', 1920, 1080);

describe('a calibrated pitch', () => {
  const view = { ...FULL_HD, calibration: calibrate(QUAD) };

  test('knows its corners, and the same spot on a smaller canvas', () => {
    const [first, , third] = QUAD as [(typeof QUAD)[0], unknown, (typeof QUAD)[0]];
    const half = { ...view, canvasWidth: 960, canvasHeight: 540 };
    expect(canvasPointToMetres(first, view).x).toBeCloseTo(0, 6);
    expect(canvasPointToMetres(third, view)).toEqual({
      x: expect.closeTo(40.32, 6),
      y: expect.closeTo(16.5, 6),
    });
    expect(canvasPointToMetres({ x: third.x / 2, y: third.y / 2 }, half).x).toBeCloseTo(40.32, 6);
    expect(polygonAreaSquareMetres(QUAD, view)).toBeCloseTo(40.32 * 16.5, 4);
    expect(formatMetres(12.34, view)).toBe('12.3m');
  });

  test('takes corners in both directions, but only around the rectangle', () => {
    const [a, b, c, d] = QUAD as [(typeof QUAD)[0], (typeof QUAD)[0], (typeof QUAD)[0], (typeof QUAD)[0]];
    expect(calibrate([a, d, c, b])).not.toBeNull();
    expect(calibrate([a, b, d, c])).toBeNull();
    expect(calibrate(points([0, 0], [10, 0], [20, 0], [0, 10]))).toBeNull();
    expect(calibrate(points([0, 0], [10, 0], [Number.NaN, 20], [0, 10]))).toBeNull();
    expect(buildPitchCalibration(QUAD, 0, 5, 'custom', 1920, 1080)).toBeNull();
  });
});

test('without a calibration, metres are estimates from the height in the picture', () => {
  const [a, b, below] = points([960, 540], [1110, 540], [960, 1080]) as [
    (typeof QUAD)[0],
    (typeof QUAD)[0],
    (typeof QUAD)[0],
  ];
  expect(formatMetres(metresBetween(a, b, FULL_HD), FULL_HD)).toBe('≈2.0m');
  expect(metresBetween(a, below, FULL_HD)).toBeCloseTo(14.01, 2);
});

describe('calibrations on this device', () => {
  beforeEach(() => localStorage.clear());

  test('each video has its own, and incomplete ones count as none', () => {
    const calibration = calibrate(QUAD)!;
    savePitchCalibration('a', calibration);
    savePitchCalibration('b', { ...calibration, h: calibration.h.slice(1) });
    expect(loadPitchCalibration('a')).toEqual(calibration);
    expect([loadPitchCalibration('b'), loadPitchCalibration('c'), loadPitchCalibration(null)]).toEqual([
      null,
      null,
      null,
    ]);
    savePitchCalibration('a', null);
    expect(loadPitchCalibration('a')).toBeNull();
  });

  test('outlive a power cut', async () => {
    savePitchCalibration('a', calibrate(QUAD));
    await wait(50);
    localStorage.clear();
    await restoreStoredCopies();
    expect(loadPitchCalibration('a')).toEqual(calibrate(QUAD));
  });

  test.each([
    ['a file from its address', { currentSrc: 'zv-video://disk/match.mp4?t=3' }, 'zv-video://disk/match.mp4'],
    ['a picked file from its size and length', { currentSrc: 'blob:1234' }, '1920x1080@93.6'],
    ['none before its size is known', { videoWidth: 0 }, null],
  ])('%s', (_, fields, key) => {
    const video = {
      videoWidth: 1920,
      videoHeight: 1080,
      duration: 93.62,
      currentSrc: '',
      getAttribute: () => '',
      ...fields,
    };
    expect(calibrationVideoKey(video as unknown as HTMLVideoElement)).toBe(key);
  });
});
