// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { savePitchCalibration } from '../../drawing/pitch/calibrationStore';
import type { PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import { slotCalibration } from './slotCalibration';

const calibration = {
  h: Array(9).fill(1),
  canvasWidth: 1920,
  canvasHeight: 1080,
} as unknown as PitchCalibration;

// The address counts without its query; a file is known by its picture size and its length to one
// decimal, so 93.62 seconds give 93.6.
test.each([
  {
    name: 'its address',
    source: { url: 'zv-video://disk/second.mp4?t=1' },
    key: 'zv-video://disk/second.mp4',
  },
  {
    name: 'its size and length',
    source: { file: new File(['second'], 'second.mp4') },
    key: '1920x1080@93.6',
  },
])('the half that is not on screen keeps its metres, by $name', async ({ source, key }) => {
  // Makes each video element look loaded: the ready state 4 lies above both constants.
  Object.assign(HTMLMediaElement, { HAVE_METADATA: 1, HAVE_CURRENT_DATA: 2 });
  const shown = { videoWidth: 1920, videoHeight: 1080, duration: 93.62, readyState: 4 };
  for (const [name, value] of Object.entries(shown))
    Object.defineProperty(HTMLVideoElement.prototype, name, { configurable: true, value });
  savePitchCalibration(key, calibration);
  expect(await slotCalibration(source)).toEqual(calibration);
  // Taking the entry away proves that the answer came from this key, and leaves nothing behind for
  // the next case.
  savePitchCalibration(key, null);
  expect(await slotCalibration(source)).toBeNull();
});
