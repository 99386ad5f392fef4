import { isRecord } from '../core/isRecord';
import { readJson, writeStored } from '../core/page/storage';
import { factsOf } from './kinds';

export interface DrawingToolStyle {
  color: string;
  shineColor: string;
  /** Pixels of the drawing canvas. */
  strokeWidth: number;
  opacity: number;
  filled: boolean;
  lineStyle: string;
  glow: boolean;
  showMeasure: boolean;
  formationMode: string;
  magnifierZoom: number;
  ringScale: number;
  linkWidth: number;
}

/** By style key: the arrow tools share one entry. */
export type ToolStyles = Record<string, DrawingToolStyle>;

/** "transparent" is drawn as a nearly invisible element, not as nothing. */
export const TOOL_COLOR_PALETTE: readonly string[] = [
  '#ef4444',
  '#f97316',
  '#eab308',
  '#22c55e',
  '#14b8a6',
  '#3b82f6',
  '#8b5cf6',
  '#ec4899',
  '#ffffff',
  '#94a3b8',
  '#0ea5e9',
  '#a3e635',
  'transparent',
];

const DEFAULT_STYLE: DrawingToolStyle = {
  color: '#ef4444',
  shineColor: '#ffffff',
  strokeWidth: 7,
  opacity: 1,
  filled: true,
  lineStyle: 'solid',
  glow: true,
  showMeasure: false,
  formationMode: 'area',
  magnifierZoom: 1.5,
  ringScale: 1,
  linkWidth: 4.5,
};

const STYLE_RANGES: Partial<Record<keyof DrawingToolStyle, [min: number, max: number]>> = {
  strokeWidth: [1, 24],
  opacity: [0.1, 1],
  magnifierZoom: [1.5, 5],
  ringScale: [0.5, 2.2],
  linkWidth: [1.5, 14],
};

export type RangedStyleField = 'strokeWidth' | 'opacity' | 'magnifierZoom' | 'ringScale' | 'linkWidth';

export function clampStyleField(field: RangedStyleField, value: number): number {
  const [min, max] = STYLE_RANGES[field] ?? [value, value];
  return Math.min(max, Math.max(min, value));
}

const styleKeyOf = (tool: string) => (factsOf(tool).sharesArrowStyle ? 'arrow' : tool);

export const defaultToolStyle = (tool: string): DrawingToolStyle => ({
  ...DEFAULT_STYLE,
  ...factsOf(styleKeyOf(tool)).style,
});

export function toolStyle(styles: ToolStyles, tool: string): DrawingToolStyle {
  const key = styleKeyOf(tool);
  return (Object.hasOwn(styles, key) ? styles[key] : undefined) ?? defaultToolStyle(tool);
}

export const withToolStyle = (
  styles: ToolStyles,
  tool: string,
  change: Partial<DrawingToolStyle>,
): ToolStyles => ({ ...styles, [styleKeyOf(tool)]: { ...toolStyle(styles, tool), ...change } });

const STORAGE_KEY = 'zvp-tool-styles-v1';

/** Styles of older versions may lack fields: each is filled up from its tool's defaults. */
export function readToolStyles(): ToolStyles {
  const stored = readJson(STORAGE_KEY);
  if (!isRecord(stored)) return {};
  return Object.fromEntries(
    Object.entries(stored)
      .filter((entry): entry is [string, Record<string, unknown>] => isRecord(entry[1]))
      .map(([key, style]) => [key, { ...defaultToolStyle(key), ...style }]),
  );
}

export const storeToolStyles = (styles: ToolStyles) => writeStored(STORAGE_KEY, JSON.stringify(styles));
