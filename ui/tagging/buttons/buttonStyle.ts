/*
 * Turns a shape name and one base colour into inline styles. The outline (radius, clipping, size)
 * and the surface (fill, borders, shadows) are computed separately, so callers can use either
 * alone. For the surface, transparent wins over active, active over the resting look, and a shape
 * with no 3D look is drawn flat. The lighter and darker tones of a 3D look are mixed from the base
 * colour by shadeColor. Nothing here keeps state.
 */
import type { CSSProperties } from 'react';
import { clamp } from '../../core/clamp';
import type { InBothLanguages } from '../../core/texts/lang';
import { hexChannels } from '../../model/format';

interface ButtonShape {
  value: string;
  label: InBothLanguages;
  icon: string;
  group: 'flat' | '3d';
}

/**
 * The group decides which borders a shape gets while active. A 3D shape also needs a case in
 * threeDSurface, or it is drawn flat at rest.
 */
export const BUTTON_SHAPES: readonly ButtonShape[] = [
  { value: 'rounded', label: { en: 'Rounded', ar: 'مستدير' }, icon: '▢', group: 'flat' },
  { value: 'rectangle', label: { en: 'Rectangle', ar: 'مستطيل' }, icon: '▭', group: 'flat' },
  { value: 'square', label: { en: 'Square', ar: 'مربع' }, icon: '◼', group: 'flat' },
  { value: 'circle', label: { en: 'Circle', ar: 'دائرة' }, icon: '●', group: 'flat' },
  { value: 'triangle', label: { en: 'Triangle', ar: 'مثلث' }, icon: '▲', group: 'flat' },
  { value: 'bevel3d', label: { en: '3D Bevel', ar: 'مشطوف ثلاثي الأبعاد' }, icon: '▣', group: '3d' },
  { value: 'clay3d', label: { en: '3D Clay', ar: 'طيني ثلاثي الأبعاد' }, icon: '◉', group: '3d' },
  { value: 'glass3d', label: { en: '3D Glass', ar: 'زجاجي ثلاثي الأبعاد' }, icon: '◇', group: '3d' },
  { value: 'arcade3d', label: { en: '3D Arcade', ar: 'زر ألعاب ثلاثي الأبعاد' }, icon: '⦿', group: '3d' },
  { value: 'float3d', label: { en: '3D Float', ar: 'عائم ثلاثي الأبعاد' }, icon: '▤', group: '3d' },
  { value: 'circle3d', label: { en: '3D Circle', ar: 'دائري ثلاثي الأبعاد' }, icon: '⬤', group: '3d' },
];

const DEFAULT_FILL = '#3b82f6';
const DEFAULT_TEXT = '#ffffff';

export const isThreeDShape = (shape: string): boolean =>
  BUTTON_SHAPES.some(({ value, group }) => value === shape && group === '3d');

/**
 * Kept apart from BUTTON_SHAPES: a round shape has to be named here too, to get its 50% radius and
 * equal sides.
 */
export const isRoundShape = (shape: string): boolean => ['circle', 'circle3d', 'arcade3d'].includes(shape);

export const hasEqualSides = (shape: string): boolean => isRoundShape(shape) || shape === 'square';

export const clampByte = (value: number): number => clamp(Math.round(value), 0, 255);

/** Mixes a hex colour with white (amount above 0) or black (below 0); 1 and -1 are nothing but these. */
export function shadeColor(color: string, amount: number): string {
  const channels = hexChannels(color || '#888888');
  // Anything that cannot be read as hex, such as "tomato", is returned unchanged whatever the
  // amount.
  if (!channels) return color;
  const target = amount >= 0 ? 255 : 0;
  // Moves each channel by a share of its distance to the target: 59 at 0.28 gives 59 + 196 × 0.28
  // = 113.88, so 114. Amounts beyond 1 overshoot, and clampByte stops them at 0 or 255.
  const mixed = channels.map((channel) => clampByte(channel + (target - channel) * Math.abs(amount)));
  // Without the padding a channel below 16 would give one digit and shift the others.
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
}

const RADIUS: Readonly<Record<string, number>> = {
  rounded: 14,
  bevel3d: 10,
  clay3d: 22,
  glass3d: 14,
  float3d: 16,
};

const ROUND_SIZE = 80;
const SQUARE_SIZE = 70;

/** The outline. Round and square shapes also bring a size of their own, which fits into the size given. */
export function buttonShapeStyle(shape: string, width?: number, height?: number): CSSProperties {
  // A width or height of 0 counts as not given. With one side given, the usual size is still an
  // upper limit: a square 100 wide and of no height is 70 × 70.
  const equalSides = (usual: number) => {
    const side = Math.min(width || usual, height || usual);
    return { width: side, height: side };
  };
  if (isRoundShape(shape)) return { borderRadius: '50%', ...equalSides(ROUND_SIZE) };
  if (shape === 'square') return { borderRadius: 6, ...equalSides(SQUARE_SIZE) };
  // The clip path cuts whatever lies outside the triangle, outer shadows and parts of the borders
  // included.
  if (shape === 'triangle') return { borderRadius: 0, clipPath: 'polygon(50% 0, 100% 100%, 0 100%)' };
  // Rectangles and unknown names get 6.
  return { borderRadius: RADIUS[shape] ?? 6 };
}

interface SurfaceOptions {
  textColor?: string;
  transparent?: boolean;
  /** Recording, or marking a recording. */
  active?: boolean;
}

