import { nextTurn } from '../../../bridge/turns';
import { importWithChunkReload } from '../../core/page/chunkReload';
import { openHiddenCopy, playVideoTo, seekVideoTo } from '../../core/video/hiddenVideo';
import type { FramePixels, PlayersFrame } from '../../drawing/players/foregroundRegion';
import {
  copyFramePixels,
  isVideoFrameUnreadable,
  markVideoUnreadable,
  readFramePixels,
} from '../../drawing/players/framePixels';
import { createOpenVideos } from '../../session/clips/cutClip';
import { TRACK_STEP, trackingTimes } from './trackingWindow';
import {
  failedRun,
  type PlayerTrackResult,
  type TrackerFrame,
  type TrackingRun,
  trackPlayers,
} from './trackPlayers';

interface VideoRun extends TrackingRun {
  /** The canvas on the video, whose pixels all places are. */
  canvas: Pick<PlayersFrame, 'canvasWidth' | 'canvasHeight'>;
}

/** Follows players through the video on screen, which plays on as it likes. */
export async function trackPlayersInVideo(
  video: HTMLVideoElement,
  run: VideoRun,
): Promise<PlayerTrackResult> {
  if (isVideoFrameUnreadable(video)) return failedRun('tainted');
  const result = await trackPlayers(videoFrames(video, run), run);
  if (result.error && result.error !== 'aborted' && isVideoFrameUnreadable(video))
    return failedRun('tainted');
  return result;
}

/**
 * The frames that the tracker looks at. Decoding them in order from the file is the quickest way by far: each seek begins at
 * the key frame before. Where the file cannot be read so, a copy of the video plays them, and only where it does not play it
 * is moved from frame to frame.
 */
async function* videoFrames(video: HTMLVideoElement, run: VideoRun): AsyncGenerator<TrackerFrame> {
  const times = trackingTimes(run.startT, run.endT);
  let seen = 0;
  try {
    for await (const frame of decodedFrames(video, times, run)) {
      seen++;
      yield frame;
      await nextTurn();
    }
  } catch (error) {
    if (!run.signal?.aborted) console.info('the frames are taken from the player', error);
  }
  if (seen < times.length && !run.signal?.aborted) yield* playedFrames(video, times.slice(seen), run);
}

async function* decodedFrames(
  video: HTMLVideoElement,
  times: readonly number[],
  { canvas }: VideoRun,
): AsyncGenerator<TrackerFrame> {
  const videos = createOpenVideos();
  let pixels: FramePixels | null = null;
  try {
    const { pictures, startsAt } = await videos.open(video.currentSrc);
    const { VideoSampleSink } = await importWithChunkReload(() => import('mediabunny'));
    const samples = new VideoSampleSink(pictures).samplesAtTimestamps(times.map((time) => time + startsAt));
    for await (const sample of samples) {
      if (!sample) throw new Error('The file has no picture there');
      if (sample.rotation || sample.flip) throw new Error('The pictures are turned');
      const image = sample.toVideoFrame();
      const t = sample.timestamp - startsAt;
      sample.close();
      pixels = await copyFramePixels(image, video.videoWidth, video.videoHeight, pixels);
      image.close();
      if (!pixels) throw new Error('The pictures cannot be read');
      yield { ...pixels, ...canvas, t };
    }
  } finally {
    videos.close();
  }
}

const SLOWEST_RATE = 0.125;

async function* playedFrames(
  video: HTMLVideoElement,
  times: readonly number[],
  { signal, canvas }: VideoRun,
): AsyncGenerator<TrackerFrame> {
  const { copy, isOpen, close } = await openHiddenCopy(
    { src: video.currentSrc || video.src, crossOrigin: video.crossOrigin },
    times[0]!,
    signal,
  );
  const readNow = () => readFramePixels(copy, copy.videoWidth, copy.videoHeight);
  try {
    const first = isOpen && readNow();
    if (isVideoFrameUnreadable(copy)) markVideoUnreadable(video);
    if (!first) return;
    let t = times[0]!;
    yield { ...first, ...canvas, t };
    let plays = true;
    for (const time of times) {
      // The copy can be quicker than the tracker.
      if (time <= t) continue;
      const playedTo = plays ? await playVideoTo(copy, time, signal) : null;
      if (playedTo === null) {
        plays = false;
        copy.pause();
        if (!(await seekVideoTo(copy, time, signal))) return;
      } else if (playedTo - t > 1.5 * TRACK_STEP) {
        copy.playbackRate = Math.max(SLOWEST_RATE, copy.playbackRate / 2);
      }
      t = playedTo ?? time;
      const pixels = readNow();
      if (!pixels) return;
      yield { ...pixels, ...canvas, t };
    }
  } finally {
    close();
  }
}
