/*
 * Puts together two boards for a tagged match: one shows the match report with a single player's
 * dossier beneath it, the other puts the match, the sheets of the players and one player's report
 * behind tabs. Both share the same match report and read the same scoped events. The chosen player
 * is held by the parent: the boards receive its id and hand picks back through a callback. What
 * else happens on a pick is where they differ, so each board passes its own handler to the shared
 * report.
 */
import { UserRound } from 'lucide-react';
import { type ReactNode, useMemo, useRef } from 'react';
import { PanelErrorBoundary } from '../core/controls/PanelErrorBoundary';
import type { MatchEvent, Player } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { PlayerSelect } from '../figures/PlayerSelect';
import { SeenLater } from '../figures/pictures/SeenLater';
import { playerRows } from '../model/stats/byPlayer';
import { PlayerReport } from '../playerReports/PlayerReport';
import { useMatchPart } from '../session/MatchContext';
import { isScoutingKind } from './dashboardPanelKind';
import { EmptyNotice, EmptyPanelNotice } from './EmptyPanelNotice';
import { MatchReportView } from './matchReport/MatchReportView';
import { MatchMomentumChart } from './momentum/MatchMomentumChart';
import { PlayersReport } from './PlayersReport';
import type { PanelViewProps } from './panelView';
import { PpdaCard } from './press/PpdaCard';
import { PressSection } from './press/PressSection';
import { type PanelReportTab, ReportTabs, useReportTabs } from './reportTabs';

/**
 * Shared by both boards. It passes onSelectPlayer straight on, so the caller decides what a pick
 * does by setting that prop after spreading its own props. The momentum chart and the PPDA card
 * are passed in as slots and get the same scoped events as the report, so their figures cover the
 * same selection.
 */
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

/** Who is looked at while nobody was chosen: the player with most events. */
function busiestPlayer(events: readonly MatchEvent[], players: readonly Player[]): string {
  const rows = playerRows(players, events, ({ id }, own) => ({ id, count: own.length }));
  // With no rows this is -Infinity, which no count equals, so the search below finds nothing and
  // the fallbacks take over.
  const most = Math.max(...rows.map(({ count }) => count));
  // On a tie the first row wins: counts of 3, 7 and 7 give the second player. Without rows the
  // first player of the match stands in, and without players the result is an empty string, which
  // the board treats as nobody.
  return (rows.find(({ count }) => count === most) ?? players[0])?.id ?? '';
}

/** The match, and below it the dossier of one player. */
export function ScoutingBoard(props: PanelViewProps) {
  const { panel, scopedEvents, selectedPlayerId, onSelectPlayer } = props;
  const pick = usePick();
  const players = useMatchPart('allPlayers');
  const dossier = useRef<HTMLElement>(null);
  const busiest = useMemo(() => busiestPlayer(scopedEvents, players), [scopedEvents, players]);
  const shownId = selectedPlayerId || busiest;
  // For picks made in the match report. The picker in the dossier's header calls onSelectPlayer
  // directly, since the reader is already there and a jump would only disturb. An empty id clears
  // the choice without scrolling.
  const selectAbove = (playerId: string) => {
    onSelectPlayer(playerId);
    // What was asked for stands far below.
    if (playerId) dossier.current?.scrollIntoView({ block: 'start' });
  };
  // The section with the ref is rendered even when there is no player to show, so a pick from
  // above has a place to scroll to.
  return (
    <div className="flex flex-col gap-3">
      <MatchReport {...props} onSelectPlayer={selectAbove} />
      <section ref={dossier} className="flex scroll-mt-11 flex-col gap-3">
        <header className="flex items-center gap-2 pt-2">
          <UserRound className="size-4 text-muted-foreground" aria-hidden />
          <h2 className="font-semibold text-base">{pick('Player scouting dossier', 'ملف سكوتينج اللاعب')}</h2>
          <PlayerSelect value={shownId} onChange={onSelectPlayer} className="w-50" />
        </header>
        {shownId ? (
          <SeenLater height={1800}>
            <PanelErrorBoundary label="تعذر عرض تقرير اللاعب / Player report">
              <PlayerReport playerId={shownId} panel={panel} events={scopedEvents} isScouting />
            </PanelErrorBoundary>
          </SeenLater>
        ) : (
          <EmptyNotice>
            {pick('Select a player to open their report.', 'اختر لاعباً لعرض تقريره.')}
          </EmptyNotice>
        )}
      </section>
    </div>
  );
}

