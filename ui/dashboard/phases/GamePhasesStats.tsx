import { ChartColumn } from 'lucide-react';
import { useMemo } from 'react';
import type { Language, MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ExportButton } from '../../figures/ExportButton';
import { ReportSection } from '../../figures/reportBlocks';
import { type TeamBarRow, TeamBars } from '../../figures/TeamBars';
import type { DashboardButton } from '../dashboardPanels';
import { BallPossessionCard } from '../momentum/BallPossessionCard';
import { PanelButtonDistribution } from '../PanelButtonDistribution';
import { PitchThirdsCard } from '../press/PitchThirdsCard';
import { phaseName } from './phaseTimeline';
import { TimelineCard } from './TimelineCard';

interface GamePhasesStatsProps {
  panelLabel: string;
  panelButtons: readonly DashboardButton[];
  /** Those of the board. */
  scopedEvents: readonly MatchEvent[];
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
      {panelButtons.length > 0 ? (
        <PanelButtonDistribution title={title} buttons={panelButtons} scopedEvents={scopedEvents} />
      ) : (
        <NameDistribution title={title} events={scopedEvents} />
      )}
    </div>
  );
}

/** For a board whose buttons are gone: by the names that the events keep. */
function NameDistribution({ title, events }: { title: string; events: readonly MatchEvent[] }) {
  const { lang } = useLang();
  const rows = useMemo(() => rowsByName(events, lang), [events, lang]);
  if (rows.length === 0) return null;
  return (
    <ReportSection icon={<ChartColumn />} title={title}>
      <TeamBars rows={rows} />
    </ReportSection>
  );
}

function rowsByName(events: readonly MatchEvent[], lang: Language): TeamBarRow[] {
  const names = new Set(events.map((event) => phaseName(event, lang)));
  return [...names].filter(Boolean).map((name) => {
    const own = events.filter((event) => phaseName(event, lang) === name);
    return {
      ...{ key: name, label: name },
      home: own.filter(({ teamId }) => teamId === 'home'),
      away: own.filter(({ teamId }) => teamId === 'away'),
    };
  });
}
