/** What the browser has told of the frames of a video, in seconds. */
export interface FrameTiming {
  /** Where the frame in sight begins. */
  mediaTime: number;
  /** How long a frame lasts; null until two neighbours have been seen. */
  length: number | null;
}

export const USUAL_FRAME_SECONDS = 1 / 30;
const SHORTEST_FRAME_SECONDS = 1 / 250;
const LONGEST_FRAME_SECONDS = 1 / 14;

/** Frames are dropped while playing, so the shortest distance seen is the true one. */
export function withSeenFrame(timing: FrameTiming | null, mediaTime: number): FrameTiming {
  const distance = Math.abs(mediaTime - (timing?.mediaTime ?? mediaTime));
  const known = timing?.length ?? null;
  const isNeighbour = distance > SHORTEST_FRAME_SECONDS && distance < LONGEST_FRAME_SECONDS;
  return { mediaTime, length: isNeighbour && distance < (known ?? 1) ? distance : known };
}

/** The time that shows the next or previous frame: its middle, which no rounding moves to a neighbour. */
export function frameStepTarget(position: number, direction: -1 | 1, timing: FrameTiming | null): number {
  if (!timing?.length) return position + direction * USUAL_FRAME_SECONDS;
  const { mediaTime, length } = timing;
  const frame = Math.floor((position - mediaTime) / length + 0.01);
  return mediaTime + (frame + direction + 0.5) * length;
}