/** The match, a sheet for each player, or everything about one of them. */
export function QuickBoard(props: PanelViewProps) {
  const { panel, panelLabel, scopedEvents, selectedPlayerId, onSelectPlayer } = props;
  const pick = usePick();
  // Picks in the match report, on the sheets and in the picker all go through openPlayer, not
  // through the bare onSelectPlayer, so that the tabs' hook takes part in each of them.
  const { tab, setTab, bar, openPlayer } = useReportTabs(onSelectPlayer);
  // Keyed by tab, so a new tab does not compile until it has a note. The match tab has an empty
  // one, which leaves the text beside the tabs blank.
  const notes: Record<PanelReportTab, string> = {
    match: '',
    players: pick(
      'Each player on a separate page. Click any pitch marker (dot / arrow / ✕) to play that event clip.',
      'كل لاعب في صفحة منفصلة. اضغط على أي نقطة / سهم / ✕ على الملعب لتشغيل مقطع الحدث.',
    ),
    player: pick(
      'Click pitch markers to play video. Player photo appears at the top. Goalkeeper report appears only for GK.',
      'اضغط على علامات الملعب لتشغيل الفيديو. صورة اللاعب تظهر في أعلى التقرير. تقرير الحارس يظهر فقط لحارس المرمى.',
    ),
  };
  // Functions, so that just the open tab's elements are built. They are called directly and not
  // rendered as components: a hook inside one would belong to QuickBoard and run or not depending
  // on the tab, which React forbids. Put hooks in the components they return.
  const views: Record<PanelReportTab, () => ReactNode> = {
    match: () => <MatchReport {...props} onSelectPlayer={openPlayer} />,
    // Without events this yields false, which React renders as nothing; the notice for an empty
    // panel comes from the board's own markup below.
    players: () =>
      scopedEvents.length > 0 && (
        <>
          <MatchMomentumChart events={scopedEvents} panelLabel={panelLabel} />
          <PlayersReport events={scopedEvents} onOpenPlayer={openPlayer} />
        </>
      ),
    // Unlike the scouting board, nobody stands in for a missing choice here: the reader is asked
    // to pick from the list.
    player: () =>
      selectedPlayerId ? (
        <PanelErrorBoundary label="تعذر عرض تقرير اللاعب / Player report">
          <PlayerReport playerId={selectedPlayerId} panel={panel} events={scopedEvents} isScouting={false} />
        </PanelErrorBoundary>
      ) : (
        <EmptyNotice>
          {pick('Select a player from the list above.', 'اختر لاعباً من القائمة أعلاه.')}
        </EmptyNotice>
      ),
  };
  return (
    <div className="flex flex-col gap-3">
      <div ref={bar} className="flex scroll-mt-11 items-center gap-2 pt-1 max-[1000px]:flex-wrap">
        <ReportTabs tab={tab} onChange={setTab} />
        {tab !== 'match' && (
          <PlayerSelect value={selectedPlayerId} onChange={openPlayer} className="w-50 shrink-0" />
        )}
        <span
          title={notes[tab]}
          className="truncate text-2xs text-muted-foreground max-[1000px]:whitespace-normal"
        >
          {notes[tab]}
        </span>
      </div>
      {tab !== 'match' && scopedEvents.length === 0 && <EmptyPanelNotice panel={panel} />}
      {views[tab]()}
    </div>
  );
}
