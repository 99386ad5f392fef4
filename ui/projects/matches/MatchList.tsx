/*
 * Lists the matches of a project in a virtual list, with buttons to open, edit and delete each.
 * The scroll box reports its position to the virtualizer, which gives back the items in sight with
 * their index and start, and each is placed absolutely inside a list as tall as all rows together.
 * The scroll position is kept per project at every scroll and read again when the list is next
 * mounted. User actions go straight up through the callbacks; nothing is changed here.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { SquarePen, Trash2 } from 'lucide-react';
import { memo, useMemo, useRef } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { useLang } from '../../core/texts/lang';
import { FactLine } from '../FactLine';
import { keepScrollPlace, scrollPlace } from '../scrollPlaces';
import { competitionText } from './competitionText';
import { KitMark, MatchTitle } from './MatchTitle';
import { lookAlikes, matchDateText, matchTimeText } from './matchDate';
import type { ListedMatch } from './matchLists';

/**
 * Both the size told to the virtualizer and the height set on each row. Rows are not measured, so
 * the two must stay the same or rows would overlap or leave gaps. Ten matches give 600 px, and the
 * list adds 2 px for its upper and lower border; the row at index 3 starts at 180 px.
 */
const ROW_PX = 60;

interface MatchListProps {
  projectId: string;
  matches: ListedMatch[];
  onSelect: (matchId: string) => void;
  onEdit: (matchId: string) => void;
  onDelete: (match: ListedMatch) => void;
}

/** Scrolls by itself and draws only the rows in sight: the quick matches of a season share one project. */
export function MatchList({ projectId, matches, onSelect, onEdit, onDelete }: MatchListProps) {
  const scroller = useRef<HTMLDivElement>(null);
  // Worked out anew only when the `matches` array itself changes, not at each scroll step. A match
  // found in the result shows its time besides its date.
  const alike = useMemo(() => lookAlikes(matches), [matches]);
  const rows = useVirtualizer({
    count: matches.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => ROW_PX,
    // Keys follow the match, not its place, so when a row is deleted the ones below it keep their
    // elements. The index stands in when there is no match at that place.
    getItemKey: (index) => matches[index]?.id ?? index,
    overscan: 6,
    // Read when the virtualizer is set up, so that coming back to a project starts where it was
    // left. `MatchSetup` forgets the place after storing a match, as the new one would otherwise
    // be out of sight.
    initialOffset: () => scrollPlace(projectId),
  });
  return (
    <div
      ref={scroller}
      onScroll={(event) => keepScrollPlace(projectId, event.currentTarget)}
      className="min-h-0 flex-1 overflow-y-auto pb-6"
    >
      <ul className="relative rounded-lg border bg-card" style={{ height: rows.getTotalSize() + 2 }}>
        {rows.getVirtualItems().map(({ index, key, start }) => {
          // The index comes from the virtualizer and the array from the props; an index with no
          // match draws nothing.
          const match = matches[index];
          return (
            match && (
              <li
                key={key}
                className="absolute inset-x-0 top-0 flex contain-strict items-center gap-1 border-t pe-2 first:border-t-0 hover:bg-foreground/4"
                style={{ height: ROW_PX, translate: `0 ${start}px` }}
              >
                <MatchRowContent
                  match={match}
                  isOneOfSeveral={alike.has(match.id)}
                  onSelect={onSelect}
                  onEdit={onEdit}
                  onDelete={onDelete}
                />
              </li>
            )
          );
        })}
      </ul>
    </div>
  );
}

interface MatchRowContentProps extends Omit<MatchListProps, 'projectId' | 'matches'> {
  match: ListedMatch;
  /** Told apart by its time. */
  isOneOfSeveral: boolean;
}

/** Remembered: scrolling draws the list at every step, but the rows in sight stay as they are. */
const MatchRowContent = memo(
  ({ match, isOneOfSeveral, onSelect, onEdit, onDelete }: MatchRowContentProps) => {
    // `memo` compares props by identity. A scroll redraws `MatchList` but not its parent, so the
    // three callbacks stay the same functions and the row is skipped. Wrapping one of them in an
    // inline function within the list would undo this.
    const { t, lang } = useLang();
    return (
      <>
        <button
          type="button"
          onClick={() => onSelect(match.id)}
          className="flex h-full min-w-0 flex-1 items-center gap-3 ps-3 text-start focus-visible:-outline-offset-2"
        >
          <KitMark matchId={match.id} />
          <span className="min-w-0">
            <MatchTitle match={match} className="font-semibold text-base" />
            <FactLine
              separator=" • "
              facts={[
                competitionText(match.competition, lang),
                match.venue,
                matchDateText(match, lang),
                isOneOfSeveral && matchTimeText(match, lang),
              ]}
            />
          </span>
        </button>
        <IconButton label={t('editMatchPlayers')} icon={<SquarePen />} onClick={() => onEdit(match.id)} />
        <IconButton
          label={t('delete')}
          icon={<Trash2 />}
          className="hover:text-danger-text"
          onClick={() => onDelete(match)}
        />
      </>
    );
  },
);
