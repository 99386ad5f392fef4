import type { CSSProperties } from 'react';

/** The colours of series that are no teams. Further series begin again. */
export const CHART_PALETTE = [
  '#AEE51A',
  '#FF6B7A',
  '#8BC412',
  '#C8F04A',
  '#CA8A04',
  '#06b6d4',
  '#F25C45',
  '#6FA3C8',
  '#14b8a6',
  '#6B900F',
];

export const CHART_TOOLTIP_STYLE: CSSProperties = {
  background: 'hsl(var(--card))',
  border: '1px solid hsl(var(--border))',
  borderRadius: 12,
  fontSize: 11,
  color: 'hsl(var(--foreground))',
};

/**
 * The ground of a figure in a grid, by its share of the largest one: never so strong that the text of the page, dark or
 * light, can't be read on it.
 */
export const shareTint = (color: string, share: number) =>
  `color-mix(in srgb, ${color} ${Math.round(8 + 37 * share)}%, transparent)`;

/** In every bar and chart. */
export const TEAM_FILLS = { home: 'hsl(var(--primary))', away: 'hsl(var(--destructive))' };
