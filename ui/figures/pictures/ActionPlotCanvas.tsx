import { useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { ACTION_PLOT_SIZE, type ActionPlotMode, renderActionPlot } from '../../model/images/actionPlot';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import { VisualFrame } from '../reportBlocks';
import { ReportPicture } from './ReportPicture';

export interface PlotLegendEntry {
  color: string;
  label: string;
  shape: 'dot' | 'cross';
}

interface ActionPlotCanvasProps {
  title: string;
  events: readonly MatchEvent[];
  attackRight?: boolean;
  mode: ActionPlotMode;
  legend: readonly PlotLegendEntry[];
  /** Stands in place of the picture when no event has a place. */
  empty: string;
}

/** Events on a small pitch, marked by how they ended or what kind of challenge they were. */
export function ActionPlotCanvas({
  title,
  events,
  attackRight = true,
  mode,
  legend,
  empty,
}: ActionPlotCanvasProps) {
  const { sport } = useMatchPart('match');
  const located = useMemo(() => events.filter(isLocated), [events]);
  const draw = useCallback(
    (pixelRatio: number) => renderActionPlot(located, { mode, attackRight, sport, pixelRatio }),
    [located, mode, attackRight, sport],
  );
  return (
    <div className="min-w-0">
      <VisualFrame
        label={title}
        count={located.length === events.length ? events.length : `${located.length}/${events.length}`}
      >
        <ReportPicture
          size={ACTION_PLOT_SIZE}
          draw={draw}
          label={title}
          empty={located.length === 0 && empty}
        />
      </VisualFrame>
      <ul className="mt-1.5 flex flex-wrap gap-x-3 gap-y-0.5 text-2xs text-muted-foreground">
        {legend.map(({ color, label, shape }) => (
          <li key={label} className="flex items-center gap-1">
            {shape === 'dot' ? (
              <span className="size-2 rounded-full" style={{ background: color }} />
            ) : (
              <Cross color={color} />
            )}
            {label}
          </li>
        ))}
      </ul>
    </div>
  );
}

const Cross = ({ color }: { color: string }) => (
  <svg
    viewBox="0 0 8 8"
    className="size-2"
    stroke={color}
    strokeWidth={1.8}
    strokeLinecap="round"
    aria-hidden
  >
    <path d="M1 1l6 6M7 1L1 7" />
  </svg>
);
