import { type ComponentType, type ReactNode, useMemo } from 'react';
import { PanelErrorBoundary } from '../core/controls/PanelErrorBoundary';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { type PlayEvent, PlayEventContext } from '../figures/playEvent';
import { eventsInPanelScope } from '../model/panelScope';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import { DashboardPanelReport } from './DashboardPanelReport';
import { type DashboardPanelKind, dashboardPanelKind, isScoutingKind } from './dashboardPanelKind';
import { type DashboardButton, dashboardPanelButtons } from './dashboardPanels';
import { EmptyPanelNotice } from './EmptyPanelNotice';
import { MatchReportView } from './matchReport/MatchReportView';
import { BallPossessionCard } from './momentum/BallPossessionCard';
import { MatchMomentumChart } from './momentum/MatchMomentumChart';
import { PanelButtonDistribution } from './PanelButtonDistribution';
import { PanelPdfButtons } from './PanelPdfButtons';
import { GamePhasesStats } from './phases/GamePhasesStats';
import { PossessionWindowsCard } from './press/PossessionWindowsCard';
import { PpdaCard } from './press/PpdaCard';
import { isIndividualKind } from './press/ppdaTexts';
import { useProReport } from './useProReport';

interface ChosenPlayer {
  /** The empty text while nobody is chosen. */
  selectedPlayerId: string;
  onSelectPlayer: (playerId: string) => void;
}

interface PanelDashboardProps extends ChosenPlayer {
  panel: TagPanel;
  /** All of the match that the dashboard counts. */
  events: MatchEvent[];
  /** Shows the clip of an event. Left out where the match is only looked at. */
  onPlayEvent?: PlayEvent;
}

/** What the view of a board's kind is drawn from. */
export interface PanelViewProps extends ChosenPlayer {
  panel: TagPanel;
  kind: DashboardPanelKind;
  /** The board's name in the language of the interface. */
  panelLabel: string;
  buttons: readonly DashboardButton[];
  /** All of the match that the dashboard counts. */
  events: MatchEvent[];
  /** Those of the board. */
  scopedEvents: MatchEvent[];
}

/** One tab of the dashboard. */
export function PanelDashboard({ panel, events, onPlayEvent, ...chosen }: PanelDashboardProps) {
  const { lang } = useLang();
  const kind = dashboardPanelKind(panel);
  const buttons = useMemo(() => dashboardPanelButtons(panel), [panel]);
  const scopedEvents = useMemo(() => eventsInPanelScope(events, panel.name, panel.id), [events, panel]);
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

function GamePhasesView({ kind, panelLabel, buttons, events, scopedEvents }: PanelViewProps) {
  const proReport = useProReport({ kind: 'phases', panelLabel, events: scopedEvents, buttons });
  return (
    <DashboardPanelReport
      kind="phases"
      panelLabel={panelLabel}
      events={scopedEvents}
      buttons={buttons}
      proReport={proReport}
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

function BoardView({ panel, kind, panelLabel, buttons, events, scopedEvents }: PanelViewProps) {
  const pick = usePick();
  const reportKind = kind === 'team' ? 'standard' : 'custom';
  const proReport = useProReport({ kind: reportKind, panelLabel, events: scopedEvents, buttons });
  const isIndividual = isIndividualKind(kind);
  return (
    <DashboardPanelReport
      kind={reportKind}
      panelLabel={panelLabel}
      events={scopedEvents}
      buttons={buttons}
      proReport={proReport}
      exports={<PanelPdfButtons panel={panel} events={scopedEvents} buttons={buttons} />}
      empty={isIndividual && <EmptyPanelNotice panel={panel} />}
      first={isIndividual && <MatchMomentumChart events={scopedEvents} panelLabel={panelLabel} />}
      aside={
        <PressSection>
          <PpdaCard
            events={isIndividual ? scopedEvents : events}
            kind={kind}
            panelLabel={panelLabel}
            buttons={buttons}
          />
          {!isIndividual && <BallPossessionCard scopedEvents={scopedEvents} panelLabel={panelLabel} />}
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

/** The boards for players. */
function MatchReport(props: PanelViewProps) {
  const { panel, kind, panelLabel, buttons, scopedEvents, selectedPlayerId, onSelectPlayer } = props;
  return (
    <PanelErrorBoundary label="تعذر عرض تقرير الفريق / Team report">
      <MatchReportView
        panel={panel}
        events={scopedEvents}
        isScouting={isScoutingKind(kind)}
        selectedPlayerId={selectedPlayerId}
        onSelectPlayer={onSelectPlayer}
        first={<MatchMomentumChart events={scopedEvents} panelLabel={panelLabel} />}
        aside={
          <PressSection>
            <PpdaCard events={scopedEvents} kind={kind} panelLabel={panelLabel} buttons={buttons} />
          </PressSection>
        }
      />
    </PanelErrorBoundary>
  );
}

function PressSection({ children }: { children: ReactNode }) {
  const pick = usePick();
  return (
    <section
      aria-label={pick('Press & PPDA', 'الضغط و PPDA')}
      className="grid min-w-0 grid-cols-[repeat(auto-fit,minmax(22rem,1fr))] content-start gap-3"
    >
      {children}
    </section>
  );
}

const VIEWS: Record<DashboardPanelKind, ComponentType<PanelViewProps>> = {
  phases: GamePhasesView,
  team: BoardView,
  custom: BoardView,
  'individual-scouting': MatchReport,
  'individual-v2': BoardView,
  'individual-quick': MatchReport,
  'handball-live': BoardView,
};
