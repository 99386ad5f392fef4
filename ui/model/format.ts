/** Minutes and seconds; minutes go on past 99. A length that is not known yet reads as zero. */
export function formatClock(time: number): string {
  const seconds = Number.isFinite(time) ? Math.max(0, time) : 0;
  const minutes = Math.floor(seconds / 60);
  const rest = Math.floor(seconds % 60);
  return `${String(minutes).padStart(2, '0')}:${String(rest).padStart(2, '0')}`;
}

/** Within a clip or a recording: "1:15". */
export function formatClipClock(time: number): string {
  const seconds = Math.max(0, Math.floor(time));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

const DARK_TEXT = '#0A0A0A';
const LIGHT_TEXT = '#FFFFFF';

/**
 * Red, green and blue of a hex colour, each 0 to 255; null for any other kind of colour text. Buttons from foreign files
 * may have none.
 */
export function hexChannels(color = ''): [red: number, green: number, blue: number] | null {
  const digits = color.replace('#', '').trim();
  const hex = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits.padEnd(6, '0').slice(0, 6);
  if (!/^[0-9a-f]{6}$/i.test(hex)) return null;
  const value = Number.parseInt(hex, 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

/**
 * The letters with which boards store a button of this fill: dark or light, and light for any text that is no hex colour.
 * Stored boards hold them, and are recognised by them. What is drawn asks `textOn`, which can always be read.
 */
export function readableTextColor(color: string): typeof DARK_TEXT | typeof LIGHT_TEXT {
  const channels = hexChannels(color);
  if (!channels) return LIGHT_TEXT;
  const [red, green, blue] = channels;
  const luminance = (0.2126 * red + 0.7152 * green + 0.0722 * blue) / 255;
  return luminance > 0.58 ? DARK_TEXT : LIGHT_TEXT;
}

/** To one decimal, halves up. */
export const toTenth = (value: number): number => Math.round(value * 10) / 10;

export const toHundredth = (value: number): number => Math.round(value * 100) / 100;

/** Always with one decimal: "6.0". */
export const tenthText = (value: number): string => toTenth(value).toFixed(1);

/** Nobody is rated whom nobody tagged: he has no 0.0. */
export const scoreText = (score: number | null | undefined): string =>
  score == null ? '—' : tenthText(score);

/** Of nothing there is no share: it has no 0%. */
export const percentText = (percent: number | null): string => (percent === null ? '—' : `${percent}%`);
