import { useQuery } from '@tanstack/react-query';
import { Activity, ChartColumn, Clapperboard, RefreshCw } from 'lucide-react';
import { Suspense, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { PanelErrorBoundary } from '../../core/controls/PanelErrorBoundary';
import { Spinner } from '../../core/controls/Spinner';
import { cx } from '../../core/cx';
import type { MatchTeam } from '../../core/data/records';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { dateText } from '../../core/texts/dateText';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { useMatchWithResult } from '../../figures/useMatchWithResult';
import { DEFAULT_KIT_COLORS } from '../../model/kitColors';
import { resultSides } from '../../model/matchResult';
import { withMatchTime } from '../../model/stats/matchTime';
import { translatePositionWord } from '../../model/uiLabels';
import { StaticMatchProvider } from '../../session/StaticMatchProvider';
import { LiveBadge } from '../LiveBadge';
import { PartsInLine } from '../PartsInLine';
import { type SharedMatchData, shareRoleLabel } from '../shareApi';
import { clipsSentOf } from '../shareQueries';
import type { FollowedMatch, Line } from './followMatch';
import { SharedClipsTab } from './SharedClipsTab';
import { SharedLiveEventsTab } from './SharedLiveEventsTab';
import { SharedProblem } from './SharedProblem';
import { SharedViewerShell, usePhone, useTabsAtFoot } from './SharedViewerShell';
import { useFollowedMatch } from './useFollowedMatch';

const DashboardView = lazyWithChunkReload(() => import('../../dashboard/DashboardView'));

const LIVE_MS = 5 * 60_000;
const CLOCK_MS = 30_000;

const TABS = [
  { value: 'live', icon: Activity, en: 'Live events', ar: 'الأحداث المباشرة' },
  { value: 'clips', icon: Clapperboard, en: 'Clips', ar: 'المقاطع' },
  { value: 'reports', icon: ChartColumn, en: 'Reports', ar: 'التقارير' },
] as const;
type TabName = (typeof TABS)[number]['value'];

interface SharedMatchViewerProps {
  matchId: string;
  onBack: () => void;
}

/** One shared match, which is followed while it is tagged. */
export function SharedMatchViewer({ matchId, onBack }: SharedMatchViewerProps) {
  const pick = usePick();
  const isPhone = usePhone();
  const tabsAtFoot = useTabsAtFoot();
  const { retry, ...followed } = useFollowedMatch(matchId);
  const [tab, setTab] = useState<TabName>('live');
  const isLive = useIsLive(followed.lastEventAt);
  const { problem, line } = followed;
  const data = useShownMatch(followed);
  const newClips = useNewClips(matchId, tab === 'clips');
  const events = useMemo(
    () => (data ? withMatchTime(followed.events, data.videos, data.match.sport) : []),
    [followed.events, data],
  );

  if (problem) {
    return (
      <SharedViewerShell title={pick('Shared match', 'مباراة مشتركة')} onBack={onBack}>
        <main className="grid flex-1 place-content-center justify-items-center gap-4 p-6 text-center">
          <SharedProblem problem={problem} />
          <Button onClick={retry} className="max-[700px]:h-11 max-[700px]:px-6">
            {pick('Retry', 'إعادة المحاولة')}
          </Button>
        </main>
      </SharedViewerShell>
    );
  }
  if (!data) {
    return (
      <SharedViewerShell title={pick('Loading match…', 'جارٍ تحميل المباراة…')} onBack={onBack}>
        <main className="grid flex-1 place-content-center">
          <Spinner />
        </main>
      </SharedViewerShell>
    );
  }
  const tabs = <ViewerTabs tab={tab} onChange={setTab} newClips={newClips} />;
  const { homeTeam, awayTeam } = data.match;
  return (
    <SharedViewerShell
      onBack={onBack}
      title={
        <>
          <bdi className="truncate">{homeTeam.name}</bdi>
          <span className="shrink-0 rounded-sm bg-surface-3 px-1.5 text-[0.9375rem] tabular-nums">
            {resultSides(data.match, '-').join(' ')}
          </span>
          <bdi className="truncate">{awayTeam.name}</bdi>
          {isLive && !isPhone && <LiveHere />}
        </>
      }
      subtitle={
        <>
          {isLive && isPhone && <LiveHere />}
          <Origin data={data} />
        </>
      }
      right={
        !isPhone && (
          <>
            <LinePill line={line} />
            {!tabsAtFoot && tabs}
          </>
        )
      }
      foot={tabsAtFoot && tabs}
    >
      {isPhone && <LineStrip line={line} />}
      {tab === 'live' && <SharedLiveEventsTab {...followed} events={events} data={data} />}
      {tab === 'clips' && (
        <SharedClipsTab matchId={matchId} role={data.role} events={events} players={data.players} />
      )}
      {tab === 'reports' && <Reports followed={followed} data={data} />}
    </SharedViewerShell>
  );
}

/** With the score as the analyst sees it. Quick matches name their teams "Home" and "Away". */
function useShownMatch({ data, events }: Pick<FollowedMatch, 'data' | 'events'>): SharedMatchData | null {
  const { lang } = useLang();
  const match = useMatchWithResult(data?.match, events);
  return useMemo(() => {
    if (!data || !match) return null;
    // Kits stay on the analyst's device: charts have their own colours here, as those of unchosen kits.
    const named = (team: MatchTeam) => ({
      ...team,
      name: translatePositionWord(team.name, lang),
      color: DEFAULT_KIT_COLORS[team.id],
    });
    return {
      ...data,
      match: {
        ...match,
        homeTeam: named(match.homeTeam),
        awayTeam: named(match.awayTeam),
      },
    };
  }, [data, match, lang]);
}

/** How many clips he has not seen in their list. */
function useNewClips(matchId: string, isLooking: boolean): number {
  const { data: clips } = useQuery(clipsSentOf(matchId));
  const [seen, setSeen] = useState<ReadonlySet<string>>(new Set());
  useEffect(() => {
    if (isLooking && clips) setSeen(new Set(clips.map(({ id }) => id)));
  }, [isLooking, clips]);
  return isLooking || !clips ? 0 : clips.filter(({ id }) => !seen.has(id)).length;
}

function useIsLive(lastEventAt: number | null): boolean {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const ticking = setInterval(() => setNow(Date.now()), CLOCK_MS);
    return () => clearInterval(ticking);
  }, []);
  return lastEventAt !== null && now - lastEventAt < LIVE_MS;
}