// Always the same four properties: a look that sets others would leave parts of the one before behind.
const border = (top: string, end: string, bottom: string, start: string): CSSProperties => ({
  borderTop: top,
  borderInlineEnd: end,
  borderBottom: bottom,
  borderInlineStart: start,
});

const frame = (line: string) => border(line, line, line, line);

/** Thin edges with a strong lower one, and a stripe where the text starts. */
const edges = (stripe: string, edge: string, bottom = edge) =>
  border(`1px solid ${edge}`, `1px solid ${edge}`, `3px solid ${bottom}`, `7px solid ${stripe}`);

const black = (percent: number) => `rgb(0 0 0 / ${percent}%)`;
const white = (percent: number) => `rgb(255 255 255 / ${percent}%)`;

/**
 * Red covers the button and its own colour only tints one end. That colour's stop lies at 160%, so
 * at 100% the mix has come (100 - 55) / (160 - 55), about 43%, of the way to it.
 */
function activeSurface(shape: string, fill: string): CSSProperties {
  // Flat shapes and those with a stripe keep the border widths that they have at rest, so the
  // caption does not move when a recording starts.
  const edge = () => {
    if (!isThreeDShape(shape)) return frame('2px solid #f87171');
    return isRoundShape(shape) ? frame('3px solid #f87171') : edges('#fecaca', '#f87171', '#b91c1c');
  };
  return {
    background: `linear-gradient(160deg, #dc2626 55%, ${fill} 160%)`,
    ...edge(),
    boxShadow: `0 0 14px rgb(239 68 68 / 45%), inset 0 2px 0 ${white(15)}`,
    transform: 'translateY(1px)',
  };
}

/**
 * Gives undefined for flat and unknown shapes, and the caller then draws a plain fill. Lengths are
 * whole pixels because boardLook halves the digits before "px" and rounds up: a stripe of 7px
 * becomes 4px.
 */
function threeDSurface(shape: string, fill: string): CSSProperties | undefined {
  const light = shadeColor(fill, 0.28);
  const dark = shadeColor(fill, -0.32);
  const deepest = shadeColor(fill, -0.48);
  switch (shape) {
    case 'bevel3d':
      // The shadow without blur is a solid strip under the button, which gives it its thickness.
      return {
        background: `linear-gradient(${light}, ${fill} 45%, ${dark})`,
        ...edges(light, deepest),
        boxShadow: `0 4px 0 ${deepest}, 0 6px 12px ${black(35)}, inset 0 1px 0 ${white(35)}`,
      };
    case 'clay3d':
      return {
        background: `radial-gradient(120% 90% at 30% 20%, ${light}, ${fill} 55%, ${dark})`,
        ...edges(light, dark),
        boxShadow: `0 8px 16px ${black(35)}, 0 2px 0 ${deepest}, inset 0 -6px 12px ${black(18)}, inset 0 4px 8px ${white(28)}`,
      };
    case 'glass3d':
      // The cc appended to the six hex digits is an alpha of 204 / 255, or 80%. The blur behind
      // the button shows only because the fill lets some of it through.
      return {
        background: `linear-gradient(160deg, ${white(12)}, ${black(35)}), ${shadeColor(fill, -0.55)}cc`,
        backdropFilter: 'blur(6px)',
        ...edges(light, shadeColor(fill, -0.2)),
        boxShadow: `6px 6px 14px ${black(45)}, -3px -3px 8px ${white(6)}, inset 0 1px 0 ${white(20)}`,
      };
    case 'arcade3d':
      return {
        background: `radial-gradient(circle at 35% 28%, ${light}, ${fill} 52%, ${dark})`,
        ...frame(`4px solid ${deepest}`),
        boxShadow: `0 5px 0 ${deepest}, 0 8px 14px ${black(40)}, inset 0 3px 6px ${white(35)}, inset 0 -4px 8px ${black(25)}`,
      };
    case 'float3d':
      return {
        background: `linear-gradient(${light}, ${fill} 60%, ${dark})`,
        ...edges(light, deepest),
        boxShadow: `inset 0 1px 0 ${white(25)}, 0 4px 0 ${deepest}, 0 10px 18px ${black(40)}, 0 18px 28px ${black(22)}`,
      };
    case 'circle3d':
      return {
        background: `radial-gradient(circle at 32% 28%, ${light}, ${fill} 48%, ${dark} 78%, ${deepest})`,
        ...frame(`4px solid ${deepest}`),
        boxShadow: `0 5px 0 ${deepest}, 0 9px 16px ${black(40)}, inset 0 3px 5px ${white(40)}, inset 0 -5px 10px ${black(28)}`,
      };
  }
}

/** Fill, edges and shadows; every tone comes from the one colour of the button. */
export function buttonSurfaceStyle(
  shape: string,
  color: string,
  { textColor, transparent, active }: SurfaceOptions = {},
): CSSProperties {
  const fill = color || DEFAULT_FILL;
  const text = { color: textColor || DEFAULT_TEXT };
  // Comes before the check for active, so a transparent button keeps its outline while it records.
  if (transparent) return { ...text, background: 'transparent', ...frame(`2px solid ${fill}`) };
  if (active) return { ...text, ...activeSurface(shape, fill) };
  // The invisible border takes the same 2px as the outline and the active frame, so switching
  // between them moves nothing. boardLook finds it by the text "solid transparent" to put a faint
  // edge there, so the wording matters.
  return {
    ...text,
    ...(threeDSurface(shape, fill) ?? { background: fill, ...frame('2px solid transparent') }),
  };
}
