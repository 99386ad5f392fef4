/*
 * Compares a player's event counts, type by type, with the average and the highest count among his
 * teammates. teammateComparison does the counting and supplies labels in the current language,
 * which is why the language is one of the memo's dependencies. The component turns those counts
 * into widths on one scale shared by all rows, and the legend below explains the bars and the
 * line.
 */
import { useMemo } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { ReportSection } from '../../figures/reportBlocks';
import { tenthText } from '../../model/format';
import type { PlayerReportData } from '../playerReportData';
import { teammateComparison } from './comparisons';

/** What the player did most, beside the average and the busiest of his team. */
export function PlayerVsTeammates({
  player,
  events,
  scopeEvents,
  allPlayers,
}: Pick<PlayerReportData, 'player' | 'events' | 'scopeEvents' | 'allPlayers'>) {
  const pick = usePick();
  const { lang } = useLang();
  const { rows, teammates } = useMemo(
    () => teammateComparison(player, events, scopeEvents, allPlayers, lang),
    [player, events, scopeEvents, allPlayers, lang],
  );
  // Also guards the next step: Math.max over no values gives -Infinity, which would make the
  // widths meaningless.
  if (rows.length === 0 || teammates === 0) return null;
  // One maximum serves all rows, so bar lengths can be compared between event types as well as
  // within one. The average is left out because it does not exceed the team maximum.
  const most = Math.max(...rows.flatMap((row) => [row.player, row.teamMax]));
  // With a player at 6, a team maximum of 12 and an average of 4.5, and 12 the highest count of
  // all rows, the bars reach 50% and 100% and the line stands at 37.5%. The paint order matters:
  // the team bar lies underneath, the player's bar covers its start, and the average line is drawn
  // last so that neither hides it.
  const reach = (count: number) => `${(count / most) * 100}%`;
  const names = {
    average: pick('Team avg', 'متوسط الفريق'),
    best: pick('Team max', 'أعلى زميل'),
  };
  return (
    <ReportSection
      title={pick('Player vs Teammates', 'أحداث اللاعب مقابل زملاء الفريق')}
      extra={pick(`${teammates} ${teammates === 1 ? 'teammate' : 'teammates'}`, `الزملاء: ${teammates}`)}
    >
      <dl className="grid grid-cols-[minmax(5rem,10rem)_minmax(0,1fr)_auto] items-center gap-x-3 gap-y-2.5">
        {rows.map(({ type, label, player: own, teamAvg, teamMax }) => (
          <div
            key={type}
            className="contents"
            title={`${label}: ${own} · ${names.average} ${tenthText(teamAvg)} · ${names.best} ${teamMax}`}
          >
            <dt className="truncate">
              <bdi>{label}</bdi>
            </dt>
            <dd className="contents">
              <span className="relative h-2.5" aria-hidden>
                <span
                  className="absolute inset-y-0 start-0 rounded-xs bg-muted-foreground/25"
                  style={{ width: reach(teamMax) }}
                />
                <span
                  className="absolute inset-y-0 start-0 rounded-xs bg-primary"
                  style={{ width: reach(own) }}
                />
                <span
                  className="absolute -inset-y-0.75 w-0.5 bg-foreground"
                  style={{ insetInlineStart: reach(teamAvg) }}
                />
              </span>
              <b className="min-w-6 text-end font-semibold tabular-nums">{own}</b>
            </dd>
          </div>
        ))}
      </dl>
      <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-muted-foreground text-xs">
        <li className="flex items-center gap-1.5">
          <span className="size-2 rounded-xs bg-primary" />
          <bdi>{player.name}</bdi>
        </li>
        <li className="flex items-center gap-1.5">
          <span className="h-3 w-0.5 bg-foreground" />
          {names.average}
        </li>
        <li className="flex items-center gap-1.5">
          <span className="size-2 rounded-xs bg-muted-foreground/50" />
          {names.best}
        </li>
      </ul>
    </ReportSection>
  );
}
