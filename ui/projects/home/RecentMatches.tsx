/*
 * Lists a user's recent matches of one sport as cards and lets him open, edit or delete them. One
 * query brings the matches of both sports, and the `sport` prop picks which list is drawn. A card
 * only reports what was pressed; the list adds the match and passes opening and editing on to its
 * parent, while deletion is asked about and carried out here. The view to open travels through the
 * stored workspace tab, not through the parent's callback.
 */
import { useQuery } from '@tanstack/react-query';
import { BarChart3, CalendarDays, type LucideIcon, PenTool, SquarePen, Tag, Trash2 } from 'lucide-react';
import type { ComponentProps } from 'react';
import { Button } from '../../core/controls/Button';
import { Spinner } from '../../core/controls/Spinner';
import { useConfirm } from '../../core/controls/useConfirm';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { setInitialWorkspaceTab, type WorkspaceView } from '../../core/settings/workspaceTab';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { sportLabel } from '../../model/sport';
import { EmptyList } from '../EmptyList';
import { FactLine } from '../FactLine';
import { LoadProblem } from '../LoadProblem';
import { competitionText } from '../matches/competitionText';
import { useDeleteMatch } from '../matches/deleteMatch';
import { KitMark, MatchNames, MatchTitle } from '../matches/MatchTitle';
import { lookAlikes, matchDateText, matchTimeText } from '../matches/matchDate';
import { type ListedMatch, type RecentMatch, recentMatches } from '../matches/matchLists';

interface RecentMatchesProps {
  userId: string;
  /**
   * Decides which of the tag, analysis and dashboard buttons a card gets; Details and Delete are
   * there regardless.
   */
  views: readonly WorkspaceView[];
  sport: Sport;
  onOpenMatch: (matchId: string) => void;
  onEditMatch: (matchId: string) => void;
}

export function RecentMatches({ userId, views, sport, onOpenMatch, onEditMatch }: RecentMatchesProps) {
  const { lang } = useLang();
  const pick = usePick();
  const deleteMatch = useDeleteMatch();
  // The query depends on the user alone, so a change of `sport` picks another list from the same
  // answer without loading again. `isLoadingError` is true only when the first load failed: after
  // a failed refetch the matches already listed stay, and no problem is shown in their place.
  const { data, isPending, isLoadingError, isFetchedAfterMount, refetch } = useQuery(recentMatches(userId));
  // `ask` opens the question and resolves with the answer; `question` is its element and has to
  // stay in the markup below, or `remove` would wait for an answer that nobody can give.
  const [ask, question] = useConfirm();
  // Also empty while loading or after an error, which is why the "No matches yet" text asks for
  // `data` as well.
  const matches = data?.[sport] ?? [];
  // Compared within the shown sport only. Matches from `startQuickMatch` are all called Home and
  // Away and carry the day's date, so two of them from one day differ in neither.
  const alike = lookAlikes(matches);
  const { sportVisible } = useFeatureVisibility();
  const other = sport === 'football' ? 'handball' : 'football';
  // True only if the other sport can be chosen and has at least one match, so the hint does not
  // point to a place the user cannot reach. With no football and three handball matches, the
  // football list is empty but its text names handball. Without data it is false.
  const hasOthers = sportVisible(other) && Boolean(data?.[other].length);

  const open = (matchId: string, view: WorkspaceView) => {
    // Stored before the parent is called: `onOpenMatch` carries only the id, and a workspace that
    // opens at once must already find its tab.
    setInitialWorkspaceTab(view);
    onOpenMatch(matchId);
  };

  // Asks first, then deletes. It does not touch the list itself: what is shown comes from the
  // query's data alone.
  async function remove(match: ListedMatch) {
    const confirmed = await ask({
      title: (
        <>
          {pick('Delete match', 'حذف المباراة')} "<MatchNames match={match} />"{pick('?', '؟')}
        </>
      ),
      text: pick('This cannot be undone.', 'لا يمكن التراجع.'),
      confirmLabel: pick('Delete', 'حذف'),
      danger: true,
    });
    if (!confirmed) return;
    // The success notice depends on the answer of `deleteMatch`; after a false one nothing is
    // announced from here.
    if (await deleteMatch(match.id))
      showNotice({ kind: 'success', en: 'Match deleted', ar: 'تم حذف المباراة' });
  }

  return (
    <section aria-labelledby="recent-matches">
      <h2 id="recent-matches" className="mb-3 font-semibold text-base">
        {pick('Recent matches', 'آخر المباريات')}
        {/* Those of the other sport are not lost. */}
        {hasOthers && <span className="font-normal text-muted-foreground"> · {sportLabel(sport, lang)}</span>}
      </h2>
      {isPending && <Spinner className="flex justify-center py-10" />}
      {isLoadingError && (
        <LoadProblem title={pick('Could not load the matches', 'تعذّر تحميل المباريات')} onRetry={refetch} />
      )}
      {data && matches.length === 0 && (
        <EmptyList
          isFresh={isFetchedAfterMount}
          icon={<CalendarDays />}
          title={pick(
            'No matches yet — start tagging or analysis above',
            'لا توجد مباريات بعد — ابدأ بالتاج أو التحليل من الأعلى',
          )}
          text={
            hasOthers &&
            pick(
              `Your matches are under "${sportLabel(other, 'en')}"`,
              `مبارياتك تحت «${sportLabel(other, 'ar')}»`,
            )
          }
          className="rounded-lg border border-dashed"
        />
      )}
      <ul className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,26rem),1fr))] gap-3">
        {matches.map((match) => (
          <MatchCard
            key={match.id}
            match={match}
            isOneOfSeveral={alike.has(match.id)}
            views={views}
            onOpen={(view) => open(match.id, view)}
            onEdit={() => onEditMatch(match.id)}
            onDelete={() => remove(match)}
          />
        ))}
      </ul>
      {question}
    </section>
  );
}

