import { clamp } from '../../core/clamp';
import { mp4BitrateFor } from '../../core/video/mp4Encoder';
import { convertWithFfmpeg } from './ffmpegEngine';

const EVEN_SIZE = 'scale=trunc(iw/2)*2:trunc(ih/2)*2';
const LOWEST_MEGABITS = 5;
const HIGHEST_MEGABITS = 16;
/** Anything smaller has no header that could be mended. */
const SMALLEST_WEBM_BYTES = 64;

interface TranscodeOptions {
  fps?: number;
  /** Recorders write uneven times: then each picture gets the time of its number. That leaves no room for sound. */
  rebuildCfrPts?: boolean;
  includeAudio?: boolean;
  width?: number;
  height?: number;
  /** What the recording holds before the part that is wanted. */
  skipSeconds?: number;
  onProgress?: (fraction: number) => void;
  signal?: AbortSignal;
}

/** Makes an MP4 file, which every player knows, out of a short recording. */
export async function transcodeWebmToMp4(
  webm: Blob,
  { onProgress, signal, ...options }: TranscodeOptions = {},
): Promise<Blob> {
  const passes = transcodePasses(options).map((pass) => ({
    args: (input: string) => ['-fflags', '+genpts', '-i', input, ...pass],
  }));
  const { output } = await convertWithFfmpeg({
    input: webm,
    inputExtension: 'webm',
    passes,
    onProgress,
    signal,
  });
  return output;
}

export function transcodePasses({
  fps = 25,
  rebuildCfrPts = true,
  includeAudio = false,
  width = 1280,
  height = 720,
  skipSeconds = 0,
}: Omit<TranscodeOptions, 'onProgress' | 'signal'>): string[][] {
  const rate = clamp(Math.round(fps), 20, 30);
  const megabits = Math.min(
    HIGHEST_MEGABITS,
    Math.max(LOWEST_MEGABITS, mp4BitrateFor(width, height, rate) / 1_000_000),
  );
  const video = [
    ...(skipSeconds > 0 ? ['-ss', skipSeconds.toFixed(3)] : []),
    '-vf',
    rebuildCfrPts ? `setpts=N/(${rate}*TB),fps=${rate},${EVEN_SIZE}` : EVEN_SIZE,
    ...['-c:v', 'libx264', '-profile:v', 'high'],
  ];
  const main = [
    ...video,
    ...['-level', '4.1', '-preset', 'medium', '-crf', '18'],
    ...['-maxrate', `${megabits.toFixed(1)}M`, '-bufsize', `${(2 * megabits).toFixed(1)}M`],
    ...['-pix_fmt', 'yuv420p', '-r', String(rate), '-g', String(2 * rate), '-keyint_min', String(rate)],
    ...['-sc_threshold', '0', '-bf', '2'],
  ];
  const plain = [
    ...video,
    ...['-level', '4.0', '-preset', 'fast', '-crf', '19'],
    ...['-pix_fmt', 'yuv420p', '-r', String(rate), '-bf', '0', '-an'],
  ];
  const sound = ['-c:a', 'aac', '-b:a', '160k', '-ac', '2', '-ar', '48000', '-shortest'];
  const hasSound = includeAudio && !rebuildCfrPts;
  return [...(hasSound ? [[...main, ...sound]] : []), [...main, '-an'], plain];
}

/** Recorders leave out how long their file is, and players then can't jump in it. */
export async function fixWebmDuration(blob: Blob, durationMs: number): Promise<Blob> {
  const duration = Math.max(1, Math.round(durationMs));
  if (!blob || blob.size < SMALLEST_WEBM_BYTES || !Number.isFinite(duration)) return blob;
  try {
    const { fixWebmDuration: fix } = await import('@fix-webm-duration/fix');
    const fixed = await fix(blob, duration, { logger: false });
    return fixed?.size > 0 ? fixed : blob;
  } catch (error) {
    console.warn('[fixWebmDuration] failed', error);
    return blob;
  }
}
