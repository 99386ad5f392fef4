/*
 * Shows a project's matches and decides when there is no reason to stay on the page. Two
 * independent queries feed it: the list of matches and the project's name, where a null project
 * means that no row was found. A deleted project keeps its page as long as it has matches, but
 * offers no way to add one. Once a fresh load confirms that nothing is left, an effect leaves
 * through `onBack` or `onMissing`, depending on whether matches were seen here before.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { CalendarPlus, Plus } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { Button } from '../../core/controls/Button';
import { Name } from '../../core/controls/Name';
import { Spinner } from '../../core/controls/Spinner';
import { useConfirm } from '../../core/controls/useConfirm';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { ProjectRow } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { BackButton } from '../BackButton';
import { EmptyList } from '../EmptyList';
import { LoadProblem } from '../LoadProblem';
import { useDeleteMatch } from './deleteMatch';
import { MatchList } from './MatchList';
import { MatchNames } from './MatchTitle';
import { type ListedMatch, matchesOf } from './matchLists';

interface ProjectViewProps {
  userId: string;
  projectId: string;
  onBack: () => void;
  /** There is no such project, or none that this account may see, and no match of it. */
  onMissing: () => void;
  onNewMatch: () => void;
  onSelectMatch: (matchId: string) => void;
  onEditMatch: (matchId: string) => void;
}

/** The matches of one project. Those of a deleted one are still there, and this is the way to them. */
export default function ProjectView({
  userId,
  projectId,
  onBack,
  onMissing,
  onNewMatch,
  onSelectMatch,
  onEditMatch,
}: ProjectViewProps) {
  const { t } = useLang();
  const pick = usePick();
  const deleteMatch = useDeleteMatch();
  const [ask, question] = useConfirm();
  const { data, isPending, isLoadingError, isFetchedAfterMount, refetch } = useQuery(
    matchesOf({ user_id: userId, project_id: projectId }),
  );
  const matches = data ?? [];
  const { data: project } = useQuery(projectName(projectId));
  // Null is the answer "no such row"; undefined means that the query is still running or has
  // failed. Testing for falsy values would call every project deleted until its name had loaded.
  const isDeleted = project === null;
  const hasMatches = matches.length > 0;
  // A cached empty list is not enough, since it may be out of date: a fetch must have ended since
  // the page was mounted. A failed first load counts as such a fetch and also leaves no matches,
  // so it is ruled out separately and shows the retry message instead of leaving the page.
  const hasNothing = isDeleted && isFetchedAfterMount && !hasMatches && !isLoadingError;
  // Remembers across drawings that this page once had matches. It is a ref because only the effect
  // reads it. When the list of a deleted project goes from one match to none, the page is left
  // quietly through `onBack`; when it was empty all along, `onMissing` is called.
  const hadMatches = useRef(false);
  useEffect(() => {
    if (hasMatches) hadMatches.current = true;
    // Whoever has just deleted the last match need not be told.
    if (hasNothing) (hadMatches.current ? onBack : onMissing)();
  }, [hasMatches, hasNothing, onBack, onMissing]);

  // Waits for the answer in the dialog drawn as `question` at the end of the page. Without a yes
  // nothing is deleted.
  async function remove(match: ListedMatch) {
    const confirmed = await ask({
      title: t('deleteMatchConfirm'),
      text: <MatchNames match={match} />,
      confirmLabel: t('delete'),
      danger: true,
    });
    if (confirmed) await deleteMatch(match.id);
  }

  // One button for two places that are never shown together: the header takes it when there are
  // matches, the empty list when there are none. Neither shows it for a deleted project.
  const newMatch = (
    <Button variant="primary" icon={<Plus />} onClick={onNewMatch}>
      {t('newMatch')}
    </Button>
  );
  return (
    <div className="mx-auto flex h-full max-w-6xl flex-col px-6 pt-4">
      <BackButton label={t('backToProjects')} onClick={onBack} className="mb-2 self-start" />
      <header className="mb-4 flex items-end justify-between gap-3">
        <div className="min-w-0">
          <Name className="h-5 text-muted-foreground">
            {isDeleted ? pick('Deleted project', 'مشروع محذوف') : (project?.name ?? '')}
          </Name>
          <h1 className="font-semibold text-xl">{t('matches')}</h1>
        </div>
        {hasMatches && !isDeleted && newMatch}
      </header>
      {isPending && <Spinner label={t('loading')} className="justify-center py-16" />}
      {isLoadingError && (
        <LoadProblem title={pick('Could not load the matches', 'تعذّر تحميل المباريات')} onRetry={refetch} />
      )}
      {data?.length === 0 && !isDeleted && (
        <EmptyList
          isFresh={isFetchedAfterMount}
          icon={<CalendarPlus />}
          title={t('noMatches')}
          text={pick('Create the first match of this project.', 'أنشئ أول مباراة في هذا المشروع.')}
          action={newMatch}
          className="rounded-lg border border-dashed py-16"
        />
      )}
      {hasMatches && (
        <MatchList
          projectId={projectId}
          matches={matches}
          onSelect={onSelectMatch}
          onEdit={onEditMatch}
          onDelete={remove}
        />
      )}
      {question}
    </div>
  );
}

/**
 * The id is part of the key, so each project has its own cache entry and a change of `projectId`
 * starts another query.
 */
const projectName = (projectId: string) =>
  queryOptions({
    queryKey: ['project', projectId],
    queryFn: async () => {
      // No row leaves `found` undefined. That is turned into null because a query function must
      // not return undefined: React Query would treat it as an error, and a deleted project could
      // not be told from a failed load.
      const [found] = await getDataAdapter().select<ProjectRow>('projects', { id: projectId }, ['name']);
      return found ?? null;
    },
  });
