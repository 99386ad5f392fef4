import type { Conversion, Input, InputAudioTrack, InputTrack, InputVideoTrack } from 'mediabunny';
import { loadMediabunny } from '../../core/video/loadMediabunny';
import { mp4BitrateFor, provideAacEncoder } from '../../core/video/mp4Encoder';
import { throwIfCancelled } from './cancelling';
import { cannotConvert, cannotRead } from './videoErrors';

/** What players of MP4 files know. It is copied unchanged, everything else converted. */
const KEPT: ReadonlySet<string | null> = new Set(['avc', 'hevc', 'aac', 'mp3', 'ac3', 'eac3']);
const SOUND_BITRATE = 160_000;
/** Only for the bitrate of converted pictures: few matches are filmed faster. */
const ASSUMED_FPS = 30;
/** The last picture of a file may not say how long it stands. */
const LAST_PICTURE_SECONDS = 0.1;

/** The file's whole name or address stands for it: a stored file is another object each time it is read. */
const keyOf = (source: File | string) =>
  typeof source === 'string' ? source : [source.name, source.size, source.lastModified].join('/');

export interface OpenVideo {
  source: File | string;
  input: Input;
  pictures: InputVideoTrack;
  sound: InputAudioTrack | null;
  /** Players count from the first picture or sound, wherever the file's own clock stands then. */
  startsAt: number;
}

export type OpenVideos = ReturnType<typeof createOpenVideos>;

/** Opening a match takes longer than cutting a clip out of it, so each one is opened once for all its clips. */
export function createOpenVideos() {
  const opened = new Map<string, Promise<OpenVideo>>();
  const inputs: Input[] = [];

  async function read(source: File | string): Promise<OpenVideo> {
    const { ALL_FORMATS, BlobSource, Input, UrlSource } = await loadMediabunny();
    const input = new Input({
      formats: ALL_FORMATS,
      // By default a missing file is asked for again and again.
      source:
        typeof source === 'string'
          ? new UrlSource(source, { getRetryDelay: () => null })
          : new BlobSource(source),
    });
    inputs.push(input);
    const [pictures, sound] = await Promise.all([
      input.getPrimaryVideoTrack(),
      input.getPrimaryAudioTrack(),
    ]).catch((cause) => {
      throw cannotRead(cause);
    });
    if (!pictures) throw cannotRead('no pictures');
    const tracks = sound ? [pictures, sound] : [pictures];
    return { source, input, pictures, sound, startsAt: Math.max(0, await input.getFirstTimestamp(tracks)) };
  }

  return {
    open(source: File | string): Promise<OpenVideo> {
      const key = keyOf(source);
      const video = opened.get(key) ?? read(source);
      opened.set(key, video);
      // What could not be read may be there again for the next clip.
      video.catch(() => opened.delete(key));
      return video;
    },
    close() {
      for (const input of inputs) input.dispose();
    },
  };
}

/** What has to be known of a WebM clip to make an MP4 file of it. */
export interface Recording {
  /** Seconds before the clip that the file also holds. */
  leadSeconds: number;
  width: number;
  height: number;
  fps: number;
}

export interface Cut {
  blob: Blob;
  /** The match has sound, which could not be brought into the clip. */
  isSilenced: boolean;
  /** Set where the browser could make no MP4 file. */
  recording?: Recording;
}

export interface ClipRange {
  /** Seconds of the match. */
  start: number;
  end: number;
  /** Takes a fraction from 0 to 1. */
  onProgress: (done: number) => void;
  signal?: AbortSignal;
}

/**
 * Copies a part of the match into a file of its own, without a loss and in a fraction of its length. The pictures
 * begin at the key frame before the clip, and the file says at which of them players start. Null when the match has
 * no pictures there.
 */
