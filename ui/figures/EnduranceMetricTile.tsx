/*
 * Draws a KpiTile with an optional small line below it, and hands `color` on as the accent of the
 * tile. The title sits on the wrapper, so hovering over either part shows it.
 */
import type { ReactNode } from 'react';
import { KpiTile } from './reportBlocks';

interface EnduranceMetricTileProps {
  label: string;
  value: ReactNode;
  /** Steps back below the figure. */
  sub?: ReactNode;
  /** Judges the figure. */
  color?: string;
  /** Tells what is counted. */
  title?: string;
  size?: 'lead' | 'md' | 'sm';
}

export const EnduranceMetricTile = ({
  label,
  value,
  sub,
  color,
  title,
  size = 'sm',
}: EnduranceMetricTileProps) => (
  <div title={title} className="min-w-0">
    <KpiTile value={value} label={label} accent={color} size={size} />
    {sub && <p className="truncate text-2xs text-muted-foreground tabular-nums">{sub}</p>}
  </div>
);
