/*
 * Renders the two tables of an event page: who made the events, and which tags and receivers were
 * recorded with them. The first counts its rows itself from the raw events, whereas the second is
 * handed finished tallies and only groups them. Both use the same tally shape, where n is the full
 * count and ok and fail cover just the events with a clear outcome. Names and labels follow the
 * chosen language.
 */
import { useMemo } from 'react';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import type { MatchEvent, Player } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { usePick } from '../../core/texts/lang';
import { NumberedName } from '../../figures/NumberedName';
import { percentOrNull } from '../../model/stats/outcomes';
import { actorTally, type PlayerTallyRow, type SubTagTallyRow, type Tally } from './eventPageData';
import { PlayerName } from './PlayerName';
import { PartTitle } from './ReportPage';

/**
 * An event whose player id is not among these players does not show up in the table.
 */
interface EventActorTableProps {
  events: readonly MatchEvent[];
  players: readonly Player[];
}

/** Who made the events. Nothing when nobody is known. */
export function EventActorTable({ events, players }: EventActorTableProps) {
  const pick = usePick();
  // Counted anew only when one of the two arrays is a different object, so a caller that builds
  // new arrays on every render loses the benefit.
  const rows = useMemo(() => actorTally(events, players), [events, players]);
  // This exit has to stay below the hooks, since React needs them to run in the same order on
  // every render.
  if (rows.length === 0) return null;
  // Zero successes or failures show as a dot. The full count needs no such case, because a row
  // exists only once an event was added to it.
  return (
    <div className="min-w-0">
      <PartTitle>{pick('By player (actor)', 'حسب اللاعب (منفّذ)')}</PartTitle>
      <table className="w-full text-xs">
        <thead className="text-2xs text-muted-foreground">
          <tr className="*:border-white/12 *:border-b *:px-1 *:font-normal">
            <th className="text-start">{pick('Player', 'لاعب')}</th>
            <th className="w-9 text-end">n</th>
            <th className="w-9 text-end">{pick('OK', 'ناجح')}</th>
            <th className="w-14 text-end">{pick('Fail', 'غير ناجح')}</th>
          </tr>
        </thead>
        <tbody>
          {rows.map(({ player, n, ok, fail }) => (
            <tr
              key={player.id}
              className="*:h-5.5 *:border-white/6 *:border-b *:px-1 *:text-end *:tabular-nums"
            >
              <td className="max-w-0 text-start!">
                <NumberedName player={player} />
              </td>
              <td className="font-semibold">{n}</td>
              <td>{ok || '·'}</td>
              <td>{fail || '·'}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

/**
 * Without the slash a zero side is left out, so 3 and 0 give "3✓"; with it both sides always
 * appear, as "3✓/0✗". The fixed direction keeps the successes on the left in Arabic as well.
 */
const Outcomes = ({ ok, fail, slash = false }: Pick<Tally, 'ok' | 'fail'> & { slash?: boolean }) => (
  <bdi dir="ltr" className="text-2xs">
    {(ok > 0 || slash) && <span className="text-[#4ade80]">{ok}✓</span>}
    {slash && '/'}
    {(fail > 0 || slash) && <span className={cx('text-[#f87171]', !slash && 'ms-1')}>{fail}✗</span>}
  </bdi>
);

/**
 * Receivers come apart from the other tags because they are counted per player and not per
 * displayed text.
 */
interface SubTagDetailsPanelProps {
  subs: readonly SubTagTallyRow[];
  receivers: readonly PlayerTallyRow[];
}

/** What else was said about the events of a page, and who received them. */
export function SubTagDetailsPanel({ subs, receivers }: SubTagDetailsPanelProps) {
  const pick = usePick();
  // The notice appears only when both lists are empty; receivers alone are enough for the full
  // panel.
  if (subs.length + receivers.length === 0) {
    return (
      <p className="rounded-md border border-white/15 border-dashed p-4 text-center text-muted-foreground text-xs">
        {pick('No sub-tags for this event', 'لا تاج فرعي لهذا الحدث')}
      </p>
    );
  }
  // A set keeps the order of first occurrence. As subTagTally puts the largest counts first, the
  // category that holds the most frequent value leads.
  const categories = [...new Set(subs.map(({ category }) => category))];
  // These are numbers of distinct rows, not of events: one value tagged on ten events counts as
  // one. The receivers are mentioned only if there are some.
  const counts = [
    pick(counted(subs.length, 'value'), `القيم: ${subs.length}`),
    ...(receivers.length > 0
      ? [pick(counted(receivers.length, 'receiver'), `المستلمون: ${receivers.length}`)]
      : []),
  ];
  // Filtering per category keeps the incoming order, so within a section the most frequent values
  // stay on top. A receiver's badge adds the pair of outcomes only if at least one event had a
  // clear result; otherwise the plain count stands alone.
  return (
    <div className="min-w-0">
      <p className="mb-1 flex flex-wrap items-baseline gap-x-2 text-2xs text-muted-foreground">
        <span className="font-semibold text-xs">{pick('Sub-tag details', 'تفاصيل التاج الفرعي')}</span>
        <span className="flex-1">
          {pick('Linked to the main event on this page', 'مرتبطة بالحدث الرئيسي في هذه الصفحة')}
        </span>
        {counts.join(' · ')}
      </p>
      <div className="@3xl:columns-3 @md:columns-2 gap-4 text-xs">
        {categories.map((category) => (
          <section key={category} className="mb-2 break-inside-avoid">
            <h5 className="truncate text-2xs text-muted-foreground">
              <bdi>{category}</bdi>
            </h5>
            {subs
              .filter((row) => row.category === category)
              .map(({ value, n, ok, fail }) => {
                // Neutral events do not lower the rate: with n 5, ok 2 and fail 1 it is taken from
                // 2 out of 3. When there is no rate, the figure is left out altogether.
                const rate = percentOrNull(ok, ok + fail);
                // The value alone can serve as the key, because subTagTally merges rows by
                // category and value and this section holds a single category.
                return (
                  <p
                    key={value}
                    className="flex h-5 items-center gap-1.5 border-white/6 border-b tabular-nums"
                  >
                    <Name className="min-w-0 flex-1">{value}</Name>
                    <b className="font-semibold">{n}</b>
                    <Outcomes ok={ok} fail={fail} />
                    {rate !== null && <bdi className="text-2xs text-muted-foreground">{rate}%</bdi>}
                  </p>
                );
              })}
          </section>
        ))}
      </div>
      {receivers.length > 0 && (
        <section>
          <h5 className="text-2xs text-muted-foreground">{pick('Receiver', 'المستلم')}</h5>
          <ul className="flex flex-wrap gap-1 text-2xs">
            {receivers.map(({ player, n, ok, fail }) => (
              <li key={player.id} className="flex items-center gap-1 rounded-sm bg-white/8 px-1.5 py-px">
                <PlayerName player={player} />
                <b className="font-semibold tabular-nums">{n}</b>
                {ok + fail > 0 && <Outcomes ok={ok} fail={fail} slash />}
              </li>
            ))}
          </ul>
        </section>
      )}
    </div>
  );
}
