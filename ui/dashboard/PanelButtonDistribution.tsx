/*
 * Compares the two teams by the number of events made with each button. The events are grouped by
 * button, each group is split by team, and what remains is drawn as a pair of bars per row.
 */
import { ChartColumn } from 'lucide-react';
import { useMemo } from 'react';
import type { MatchEvent, TeamSide } from '../core/data/records';
import { counted } from '../core/texts/counted';
import { useLang } from '../core/texts/lang';
import { ReportSection } from '../figures/reportBlocks';
import { TeamBars } from '../figures/TeamBars';
import { eventGroups } from '../model/stats/eventDurations';
import { translateCleanLabel } from '../model/uiLabels';
import type { DashboardButton } from './dashboardPanels';

interface PanelButtonDistributionProps {
  title: string;
  buttons: readonly DashboardButton[];
  scopedEvents: readonly MatchEvent[];
}

/** Which team made how many events with each button. Nothing where no button has any. */
export function PanelButtonDistribution({ title, buttons, scopedEvents }: PanelButtonDistributionProps) {
  const { lang } = useLang();
  const rows = useMemo(() => {
    // An event whose team is neither home nor away lands in neither list. A button that has only
    // such events therefore drops out with the unused ones.
    const ofTeam = (events: MatchEvent[], team: TeamSide) => events.filter(({ teamId }) => teamId === team);
    return eventGroups(scopedEvents, buttons)
      .map(({ key, label, events }) => ({
        key,
        label: translateCleanLabel(label, lang),
        home: ofTeam(events, 'home'),
        away: ofTeam(events, 'away'),
      }))
      .filter(({ home, away }) => home.length + away.length > 0);
  }, [buttons, scopedEvents, lang]);
  // Stands below the hooks because React needs them to run in the same order on each render. The
  // heading counts the buttons given, which may be more than the rows drawn.
  if (rows.length === 0) return null;
  return (
    <ReportSection
      icon={<ChartColumn />}
      title={title}
      extra={
        buttons.length > 0 &&
        (lang === 'ar' ? `الأزرار: ${buttons.length}` : counted(buttons.length, 'button'))
      }
    >
      <TeamBars rows={rows} />
    </ReportSection>
  );
}
