/*
 * Shows the events of a tag panel as one of three reports, chosen by tab, and exports the chosen
 * one as PDF. `ReportOfView` draws the report twice: on screen, and during an export in a copy
 * placed off the left edge, so a change to a report reaches both. `exportView` notes what was
 * shown at the click, puts up the copy, hands its element to the exporter and takes it down again.
 * The kept `exported` state carries language and page progress between renders and blocks a second
 * export while one is under way.
 */
import { createRef, useMemo } from 'react';
import { reportButtonsOf } from '../../boards/reportButtons';
import { showLasting } from '../../core/controls/LastingParts';
import { PanelErrorBoundary } from '../../core/controls/PanelErrorBoundary';
import type { Language, MatchEvent, Player } from '../../core/data/records';
import { ShownIn, useLang, usePick } from '../../core/texts/lang';
import { LanguageButtons } from '../../figures/LanguageButtons';
import { PlayerSelect } from '../../figures/PlayerSelect';
import { PlayEventContext } from '../../figures/playEvent';
import { useReportSaving } from '../../figures/useReportSaving';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { useKept } from '../../session/keptState';
import { useMatchPart } from '../../session/MatchContext';
import { useMatchAsItIs } from '../../session/useMatchAsItIs';
import { EmptyPanelNotice } from '../EmptyPanelNotice';
import { type PanelReportTab, ReportTabs, useReportTabs } from '../reportTabs';
import { exportIndividual2ViewPdf } from './exportIndividual2View';
import { Individual2MatchReport } from './Individual2MatchReport';
import { Individual2PlayerDossier } from './Individual2PlayerDossier';
import { Individual2PlayersReport } from './Individual2PlayersReport';
import { PrintedReport } from './printedReport';
import { NothingTagged } from './ReportPage';
import type { Individual2ReportProps } from './reportRows';

interface Individual2DashboardProps {
  panel: TagPanel;
  /** All of the match that the dashboard counts. */
  events: readonly MatchEvent[];
  /** Those of the board. */
  scopedEvents: readonly MatchEvent[];
  /**
   * May match nobody in either squad; the player view then asks for a choice instead of showing a
   * dossier.
   */
  selectedPlayerId: string;
  onSelectPlayer: (playerId: string) => void;
}

/** A board for single players as three reports, each of which leaves as PDF in either language. */
export function Individual2Dashboard({
  panel,
  events,
  scopedEvents,
  selectedPlayerId,
  onSelectPlayer,
}: Individual2DashboardProps) {
  const pick = usePick();
  const match = useMatchPart('match');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  // `openPlayer` serves both the player list and the links inside the reports, so a player is
  // opened the same way from either place.
  const { tab: view, setTab, bar, openPlayer } = useReportTabs(onSelectPlayer);
  const { saving, saveReport } = useReportSaving();
  // Whoever comes back meanwhile sees how far it is.
  const [exported, setExported] = useKept<{ lang: Language; pages: string } | null>(
    'individual.export',
    null,
  );
  const withMatch = useMatchAsItIs();
  // Progress of an export renders this component again page by page; the memo hands the reports
  // the same array as long as the panel's buttons stay the same.
  const buttons = useMemo(() => reportButtonsOf(panel.buttons), [panel.buttons]);
  // Undefined when the id is in neither squad. `whyNot` and `ReportOfView` both have to cope with
  // that.
  const player = [...homePlayers, ...awayPlayers].find(({ id }) => id === selectedPlayerId);

  function exportView(lang: Language) {
    // Non-null from the start of an export until its `finally`, so a second click meanwhile does
    // nothing, in either language.
    if (exported) return;
    // Taken at the click, so that switching tab or player during the export does not change what
    // the exporter is told. `events` here are those of the whole match, while the copy below draws
    // those of the board.
    const started = {
      view,
      lang,
      match,
      events,
      panelName: panel.name,
      panelId: panel.id,
      homePlayers,
      awayPlayers,
      player,
    };
    // Set by the exporter's last callback during `save` and read by `saved`, which is a function
    // for that reason: a plain value would be fixed before the outcome is known.
    let isFallback = false;
    void saveReport({
      lang,
      refusal: whyNot(view, player, scopedEvents),
      starting: { en: 'Exporting dashboard view to PDF…', ar: 'جارٍ تصدير التقرير كما في الداشبورد…' },
      async save() {
        // An empty `pages` already counts as a running export: the buttons show the language as
        // saving, but the page counter stays hidden until the first progress call sets a text such
        // as "3 / 8".
        setExported({ lang, pages: '' });
        // `copy.current` is read straight after `showLasting` returns, so the element has to be
        // mounted by then. The copy gets no `onSelectPlayer`, which leaves out the links to a
        // player's full report.
        const copy = createRef<HTMLDivElement>();
        // What is exported stays as it was, in its own language, whatever is done on the screen meanwhile.
        const remove = showLasting(
          withMatch(
            <ShownIn lang={lang}>
              <PlayEventContext value={undefined}>
                <PrintedReport value>
                  <div
                    ref={copy}
                    inert
                    className="dark fixed top-0 left-[-9999px] w-[1123px] bg-[#09090b] text-foreground text-sm"
                  >
                    <ReportOfView
                      view={view}
                      player={player}
                      panel={panel}
                      events={scopedEvents}
                      buttons={buttons}
                    />
                  </div>
                </PrintedReport>
              </PlayEventContext>
            </ShownIn>,
          ),
        );
        // The `finally` runs after a failed export too. Without it the hidden copy would stay
        // mounted and `exported` would stay set, so the check at the top of `exportView` would
        // turn down later exports.
        try {
          return await exportIndividual2ViewPdf(
            started,
            copy.current,
            (page, pageCount) => setExported({ lang, pages: `${page} / ${pageCount}` }),
            () => {
              isFallback = true;
            },
          );
        } finally {
          remove();
          setExported(null);
        }
      },
      saved: () =>
        isFallback
          ? { en: 'Exported (fallback sheet)', ar: 'تم التصدير (نسخة احتياطية)' }
          : { en: 'PDF exported (same as dashboard)', ar: 'تم تصدير PDF بنفس شكل الداشبورد' },
    });
  }

  return (
    <div className="flex flex-col gap-3">
      <div ref={bar} className="flex scroll-mt-11 flex-wrap items-center gap-2">
        <ReportTabs tab={view} onChange={setTab} />
        {view === 'player' && (
          <PlayerSelect value={selectedPlayerId} onChange={openPlayer} className="w-52" />
        )}
        <span className="ms-auto flex items-center gap-1">
          {exported?.pages && (
            <span role="status" className="me-1 text-muted-foreground text-xs tabular-nums">
              {pick('Page', 'صفحة')} <bdi dir="ltr">{exported.pages}</bdi>
            </span>
          )}
          <LanguageButtons saysPdf saving={exported?.lang ?? saving} onSave={exportView} />
        </span>
      </div>
      {scopedEvents.length === 0 ? (
        <EmptyPanelNotice panel={panel} />
      ) : (
        <div className="ind2-dashboard-report dark flex flex-col gap-3 rounded-lg bg-[#09090b] p-3 text-foreground max-sm:p-1">
          <ReportOfView
            view={view}
            player={player}
            panel={panel}
            events={scopedEvents}
            buttons={buttons}
            onSelectPlayer={openPlayer}
          />
        </div>
      )}
    </div>
  );
}

