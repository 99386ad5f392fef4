/*
 * Shows one shared project as a list of matches to open. It picks the project out of the list of
 * everything shared with the reader, which is asked for again every 30 seconds. Title, owner, role
 * and problem are derived from that list on each render, so a project that drops out of it turns
 * into a problem without any state of its own. Spinner, problem, empty note and list exclude one
 * another.
 */
import { useQuery } from '@tanstack/react-query';
import { Folder } from 'lucide-react';
import { Spinner } from '../../core/controls/Spinner';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { sportLabel } from '../../model/sport';
import { SharedMatchLine } from '../SharedMatchLine';
import { fetchSharedWithMe, type ShareError, shareError, shareRoleLabel } from '../shareApi';
import { SharedProblem } from './SharedProblem';
import { SharedViewerShell } from './SharedViewerShell';

const REFRESH_MS = 30_000;

interface SharedProjectViewProps {
  projectId: string;
  /**
   * Gets the id of the pressed match; SharedTargetView shows that match in place of this list once
   * its matchId is set.
   */
  onOpenMatch: (matchId: string) => void;
  onBack: () => void;
}

export function SharedProjectView({ projectId, onOpenMatch, onBack }: SharedProjectViewProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { data, error, isPending } = useQuery({
    queryKey: ['sharedWithMe'],
    queryFn: fetchSharedWithMe,
    refetchInterval: REFRESH_MS,
  });
  // An entry with the right project_id but without matches is passed over. An empty array is
  // truthy, so a project that has no matches yet is still found and gets its own note.
  const entry = data?.find((one) => one.project_id === projectId && one.matches);
  const owner = isolated(entry?.owner_name || entry?.owner_email || '');
  const role = shareRoleLabel(entry?.role, lang === 'ar');
  // Decided only after the first answer or failure. Data without the entry means not_shared; no
  // data means that the request failed, and its error is shown. If a later refresh fails,
  // react-query keeps the earlier data, so the list stays on the screen.
  const problem = !entry && !isPending && (data ? shareError('not_shared') : (error as ShareError));
  return (
    <SharedViewerShell
      title={
        <>
          <Folder className="size-4 shrink-0" aria-hidden />
          <bdi className="truncate">{entry?.project_name || pick('Shared project', 'مشروع مشترك')}</bdi>
        </>
      }
      subtitle={
        entry && (
          <span className="truncate">
            {pick(`From ${owner} · ${role} · view only`, `من ${owner} · ${role} · للمشاهدة فقط`)}
          </span>
        )
      }
      onBack={onBack}
    >
      <main className="min-h-0 flex-1 overflow-y-auto p-6 max-[700px]:p-3">
        {isPending && (
          <Spinner label={pick('Loading…', 'جارٍ التحميل…')} className="flex justify-center py-16" />
        )}
        {problem && (
          <div className="grid justify-items-center py-16 text-center">
            <SharedProblem problem={problem} />
          </div>
        )}
        {entry?.matches?.length === 0 && (
          <p className="py-16 text-center text-muted-foreground">
            {pick('No matches in this project yet', 'لا توجد مباريات في هذا المشروع بعد')}
          </p>
        )}
        {Boolean(entry?.matches?.length) && (
          <ul className="mx-auto max-w-2xl divide-y overflow-hidden rounded-lg border bg-card">
            {entry?.matches?.map((match) => (
              <li key={match.id}>
                <button
                  type="button"
                  onClick={() => onOpenMatch(match.id)}
                  className="min-h-13 w-full px-3 py-1.5 hover:bg-foreground/7 focus-visible:-outline-offset-2 max-[700px]:min-h-15"
                >
                  <SharedMatchLine
                    match={match}
                    facts={[match.competition, sportLabel(match.sport ?? '', lang)]}
                  />
                </button>
              </li>
            ))}
          </ul>
        )}
      </main>
    </SharedViewerShell>
  );
}
