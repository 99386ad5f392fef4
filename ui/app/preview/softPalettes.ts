/*
 * Builds the preview's palettes at load time from a few given colours each. `SAGE` is written out
 * in full; for the others, `colorsOf` carries each of its colours over with `shifted`, then puts
 * in those that must not be derived. `modeOf` spreads the result over the style sheet's variables,
 * and `SOFT_PALETTES` joins both modes with the names. A change in `SAGE` therefore moves all the
 * other palettes too.
 */
import type { Theme } from '../../core/settings/theme';

/** Colours are HSL triplets, as the style sheet has them. */
type Triplet = string;

/**
 * The distinct colours of one mode. Several variables can share one of them, as `VARIABLES` shows.
 */
interface PaletteColors {
  background: Triplet;
  foreground: Triplet;
  card: Triplet;
  popover: Triplet;
  primary: Triplet;
  primaryFg: Triplet;
  secondary: Triplet;
  secondaryFg: Triplet;
  muted: Triplet;
  mutedFg: Triplet;
  accent: Triplet;
  accentFg: Triplet;
  destructive: Triplet;
  border: Triplet;
  sidebarBg: Triplet;
  sidebarAccent: Triplet;
  glass: Triplet;
  glassBorder: Triplet;
  surface0: Triplet;
  surface1: Triplet;
  surface2: Triplet;
  surface3: Triplet;
}

/** What sets a palette apart; its other colours keep the distances that those of the first palette have. */
interface Character extends Pick<PaletteColors, 'background' | 'foreground' | 'primary'> {
  /** The primary colour as swatches show it. */
  hex: string;
}

/**
 * `vars` has the variable names without their leading dashes. `hex` is given by hand and not
 * computed from the triplet, so the two have to be changed together.
 */
interface PaletteMode {
  vars: Record<string, Triplet>;
  hex: { primary: string };
}

export interface SoftPalette {
  /**
   * This is what `p` holds in the address, so renaming it makes shared links fall back to the
   * first palette.
   */
  id: string;
  name: Record<'en' | 'ar', string>;
  blurb: Record<'en' | 'ar', string>;
  dark: PaletteMode;
  light: PaletteMode;
}

/**
 * The yardstick for the other palettes: what counts is how far each colour lies from `background`
 * in the same mode. In dark, `border` at 22% is 13 points above the background's 9%, and it stays
 * 13 points above in each derived palette.
 */
const SAGE: Record<Theme, PaletteColors> = {
  dark: {
    background: '160 12% 9%',
    foreground: '150 12% 94%',
    card: '160 10% 13%',
    popover: '160 10% 15%',
    primary: '152 28% 55%',
    primaryFg: '160 20% 8%',
    secondary: '160 8% 18%',
    secondaryFg: '150 12% 94%',
    muted: '160 8% 16%',
    mutedFg: '155 8% 62%',
    accent: '152 28% 55%',
    accentFg: '160 20% 8%',
    destructive: '5 55% 58%',
    border: '160 8% 22%',
    sidebarBg: '160 12% 10%',
    sidebarAccent: '160 8% 15%',
    glass: '160 10% 14%',
    glassBorder: '160 8% 24%',
    surface0: '160 12% 9%',
    surface1: '160 10% 13%',
    surface2: '160 8% 17%',
    surface3: '160 8% 21%',
  },
  light: {
    background: '150 18% 97%',
    foreground: '160 14% 14%',
    card: '0 0% 100%',
    popover: '0 0% 100%',
    primary: '152 32% 38%',
    primaryFg: '0 0% 100%',
    secondary: '150 12% 93%',
    secondaryFg: '160 14% 16%',
    muted: '150 12% 94%',
    mutedFg: '155 8% 42%',
    accent: '152 32% 38%',
    accentFg: '0 0% 100%',
    destructive: '5 55% 48%',
    border: '150 12% 88%',
    sidebarBg: '0 0% 100%',
    sidebarAccent: '150 14% 95%',
    glass: '0 0% 100%',
    glassBorder: '150 12% 90%',
    surface0: '150 18% 97%',
    surface1: '0 0% 100%',
    surface2: '150 12% 94%',
    surface3: '150 10% 91%',
  },
};

/**
 * The order is that of the chips, and the first entry is the fallback for an unknown id. For
 * `softsage` the three triplets repeat `SAGE`, and `colorsOf` reads them from there; its colours
 * are therefore changed in `SAGE`, with the same values kept here.
 */
