/*
 * Puts together the whole match report for one team at a time. The board's events are split into a
 * home and an away report, the viewed side picks one of them, and nearly all sections draw from
 * that one object. The side exported is a second state that follows the view but can be moved on
 * its own. Five sections are also used as slides of the coach mode. What is shown depends on two
 * separate checks, whether the board has events at all and whether the viewed team has some, and
 * on isScouting for the rating and pressing sections. Those below the opening grid sit in
 * SeenLater with a height given for each.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { reportButtonsOf } from '../../boards/reportButtons';
import { PanelErrorBoundary } from '../../core/controls/PanelErrorBoundary';
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { CoachModeSlideshow, type CoachSlide } from '../../figures/CoachModeSlideshow';
import { FourPillarRatingPanel } from '../../figures/FourPillarRatingPanel';
import { GoalkeeperReport } from '../../figures/goalkeeper/GoalkeeperReport';
import { HalfPeriodStats } from '../../figures/HalfPeriodStats';
import { PhysicalEndurancePanel } from '../../figures/PhysicalEndurancePanel';
import { PlayerVsTeamActions } from '../../figures/PlayerVsTeamActions';
import { SeenLater } from '../../figures/pictures/SeenLater';
import { ReportShell } from '../../figures/reportBlocks';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { useRatedBoard } from '../../figures/useRatedBoard';
import { hasGoalkeeperEvents } from '../../model/stats/goalkeeping';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { useKept } from '../../session/keptState';
import { useMatchPart } from '../../session/MatchContext';
import { EmptyNotice, EmptyPanelNotice } from '../EmptyPanelNotice';
import { AttackSequencesSection } from './AttackSequencesSection';
import { ActionPagesPitchSpots } from './actions/ActionPagesPitchSpots';
import { ExecutiveSummarySection } from './ExecutiveSummarySection';
import { HeadToHeadSection } from './HeadToHeadSection';
import { MatchReportBar } from './MatchReportBar';
import { MatchReportHero } from './MatchReportHero';
import { PassNetworkMatrix } from './PassNetworkMatrix';
import { PitchThirdsSection } from './PitchThirdsSection';
import { PlayerEventTypeTable } from './PlayerEventTypeTable';
import {
  PressLineSection,
  PressureHeatmaps,
  TeamGoalMouthSection,
  TeamPassNetworkSection,
} from './pitchSections';
import { reportedTeam } from './reportedTeam';
import { TeamPlayersTable } from './TeamPlayersTable';
import { typesOfSides } from './typesOfSides';

interface MatchReportViewProps {
  /**
   * Its buttons lead to the event types of the two action matrices, and its name goes into the
   * notice for a team without events.
   */
  panel: TagPanel;
  /** Those of the board. */
  events: readonly MatchEvent[];
  /** With ratings, pressing and what players add to the team. */
  isScouting: boolean;
  /**
   * Optional throughout: it only marks a player in the bar, the players table and the comparison
   * of player and team, and does not filter the report.
   */
  selectedPlayerId?: string;
  /** Hears the empty text when nobody is chosen any more. */
  onSelectPlayer?: (playerId: string) => void;
  /** Stands above the figures of the team. */
  first: ReactNode;
  /** What the figures mean for the match: beside them where there is room. */
  aside: ReactNode;
}

/**
 * Two panels side by side from 1200px on, stacked below that. The child selector gives both the
 * full height of the row, which items-start alone would not do for the shorter one.
 */
const PAIR = 'grid items-start gap-3 min-[1200px]:grid-cols-2 [&>*]:h-full';

