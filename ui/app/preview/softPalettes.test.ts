/*
 * Checks each palette in both modes for completeness, for colours that must coincide, and for
 * readable contrast. Most colours are computed, so a new palette can fail here though its few
 * given values look right. `contrast` rests on `luminance`, which turns an HSL triplet into linear
 * light first.
 */
import { expect, test } from 'vitest';
import { SOFT_PALETTES } from './softPalettes';

const WHITE = '0 0% 100%';

/** How bright a colour is to the eye, from 0 to 1. */
function luminance(triplet: string) {
  const [hue, saturation, lightness] = triplet.match(/\d+/g)!.map(Number) as [number, number, number];
  // Half the spread between the strongest and weakest channel. It is 0 for greys and white, whose
  // three channels then equal the lightness.
  const reach = (saturation / 100) * Math.min(lightness / 100, 1 - lightness / 100);
  const channel = (offset: number) => {
    const step = (offset + hue / 30) % 12;
    const value = lightness / 100 - reach * Math.max(-1, Math.min(step - 3, 9 - step, 1));
    // Undoes the sRGB curve, because the weights below apply to linear light.
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  };
  // Offsets 0, 8 and 4 give red, green and blue. The weights add up to 1, so white comes out as 1.
  return 0.2126 * channel(0) + 0.7152 * channel(8) + 0.0722 * channel(4);
}

function contrast(one: string, other: string) {
  // Sorted, so the order of the arguments does not matter; white against black gives 1.05 / 0.05 =
  // 21.
  const [dark, light] = [luminance(one), luminance(other)].sort((a, b) => a - b) as [number, number];
  return (light + 0.05) / (dark + 0.05);
}

test.each(
  SOFT_PALETTES.flatMap(({ id, dark, light }) => [
    { name: `${id} dark`, vars: dark.vars, isLight: false },
    { name: `${id} light`, vars: light.vars, isLight: true },
  ]),
)('$name sets every colour, and its texts can be read', ({ vars, isLight }) => {
  const color = (name: string) => vars[name]!;
  // Thirty-six entries of the variable table plus `destructive-foreground`. A new variable has to
  // raise this number.
  expect(Object.keys(vars)).toHaveLength(37);
  expect(color('surface-0')).toBe(color('background'));
  expect(color('surface-1')).toBe(color('card'));
  expect(color('accent')).toBe(color('primary'));
  if (isLight)
    expect([color('card'), color('glass'), color('primary-foreground')]).toEqual([WHITE, WHITE, WHITE]);
  else expect(color('secondary-foreground')).toBe(color('foreground'));

  expect(contrast(color('primary-foreground'), color('primary'))).toBeGreaterThan(4.5);
  for (const ground of ['background', 'card']) {
    expect(contrast(color('muted-foreground'), color(ground))).toBeGreaterThan(4.5);
  }
});
