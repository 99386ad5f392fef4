import { isRecord } from '../core/isRecord';
import { readJson, writeStored } from '../core/page/storage';
import { ARROW_STYLE_TOOLS } from './arrowVariants';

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

const TOOL_STYLE_OVERRIDES: Record<string, Partial<DrawingToolStyle>> = {
  spotlight: { color: '#eab308', opacity: 0.85, strokeWidth: 5, glow: true },
  'highlight-player': { color: '#22c55e', strokeWidth: 6, opacity: 1 },
  'move-player': { color: '#0ea5e9', strokeWidth: 6, opacity: 0.95 },
  'connect-nodes': { color: '#8b5cf6', shineColor: '#ffffff', strokeWidth: 4, opacity: 1 },
  'formation-area': { color: '#14b8a6', strokeWidth: 4, opacity: 0.55, filled: true },
  area: { color: '#f97316', strokeWidth: 4, opacity: 0.6, filled: true },
  arrow: { color: '#ef4444', strokeWidth: 7, opacity: 1 },
  magnifier: { color: '#ffffff', strokeWidth: 4, opacity: 1, glow: false },
  'vision-cone': { color: '#3b82f6', strokeWidth: 3, opacity: 0.45, filled: true },
  text: { color: '#ffffff', strokeWidth: 3, opacity: 1, glow: false },
  pen: { color: '#ec4899', strokeWidth: 5, opacity: 1 },
  circle: { color: '#22c55e', strokeWidth: 6, opacity: 1, filled: false },
  rect: { color: '#3b82f6', strokeWidth: 6, opacity: 1, filled: false },
  'player-marker': { color: '#a3e635', strokeWidth: 5, opacity: 1 },
  'tac-move': { color: '#ffffff', strokeWidth: 6, opacity: 1, glow: false },
  'tac-direction': { color: '#eab308', strokeWidth: 6, opacity: 1, glow: true },
  'tac-pass': { color: '#0ea5e9', strokeWidth: 5, opacity: 1, glow: false },
  'tac-press': { color: '#ef4444', strokeWidth: 5, opacity: 1, glow: false },
  'tac-defline': { color: '#eab308', strokeWidth: 5, opacity: 1, glow: false },
  'tac-zone': { color: '#3b82f6', strokeWidth: 4, opacity: 1, filled: true, glow: false },
  'tac-space': { color: '#22c55e', strokeWidth: 4, opacity: 1, filled: true, glow: false },
  select: { color: '#ef4444' },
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

const styleKeyOf = (tool: string) => (ARROW_STYLE_TOOLS.includes(tool) ? 'arrow' : tool);

export function defaultToolStyle(tool: string): DrawingToolStyle {
  const key = styleKeyOf(tool);
  return { ...DEFAULT_STYLE, ...(Object.hasOwn(TOOL_STYLE_OVERRIDES, key) ? TOOL_STYLE_OVERRIDES[key] : {}) };
}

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
