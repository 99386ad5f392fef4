import { hexChannels } from './format';

/** What small text needs to be read easily, as a contrast to its ground. */
export const READABLE = 4.5;

const WHITE = '#FFFFFF';
const BLACK = '#000000';

/** How much light a hex colour gives, from 0 to 1 as the eye sees it. Other colour texts read as black. */
export function luminance(color: string): number {
  const [red, green, blue] = (hexChannels(color) ?? [0, 0, 0]).map((channel) => {
    const share = channel / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

export function contrast(one: string, other: string): number {
  const [a, b] = [luminance(one), luminance(other)];
  return (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05);
}

/** The colour of text that can be read on any ground, given as a hex colour: white where it can be, else black. */
export const textOn = (ground: string): string => (contrast(ground, WHITE) >= READABLE ? WHITE : BLACK);