const CHARACTERS = [
  {
    id: 'softsage',
    name: 'Soft Sage',
    blurb: {
      en: 'Easy on the eyes — soft sage on cool gray',
      ar: 'مريح للعين — مريمية ناعمة على خلفية رمادية باردة',
    },
    dark: { background: '160 12% 9%', foreground: '150 12% 94%', primary: '152 28% 55%', hex: '#6FA98A' },
    light: { background: '150 18% 97%', foreground: '160 14% 14%', primary: '152 32% 38%', hex: '#427A5C' },
  },
  {
    id: 'softsky',
    name: 'Soft Sky',
    blurb: {
      en: 'Calm sky — muted soft blue for long sessions',
      ar: 'سماء هادئة — أزرق فاتح مخفف مناسب للجلسات الطويلة',
    },
    dark: { background: '210 18% 10%', foreground: '210 20% 95%', primary: '205 45% 62%', hex: '#6FA3C8' },
    light: { background: '210 30% 97%', foreground: '215 25% 16%', primary: '205 42% 42%', hex: '#3E759B' },
  },
  {
    id: 'softseafoam',
    name: 'Soft Seafoam',
    blurb: { en: 'Gentle seafoam — muted teal without neon', ar: 'زبد بحر ناعم — تيل مخفف بدون نيون' },
    dark: { background: '175 14% 9%', foreground: '170 14% 94%', primary: '172 32% 52%', hex: '#5CA89A' },
    light: { background: '170 22% 97%', foreground: '175 18% 14%', primary: '172 36% 36%', hex: '#3A7A6E' },
  },
  {
    id: 'softglacier',
    name: 'Soft Glacier',
    blurb: { en: 'Soft glacier — very cool blue-gray calm', ar: 'جليد ناعم — رمادي أزرق بارد جداً وهادئ' },
    dark: { background: '210 10% 10%', foreground: '210 12% 94%', primary: '198 22% 68%', hex: '#8FB4C2' },
    light: { background: '210 16% 97%', foreground: '210 14% 16%', primary: '200 20% 42%', hex: '#567A86' },
  },
  {
    id: 'softolive',
    name: 'Soft Olive',
    blurb: {
      en: 'Muted pitch olive — grass-adjacent without shine',
      ar: 'زيتون ملعب مخفف — قريب من العشب بدون لمعان',
    },
    dark: { background: '80 8% 9%', foreground: '70 10% 94%', primary: '78 24% 52%', hex: '#8A9A5B' },
    light: { background: '70 14% 96%', foreground: '80 12% 14%', primary: '78 28% 36%', hex: '#66753F' },
  },
  {
    id: 'softdenim',
    name: 'Soft Denim',
    blurb: { en: 'Washed denim — soft classic navy-blue', ar: 'دينم مغسول — أزرق كحلي ناعم كلاسيكي' },
    dark: { background: '218 20% 10%', foreground: '215 18% 95%', primary: '214 35% 60%', hex: '#6E8FBF' },
    light: { background: '215 28% 97%', foreground: '218 28% 16%', primary: '214 38% 42%', hex: '#4268A0' },
  },
  {
    id: 'softpearl',
    name: 'Soft Pearl',
    blurb: {
      en: 'Quiet pearl — pearl gray with a light teal touch',
      ar: 'لؤلؤي هادئ — رمادي لؤلؤي مع لمسة تيل خفيفة',
    },
    dark: { background: '200 8% 10%', foreground: '200 8% 94%', primary: '185 18% 62%', hex: '#87B0B0' },
    light: { background: '200 12% 97%', foreground: '200 10% 16%', primary: '185 22% 38%', hex: '#4B7A7A' },
  },
  {
    id: 'softmoss',
    name: 'Soft Moss',
    blurb: { en: 'Soft forest moss — grounded comfortable green', ar: 'طحلب غابة ناعم — أخضر أرضي مريح' },
    dark: { background: '130 10% 9%', foreground: '120 10% 94%', primary: '128 22% 50%', hex: '#65966A' },
    light: { background: '120 14% 97%', foreground: '130 12% 14%', primary: '128 26% 34%', hex: '#406B45' },
  },
  {
    id: 'softink',
    name: 'Soft Ink',
    blurb: { en: 'Soft ink — ink gray with a very muted blue', ar: 'حبر ناعم — رمادي حبر مع أزرق مخفف جداً' },
    dark: { background: '220 8% 9%', foreground: '220 8% 94%', primary: '215 16% 64%', hex: '#8E9BB0' },
    light: { background: '220 12% 97%', foreground: '220 12% 16%', primary: '215 18% 40%', hex: '#546380' },
  },
  {
    id: 'softdusk',
    name: 'Soft Dusk',
    blurb: {
      en: 'Soft dusk — lightly warm gray + muted peach',
      ar: 'غسق ناعم — رمادي دافئ خفيف مع خوخ مخفف',
    },
    dark: { background: '20 8% 9%', foreground: '25 10% 94%', primary: '18 35% 62%', hex: '#C48A72' },
    light: { background: '30 16% 97%', foreground: '20 12% 16%', primary: '18 32% 44%', hex: '#96604C' },
  },
];

/** Greyer palettes have a greyer red. */
const GREYISH = ['softglacier', 'softpearl', 'softink'];