function LiveHere() {
  const { lang } = useLang();
  return <LiveBadge ar={lang === 'ar'} className="max-[700px]:h-4 max-[700px]:text-[0.625rem]" />;
}

function Origin({ data }: { data: SharedMatchData }) {
  const { lang } = useLang();
  const pick = usePick();
  const { match, projectName, ownerEmail } = data;
  const role = shareRoleLabel(data.role, lang === 'ar');
  const owner = isolated(ownerEmail);
  return (
    <PartsInLine
      parts={[
        projectName,
        match.competition,
        match.date && dateText(match.date, lang),
        pick(`Shared by ${owner}`, `شاركها ${owner}`),
        role,
        pick('events + reports + analyst-selected clips', 'أحداث + تقارير + مقاطع يختارها المحلل'),
      ]}
    />
  );
}

function useLineTexts(line: Line) {
  const pick = usePick();
  if (line === 'live') {
    return { name: pick('Realtime', 'لحظي'), hint: pick('Realtime connected', 'الاتصال اللحظي يعمل') };
  }
  if (line === 'cut') {
    return { name: pick('No connection', 'لا يوجد اتصال'), hint: pick('Trying again', 'تُعاد المحاولة') };
  }
  return { name: pick('Polling', 'تحديث دوري'), hint: pick('Refreshing every 10 s', 'يتحدّث كل 10ث') };
}

function LinePill({ line }: { line: Line }) {
  const { name, hint } = useLineTexts(line);
  if (line === 'connecting') return null;
  return (
    <Badge role="status" title={hint} tone={line === 'live' ? 'success' : 'warning'}>
      {name}
    </Badge>
  );
}

/** Right under the score, and in words: what is seen is not the latest. */
function LineStrip({ line }: { line: Line }) {
  const { name, hint } = useLineTexts(line);
  if (line === 'live' || line === 'connecting') return null;
  return (
    <p
      role="status"
      className="flex h-8 shrink-0 items-center justify-center gap-2 bg-warning/15 font-medium text-warning"
    >
      <RefreshCw className="size-4" aria-hidden />
      {name} · {hint}
    </p>
  );
}

interface ViewerTabsProps {
  tab: TabName;
  onChange: (tab: TabName) => void;
  newClips: number;
}

function ViewerTabs({ tab, onChange, newClips }: ViewerTabsProps) {
  const pick = usePick();
  const atFoot = useTabsAtFoot();
  const hasNews = (value: TabName) => value === 'clips' && newClips > 0;
  return (
    <nav className={cx('flex shrink-0', atFoot ? 'border-t bg-card' : 'gap-0.5')}>
      {TABS.map(({ value, icon: Icon, en, ar }) => (
        <button
          key={value}
          type="button"
          aria-current={tab === value ? 'page' : undefined}
          title={hasNews(value) ? pick(`New clips: ${newClips}`, `مقاطع جديدة: ${newClips}`) : undefined}
          onClick={() => onChange(value)}
          className={cx(
            'flex items-center font-medium text-muted-foreground transition-colors focus-visible:-outline-offset-2',
            atFoot
              ? 'relative h-15 flex-1 flex-col justify-center gap-1 text-xs [&_svg]:size-5.5'
              : 'h-9 gap-2 whitespace-nowrap rounded-md px-3.5 hover:text-foreground [&_svg]:size-4',
            tab === value &&
              (atFoot
                ? 'text-primary-text shadow-[inset_0_2px_hsl(var(--primary))]'
                : 'bg-primary/20 text-foreground'),
          )}
        >
          <Icon aria-hidden />
          {pick(en, ar)}
          {hasNews(value) && (
            <span
              aria-hidden
              className="h-4 min-w-4 rounded-full bg-primary px-1 text-center font-semibold text-2xs text-primary-foreground leading-4 max-[1000px]:absolute max-[1000px]:top-1.5 max-[1000px]:ms-7"
            >
              {newClips}
            </span>
          )}
        </button>
      ))}
    </nav>
  );
}

/** Mounted only while it is looked at: counting a long match takes a moment. */
function Reports({ followed, data }: { followed: Pick<FollowedMatch, 'events'>; data: SharedMatchData }) {
  const events = useDeferredValue(followed.events);
  return (
    <main className="min-h-0 flex-1">
      <PanelErrorBoundary label="تعذر عرض التقارير / Reports could not be shown">
        <Suspense fallback={<p className="grid h-full place-items-center text-muted-foreground">…</p>}>
          <StaticMatchProvider match={data.match} events={events} players={data.players}>
            <DashboardView viewerPanels={data.panels} viewerVideos={data.videos} />
          </StaticMatchProvider>
        </Suspense>
      </PanelErrorBoundary>
    </main>
  );
}
