/** The last frame of a playing video that reached the screen. */
export interface SeenFrame {
  /** Second of the video. */
  mediaTime: number;
  /** When it shows, on the clock of the page. */
  shownMs: number;
  /** How long each frame of this video shows. */
  seconds: number;
}

const USUAL_FRAME_SECONDS = 1 / 25;
const SHORTEST_FRAME_SECONDS = 1 / 125;
/** A page that was busy for longer cannot tell where the video is. */
const FURTHEST_FRAMES = 6;

export function seeFrame(before: SeenFrame | null, mediaTime: number, shownMs: number): SeenFrame {
  const step = before ? mediaTime - before.mediaTime : 0;
  const known = before?.seconds ?? USUAL_FRAME_SECONDS;
  // Some frames are left out: the shortest step is the one from frame to frame.
  const isStep = step > SHORTEST_FRAME_SECONDS && step < 1.5 * known;
  return { mediaTime, shownMs, seconds: isStep ? step : known };
}

/** Which frame will be in sight at a moment that is still to come: marks that are begun now show only then. */
export function frameInSight({ mediaTime, shownMs, seconds }: SeenFrame, atMs: number, rate: number): number {
  const frames = Math.floor((((atMs - shownMs) / 1000) * rate) / seconds);
  return mediaTime + Math.max(0, Math.min(FURTHEST_FRAMES, frames)) * seconds;
}
