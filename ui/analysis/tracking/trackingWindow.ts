import { readStored, writeStored } from '../../core/page/storage';

/** Seconds for which players can be followed; 0 is until the end of the video, or until they are lost. */
export const TRACK_DURATIONS = [3, 5, 10, 15, 0] as const;
export type TrackDuration = (typeof TRACK_DURATIONS)[number];

const USUAL_DURATION = 5;
const STORAGE_KEY = 'zv_track_duration_v1';
/** "Until the end" goes no further than this. */
const TRACK_UNTIL_END_MAX_SECONDS = 120;
const LEAST_SECONDS = 0.2;

export function loadTrackDuration(): TrackDuration {
  const stored = readStored(STORAGE_KEY);
  return TRACK_DURATIONS.find((seconds) => String(seconds) === stored) ?? USUAL_DURATION;
}

export const storeTrackDuration = (seconds: TrackDuration) => writeStored(STORAGE_KEY, String(seconds));

/** Where following ends that begins at `startT`. The length of a video can be unknown. */
export function trackingEnd(startT: number, duration: TrackDuration, videoSeconds: number): number {
  const end = Number.isFinite(videoSeconds) ? videoSeconds : Number.POSITIVE_INFINITY;
  return Math.max(startT + LEAST_SECONDS, Math.min(startT + (duration || TRACK_UNTIL_END_MAX_SECONDS), end));
}

/** Frames that lie closer together tell nothing new. */
export const TRACK_MIN_FRAME_STEP = 0.95 / 20;
export const TRACK_STEP = 1 / 12;

/** The seconds at which the video is looked at. */
export function trackingTimes(startT: number, endT: number): number[] {
  const count = Math.ceil((endT - startT) / TRACK_STEP);
  const times = Array.from({ length: count }, (_, step) => startT + step * TRACK_STEP);
  return endT - times.at(-1)! >= TRACK_MIN_FRAME_STEP ? [...times, endT] : times;
}
