/*
 * Draws one tab of the dashboard by looking up a view for the kind of its panel. The events are
 * narrowed to the panel once here, and the view gets both that scoped list and the full one, as
 * some cards need what other panels tagged. The handler that plays a clip travels by context
 * instead of props, so figures deep inside a view can reach it. The two views for phases and plain
 * boards share a frame of report, PDF buttons and side cards; the live handball view reads the
 * match context instead.
 */
import { type ComponentType, Suspense, useMemo } from 'react';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { type PlayEvent, PlayEventContext } from '../figures/playEvent';
import { HandballLiveDashboardTab } from '../handball/handballLive';
import { eventsInPanelScope } from '../model/panelScope';
import { actionsOf } from '../model/stats/actions';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';
import { DashboardPanelReport } from './DashboardPanelReport';
import { type DashboardPanelKind, dashboardPanelKind } from './dashboardPanelKind';
import { dashboardPanelButtons } from './dashboardPanels';
import { Individual2Dashboard } from './individual2/Individual2Dashboard';
import { BallPossessionCard } from './momentum/BallPossessionCard';
import { PanelButtonDistribution } from './PanelButtonDistribution';
import { PanelPdfButtons } from './PanelPdfButtons';
import type { ChosenPlayer, PanelViewProps } from './panelView';
import { GamePhasesStats } from './phases/GamePhasesStats';
import { QuickBoard, ScoutingBoard } from './playerBoards';
import { PossessionWindowsCard } from './press/PossessionWindowsCard';
import { PpdaCard } from './press/PpdaCard';
import { PressSection } from './press/PressSection';
import { useProReport } from './useProReport';

interface PanelDashboardProps extends ChosenPlayer {
  panel: TagPanel;
  /** All of the match that the dashboard counts. */
  events: MatchEvent[];
  /** Shows the clip of an event. Left out where the match is only looked at. */
  onPlayEvent?: PlayEvent;
}

/** One tab of the dashboard. */
export function PanelDashboard({ panel, events, onPlayEvent, ...chosen }: PanelDashboardProps) {
  const { lang } = useLang();
  const kind = dashboardPanelKind(panel);
  const buttons = useMemo(() => dashboardPanelButtons(panel), [panel]);
  // Scoping goes by both name and id of the panel. The result is kept between renders, so the
  // memos further down that depend on this list are not run again without need.
  const scopedEvents = useMemo(
    () => actionsOf(eventsInPanelScope(events, panel.name, panel.id)),
    [events, panel],
  );
  // Taken from a constant table, so the component type stays the same from render to render. A
  // component created here would be mounted anew each time and lose its state.
  const View = VIEWS[kind];
  return (
    <PlayEventContext value={onPlayEvent}>
      <View
        {...chosen}
        panel={panel}
        kind={kind}
        panelLabel={translateLabel(panel.name, lang)}
        buttons={buttons}
        events={events}
        scopedEvents={scopedEvents}
      />
    </PlayEventContext>
  );
}

/**
 * The side cards get all events, while the report, the PDF and the statistics get only those of
 * this panel.
 */
function GamePhasesView({ panel, kind, panelLabel, buttons, events, scopedEvents }: PanelViewProps) {
  // Created once and handed to both the frame and the statistics, so the two share one export and
  // its progress.
  const proReport = useProReport({ kind: 'phases', panelLabel, events: scopedEvents, buttons });
  return (
    <DashboardPanelReport
      kind="phases"
      panelLabel={panelLabel}
      events={scopedEvents}
      buttons={buttons}
      proReport={proReport}
      exports={<PanelPdfButtons panel={panel} events={scopedEvents} buttons={buttons} />}
      aside={
        <PressSection>
          <PossessionWindowsCard events={events} />
          <PpdaCard events={events} kind={kind} panelLabel={panelLabel} buttons={buttons} />
        </PressSection>
      }
    >
      <GamePhasesStats
        panelLabel={panelLabel}
        panelButtons={buttons}
        scopedEvents={scopedEvents}
        proReport={proReport}
      />
    </DashboardPanelReport>
  );
}

/**
 * Serves the kinds team and custom. The PPDA card looks at all events, the possession card and the
 * distribution only at those of the panel.
 */
function BoardView({ panel, kind, panelLabel, buttons, events, scopedEvents }: PanelViewProps) {
  const pick = usePick();
  // The report knows other names than the panel: team becomes standard, and custom stays custom.
  // The PPDA card still gets the panel's own kind.
  const reportKind = kind === 'team' ? 'standard' : 'custom';
  const proReport = useProReport({ kind: reportKind, panelLabel, events: scopedEvents, buttons });
  return (
    <DashboardPanelReport
      kind={reportKind}
      panelLabel={panelLabel}
      events={scopedEvents}
      buttons={buttons}
      proReport={proReport}
      exports={<PanelPdfButtons panel={panel} events={scopedEvents} buttons={buttons} />}
      aside={
        <PressSection>
          <PpdaCard events={events} kind={kind} panelLabel={panelLabel} buttons={buttons} />
          <BallPossessionCard scopedEvents={scopedEvents} panelLabel={panelLabel} />
        </PressSection>
      }
    >
      <PanelButtonDistribution
        title={pick(`${panelLabel} distribution`, `توزيع ${panelLabel}`)}
        buttons={buttons}
        scopedEvents={scopedEvents}
      />
    </DashboardPanelReport>
  );
}

/** Of all videos and whatever the filters hide: a score that counts half of the goals is none. */
function HandballLiveView() {
  // The props of the view are ignored on purpose, since the events passed there may already be
  // narrowed by video or filter.
  const match = useMatchPart('match');
  const events = useMatchPart('events');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  // Has no fallback, so the place stays empty while the tab inside is suspended.
  return (
    <Suspense>
      <HandballLiveDashboardTab {...{ match, events, homePlayers, awayPlayers }} />
    </Suspense>
  );
}

/**
 * The Record type makes the compiler ask for a view as soon as a kind is added.
 */
const VIEWS: Record<DashboardPanelKind, ComponentType<PanelViewProps>> = {
  phases: GamePhasesView,
  team: BoardView,
  custom: BoardView,
  'individual-scouting': ScoutingBoard,
  'individual-v2': Individual2Dashboard,
  'individual-quick': QuickBoard,
  'handball-live': HandballLiveView,
};
