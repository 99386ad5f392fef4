import { useQuery } from '@tanstack/react-query';
import { CalendarPlus, Plus } from 'lucide-react';
import { useEffect } from 'react';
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
  /** There is no such project, or none that this account may see. */
  onMissing: () => void;
  onNewMatch: () => void;
  onSelectMatch: (matchId: string) => void;
  onEditMatch: (matchId: string) => void;
}

/** The matches of one project. */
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

  async function remove(match: ListedMatch) {
    const confirmed = await ask({
      title: t('deleteMatchConfirm'),
      text: <MatchNames match={match} />,
      confirmLabel: t('delete'),
      danger: true,
    });
    if (confirmed) await deleteMatch(match.id);
  }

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
          <ProjectName projectId={projectId} onMissing={onMissing} />
          <h1 className="font-semibold text-xl">{t('matches')}</h1>
        </div>
        {matches.length > 0 && newMatch}
      </header>
      {isPending && <Spinner label={t('loading')} className="justify-center py-16" />}
      {isLoadingError && (
        <LoadProblem title={pick('Could not load the matches', 'تعذّر تحميل المباريات')} onRetry={refetch} />
      )}
      {data?.length === 0 && (
        <EmptyList
          isFresh={isFetchedAfterMount}
          icon={<CalendarPlus />}
          title={t('noMatches')}
          text={pick('Create the first match of this project.', 'أنشئ أول مباراة في هذا المشروع.')}
          action={newMatch}
          className="rounded-lg border border-dashed py-16"
        />
      )}
      {matches.length > 0 && (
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

function ProjectName({ projectId, onMissing }: Pick<ProjectViewProps, 'projectId' | 'onMissing'>) {
  const { data: project } = useQuery({
    queryKey: ['project', projectId],
    queryFn: async () => {
      const [found] = await getDataAdapter().select<ProjectRow>('projects', { id: projectId }, ['name']);
      return found ?? null;
    },
  });
  useEffect(() => {
    if (project === null) onMissing();
  }, [project, onMissing]);
  return <Name className="h-5 text-muted-foreground">{project?.name ?? ''}</Name>;
}