export async function cutClip(
  video: OpenVideo,
  { start, end, onProgress, signal }: ClipRange,
): Promise<Cut | null> {
  const { BufferTarget, Conversion, Mp4OutputFormat, Output, Quality, WebMOutputFormat } =
    await loadMediabunny();
  const trim = { start: start + video.startsAt, end: end + video.startsAt };
  if (!(await hasPictureAt(video.pictures, trim.start))) return null;

  const isKept = async (track: InputTrack) => KEPT.has(await track.getCodec());
  const [width, height] = [await video.pictures.getDisplayWidth(), await video.pictures.getDisplayHeight()];
  const bitrate = mp4BitrateFor(width, height, ASSUMED_FPS);
  const isMp4 = (await isKept(video.pictures)) || (await canEncodeH264(width, height, bitrate));
  if (isMp4 && video.sound && !(await isKept(video.sound))) await provideAacEncoder();

  const target = new BufferTarget();
  const conversion = await Conversion.init({
    input: video.input,
    output: new Output({
      format: isMp4 ? new Mp4OutputFormat({ fastStart: 'in-memory' }) : new WebMOutputFormat(),
      target,
    }),
    tracks: 'primary',
    trim,
    tags: {},
    showWarnings: false,
    copy: { shiftTolerance: Number.POSITIVE_INFINITY },
    ...(isMp4 && {
      video: async (track) =>
        (await isKept(track)) ? {} : { codec: 'avc', quality: new Quality({ bitrate }) },
      audio: async (track) =>
        (await isKept(track)) ? {} : { codec: 'aac', quality: new Quality({ bitrate: SOUND_BITRATE }) },
    }),
  });
  const isLost = (track: InputTrack | null) =>
    conversion.discardedTracks.some((lost) => lost.track === track);
  if (!conversion.isValid || isLost(video.pictures)) throw cannotConvert('its pictures are of no known kind');
  conversion.onProgress = onProgress;
  await run(conversion, signal);
  return {
    blob: new Blob([target.buffer!], { type: isMp4 ? 'video/mp4' : 'video/webm' }),
    isSilenced: isLost(video.sound),
    recording: isMp4 ? undefined : { width, height, ...(await recordingDetails(video.pictures, trim.start)) },
  };
}

async function run(conversion: Conversion, signal?: AbortSignal) {
  throwIfCancelled(signal);
  const cancel = () => void conversion.cancel();
  signal?.addEventListener('abort', cancel, { once: true });
  try {
    await conversion.execute();
  } finally {
    signal?.removeEventListener('abort', cancel);
  }
  throwIfCancelled(signal);
}

async function packetsOf(track: InputVideoTrack) {
  const { EncodedPacketSink } = await loadMediabunny();
  return new EncodedPacketSink(track);
}

/** Past the end, the last picture would stand for the whole clip. */
export async function hasPictureAt(track: InputVideoTrack, seconds: number): Promise<boolean> {
  const packets = await packetsOf(track);
  const packet = await packets.getPacket(seconds, { metadataOnly: true });
  if (!packet) return true;
  const isShown = seconds < packet.timestamp + Math.max(packet.duration, LAST_PICTURE_SECONDS);
  return isShown || (await packets.getNextPacket(packet, { metadataOnly: true })) !== null;
}

const RATED_PICTURES = 50;

async function recordingDetails(track: InputVideoTrack, start: number) {
  const keyFrame = await (await packetsOf(track)).getKeyPacket(start, { metadataOnly: true });
  const { averagePacketRate } = await track.computePacketStats(RATED_PICTURES);
  return { leadSeconds: keyFrame ? Math.max(0, start - keyFrame.timestamp) : 0, fps: averagePacketRate };
}

/** Whether the pictures and the sound of an MP4 file are of the usual kinds. */
export async function isKnownToPlayers(file: Blob): Promise<boolean> {
  const { ALL_FORMATS, BlobSource, Input } = await loadMediabunny();
  const input = new Input({ formats: ALL_FORMATS, source: new BlobSource(file) });
  try {
    const codecs = await Promise.all((await input.getTracks()).map((track) => track.getCodec()));
    return codecs.length > 0 && codecs.every((codec) => KEPT.has(codec));
  } finally {
    input.dispose();
  }
}

async function canEncodeH264(width: number, height: number, bitrate: number): Promise<boolean> {
  const { canEncodeVideo, Quality } = await loadMediabunny();
  return canEncodeVideo('avc', { width, height, quality: new Quality({ bitrate }) });
}