/** A match as a report about one team at a time. */
export function MatchReportView({
  panel,
  events,
  isScouting,
  selectedPlayerId,
  onSelectPlayer,
  first,
  aside,
}: MatchReportViewProps) {
  const { lang } = useLang();
  const pick = usePick();
  const match = useNamedMatch();
  // The same list goes into both reportedTeam calls. The sections further down take team.players,
  // not this list.
  const players = useMatchPart('allPlayers');
  // The events of the match from the session, as opposed to `events`, which holds those of this
  // board. Summary, action spots and pressure heatmaps get them in addition to the team.
  const allEvents = useMatchPart('events');
  // Built from the events of both teams, not just the viewed one, and shared by the summary, the
  // rating panels and the players table. Switching the side therefore does not change its input.
  const board = useRatedBoard(events, isScouting);
  // Stays undefined until somebody picks a side, so the default below can still follow the events
  // while they come in. No choice with 0 home and 40 away events shows away; 0 and 0 shows home.
  // Storing that default here would freeze it, and a real choice could no longer be told from it.
  const [chosen, setViewed] = useKept<TeamSide | undefined>('dashboard.team', undefined);
  // Ordinary component state, unlike the chosen side: the presentation is closed again whenever
  // the view is mounted anew.
  const [isCoachMode, setCoachMode] = useState(false);

  // Memoised for its identity too. The event types below depend on it, and a new value on each
  // render would have them worked out again each time.
  const buttons = useMemo(() => reportButtonsOf(panel.buttons), [panel.buttons]);
  // Both reports are built whatever side is viewed: the head-to-head needs the two of them, the
  // default side compares their event counts, and the export may be set to the team that is not on
  // screen.
  const teams = useMemo(
    () => ({
      home: reportedTeam('home', match, players, events),
      away: reportedTeam('away', match, players, events),
    }),
    [match, players, events],
  );
  // Of a match in which the opponent alone was tagged there is no other report.
  const viewed = chosen ?? (teams.home.events.length === 0 && teams.away.events.length > 0 ? 'away' : 'home');
  // Takes the viewed side as its starting value on the first render only; React ignores the
  // argument afterwards. From then on it changes through the export select or together with a
  // choice of the viewed side.
  const [exported, setExported] = useState(viewed);
  // Follows the view alone. The bar is given teams[exported] instead, so figures on screen and
  // exported reports may belong to different teams.
  const team = teams[viewed];
  // One result serves both matrices: the defence and attack lists become their columns, and the
  // labels are shared. It depends on the viewed team's events, so the columns can change with the
  // side.
  const types = useMemo(() => typesOfSides(buttons, team.events), [buttons, team.events]);
  // Concerns the viewed team only. If home has 30 events and away none, viewing away still shows
  // the hero, with a notice below it, while the sections that need events are dropped. The case of
  // a board without any events is checked separately on `events`.
  const isEmpty = team.events.length === 0;

  // This element and the four after it are placed twice, on the page and in the slides, so a
  // changed prop reaches both places. React mounts an element separately wherever it appears, so
  // state inside a section is not shared between page and slide.
  const summary = <ExecutiveSummarySection team={team} board={board} allEvents={allEvents} />;
  // Gets both sides' events in fixed order, so its content stays the same when the viewed side
  // changes.
  const headToHead = <HeadToHeadSection homeEvents={teams.home.events} awayEvents={teams.away.events} />;
  const thirds = <PitchThirdsSection team={team} />;
  const network = <TeamPassNetworkSection team={team} />;
  const actions = <ActionPagesPitchSpots buttons={buttons} team={team} allEvents={allEvents} />;
  // Their order here is the order of the list handed to the slideshow. Without events the list is
  // empty, under the same condition that leaves out onCoachMode and so disables the button in the
  // bar.
  const slides: CoachSlide[] = isEmpty
    ? []
    : [
        { id: 'exec', title: pick('Executive Summary', 'الملخص التنفيذي'), node: summary },
        { id: 'h2h', title: pick('Head-to-Head', 'مقارنة الفريقين'), node: headToHead },
        { id: 'thirds', title: pick('Pitch Thirds', 'ثلثات الملعب'), node: thirds },
        { id: 'network', title: pick('Pass Network', 'شبكة التمريرات'), node: network },
        { id: 'actions', title: pick('Action Spots', 'نقاط العمل'), node: actions },
      ];

  return (
    <ReportShell>
      <MatchReportBar
        viewed={viewed}
        onView={(side) => {
          // Choosing a side to view moves the export along with it, the export select moves only
          // the export. After viewing away both are away; setting the export to home then leaves
          // away on screen. Without the second call the bar could go on exporting the team just
          // left.
          setViewed(side);
          setExported(side);
        }}
        team={teams[exported]}
        onExportTeam={setExported}
        panelEvents={events}
        buttons={buttons}
        selectedPlayerId={selectedPlayerId}
        onSelectPlayer={onSelectPlayer}
        onCoachMode={isEmpty ? undefined : () => setCoachMode(true)}
      />
      {events.length === 0 ? (
        <>
          {first}
          <EmptyPanelNotice panel={panel} />
          {aside}
        </>
      ) : (
        <div className="grid gap-3 min-[1200px]:grid-cols-[minmax(0,1fr)_26rem] min-[1600px]:grid-cols-[minmax(0,1fr)_32.5rem]">
          <div className="flex min-w-0 flex-col gap-3">
            {first}
            <MatchReportHero team={team} />
            {isEmpty ? (
              <EmptyNotice>
                {pick(
                  `No ${translateLabel(panel.name, lang)} events for this team yet.`,
                  `لا أحداث ${isScouting ? 'سكوتينج' : 'فردية'} لهذا الفريق بعد.`,
                )}
              </EmptyNotice>
            ) : (
              <>
                <HalfPeriodStats events={team.events} ofTeam={viewed} />
                <div className="grid flex-1 gap-3 md:grid-cols-2">
                  {headToHead}
                  {thirds}
                </div>
              </>
            )}
          </div>
          <div className="flex min-w-0 flex-col gap-3">
            {!isEmpty && summary}
            {aside}
          </div>
        </div>
      )}
      {!isEmpty && (
        <>
          {isScouting && (
            <>
              <SeenLater height={760}>
                <div className={PAIR}>
                  <PanelErrorBoundary label="تعذر عرض التقييم الرباعي / Four-pillar rating">
                    <FourPillarRatingPanel
                      events={team.events}
                      comparedEvents={events}
                      board={board}
                      players={team.players}
                      onSelectPlayer={onSelectPlayer}
                    />
                  </PanelErrorBoundary>
                  <PhysicalEndurancePanel
                    events={events}
                    board={board}
                    players={team.players}
                    side={viewed}
                    buttons={buttons}
                    onSelectPlayer={onSelectPlayer}
                  />
                </div>
              </SeenLater>
              <SeenLater height={800}>
                <TeamPlayersTable
                  team={team}
                  board={board}
                  selectedPlayerId={selectedPlayerId}
                  onSelectPlayer={onSelectPlayer}
                />
              </SeenLater>
            </>
          )}
          <SeenLater height={5000}>{actions}</SeenLater>
          <SeenLater height={600}>
            <PlayerEventTypeTable
              title={pick('Defence Actions Matrix', 'مصفوفة الأفعال الدفاعية')}
              eventTypes={types.defence}
              labels={types.labels}
              team={team}
            />
          </SeenLater>
          <SeenLater height={600}>
            <PlayerEventTypeTable
              title={pick('Attack Actions Matrix', 'مصفوفة الأفعال الهجومية')}
              eventTypes={types.attack}
              labels={types.labels}
              team={team}
            />
          </SeenLater>
          {isScouting && (
            <SeenLater height={620}>
              <div className="flex flex-col gap-3">
                <PlayerVsTeamActions
                  players={team.players}
                  events={team.events}
                  focusPlayerId={selectedPlayerId}
                  attackRight={team.attackRight}
                  onSelectPlayer={onSelectPlayer}
                />
              </div>
            </SeenLater>
          )}
          {isScouting && (
            <SeenLater height={500}>
              <div className={PAIR}>
                <PressLineSection team={team} />
                <PressureHeatmaps team={team} allEvents={allEvents} />
              </div>
            </SeenLater>
          )}
          <SeenLater height={500}>
            <div className={PAIR}>
              {network}
              <TeamGoalMouthSection team={team} />
            </div>
          </SeenLater>
          <SeenLater height={500}>
            <div className="flex flex-col gap-3">
              <AttackSequencesSection team={team} />
              <PassNetworkMatrix team={team} />
            </div>
          </SeenLater>
          {hasGoalkeeperEvents(team.events) && (
            <SeenLater height={480}>
              <PanelErrorBoundary label="تعذر عرض تقرير الحراسة / Goalkeeping">
                <GoalkeeperReport
                  mode="team"
                  teamLabel={team.name}
                  teamEvents={team.events}
                  players={team.players}
                />
              </PanelErrorBoundary>
            </SeenLater>
          )}
        </>
      )}
      <CoachModeSlideshow slides={slides} open={isCoachMode} onClose={() => setCoachMode(false)} />
    </ReportShell>
  );
}