interface MatchCardProps {
  match: RecentMatch;
  /** Others have the same names and date: it is told apart by its time and its video. */
  isOneOfSeveral: boolean;
  views: readonly WorkspaceView[];
  onOpen: (view: WorkspaceView) => void;
  onEdit: () => void;
  onDelete: () => void;
}

/**
 * The names and facts form one large button that opens tagging. The action buttons stand beside
 * it, not inside: HTML allows no button within a button, and a press on Delete would bubble up and
 * open the match too.
 */
function MatchCard({ match, isOneOfSeveral, views, onOpen, onEdit, onDelete }: MatchCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  // An ordinary match gives competition, date, `false` and sport; one of several gives
  // competition, date, time and video name. The entries may thus be `false` or empty, and
  // `FactLine` receives them as they are. A missing sport is looked up as an empty string.
  const facts = [
    competitionText(match.competition, lang),
    matchDateText(match, lang),
    isOneOfSeveral && matchTimeText(match, lang),
    isOneOfSeveral ? match.videoName : sportLabel(match.sport ?? '', lang),
  ];
  return (
    <li className="flex min-w-0 flex-col overflow-hidden rounded-lg border bg-card transition-colors hover:border-muted-foreground/45">
      <button
        type="button"
        onClick={() => onOpen('tag')}
        className="flex min-w-0 items-center gap-3 px-3 pt-3 pb-2.5 text-start focus-visible:-outline-offset-2"
      >
        <KitMark matchId={match.id} />
        <span className="min-w-0">
          <MatchTitle match={match} className="font-semibold text-base" />
          <FactLine facts={facts} />
        </span>
      </button>
      <div className="flex flex-wrap gap-1.5 px-3 pb-3">
        {views.includes('tag') && (
          <MatchActionButton icon={Tag} label={pick('Tag', 'تاج')} onClick={() => onOpen('tag')} />
        )}
        {views.includes('analysis') && (
          <MatchActionButton
            icon={PenTool}
            label={pick('Analysis', 'تحليل')}
            onClick={() => onOpen('analysis')}
          />
        )}
        {views.includes('dashboard') && (
          <MatchActionButton
            icon={BarChart3}
            label={pick('Reports', 'تقارير')}
            onClick={() => onOpen('dashboard')}
          />
        )}
        <MatchActionButton icon={SquarePen} label={pick('Details', 'البيانات')} onClick={onEdit} />
        <MatchActionButton
          icon={Trash2}
          label={pick('Delete', 'حذف')}
          onClick={onDelete}
          className="ms-auto border-transparent text-danger-text hover:border-danger-text/50 hover:bg-destructive/12"
        />
      </div>
    </li>
  );
}

/**
 * Takes whatever a plain button takes, so handlers and ARIA attributes reach the `Button` without
 * being listed here.
 */
interface MatchActionButtonProps extends ComponentProps<'button'> {
  icon: LucideIcon;
  label: string;
}

/**
 * `icon` is renamed because JSX takes a lower-case tag for an HTML element. The caller's props
 * come after the defaults and win over them, but `className` is taken out first and merged, so
 * that Delete adds its colours without losing the common border and padding.
 */
function MatchActionButton({ icon: Icon, label, className, ...props }: MatchActionButtonProps) {
  return (
    <Button
      variant="outline"
      size="sm"
      icon={<Icon aria-hidden />}
      {...props}
      className={cx('border-border px-2', className)}
    >
      {label}
    </Button>
  );
}
