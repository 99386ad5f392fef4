const BITS_PER_PIXEL = 0.22;
const LOWEST_BITRATE = 5_000_000;
const HIGHEST_BITRATE = 18_000_000;

/** Bits per second at which a moving picture of this size still looks sharp. */
export const mp4BitrateFor = (width: number, height: number, fps: number) =>
  Math.round(Math.min(HIGHEST_BITRATE, Math.max(LOWEST_BITRATE, width * height * fps * BITS_PER_PIXEL)));
