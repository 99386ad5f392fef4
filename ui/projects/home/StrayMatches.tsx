/*
 * Shows matches whose project no longer exists, gathered into one row for each missing project.
 * The grouping compares the matches with the known projects; the row then shows the newest match,
 * counts the rest and hands the project's id to the parent when pressed. It keeps no state and
 * depends on the order in which the matches arrive.
 */
import { ChevronRight } from 'lucide-react';
import type { ProjectRow } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { KitMark, MatchTitle } from '../matches/MatchTitle';
import type { ListedMatch } from '../matches/matchLists';

/** The matches whose project is gone, one list for each such project. */
function withoutProject(matches: ListedMatch[], projects: Pick<ProjectRow, 'id'>[]) {
  // Built once, so that each match needs one lookup and not a walk through all projects.
  const known = new Set(projects.map(({ id }) => id));
  // A Map keeps the order of first insertion. With matches newest first, a1 of P, b1 of Q and a2
  // of P become P with a1 and a2, then Q with b1: both the groups and their contents stay newest
  // first.
  const groups = new Map<string, ListedMatch[]>();
  for (const match of matches) {
    if (known.has(match.project_id)) continue;
    const group = groups.get(match.project_id);
    if (group) group.push(match);
    else groups.set(match.project_id, [match]);
  }
  return [...groups];
}

interface StrayMatchesProps {
  /** Newest first. */
  matches: ListedMatch[];
  /**
   * Has to be the complete list: the matches of a project that is absent here count as stray, and
   * an empty list makes all of them so.
   */
  projects: ProjectRow[];
  onSelectProject: (projectId: string) => void;
}

/** Matches outlive their project. Without this way to them they would be stored, but out of reach. */
export function StrayMatches({ matches, projects, onSelectProject }: StrayMatchesProps) {
  const pick = usePick();
  const groups = withoutProject(matches, projects);
  // Leaves out the heading too, not just the rows.
  if (groups.length === 0) return null;
  return (
    <section aria-labelledby="stray-matches">
      <h2 id="stray-matches" className="mb-2 font-medium text-muted-foreground">
        {pick('Matches of deleted projects', 'مباريات مشاريع محذوفة')}
      </h2>
      <ul className="divide-y rounded-lg border bg-card">
        {groups.map(([projectId, [newest, ...others]]) => (
          <li key={projectId}>
            <button
              type="button"
              onClick={() => onSelectProject(projectId)}
              className="flex w-full items-center gap-3 px-3 py-2 text-start hover:bg-foreground/4 focus-visible:-outline-offset-2"
            >
              {newest && (
                <>
                  <KitMark matchId={newest.id} className="size-7" />
                  <MatchTitle match={newest} className="font-medium" />
                </>
              )}
              {others.length > 0 && (
                <span className="shrink-0 text-muted-foreground">
                  {pick(`and ${others.length} more`, `و${others.length} غيرها`)}
                </span>
              )}
              <ChevronRight
                className="ms-auto size-4 shrink-0 text-muted-foreground rtl:rotate-180"
                aria-hidden
              />
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
