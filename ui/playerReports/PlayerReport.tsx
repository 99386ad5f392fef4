/*
 * Puts together the on-screen report of one player from the open match. The outer component finds
 * the player, and the inner one derives a single data object and one rating, which feed the
 * header, the sections, the slides and the exports. View mode, scouting and the presence of events
 * then decide which sections appear. The filter choices are held here because the glance tiles,
 * the full view and the CSV export share them.
 */
import { Download } from 'lucide-react';
import { useMemo, useState } from 'react';
import { reportButtonsOf } from '../boards/reportButtons';
import { Button } from '../core/controls/Button';
import { PanelErrorBoundary } from '../core/controls/PanelErrorBoundary';
import type { MatchEvent, Player } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { CoachModeSlideshow } from '../figures/CoachModeSlideshow';
import { FourPillarRatingPanel } from '../figures/FourPillarRatingPanel';
import { GoalkeeperReport } from '../figures/goalkeeper/GoalkeeperReport';
import { HalfPeriodStats } from '../figures/HalfPeriodStats';
import { IndividualPlayerOnePage } from '../figures/onePage/IndividualPlayerOnePage';
import { PhysicalEndurancePanel } from '../figures/PhysicalEndurancePanel';
import { PlayerVsTeamActions } from '../figures/PlayerVsTeamActions';
import { SeenLater } from '../figures/pictures/SeenLater';
import { ReportShell } from '../figures/reportBlocks';
import { useKeptMatch } from '../figures/useKeptMatch';
import { useRatedBoard } from '../figures/useRatedBoard';
import { hasGoalkeeperContext } from '../model/stats/goalkeeping';
import type { TagPanel } from '../model/tagPanel';
import { useKept } from '../session/keptState';
import { useMatchPart } from '../session/MatchContext';
import { usePlayerRecord } from '../session/playerRecord';
import { ScoutingDossier } from './dossier/ScoutingDossier';
import { EventGlance } from './EventGlance';
import { FullView, type FullViewChoices, NO_CHOICES } from './full/FullView';
import { PlayerReportHeader, type PlayerReportViewMode } from './header/PlayerReportHeader';
import { LinkedActionsPanel } from './links/LinkedActionsPanel';
import { LinkedEventsList } from './links/LinkedEventsList';
import { PlayerActionsData } from './PlayerActionsData';
import { exportPlayerReportCsv } from './playerCsv';
import { playerReportData } from './playerReportData';
import { playerReportSlides } from './playerReportSlides';
import { filterPlayerEvents, withType } from './touches/eventFilter';
import { usePlayerReportExport } from './usePlayerReportExport';
import { RadarGroupMaps } from './visual/RadarGroupMaps';

interface PlayerReportProps {
  playerId: string;
  /**
   * The name matters beyond display: when isScouting is not given, a panel called 'Scouting' turns
   * the scouting layout on.
   */
  panel: Pick<TagPanel, 'name' | 'buttons'>;
  /** All of the board. */
  events: readonly MatchEvent[];
  /** With the dossier in place of the one-page sheet. */
  isScouting?: boolean;
  /**
   * Only a starting value for the kept view; without it the report starts as 'visual'.
   */
  defaultViewMode?: PlayerReportViewMode;
}

/** Everything about one player of the open match. Nothing for who is not in its squads. */
export function PlayerReport({ playerId, ...props }: PlayerReportProps) {
  // Looked up again on each render, so the report disappears when the player leaves the squads.
  // Doing it in a component of its own lets the hooks of ReportOf count on a player, with no early
  // return among them.
  const player = useMatchPart('allPlayers').find(({ id }) => id === playerId);
  return player ? <ReportOf {...props} player={player} /> : null;
}

