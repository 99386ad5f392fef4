import type { AudioSample, InputAudioTrack } from 'mediabunny';
import { importWithChunkReload } from '../../../core/page/chunkReload';
import { throwIfCancelled } from '../cancelling';
import type { PlayedPart } from './filmPlan';

interface FilmSound {
  parts: readonly PlayedPart[];
  /** Where the second 0 of the parts lies on the clock of the file. */
  startsAt: number;
  filmSeconds: number;
  add: (sample: AudioSample) => Promise<void>;
  signal?: AbortSignal;
}

/** Brings the sound into the film: in step while the video runs, and silence while the picture stands. */
export async function writeFilmSound(
  track: InputAudioTrack,
  { parts, startsAt, filmSeconds, add, signal }: FilmSound,
) {
  const { AudioSample, AudioSampleSink } = await importWithChunkReload(() => import('mediabunny'));
  let sampleRate = await track.getSampleRate();
  let numberOfChannels = await track.getNumberOfChannels();
  /** Counted, since times add up to gaps and overlaps by their rounding. */
  let written = 0;

  async function put(sample: AudioSample) {
    throwIfCancelled(signal);
    sample.setTimestamp(written / sampleRate);
    written += sample.numberOfFrames;
    await add(sample);
    sample.close();
  }

  async function beSilentUntil(frame: number) {
    while (written < frame) {
      const frames = Math.min(sampleRate, frame - written);
      const data = new Float32Array(frames * numberOfChannels);
      await put(new AudioSample({ data, format: 'f32', numberOfChannels, sampleRate, timestamp: 0 }));
    }
  }

  const [first, last] = [parts[0], parts.at(-1)];
  if (first && last) {
    // One run through all of it: decoders need the sound before to begin without a click.
    const sink = new AudioSampleSink(track);
    for await (const sample of sink.samples(startsAt + first.start, startsAt + last.end)) {
      // What the file says of itself may differ from what the decoder gives.
      if (written === 0) ({ sampleRate, numberOfChannels } = sample);
      const begin = sample.timestamp - startsAt;
      for (const { start, end, filmStart } of parts) {
        const frameAt = (time: number) => Math.round((time - begin) * sampleRate);
        const filmFrame = Math.round((filmStart + begin - start) * sampleRate);
        const from = Math.max(0, frameAt(start), written - filmFrame);
        const to = Math.min(sample.numberOfFrames, frameAt(end));
        if (to <= from) continue;
        await beSilentUntil(filmFrame + from);
        await put(sample.trim(from, to));
      }
      sample.close();
    }
  }
  await beSilentUntil(Math.round(filmSeconds * sampleRate));
}