/** Why a view cannot be exported; nothing when it can. */
function whyNot(view: PanelReportTab, player: Player | undefined, events: readonly MatchEvent[]) {
  // The order decides which reason is told: an empty board comes first, whatever the view. The two
  // team-wide views then need nothing more; the player view also needs a player who was found.
  if (events.length === 0) return { en: 'No events to export', ar: 'لا توجد أحداث' };
  if (view !== 'player') return undefined;
  if (!player) return { en: 'Select a player first', ar: 'اختر لاعباً أولاً' };
  // Looks at the events of the board, so a player tagged 20 times elsewhere in the match but never
  // on this board is still refused.
  return events.some(({ playerId }) => playerId === player.id)
    ? undefined
    : { en: 'No events for this player', ar: 'لا أحداث لهذا اللاعب' };
}

interface ReportOfViewProps extends Individual2ReportProps {
  view: PanelReportTab;
  player?: Player;
  panel: TagPanel;
}

/**
 * `report` collects the props that the three reports share, and `panel` is used up here for its
 * translated name. The boundaries have different keys, so React mounts a new one when the view
 * changes and an error caught in one report does not stick to the next.
 */
function ReportOfView({ view, player, panel, ...report }: ReportOfViewProps) {
  const { lang } = useLang();
  const pick = usePick();
  if (view === 'match') {
    return (
      <PanelErrorBoundary key="match" label="تعذر عرض تقرير مباراة Individual / Individual match report">
        <Individual2MatchReport {...report} panelLabel={translateLabel(panel.name, lang)} />
      </PanelErrorBoundary>
    );
  }
  if (view === 'players') {
    return (
      <PanelErrorBoundary
        key="players"
        label="تعذر عرض تقرير اللاعبين المجمع Individual / Individual players report"
      >
        <Individual2PlayersReport {...report} />
      </PanelErrorBoundary>
    );
  }
  // Reached on screen when nobody is selected; an export of this state is already refused by
  // `whyNot`.
  if (!player) {
    return (
      <NothingTagged>
        {pick('Select a player from the list above.', 'اختر لاعباً من القائمة أعلاه.')}
      </NothingTagged>
    );
  }
  // Keyed by player, so that choosing another one starts with a fresh boundary even if the dossier
  // before it failed to draw.
  return (
    <PanelErrorBoundary key={player.id} label="تعذر عرض تقرير لاعب Individual / Individual player report">
      <Individual2PlayerDossier {...report} player={player} />
    </PanelErrorBoundary>
  );
}
