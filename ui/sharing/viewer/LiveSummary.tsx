/*
 * Shows a viewer the score of a followed match, how many events were tagged and how long ago the
 * last one came, and below that the most frequent labels per side. Everything comes in through
 * props; the one piece of state is a ticking counter inside `LastEvent`. That keeps the redraw of
 * every second to one line of text, while `TopLabels` counts again only when events, side or
 * language change.
 */
import { useEffect, useMemo, useState } from 'react';
import { cx } from '../../core/cx';
import type { Match, MatchEvent, TeamSide } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { resultSides } from '../../model/matchResult';
import { sideSummary } from './liveEvents';

interface LiveSummaryProps {
  match: Match;
  events: readonly MatchEvent[];
  /**
   * In milliseconds, as it is subtracted from `Date.now()`. Null while no event is known.
   */
  lastEventAt: number | null;
}

/** The score, and what each side did most. */
export function LiveSummary({ match, events, lastEventAt }: LiveSummaryProps) {
  const pick = usePick();
  // Counts the events of the whole match, whereas the numbers beside the team names come from
  // `sideSummary` for one side.
  const count = events.length;
  return (
    <>
      <div className="rounded-lg border bg-card p-3 text-center max-[700px]:border-0 max-[700px]:bg-transparent max-[700px]:px-0 max-[700px]:pt-1 max-[700px]:pb-0">
        <div className="grid grid-cols-[1fr_auto_1fr] items-center gap-2.5 font-semibold max-[700px]:text-[0.9375rem]">
          <bdi className="wrap-anywhere line-clamp-3 min-w-0">{match.homeTeam.name}</bdi>
          <span className="whitespace-nowrap font-bold text-[2.125rem] tabular-nums leading-10 max-[700px]:text-[2.75rem] max-[700px]:leading-12">
            {resultSides(match).join(' ')}
          </span>
          <bdi className="wrap-anywhere line-clamp-3 min-w-0">{match.awayTeam.name}</bdi>
        </div>
        <p className="text-muted-foreground text-xs tabular-nums max-[700px]:text-sm">
          {pick(`${count} ${count === 1 ? 'event' : 'events'} tagged`, `الأحداث المسجّلة: ${count}`)} ·{' '}
          <LastEvent at={lastEventAt} />
        </p>
      </div>
      <div className="grid grid-cols-2 gap-5">
        <TopLabels name={match.homeTeam.name} side="home" events={events} />
        <TopLabels name={match.awayTeam.name} side="away" events={events} />
      </div>
    </>
  );
}

function LastEvent({ at }: { at: number | null }) {
  const pick = usePick();
  // The value is not read. Setting it redraws the line, so that the age is worked out anew from
  // the clock.
  const [, tick] = useState(0);
  useEffect(() => {
    const ticking = setInterval(() => tick((count) => count + 1), 1000);
    // Without this the timer would go on after the summary has closed.
    return () => clearInterval(ticking);
  }, []);
  // Comes after the hooks, which have to run whether or not there is a time.
  if (at === null) return pick('Waiting for new events…', 'بانتظار أحداث جديدة…');
  // A viewer's clock that runs behind would give a negative age; it is shown as 0.
  const seconds = Math.max(0, Math.round((Date.now() - at) / 1000));
  // Seconds are shown below two full minutes: 90 gives "90s ago" in green, 119 still does so, and
  // 120 turns into "2 min ago" without the color.
  const minutes = Math.floor(seconds / 60);
  return (
    <span className={cx(minutes < 2 && 'font-medium text-success')}>
      {minutes < 2
        ? pick(`Last event ${seconds}s ago`, `آخر حدث قبل ${seconds}ث`)
        : pick(`Last event ${minutes} min ago`, `آخر حدث قبل ${minutes}د`)}
    </span>
  );
}

function TopLabels({ name, side, events }: { name: string; side: TeamSide; events: readonly MatchEvent[] }) {
  const { lang } = useLang();
  // Depends on the identity of `events`: the parent has to pass a new array when something
  // changes, as a list altered in place would leave the old counts standing. In the rows below,
  // `count` is that of the label and hides this one of the side. Bars are measured against the
  // first entry: with 8 there, a label with 2 gets a quarter of the width.
  const { count, top } = useMemo(() => sideSummary(events, side, lang), [events, side, lang]);
  return (
    // On phones the list stands below: with room for all bars it stays where it is when another one comes.
    <section className="min-w-0 max-[700px]:min-h-46">
      <h2 className="flex justify-between gap-1.5 font-semibold text-xs leading-5.5">
        <bdi className="truncate">{name}</bdi>
        <span className="tabular-nums">{count}</span>
      </h2>
      {top.length === 0 && <p className="text-muted-foreground">—</p>}
      {top.map(({ label, count }) => (
        <div key={label} className="pb-1.5 text-xs max-[700px]:text-sm">
          <p className="flex justify-between gap-1.5 leading-4.5">
            <bdi className="truncate">{label}</bdi>
            <span className="tabular-nums">{count}</span>
          </p>
          <div
            className={cx('h-0.75 rounded-full', side === 'away' ? 'bg-destructive' : 'bg-primary')}
            style={{ width: `${(100 * count) / top[0]!.count}%` }}
          />
        </div>
      ))}
    </section>
  );
}
