import type { InputVideoTrack } from 'mediabunny';
import { importWithChunkReload } from '../../../core/page/chunkReload';
import type { ClipWindow } from '../../../model/gamePhaseMarkers';
import type { OpenVideo } from '../cutClip';
import type { TimedFrame } from './filmMoments';

const loadMediabunny = () => importWithChunkReload(() => import('mediabunny'));

/** All pictures of a clip in their order, upright. Whoever gets one closes it. */
export async function* clipFrames(
  { pictures, startsAt }: OpenVideo,
  { start, end }: ClipWindow,
): AsyncGenerator<TimedFrame<VideoFrame>> {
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

const ROUNDING_SECONDS = 0.001;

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
