/*
 * Turns stills with durations into one WebM film by painting each on a single canvas and handing
 * that canvas to the encoder once per 40 ms slot. Slots are counted over the whole film, not per
 * still, so rounding does not add up. The encoder ends in a finished film or is cancelled.
 */
import { createWebmEncoder } from '../../core/video/mp4Encoder';
import { AROUND_BOARD } from '../board';
import { SLOT_MS } from './filmSteps';

export interface WebmStill {
  dataUrl: string;
  durationMs: number;
}

interface RecordingOptions {
  width?: number;
  height?: number;
  signal?: AbortSignal;
  onProgress?: (percent: number, label: string) => void;
}

/**
 * A shorter still counts as this long, both in the total and in the recording.
 */
const LEAST_MS = 33;

async function loadStill({ dataUrl }: WebmStill): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = dataUrl;
  try {
    await image.decode();
  } catch (cause) {
    throw new Error('Failed to load board frame', { cause });
  }
  return image;
}

/** For browsers that cannot make MP4 films. */
export async function recordBoardFramesToWebm(
  stills: readonly WebmStill[],
  { signal, onProgress, ...size }: RecordingOptions = {},
): Promise<Blob> {
  const [firstStill] = stills;
  if (!firstStill) throw new Error('No frames to export');
  const first = await loadStill(firstStill);
  // `||` also passes over 0, as from an image without a natural size, and then takes the fixed
  // size.
  const width = size.width || first.naturalWidth || 1280;
  const height = size.height || first.naturalHeight || 720;
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const ctx = canvas.getContext('2d', { willReadFrequently: true });
  if (!ctx) throw new Error('Canvas unavailable');
  // Made last, after the checks that can throw, so that none of them leaves an encoder open.
  const encoder = await createWebmEncoder({ width, height, fps: 1000 / SLOT_MS });
  if (!encoder) throw new Error('MediaRecorder unavailable');
  onProgress?.(2, 'Recording…');

  const lengthOf = ({ durationMs }: WebmStill) => Math.max(LEAST_MS, durationMs);
  const totalMs = stills.reduce((sum, still) => sum + lengthOf(still), 0);
  let elapsedMs = 0;
  let slot = 0;
  let film: Blob | null = null;
  try {
    for (const [index, still] of stills.entries()) {
      signal?.throwIfAborted();
      const image = index === 0 ? first : await loadStill(still);
      ctx.fillStyle = AROUND_BOARD;
      ctx.fillRect(0, 0, width, height);
      ctx.drawImage(image, 0, 0, width, height);
      elapsedMs += lengthOf(still);
      // A still gets the slots that begin before its end: 550 ms gets slots 0 to 13, and 950 ms
      // more gets 14 to 37. One that ends before the next slot gets none. The half millisecond
      // keeps a rounding error in the sum from adding a slot.
      for (; slot * SLOT_MS < elapsedMs - 0.5; slot += 1) {
        signal?.throwIfAborted();
        await encoder.addFrame(canvas, slot * SLOT_MS * 1000);
      }
      const percent = Math.min(96, Math.round((elapsedMs / totalMs) * 94) + 2);
      onProgress?.(percent, `Frame ${index + 1}/${stills.length}`);
    }
    film = await encoder.finish();
  } finally {
    // Reached with no film after an abort, a still that fails to load or an encoder error.
    if (!film) await encoder.cancel();
  }
  if (film.size === 0) throw new Error('Empty recording');
  onProgress?.(100, 'Done');
  return film;
}
