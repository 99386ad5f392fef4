/*
 * Lists a keeper's events by time, with a short mark for goals and saves. The events are ordered
 * and cut once, then a single row builder fills either a button or a plain box, depending on
 * whether usePlayEvent gives a function. The saves are passed in beside the events because a row
 * is marked as a save by being found in that list.
 */
import { Play } from 'lucide-react';
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { eventDisplayName } from '../../model/eventName';
import { inOrderOfTime } from '../../model/stats/eventDurations';
import { eventTimeText } from '../../model/stats/matchTime';
import { isGoalConceded } from '../../model/stats/saves';
import { PaperHeading } from '../Paper';
import { usePlayEvent } from '../playEvent';

const MOST_LOGGED = 40;
/**
 * Shared by the button and the plain box, so a line keeps its height and spacing whether or not it
 * can be played.
 */
const ROW = 'flex h-7 w-full items-center gap-2 px-2 text-start';

/** What a keeper did in the order of time. A press on a line plays it. */
export function GoalkeeperEventLog({ events, saves }: Record<'events' | 'saves', readonly MatchEvent[]>) {
  const { lang } = useLang();
  const pick = usePick();
  const play = usePlayEvent();
  // Ordered before it is cut, so the earliest events stay: of 55, the first 40 in time are listed
  // and the last 15 are not.
  const logged = useMemo(() => inOrderOfTime(events).slice(0, MOST_LOGGED), [events]);
  if (logged.length === 0) return null;
  // A goal is tested first, so GA wins over SV. The saves are compared by identity, which means
  // they must be the same objects as in events, not copies. An event that is neither gets an empty
  // mark, as React draws nothing for false.
  const row = (event: MatchEvent) => {
    const isGoal = isGoalConceded(event);
    return (
      <>
        {play && <Play className="size-3 shrink-0 text-muted-foreground" aria-hidden />}
        <bdi dir="ltr" className="text-muted-foreground tabular-nums">
          {eventTimeText(event)}
        </bdi>
        <bdi className={cx('min-w-0 flex-1 truncate', isGoal && 'text-danger-text')}>
          {eventDisplayName(event, lang)}
        </bdi>
        <b className={cx('font-semibold text-xs', isGoal ? 'text-danger-text' : 'text-success')}>
          {isGoal ? 'GA' : saves.includes(event) && 'SV'}
        </b>
      </>
    );
  };
  return (
    <div className="min-w-0">
      <PaperHeading>{pick('Goalkeeper event log', 'سجل أحداث الحراسة')}</PaperHeading>
      <ol className="max-h-60 overflow-y-auto border-x border-b">
        {logged.map((event) => (
          <li key={event.id}>
            {play ? (
              <button
                type="button"
                onClick={() => play(event)}
                className={cx(ROW, 'hover:bg-foreground/6 focus-visible:-outline-offset-2')}
              >
                {row(event)}
              </button>
            ) : (
              <div className={ROW}>{row(event)}</div>
            )}
          </li>
        ))}
      </ol>
    </div>
  );
}
