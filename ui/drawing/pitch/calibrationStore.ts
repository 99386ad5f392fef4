import { readJson } from '../../core/page/storage';
import { writeStoredSafely } from '../../core/page/storedCopies';
import type { PitchCalibration } from './pitchCalibration';

const STORAGE_KEY = 'zv_pitch_calibration_v1';

/**
 * Under which name the calibration of a video is kept; null while its size is unknown. A picked file has another address
 * each time, so its size and length stand for it.
 */
export function calibrationVideoKey(video: HTMLVideoElement | null): string | null {
  if (!video?.videoWidth) return null;
  const source = video.currentSrc || video.getAttribute('src') || '';
  if (source && !source.startsWith('blob:')) return source.split('?')[0]!;
  const seconds = Number.isFinite(video.duration) ? video.duration.toFixed(1) : '0';
  return `${video.videoWidth}x${video.videoHeight}@${seconds}`;
}

export function loadPitchCalibration(key: string | null): PitchCalibration | null {
  const stored = readAll();
  const found = key && Object.hasOwn(stored, key) ? (stored[key] as Partial<PitchCalibration> | null) : null;
  const isWhole =
    Array.isArray(found?.h) &&
    found.h.length === 9 &&
    [...found.h, found.canvasWidth, found.canvasHeight].every((number) => Number.isFinite(number));
  return isWhole ? (found as PitchCalibration) : null;
}

export function savePitchCalibration(key: string | null, calibration: PitchCalibration | null) {
  if (!key) return;
  const { [key]: _old, ...others } = readAll();
  writeStoredSafely(STORAGE_KEY, JSON.stringify(calibration ? { ...others, [key]: calibration } : others));
}

function readAll(): Record<string, unknown> {
  const stored = readJson(STORAGE_KEY);
  return typeof stored === 'object' && stored !== null && !Array.isArray(stored)
    ? (stored as Record<string, unknown>)
    : {};
}
