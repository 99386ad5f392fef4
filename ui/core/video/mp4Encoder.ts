/*
 * Encodes single pictures, and sound if asked, into a film held in memory. `createFilmEncoder`
 * takes the codecs of the wanted kind, gives null where the picture cannot be encoded, and
 * otherwise starts the output before it hands out the encoder. Pictures and sounds then go into
 * that one output, until `finish` makes a Blob of its buffer or `cancel` drops it. Tracks are
 * added before the start, so sound has to be asked for in the options.
 */
import type { AudioSample, VideoCodec } from 'mediabunny';
import { clamp } from '../clamp';
import { importWithChunkReload } from '../page/chunkReload';
import { pickNow } from '../texts/lang';
import { filmFrame } from './filmFrame';
import { loadMediabunny } from './loadMediabunny';

/**
 * 1280 × 720 at 30 frames gives about 6.1 million bits per second; 1920 × 1080 at 60 would give
 * 27.4 million and is held at the highest.
 */
const BITS_PER_PIXEL = 0.22;
const LOWEST_BITRATE = 5_000_000;
const HIGHEST_BITRATE = 18_000_000;
const SOUND_BITRATE = 160_000;
const MOST_CHANNELS = 2;

/** Bits per second at which a moving picture of this size still looks sharp. */
export const mp4BitrateFor = (width: number, height: number, fps: number) =>
  Math.round(clamp(width * height * fps * BITS_PER_PIXEL, LOWEST_BITRATE, HIGHEST_BITRATE));

/** The encoders take no others. */
export const evenSize = (pixels: number) => Math.max(2, 2 * Math.floor(Math.round(pixels) / 2));

interface FilmOptions {
  width: number;
  height: number;
  fps: number;
  hasSound?: boolean;
}

const FILMS = {
  mp4: { picture: 'avc', sound: 'aac', mimeType: 'video/mp4', extension: '.mp4' },
  webm: { picture: 'vp9', sound: 'opus', mimeType: 'video/webm', extension: '.webm' },
} as const;

const LOWEST_FPS = 5;
const HIGHEST_FPS = 60;
const LEAST_BETWEEN_KEY_FRAMES = 12;
const SMALLEST_FILM_BYTES = 800;
const MICROSECONDS = 1_000_000;
const LEAST_STEP_SECONDS = 0.001;

/** Makes an H.264 film out of single pictures; null where the browser has no encoder for it. */
export const createMp4Encoder = (options: FilmOptions) => createFilmEncoder('mp4', options);

/** The same for browsers without H.264, whose film then has to be converted. */
export const createWebmEncoder = (options: FilmOptions) => createFilmEncoder('webm', options);

export type FilmEncoder = NonNullable<Awaited<ReturnType<typeof createFilmEncoder>>>;

async function createFilmEncoder(kind: keyof typeof FILMS, options: FilmOptions) {
  const mediabunny = await loadMediabunny();
  const {
    AudioSampleSource,
    BufferTarget,
    Mp4OutputFormat,
    Output,
    Quality,
    VideoSample,
    VideoSampleSource,
  } = mediabunny;
  const { picture, sound, mimeType, extension } = FILMS[kind];
  const [width, height] = [evenSize(options.width), evenSize(options.height)];
  const fps = clamp(Math.round(options.fps), LOWEST_FPS, HIGHEST_FPS);
  const quality = new Quality({ bitrate: mp4BitrateFor(width, height, fps) });
  // Asked before the output exists, so a caller that gets null has nothing to cancel.
  if (!(await mediabunny.canEncodeVideo(picture satisfies VideoCodec, { width, height, quality })))
    return null;

  const target = new BufferTarget();
  const output = new Output({
    format:
      kind === 'mp4' ? new Mp4OutputFormat({ fastStart: 'in-memory' }) : new mediabunny.WebMOutputFormat(),
    target,
  });
  // The interval is in seconds: 1 at 30 frames per second, but 12 / 5 = 2.4 at 5, so key frames
  // stay at least 12 pictures apart.
  const pictures = new VideoSampleSource({
    codec: picture,
    quality,
    latencyMode: 'quality',
    keyFrameInterval: Math.max(LEAST_BETWEEN_KEY_FRAMES, fps) / fps,
  });
  output.addVideoTrack(pictures);
  if (options.hasSound && kind === 'mp4') await provideAacEncoder();
  const sounds = options.hasSound
    ? new AudioSampleSource({
        codec: sound,
        quality: new Quality({ bitrate: SOUND_BITRATE }),
        transform: { numberOfChannels: MOST_CHANNELS },
      })
    : null;
  if (sounds) output.addAudioTrack(sounds);
  await output.start();

  let frames = 0;
  // Below zero, so that a first picture at 0 counts as later.
  let lastSeconds = -1;
  let isClosed = false;

  return {
    mimeType,
    extension,
    framesEncoded: () => frames,

    /** Without a time the picture follows the one before; no two have the same. One from `filmFrame` is closed here. */
    async addFrame(source: VideoFrame | HTMLCanvasElement | OffscreenCanvas, timestampUs?: number) {
      if (isClosed) throw new Error('encoder closed');
      const wanted = Number.isFinite(timestampUs) ? timestampUs! / MICROSECONDS : frames / fps;
      // A second picture at 1 s goes to 1.001 s, and so does one that comes with an earlier time.
      const timestamp = wanted > lastSeconds ? wanted : lastSeconds + LEAST_STEP_SECONDS;
      const frame = source instanceof VideoFrame ? source : filmFrame(source);
      const sample = new VideoSample(frame, { timestamp, duration: 1 / fps });
      // Noted before the wait, so that a call made meanwhile gets a later time. A picture that
      // fails still counts.
      lastSeconds = timestamp;
      frames += 1;
      try {
        await pictures.add(sample);
      } finally {
        sample.close();
      }
    },

    // Without a sound track the sample is dropped silently. It is not closed here; that stays with
    // the caller.
    addSound: async (sample: AudioSample) => sounds?.add(sample),

    async finish(): Promise<Blob> {
      // Closed first, so that no picture can be added while the file is being completed.
      isClosed = true;
      await output.finalize();
      const { buffer } = target;
      if (!buffer || buffer.byteLength < SMALLEST_FILM_BYTES) {
        throw new Error(pickNow('The encoded file is empty', 'الملف الناتج فارغ'));
      }
      return new Blob([buffer], { type: mimeType });
    },

    async cancel() {
      isClosed = true;
      // After a completed `finish` there is nothing left to cancel, so callers may clean up either
      // way.
      if (output.state !== 'finalized') await output.cancel();
    },
  };
}

/** Chromium on Linux has no encoder for the sound of MP4 files. */
export async function provideAacEncoder() {
  const { canEncodeAudio } = await loadMediabunny();
  // The extra encoder is loaded only where the browser has none of its own.
  if (await canEncodeAudio('aac')) return;
  const { registerAacEncoder } = await importWithChunkReload(() => import('@mediabunny/aac-encoder'));
  registerAacEncoder();
}
