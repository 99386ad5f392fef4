import { createStore } from '../../core/store';
import {
  calibrationVideoKey,
  loadPitchCalibration,
  savePitchCalibration,
} from '../../drawing/pitch/calibrationStore';
import type { PitchCalibration } from '../../drawing/pitch/pitchCalibration';

/** The calibration of the video on screen, which turns estimated distances into metres. */
export function createPitchStore(video: () => HTMLVideoElement | null) {
  const state = createStore<PitchCalibration | null>(null);
  const load = () => state.update(() => loadPitchCalibration(calibrationVideoKey(video())));
  return {
    state,
    set(calibration: PitchCalibration | null) {
      savePitchCalibration(calibrationVideoKey(video()), calibration);
      state.update(() => calibration);
    },
    /** Each video has its own: follows what the player opens. */
    start() {
      load();
      const onMetadata = ({ target }: Event) => target === video() && load();
      // These events do not bubble, but can be caught on their way down.
      document.addEventListener('loadedmetadata', onMetadata, true);
      return () => document.removeEventListener('loadedmetadata', onMetadata, true);
    },
  };
}

export type PitchStore = ReturnType<typeof createPitchStore>;
