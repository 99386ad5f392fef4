/*
 * Shows the open match as a row of tabs, one for each board and, where available, one for the AI
 * analysis. DashboardView first settles which events count, the whole match or a video, and puts
 * them with the match result into a context. DashboardTabs must sit inside that context, as it
 * reads its events from there. It keeps the chosen tab and player beyond its own life, works out
 * which board to show when the choice is open or no longer valid, and passes the events on to that
 * board.
 */
import { ClipboardList, Layers, LayoutGrid, Radio, Shield, Sparkles, UserRound } from 'lucide-react';
import { Suspense, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { EmptyState } from '../core/controls/EmptyState';
import { Hint } from '../core/controls/Hint';
import { PanelErrorBoundary } from '../core/controls/PanelErrorBoundary';
import { Tabs } from '../core/controls/Tabs';
import type { MatchEvent } from '../core/data/records';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { useLang, usePick } from '../core/texts/lang';
import { EventClipModal } from '../figures/EventClipModal';
import { useFigureEvents } from '../figures/useFigureEvents';
import { useMatchWithResult } from '../figures/useMatchWithResult';
import { isFastTag } from '../model/panelScope';
import type { TimedVideo } from '../model/stats/eventsByVideo';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import { useKept } from '../session/keptState';
import { ShownEvents, useMatchPart } from '../session/MatchContext';
import { CountsWholeMatch } from '../session/videos/countedVideo';
import { type DashboardPanelKind, dashboardPanelKind } from './dashboardPanelKind';
import { panelTabValue } from './dashboardPanels';
import { useKeptPlace } from './keptPlace';
import { MatchHeader, type WholeMatchChoice } from './MatchHeader';
import { useOpeningTab } from './openingTab';
import { PanelDashboard } from './PanelDashboard';
import { useDashboardPanels } from './useDashboardPanels';
import { useWholeMatch } from './wholeMatch';

const AiAnalysisPanel = lazyWithChunkReload(() => import('../ai/AiAnalysisPanel'));
/** No board has this id. */
const AI_TAB = 'ai-analysis';

/**
 * Kinds without an entry get the grid icon in panelKindIcon.
 */
const ICONS: Partial<Record<DashboardPanelKind, typeof Layers>> = {
  'handball-live': Radio,
  'individual-scouting': Shield,
  'individual-quick': UserRound,
  phases: Layers,
};

export const panelKindIcon = (panel: TagPanel) => ICONS[dashboardPanelKind(panel)] ?? LayoutGrid;

interface DashboardViewProps {
  /** The boards that were shared with a viewer. He sees these alone, and no clips. */
  viewerPanels?: readonly TagPanel[];
  /** Of a match whose files are on another computer. */
  viewerVideos?: readonly TimedVideo[];
}

/** The open match in figures. All of them count events with their match time, which they get here. */
export default function DashboardView({ viewerPanels, viewerVideos }: DashboardViewProps) {
  const match = useMatchPart('match');
  const [isWhole, setWhole] = useWholeMatch(match.id);
  // Tested against undefined, so a viewer with an empty list of boards also counts the whole
  // match.
  const isWholeMatch = isWhole || viewerPanels !== undefined;
  const shown = useFigureEvents(isWholeMatch, viewerVideos);
  // The result is worked out from the events just prepared, so this has to follow them.
  const withResult = useMatchWithResult(match, shown.events);
  return (
    <ShownEvents match={withResult} {...shown}>
      <CountsWholeMatch value={isWholeMatch}>
        <DashboardTabs viewerPanels={viewerPanels} isWholeMatch={isWholeMatch} onWholeMatch={setWhole} />
      </CountsWholeMatch>
    </ShownEvents>
  );
}

interface DashboardTabsProps extends WholeMatchChoice {
  viewerPanels?: readonly TagPanel[];
}

/** A tab for each board. */
function DashboardTabs({ viewerPanels, isWholeMatch, onWholeMatch }: DashboardTabsProps) {
  const pick = usePick();
  const { lang } = useLang();
  const { sport } = useMatchPart('match');
  const isLoading = useMatchPart('loadingMatch');
  const filteredEvents = useMatchPart('filteredEvents');
  const panels = useDashboardPanels(sport, viewerPanels);
  // Turns off the tab, the loading ahead and the panel together, for viewers as well as where the
  // feature is hidden.
  const hasAnalysis = useFeatureVisibility().visible('ai') && !viewerPanels;
  // Undefined means that nobody has chosen yet, which leaves the opening board free to change.
  const [chosen, setChosen] = useKept<string | undefined>('dashboard.tab', undefined);
  const [chosenPlayerId, setSelectedPlayerId] = useKept('dashboard.player', '');
  // He may have been removed from the squad.
  const isInSquad = useMatchPart('allPlayers').some(({ id }) => id === chosenPlayerId);
  // The kept id is not erased, just ignored while the player is missing; if he returns to the
  // squad, the choice holds again.
  const selectedPlayerId = isInSquad ? chosenPlayerId : '';
  const page = useRef<HTMLDivElement>(null);
  const [clip, setClip] = useState<MatchEvent | null>(null);
  // Fast tags are dropped here, before the opening tab is picked, so a board can't open because of
  // tags that it would not count. The memo keeps the same array between renders for whatever
  // depends on it.
  const events = useMemo(() => filteredEvents.filter((event) => !isFastTag(event)), [filteredEvents]);

  const opening = useOpeningTab(panels, events);
  const isTagged = events.length > 0;
  // Fixes the opening board as the choice once there are events. The update leaves an existing
  // choice alone, and without events nothing is kept, so the first tags can still decide.
  useEffect(() => {
    // Tags that come in while the user is elsewhere lead to no other board.
    if (isTagged && opening) setChosen((now) => now ?? opening);
  }, [isTagged, opening, setChosen]);

  // Fetches the code of the analysis in advance, so that opening its tab need not wait for it.
  useEffect(() => {
    if (hasAnalysis) void AiAnalysisPanel.loadAhead();
  }, [hasAnalysis]);
  // If the analysis was chosen but is no longer available, this is false. No board matches its id
  // either, so the search below goes on to the opening board and then to the first.
  const isAnalysis = hasAnalysis && chosen === AI_TAB;
  // The chosen board may have been deleted or hidden.
  const panel =
    panels.find((one) => panelTabValue(one) === chosen) ??
    panels.find((one) => panelTabValue(one) === opening) ??
    panels[0];
  // A long match takes a moment to count: the page answers meanwhile.
  const drawnPanel = useDeferredValue<TagPanel | null | undefined>(panel, null);

  // The page element is missing while the match loads or no board exists, hence the optional call.
  const toTop = () => page.current?.scrollTo({ top: 0 });
  const openTab = (value: string) => {
    setChosen(value);
    // Another board is read from its beginning, wherever the one before was left.
    toTop();
  };

  // Called before the early returns, as a hook must be. Its second argument stays false until the
  // scrolling element can be there.
  useKeptPlace(page, !isLoading && panel !== undefined);

  if (isLoading) return null;
  // Comes before the tabs are built, so without boards the analysis is not offered either.
  if (!panel) {
    return (
      <EmptyState
        className="h-full"
        icon={<ClipboardList />}
        title={pick('No tag panels — create one in Tag view', 'لا توجد لوحات تاج — أنشئ لوحة من واجهة التاج')}
      />
    );
  }
  // The English hint needs the English name even when the page is in Arabic, so the name is
  // translated twice.
  const tabs = panels.map((one) => {
    const Icon = panelKindIcon(one);
    const name = translateLabel(one.name, lang);
    const english = translateLabel(one.name, 'en');
    return {
      value: panelTabValue(one),
      label: (
        <Hint
          en={`Stats for «${english}» tag panel buttons.`}
          ar={`إحصائيات أزرار لوحة التاج «${name}».`}
          side="bottom"
        >
          <span className="flex h-full min-w-0 flex-1 items-center justify-center gap-1.5">
            <Icon aria-hidden className="max-sm:hidden" />
            <bdi className="truncate max-sm:whitespace-normal">{name}</bdi>
          </span>
        </Hint>
      ),
    };
  });
  // Added after the boards, so it is the last tab.
  if (hasAnalysis) {
    tabs.push({
      value: AI_TAB,
      label: (
        <Hint
          en="Rules + AI recommendations; export PDF in EN or AR."
          ar="قواعد + توصيات الذكاء الاصطناعي؛ تصدير PDF بالإنجليزية أو العربية."
          side="bottom"
        >
          <span className="flex h-full min-w-0 flex-1 items-center justify-center gap-1.5">
            <Sparkles aria-hidden />
            <span className="truncate">{pick('AI Analysis', 'تحليل الذكاء الاصطناعي')}</span>
          </span>
        </Hint>
      ),
    });
  }
  // The tab strip follows the chosen board at once, while the content draws the deferred one and
  // may lag behind for a moment. On the first render that is null, so header and tabs appear
  // before any board is counted. The key by board id gives each board a fresh error boundary, so a
  // failure in one does not stay when another opens.
  return (
    <div ref={page} className="h-full overflow-y-auto px-4 pb-6 max-sm:px-2">
      <div className="mx-auto max-w-430">
        {/* A viewer has it in the bar above. */}
        {!viewerPanels && (
          <MatchHeader
            countsAll={isAnalysis || dashboardPanelKind(panel) === 'handball-live'}
            isWholeMatch={isWholeMatch}
            onWholeMatch={onWholeMatch}
          />
        )}
        <Tabs
          look="wide"
          label={pick('Tag panels', 'لوحات التاج')}
          value={isAnalysis ? AI_TAB : panelTabValue(panel)}
          onChange={openTab}
          // The open one leads back to its beginning.
          tabs={tabs.map((tab) => ({ ...tab, button: { onClick: toTop } }))}
        >
          {isAnalysis && (
            <PanelErrorBoundary>
              <Suspense fallback={null}>
                <AiAnalysisPanel />
              </Suspense>
            </PanelErrorBoundary>
          )}
          {drawnPanel && !isAnalysis && (
            <PanelErrorBoundary key={drawnPanel.id}>
              <PanelDashboard
                panel={drawnPanel}
                events={events}
                onPlayEvent={viewerPanels ? undefined : setClip}
                selectedPlayerId={selectedPlayerId}
                onSelectPlayer={setSelectedPlayerId}
              />
            </PanelErrorBoundary>
          )}
        </Tabs>
      </div>
      {!viewerPanels && <EventClipModal event={clip} onClose={() => setClip(null)} />}
    </div>
  );
}
