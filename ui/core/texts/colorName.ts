/*
 * Gives a hex colour an everyday name in English and Arabic. Where the three channels lie close
 * together, lightness alone chooses a grey; otherwise the hue is looked up in a table of limits,
 * and a word for dark or light may join it.
 */
import { type InBothLanguages, usePick } from './lang';

/** Where each hue ends, in degrees. */
const HUES: readonly [number, InBothLanguages][] = [
  [15, { en: 'red', ar: 'أحمر' }],
  [42, { en: 'orange', ar: 'برتقالي' }],
  [65, { en: 'yellow', ar: 'أصفر' }],
  [95, { en: 'lime', ar: 'ليموني' }],
  [165, { en: 'green', ar: 'أخضر' }],
  [182, { en: 'turquoise', ar: 'تركوازي' }],
  [205, { en: 'sky blue', ar: 'سماوي' }],
  [255, { en: 'blue', ar: 'أزرق' }],
  [292, { en: 'purple', ar: 'بنفسجي' }],
  [336, { en: 'pink', ar: 'وردي' }],
  [361, { en: 'red', ar: 'أحمر' }],
];

const GREYS: readonly [number, InBothLanguages][] = [
  [0.2, { en: 'black', ar: 'أسود' }],
  [0.88, { en: 'grey', ar: 'رمادي' }],
  [2, { en: 'white', ar: 'أبيض' }],
];

/**
 * The limits must ascend, and the last must exceed every possible value, because the result of the
 * search is used unchecked.
 */
const nameBelow = (names: readonly [number, InBothLanguages][], value: number) =>
  names.find(([end]) => value < end)![1];

/** What people call a colour, given as "#" and six hex digits. */
export function colorName(hex: string): InBothLanguages {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(
    (at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255,
  );
  const most = Math.max(red, green, blue);
  const range = most - Math.min(red, green, blue);
  const lightness = most - range / 2;
  // Leaving here also keeps a range of 0 out of the divisions below.
  if (range < 0.16) return nameBelow(GREYS, lightness);
  // The hue in sixths of the circle. #F59E0B has red on top: (158 − 11) / 234 + 6 is about 6.63,
  // which the remainder below turns into 0.63, or 38 degrees: orange. The 6 keeps reds with more
  // blue than green from going negative.
  const sixth =
    most === red
      ? (green - blue) / range + 6
      : most === green
        ? (blue - red) / range + 2
        : (red - green) / range + 4;
  const { en, ar } = nameBelow(HUES, (sixth % 6) * 60);
  if (lightness < 0.37) return { en: `dark ${en}`, ar: `${ar} داكن` };
  return lightness > 0.62 ? { en: `light ${en}`, ar: `${ar} فاتح` } : { en, ar };
}

/** For buttons that show nothing but a colour. */
export function useColorName(): (hex: string) => string {
  const pick = usePick();
  return (hex) => {
    const { en, ar } = colorName(hex);
    return pick(en, ar);
  };
}
