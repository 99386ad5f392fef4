/*
 * Plots the events that have a place as a framed picture with a legend below. The sport comes from
 * the match context, the rest from props, and `draw` joins them with the scale that
 * `ReportPicture` hands over.
 */
import { useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { ACTION_PLOT_SIZE, type ActionPlotMode, renderActionPlot } from '../../model/images/actionPlot';
import type { PictureOptions } from '../../model/images/canvas';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import { VisualFrame } from '../reportBlocks';
import { PlotLegend, type PlotLegendEntry } from './PlotLegend';
import { ReportPicture } from './ReportPicture';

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
  // Kept by `useMemo` because `draw` depends on it: a fresh array at each render would make a new
  // `draw`, and the picture would be drawn again.
  const located = useMemo(() => events.filter(isLocated), [events]);
  const draw = useCallback(
    (scale: PictureOptions) => renderActionPlot(located, { mode, attackRight, sport, ...scale }),
    [located, mode, attackRight, sport],
  );
  // The count tells when places are missing: 9 events of which 7 are located give "7/9", and 9 of
  // 9 give just 9.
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
      <PlotLegend entries={legend} />
    </div>
  );
}
