import type { InputVideoTrack } from 'mediabunny';
import { openHiddenCopy, seekVideoTo } from '../../../core/video/hiddenVideo';
import { loadMediabunny } from '../../../core/video/loadMediabunny';
import { wait } from '../../../core/wait';
import type { ClipWindow } from '../../../model/clipWindow';
import { throwIfCancelled } from '../cancelling';
import type { OpenVideo } from '../cutClip';
import { cannotRead } from '../videoErrors';
import type { TimedFrame } from './filmMoments';

const ROUNDING_SECONDS = 0.001;

/** The last picture of a file may not say how long it stands. */
const LEAST_SHOWN_SECONDS = 0.04;

/** All pictures of a clip in their order, upright. Whoever gets one closes it. */
export async function* clipFrames(
  video: OpenVideo,
  { start, end }: ClipWindow,
  signal?: AbortSignal,
): AsyncGenerator<TimedFrame<VideoFrame>> {
  const { pictures, startsAt } = video;
  if (!(await pictures.canDecode())) {
    yield* playerFrames(video, { start, end }, signal);
    return;
  }
  const { VideoSampleSink } = await loadMediabunny();
  for await (const sample of new VideoSampleSink(pictures).samples(start + startsAt, end + startsAt)) {
    const isTurned = sample.rotation !== 0 || sample.flip;
    const upright = isTurned ? await sample.transform({}) : sample;
    const frame = upright.toVideoFrame();
    // The first one may have begun before the clip.
    const time = Math.max(start, sample.timestamp - startsAt);
    sample.close();
    if (isTurned) upright.close();
    yield { time, frame };
  }
}

const LONGEST_WAIT_MS = 1000;
const BETWEEN_LOOKS_MS = 10;

/** Some browsers play what they do not decode for others. Slow: each picture is looked for by itself. */
async function* playerFrames(
  { pictures, startsAt, source }: OpenVideo,
  { start, end }: ClipWindow,
  signal?: AbortSignal,
): AsyncGenerator<TimedFrame<VideoFrame>> {
  const { EncodedPacketSink } = await loadMediabunny();
  const packets = new EncodedPacketSink(pictures);
  const first = await packets.getKeyPacket(start + startsAt, { metadataOnly: true });
  const times: number[] = [];
  for await (const { timestamp } of packets.packets(first ?? undefined, undefined, { metadataOnly: true })) {
    times.push(timestamp - startsAt);
    // They come in the order in which they are decoded, a few of them early.
    if (timestamp - startsAt > end + 1) break;
  }
  times.sort((a, b) => a - b);
  const begin = Math.max(
    0,
    times.findLastIndex((time) => time <= start + ROUNDING_SECONDS),
  );
  const src = typeof source === 'string' ? source : URL.createObjectURL(source);
  const crossOrigin = /^https?:/i.test(src) ? 'anonymous' : null;
  const { copy, isOpen, close } = await openHiddenCopy({ src, crossOrigin }, start, signal);
  try {
    if (!isOpen) throw cannotRead('it does not play');
    for (const time of times.slice(begin)) {
      if (time >= end - ROUNDING_SECONDS) return;
      await seekVideoTo(copy, time + ROUNDING_SECONDS, signal);
      throwIfCancelled(signal);
      yield { time: Math.max(start, time), frame: await pictureAt(copy, time) };
    }
  } finally {
    close();
    if (src !== source) URL.revokeObjectURL(src);
  }
}

/** The picture may follow the end of a seek. */
async function pictureAt(video: HTMLVideoElement, seconds: number): Promise<VideoFrame> {
  const latest = performance.now() + LONGEST_WAIT_MS;
  for (;;) {
    const frame = new VideoFrame(video);
    const isThere = Math.abs(frame.timestamp / 1_000_000 - seconds) <= ROUNDING_SECONDS;
    if (isThere || performance.now() > latest) return frame;
    frame.close();
    await wait(BETWEEN_LOOKS_MS);
  }
}

/** Where the clip ends, or the video before that. */
export async function lastSecond({ pictures, startsAt }: OpenVideo, end: number): Promise<number> {
  const { EncodedPacketSink } = await loadMediabunny();
  const last = await new EncodedPacketSink(pictures).getPacket(end + startsAt, { metadataOnly: true });
  return last ? Math.min(end, last.timestamp + Math.max(last.duration, LEAST_SHOWN_SECONDS) - startsAt) : end;
}

/** Where the picture begins that shows at this second of the video. */
export async function frameStart({ pictures, startsAt }: OpenVideo, seconds: number): Promise<number> {
  const { EncodedPacketSink } = await loadMediabunny();
  const packets = new EncodedPacketSink(pictures);
  const packet = await packets.getPacket(seconds + startsAt + ROUNDING_SECONDS, { metadataOnly: true });
  return packet ? packet.timestamp - startsAt : seconds;
}

const RATED_PICTURES = 50;

export async function framesPerSecond(pictures: InputVideoTrack): Promise<number> {
  return (await pictures.computePacketStats(RATED_PICTURES)).averagePacketRate;
}