/** It serves all players that are chosen one after the other: the view stays as it was set. */
function ReportOf({
  player,
  panel,
  events: scopeEvents,
  isScouting = panel.name === 'Scouting',
  defaultViewMode = 'visual',
}: Omit<PlayerReportProps, 'playerId'> & { player: Player }) {
  const { lang } = useLang();
  const pick = usePick();
  // The whole object is a dependency of the data below, so the memo holds only as long as
  // useKeptMatch returns the same object.
  const kept = useKeptMatch();
  const { match, allPlayers, allEvents } = kept;
  const [viewMode, setViewMode] = useKept('playerReport.view', defaultViewMode);
  // Plain state, unlike the view and the choices, which go through useKept under their own keys.
  const [isCoachMode, setCoachMode] = useState(false);
  const { photoUrl, minutesPlayed } = usePlayerRecord(player.id);

  // Memoised because the list is a dependency of data: a new array on each render would make the
  // whole report data be computed again.
  const buttons = useMemo(() => reportButtonsOf(panel.buttons), [panel.buttons]);
  const data = useMemo(
    () => playerReportData({ ...kept, player, buttons, scopeEvents }),
    [kept, player, buttons, scopeEvents],
  );
  // attackRight also picks the team for the half-time figures: true is passed on as 'home', false
  // as 'away'.
  const { events, sideEvents, attackRight, links } = data;
  // Rated from the events of the whole board and not just the player's own. The same rating goes
  // to the header, the PDF, the dossier, the radar and the slides, so they cannot disagree.
  const board = useRatedBoard(scopeEvents, isScouting);
  const rating = board.ratingOf(player);
  // Includes the player, who is picked out in the team comparison by focusPlayerId.
  const teammates = useMemo(
    () => allPlayers.filter(({ teamId }) => teamId === player.teamId),
    [allPlayers, player.teamId],
  );
  // The filter choices are not handed over here, in contrast to the CSV export, which follows them
  // in the full view.
  const { saving, exportPdf } = usePlayerReportExport({ data, rating, photoUrl });

  const [choices, setChoices] = useKept('playerReport.choices', NO_CHOICES);
  // Merges one level deep. A change that carries a filter replaces the whole filter, as a press on
  // a glance tile does, while the other choices stay.
  const choose = (change: Partial<FullViewChoices>) => setChoices({ ...choices, ...change });
  // Filters the player's own events. The result is used only in the full view, by FullView and the
  // CSV export; the compact view works with the unfiltered events.
  const filteredEvents = useMemo(() => filterPlayerEvents(events, choices.filter), [events, choices.filter]);

  // Any mode other than 'full' counts as compact.
  const isFull = viewMode === 'full';
  // Asks about the unfiltered events, so a filter that lets nothing through does not take the full
  // view away, and with it the means to change the filter.
  const hasEvents = events.length > 0;
  // Scouting replaces the one-page sheet with the dossier and adds the rating, endurance and team
  // comparisons. Half-time figures, linked actions and the action tables come with scouting or the
  // full view, while the radar and the linked list below are for compact scouting. The glance gets
  // its handler only in the full view, where the filter has an effect; elsewhere its tiles open
  // clips. Coach mode is offered only when the player has events.
  return (
    <ReportShell>
      <PlayerReportHeader
        data={data}
        rating={rating}
        photoUrl={photoUrl}
        typedMinutes={minutesPlayed}
        viewMode={viewMode}
        onViewMode={setViewMode}
        onCoachMode={hasEvents ? () => setCoachMode(true) : undefined}
        saving={saving}
        onExportPdf={exportPdf}
      >
        <Button
          size="sm"
          variant="ghost"
          className="px-2"
          icon={<Download />}
          // A filter that cannot be seen may not leave anything out.
          onClick={() =>
            void exportPlayerReportCsv({ data, filteredEvents: isFull ? filteredEvents : events, lang })
          }
        >
          CSV
        </Button>
      </PlayerReportHeader>
      {!isScouting && (
        <PanelErrorBoundary label="تعذر عرض صفحة تقرير اللاعب / Player one-page report">
          <IndividualPlayerOnePage
            player={player}
            playerEvents={events}
            teamEvents={sideEvents}
            allEvents={allEvents}
            allPlayers={allPlayers}
            attackRight={attackRight}
            sport={match.sport}
            photoUrl={photoUrl}
            actionData={data.actionData}
          />
        </PanelErrorBoundary>
      )}
      {hasGoalkeeperContext(player, events) && (
        <PanelErrorBoundary label="تعذر عرض تقرير الحارس / Goalkeeper report">
          <GoalkeeperReport player={player} playerEvents={events} />
        </PanelErrorBoundary>
      )}
      {(isScouting || isFull) && (
        <>
          <HalfPeriodStats events={events} ofTeam={attackRight ? 'home' : 'away'} />
          <LinkedActionsPanel links={links} players={allPlayers} />
        </>
      )}
      {isScouting && (
        <>
          <SeenLater height={900}>
            <PanelErrorBoundary label="تعذر عرض ملف السكوتينج / Scouting dossier">
              <ScoutingDossier
                player={player}
                events={events}
                buttons={buttons}
                players={allPlayers}
                allEvents={allEvents}
                rating={rating}
              />
            </PanelErrorBoundary>
          </SeenLater>
          {hasEvents && (
            <SeenLater height={620}>
              <div className="grid items-start gap-3 min-[1200px]:grid-cols-2 [&>*]:h-full">
                <PanelErrorBoundary label="تعذر عرض التقييم الرباعي / Four-pillar rating">
                  <FourPillarRatingPanel events={events} board={board} player={player} />
                </PanelErrorBoundary>
                <PhysicalEndurancePanel events={events} board={board} player={player} buttons={buttons} />
              </div>
            </SeenLater>
          )}
        </>
      )}
      {(isScouting || isFull) && hasEvents && (
        <SeenLater height={700}>
          <PlayerActionsData data={data.actionData} />
        </SeenLater>
      )}
      {isScouting && hasEvents && (
        <SeenLater height={620}>
          <div className="flex flex-col gap-3">
            <PlayerVsTeamActions
              players={teammates}
              events={events}
              compareEvents={sideEvents}
              focusPlayerId={player.id}
              attackRight={attackRight}
            />
          </div>
        </SeenLater>
      )}
      <EventGlance
        buttons={data.glanceButtons}
        chosenType={choices.filter.type}
        onChooseType={isFull ? (type) => choose({ filter: withType(type) }) : undefined}
      />
      {isFull && hasEvents && (
        <FullView
          data={data}
          board={board}
          isScouting={isScouting}
          panelName={panel.name}
          filteredEvents={filteredEvents}
          choices={choices}
          onChoose={choose}
        />
      )}
      {!isFull && isScouting && (
        <>
          {hasEvents && (
            <SeenLater height={520}>
              <RadarGroupMaps player={player} events={events} rating={rating} />
            </SeenLater>
          )}
          {hasEvents && (
            <SeenLater height={400}>
              <LinkedEventsList links={links} players={allPlayers} />
            </SeenLater>
          )}
        </>
      )}
      {!isFull && (
        <p className="px-1 text-muted-foreground text-xs">
          {isScouting
            ? pick(
                'Compact view. Use EN / AR for the full print report, or Full for deep on-screen analysis.',
                'وضع مختصر. استخدم EN / AR للتقرير الكامل، أو «كامل» لمزيد من التفاصيل على الشاشة.',
              )
            : pick(
                'This matches the PDF export layout. Use EN PDF / AR PDF above to download, or Full for deeper analysis.',
                'هذا نفس شكل تقرير PDF. للتنزيل استخدم EN PDF / AR PDF أعلاه، أو «كامل» لمزيد من التحليل.',
              )}
        </p>
      )}
      <CoachModeSlideshow
        slides={playerReportSlides(data, rating, lang)}
        open={isCoachMode}
        onClose={() => setCoachMode(false)}
      />
    </ReportShell>
  );
}
