/*
 * Lays out the view of a board of match phases. The board's events go unchanged to four figures,
 * each of which takes what it needs from them, while the buttons go to the distribution alone.
 * From 1200 pixels on, three cards stand beside the distribution, with the export button across
 * both columns; below that, everything is stacked in the same order.
 */
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { ExportButton } from '../../figures/ExportButton';
import type { DashboardButton } from '../dashboardPanels';
import { BallPossessionCard } from '../momentum/BallPossessionCard';
import { PanelButtonDistribution } from '../PanelButtonDistribution';
import { PitchThirdsCard } from '../press/PitchThirdsCard';
import { TimelineCard } from './TimelineCard';

interface GamePhasesStatsProps {
  panelLabel: string;
  panelButtons: readonly DashboardButton[];
  /** Those of the board. */
  scopedEvents: readonly MatchEvent[];
  /**
   * The caller runs the export and holds its state; here the flag merely marks the button as busy.
   */
  proReport: { isExporting: boolean; exportProReport: () => void };
}

/** Where, by whom and when the phases of a match were tagged. */
export function GamePhasesStats({ panelLabel, panelButtons, scopedEvents, proReport }: GamePhasesStatsProps) {
  const pick = usePick();
  const title = pick('Phase distribution', 'توزيع المراحل');
  return (
    <div className="grid gap-3 min-[1200px]:grid-cols-2">
      <div className="flex justify-end min-[1200px]:col-span-2">
        <ExportButton busy={proReport.isExporting} onClick={proReport.exportProReport}>
          {pick('Pro report', 'تقرير احترافي')}
        </ExportButton>
      </div>
      <div className="flex min-w-0 flex-col gap-3">
        <PitchThirdsCard events={scopedEvents} />
        <BallPossessionCard scopedEvents={scopedEvents} panelLabel={panelLabel} />
        <TimelineCard events={scopedEvents} />
      </div>
      <PanelButtonDistribution title={title} buttons={panelButtons} scopedEvents={scopedEvents} />
    </div>
  );
}