/** Each variable of the style sheet that a palette sets, and the colour it takes. */
const VARIABLES: Record<string, keyof PaletteColors> = {
  background: 'background',
  foreground: 'foreground',
  card: 'card',
  'card-foreground': 'foreground',
  popover: 'popover',
  'popover-foreground': 'foreground',
  primary: 'primary',
  'primary-foreground': 'primaryFg',
  secondary: 'secondary',
  'secondary-foreground': 'secondaryFg',
  muted: 'muted',
  'muted-foreground': 'mutedFg',
  accent: 'accent',
  'accent-foreground': 'accentFg',
  destructive: 'destructive',
  border: 'border',
  input: 'border',
  ring: 'primary',
  'sidebar-background': 'sidebarBg',
  'sidebar-foreground': 'foreground',
  'sidebar-primary': 'primary',
  'sidebar-primary-foreground': 'primaryFg',
  'sidebar-accent': 'sidebarAccent',
  'sidebar-accent-foreground': 'foreground',
  'sidebar-border': 'border',
  'sidebar-ring': 'primary',
  glass: 'glass',
  'glass-border': 'glassBorder',
  neon: 'primary',
  'gradient-start': 'primary',
  'gradient-mid': 'accent',
  'gradient-end': 'primary',
  'surface-0': 'surface0',
  'surface-1': 'surface1',
  'surface-2': 'surface2',
  'surface-3': 'surface3',
};

/**
 * Compared as a string in `shifted`, so white has to be written exactly like this in `SAGE`.
 */
const WHITE = '0 0% 100%';

/**
 * Turns `160 12% 9%` into [160, 12, 9]. Only whole numbers work: a decimal point would split one
 * number into two and push the rest out of place. Text without digits throws.
 */
const numbersOf = (triplet: Triplet) => triplet.match(/\d+/g)!.map(Number) as [number, number, number];

/** As far from this palette's background as `color` is from that of the first one, in this palette's own hue. */
function shifted(color: Triplet, from: Triplet, to: Triplet): Triplet {
  // White is not a step away from the background but a fixed end. Computed, the white card on Soft
  // Olive's light background would get 96 + 100 - 97 = 99% and turn slightly grey.
  if (color === WHITE) return WHITE;
  const [, saturation, lightness] = numbersOf(color);
  const [, fromSaturation, fromLightness] = numbersOf(from);
  const [hue, toSaturation, toLightness] = numbersOf(to);
  // Saturation is scaled while lightness is moved. Soft Denim's dark card starts from `160 10%
  // 13%`; with backgrounds `160 12% 9%` and `218 20% 10%` it gets 10 * 20 / 12, rounded to 17, and
  // 10 + 13 - 9 = 14, so `218 17% 14%`. The first palette's background must have some saturation,
  // or this divides by zero.
  const newSaturation = Math.round((saturation * toSaturation) / fromSaturation);
  // Nothing holds the lightness between 0 and 100, so a new background far from the first
  // palette's could push a colour out of range.
  return `${hue} ${newSaturation}% ${toLightness + lightness - fromLightness}%`;
}

function colorsOf(id: string, mode: Theme, { background, foreground, primary }: Character): PaletteColors {
  const sage = SAGE[mode];
  // Shifting the first palette onto itself would change it: each colour takes the background's
  // hue, so the dark `mutedFg` would go from hue 155 to 160.
  if (id === 'softsage') return sage;
  const names = Object.keys(sage) as (keyof PaletteColors)[];
  // All the fields are shifted, even those replaced below, which keeps the list of names complete.
  // `Object.fromEntries` loses the field names, hence the cast.
  const colors = Object.fromEntries(
    names.map((name) => [name, shifted(sage[name], sage.background, background)]),
  ) as unknown as PaletteColors;
  // Red is picked, not shifted, as it would take on the palette's hue: Soft Sky's dark one would
  // come out as `210 83% 59%`, a blue. The second of each pair is for the greyer palettes, so Soft
  // Ink gets `5 50% 56%` in dark.
  const red = mode === 'dark' ? ['5 55% 58%', '5 50% 56%'] : ['5 55% 48%', '5 50% 48%'];
  // The given colours must follow the spread, or the shifted ones would win. In dark,
  // `secondaryFg` equals the foreground, as it does in `SAGE`; in light it keeps its shifted
  // value, for Soft Sky `210 23% 16%`.
  return {
    ...colors,
    background,
    foreground,
    primary,
    accent: primary,
    secondaryFg: mode === 'dark' ? foreground : colors.secondaryFg,
    destructive: red[GREYISH.includes(id) ? 1 : 0]!,
  };
}

function modeOf(id: string, mode: Theme, character: Character): PaletteMode {
  const colors = colorsOf(id, mode, character);
  // One colour can feed several variables: `border` also fills `input` and `sidebar-border`.
  // `surface-0` needs no special care, since shifting the old background onto the new one gives
  // exactly the new one.
  const vars = Object.entries(VARIABLES).map(([name, from]) => [name, colors[from]]);
  // White text on red is the same in all palettes, so it is added here and has no field in
  // `PaletteColors`.
  return {
    vars: { ...Object.fromEntries(vars), 'destructive-foreground': WHITE },
    hex: { primary: character.hex },
  };
}

/**
 * Computed once, so each palette stays the same object for the life of the page, which the
 * preview's effect relies on. The name is the same in both languages; only the blurb is
 * translated.
 */
export const SOFT_PALETTES: readonly SoftPalette[] = CHARACTERS.map(({ id, name, blurb, dark, light }) => ({
  id,
  name: { en: name, ar: name },
  blurb,
  dark: modeOf(id, 'dark', dark),
  light: modeOf(id, 'light', light),
}));
