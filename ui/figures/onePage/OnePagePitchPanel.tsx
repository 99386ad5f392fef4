import type { ReactNode } from 'react';
import { PlotLegend, type PlotLegendEntry } from '../pictures/PlotLegend';
import { VisualFrame } from '../reportBlocks';

interface OnePagePitchPanelProps {
  title: string;
  count: number;
  /** How many of them have a place. Without any the `empty` text stands in place of the map. */
  located: number;
  empty: string;
  legend: readonly PlotLegendEntry[];
  children: ReactNode;
}

/** One map of the sheet. */
export const OnePagePitchPanel = ({
  title,
  count,
  located,
  empty,
  legend,
  children,
}: OnePagePitchPanelProps) => (
  <div className="min-w-0">
    <VisualFrame
      label={title}
      count={<bdi dir="ltr">{located === count ? count : `${located}/${count}`}</bdi>}
    >
      {located > 0 ? (
        children
      ) : (
        <p className="grid aspect-video w-full place-items-center rounded-md bg-foreground/[0.045] text-muted-foreground text-xs">
          {empty}
        </p>
      )}
    </VisualFrame>
    {located > 0 && <PlotLegend entries={legend} />}
  </div>
);
