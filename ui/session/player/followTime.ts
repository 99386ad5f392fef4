const SAME_PLACE_SECONDS = 0.45;
const FRESH_LOAD_SECONDS = 0.8;
const JUMP_SECONDS = 2.5;
/** The very end of a video shows no picture. */
const END_MARGIN_SECONDS = 0.05;

export const withinVideo = (time: number, duration: number) =>
  Number.isFinite(duration) && duration > 0
    ? Math.max(0, Math.min(time, duration - END_MARGIN_SECONDS))
    : time;

/**
 * Whether the picture has to jump to the match's clock, which other views set too. A running picture is ahead of
 * the clock all the time; a paused one must show the moment that the next tag will get.
 */
export function mustFollowClock(position: number, clockTime: number, isPlaying: boolean): boolean {
  const difference = Math.abs(position - clockTime);
  if (difference <= SAME_PLACE_SECONDS) return false;
  return !isPlaying || position < FRESH_LOAD_SECONDS || difference >= JUMP_SECONDS;
}
