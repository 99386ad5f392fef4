/*
 * Renders the scrolling main area of the home section, which holds either the lazily loaded
 * project list or the quick-match content, as `projectsOpen` decides. The scroll handler records
 * the position under a key made of user and mode, and a layout effect puts it back whenever that
 * key changes. The quick-match content narrows the offered views by feature visibility once, then
 * hands the same views and sport to the cards that start a match and to the list of recent ones.
 * Opening, editing and sharing are left to the callbacks of the parent.
 */
import { ArrowRight, FolderKanban } from 'lucide-react';
import { Suspense, useLayoutEffect, useRef } from 'react';
import { Button } from '../../core/controls/Button';
import { Segmented } from '../../core/controls/Segmented';
import { Spinner } from '../../core/controls/Spinner';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { useNarrowScreen } from '../../core/page/useNarrowScreen';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import type { WorkspaceView } from '../../core/settings/workspaceTab';
import { useLang, usePick } from '../../core/texts/lang';
import { sportLabel } from '../../model/sport';
import { type SharedTarget, SharedWithYouSection } from '../../sharing/sharing';
import { DesktopUpdateWidget } from '../../updates/DesktopUpdateWidget';
import { keepScrollPlace, scrollPlace } from '../scrollPlaces';
import { QuickMatches } from './QuickMatches';
import { RecentMatches } from './RecentMatches';
import { useHomeSport } from './useHomeSport';

/**
 * The page is imported on demand, so it has to be rendered below a `Suspense` boundary, and its
 * module has to keep a default export.
 */
const ProjectsPage = lazyWithChunkReload(() => import('./ProjectsPage'));

interface HomeScreenProps {
  userId: string;
  /** The list of projects instead of the quick matches. */
  projectsOpen: boolean;
  /** The views in which a match can be opened. */
  views: readonly WorkspaceView[];
  onSelectProject: (projectId: string) => void;
  onOpenMatch: (matchId: string) => void;
  onEditMatch: (matchId: string) => void;
  onShowProjects: () => void;
  onOpenShared: (target: SharedTarget) => void;
}

/** Where a signed-in user lands. */
export function HomeScreen(props: HomeScreenProps) {
  const { userId, projectsOpen, onSelectProject } = props;
  const scroller = useRef<HTMLElement>(null);

  // Home and projects share one scrolling element, so the key has to tell them apart. User `u1`
  // gets "u1 projects" with the list open and "u1 home" otherwise, and neither position overwrites
  // the other.
  const place = `${userId} ${projectsOpen ? 'projects' : 'home'}`;
  // A layout effect runs before the browser paints, so the content does not show at the old
  // position first. It depends on `place` alone: other renders leave the scroll position where the
  // user put it.
  useLayoutEffect(() => {
    if (scroller.current) scroller.current.scrollTop = scrollPlace(place);
  }, [place]);

  return (
    <main
      ref={scroller}
      onScroll={(event) => keepScrollPlace(place, event.currentTarget)}
      className="h-full overflow-y-auto"
    >
      <div className="mx-auto max-w-6xl px-6 py-6">
        {projectsOpen ? (
          <Suspense fallback={<Spinner className="flex justify-center py-20" />}>
            <ProjectsPage userId={userId} onSelectProject={onSelectProject} />
          </Suspense>
        ) : (
          <HomeContent {...props} />
        )}
      </div>
    </main>
  );
}

function HomeContent({
  userId,
  views,
  onOpenMatch,
  onEditMatch,
  onShowProjects,
  onOpenShared,
}: HomeScreenProps) {
  const { lang } = useLang();
  const pick = usePick();
  // `hasChoice` only decides whether the switch is drawn. `sport` goes to the cards and the recent
  // matches in either case.
  const { sport, hasChoice, chooseSport } = useHomeSport();
  const { visible } = useFeatureVisibility();
  // The name of a view serves as the name of its feature here, so hiding a feature removes its
  // view from both the cards and the recent matches. The order of `views` is kept.
  const offered = views.filter(visible);
  // A coach with a phone came for this alone.
  const isPhone = useNarrowScreen();
  // This is `false` when the feature is hidden, which React renders as nothing. The element is
  // built once and placed by screen width: first on a phone, last elsewhere. The two conditions
  // below exclude each other, so it cannot appear twice.
  const shared = visible('sharedWithMe') && <SharedWithYouSection onOpen={onOpenShared} />;
  return (
    <div className="flex flex-col gap-6">
      {isPhone && shared}
      <header className="flex flex-wrap items-end justify-between gap-3">
        <div>
          <h1 className="font-semibold text-xl">{pick('Quick match', 'مباراة سريعة')}</h1>
          <p className="text-muted-foreground">
            {pick(
              'Start immediately without a project. For organized work use Projects in the sidebar.',
              'ابدأ فوراً بدون مشروع. للمشاريع المنظّمة استخدم «المشاريع» في الشريط.',
            )}
          </p>
        </div>
        <div className="flex items-center gap-4">
          <DesktopUpdateWidget />
          {hasChoice && (
            <Segmented
              label={pick('Sport', 'الرياضة')}
              value={sport}
              onChange={chooseSport}
              options={(['football', 'handball'] as const).map((value) => ({
                value,
                label: sportLabel(value, lang),
              }))}
            />
          )}
        </div>
      </header>
      <QuickMatches userId={userId} views={offered} sport={sport} onOpenMatch={onOpenMatch} />
      <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
        <Button icon={<FolderKanban />} onClick={onShowProjects}>
          {pick('All organized projects', 'كل المشاريع المنظّمة')}
          <ArrowRight className="rtl:rotate-180" aria-hidden />
        </Button>
        {visible('projectImport') && (
          <span className="text-muted-foreground text-xs">
            {pick('To import: Projects → File', 'للاستيراد: المشاريع ← ملف')}
          </span>
        )}
      </div>
      <RecentMatches
        userId={userId}
        views={offered}
        sport={sport}
        onOpenMatch={onOpenMatch}
        onEditMatch={onEditMatch}
      />
      {!isPhone && shared}
    </div>
  );
}
