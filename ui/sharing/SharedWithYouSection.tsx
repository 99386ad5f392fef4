/*
 * Lists the matches and projects that the account may follow and hands the one pressed to `onOpen`
 * as a kind and an id; opening it is left to the parent. A single query feeds the section and is
 * repeated on an interval and by the refresh button. An entry with a match becomes one button,
 * while an entry without one is drawn by SharedProject as a button for the project, followed by
 * buttons for its first matches.
 */
import { useQuery } from '@tanstack/react-query';
import { ArrowRight, Folder, RefreshCw, Share2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { Badge } from '../core/controls/Badge';
import { IconButton } from '../core/controls/IconButton';
import { cx } from '../core/cx';
import { useLang, usePick } from '../core/texts/lang';
import { SharedMatchLine } from './SharedMatchLine';
import { fetchSharedWithMe, type SharedTarget, type SharedWithMeEntry, shareRoleLabel } from './shareApi';

/**
 * Milliseconds between automatic refetches, so a score or live badge can lag by about a minute.
 */
const REFRESH_MS = 60_000;
/**
 * Caps the rows under a project, not the number in brackets: a project with 7 matches shows "(7)"
 * and 4 rows.
 */
const LISTED_MATCHES = 4;

interface SharedWithYouSectionProps {
  onOpen: (target: SharedTarget) => void;
  /**
   * When false, an empty list still shows the heading, the refresh button and a line saying that
   * nothing is shared.
   */
  hideWhenEmpty?: boolean;
}

/** What others share with the signed-in account. A failed refresh keeps what is shown. */
export function SharedWithYouSection({ onOpen, hideWhenEmpty = true }: SharedWithYouSectionProps) {
  const pick = usePick();
  const { data, isPending, isFetching, refetch } = useQuery({
    queryKey: ['sharedWithMe'],
    queryFn: fetchSharedWithMe,
    // Only while the page is in sight.
    refetchInterval: REFRESH_MS,
  });
  const entries = data ?? [];
  // Nothing is drawn until the first fetch has settled, so the empty text can't flash up while it
  // is still unknown whether there are entries.
  if (isPending || (hideWhenEmpty && entries.length === 0)) return null;
  return (
    <section aria-labelledby="shared-with-you">
      <h2 id="shared-with-you" className="mb-1 flex items-center gap-2 font-semibold text-base">
        <Share2 className="size-4" aria-hidden />
        <span className="flex-1">{pick('Shared with you', 'تمت مشاركتها معك')}</span>
        <IconButton
          label={pick('Refresh', 'تحديث')}
          icon={<RefreshCw className={cx(isFetching && 'animate-spin')} />}
          onClick={() => void refetch()}
          className="max-md:size-11"
        />
      </h2>
      {entries.length === 0 && (
        <p className="text-muted-foreground">
          {pick('Nothing shared with you yet', 'لا يوجد ما تمت مشاركته معك بعد')}
        </p>
      )}
      <ul className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,25rem),1fr))] items-start gap-3">
        {entries.map((entry) => (
          <li key={entry.id} className="overflow-hidden rounded-lg border bg-card">
            {entry.match ? (
              <OpenButton onClick={() => onOpen({ kind: 'match', id: entry.match!.id })} className="pb-2.5">
                <From entry={entry} />
                <SharedMatchLine
                  match={entry.match}
                  facts={[entry.project_name, entry.match.competition]}
                  className="min-h-11 px-3 max-md:min-h-15"
                />
              </OpenButton>
            ) : (
              <SharedProject entry={entry} onOpen={onOpen} />
            )}
          </li>
        ))}
      </ul>
    </section>
  );
}

/**
 * The project and its matches are sibling buttons, because a button may not contain another. A
 * match pressed here opens by itself, with the kind 'match', and not by way of its project.
 */
function SharedProject({
  entry,
  onOpen,
}: { entry: SharedWithMeEntry } & Pick<SharedWithYouSectionProps, 'onOpen'>) {
  const pick = usePick();
  // An entry may come without matches, which then counts as 0. The project button does nothing
  // when project_id is missing, and a missing name is replaced by a general word.
  const { project_id, project_name, matches = [] } = entry;
  return (
    <>
      <OpenButton
        onClick={() => project_id && onOpen({ kind: 'project', id: project_id })}
        className="pb-2.5"
      >
        <From entry={entry} />
        <span className="flex min-h-11 items-center gap-3 px-3 [&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:text-muted-foreground">
          <Folder aria-hidden />
          <span className="min-w-0 flex-1 truncate font-semibold text-base">
            <bdi>{project_name || pick('Project', 'مشروع')}</bdi>{' '}
            <span className="font-normal text-muted-foreground">({matches.length})</span>
          </span>
          <ArrowRight className="rtl:rotate-180" aria-hidden />
        </span>
      </OpenButton>
      {matches.slice(0, LISTED_MATCHES).map((match) => (
        <OpenButton
          key={match.id}
          onClick={() => onOpen({ kind: 'match', id: match.id })}
          className="border-t px-3 py-2 max-md:min-h-11"
        >
          <SharedMatchLine match={match} />
        </OpenButton>
      ))}
    </>
  );
}

/**
 * Tells who shared the entry and in which role. The email stands in for an owner without a name,
 * and `bdi` keeps a name of the other writing direction from reordering the words around it.
 */
function From({ entry }: { entry: SharedWithMeEntry }) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <span className="flex items-center gap-2 px-3 pt-2 text-muted-foreground text-xs">
      <span className="min-w-0 flex-1 truncate">
        {pick('From: ', 'من: ')}
        <bdi className="font-semibold text-foreground">{entry.owner_name || entry.owner_email}</bdi>
      </span>
      <Badge>{shareRoleLabel(entry.role, lang === 'ar')}</Badge>
    </span>
  );
}

function OpenButton({
  onClick,
  className,
  children,
}: {
  onClick: () => void;
  className?: string;
  children: ReactNode;
}) {
  // The focus outline is drawn inwards, since the list item around these buttons cuts off what
  // reaches beyond its edge. The explicit type keeps a press from submitting a form that may
  // surround the section.
  return (
    <button
      type="button"
      onClick={onClick}
      className={cx(
        'flex w-full flex-col justify-center text-start transition-colors hover:bg-foreground/7 focus-visible:-outline-offset-2',
        className,
      )}
    >
      {children}
    </button>
  );
}
