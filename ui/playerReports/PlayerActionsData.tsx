/*
 * Lays out a player's actions and passes as two tables side by side, with figures for the match
 * and both halves, and below them the teammates who received completed passes. The figures arrive
 * ready counted; only the choice of rows is made here.
 */
import { usePick } from '../core/texts/lang';
import { NumberedName } from '../figures/NumberedName';
import { ReportSection } from '../figures/reportBlocks';
import { StatTable } from '../figures/StatTable';
import type { PlayerActionData } from '../model/stats/playerActions';
import type { StatRow } from '../model/stats/statCells';

/** What the player did of each kind; every kind when he did none of them. */
export function PlayerActionsDataTable({ title, rows }: { title: string; rows: readonly StatRow[] }) {
  const pick = usePick();
  // Only the match total decides. Totals of 3, 0 and 1 leave two rows, while 0, 0 and 0 leave
  // none, and then the table falls back to all three rows, so that it shows zeros instead of
  // nothing.
  const used = rows.filter(({ match }) => match.total > 0);
  return (
    <StatTable
      title={title}
      rows={used.length > 0 ? used : rows}
      heads={[pick('Metric', 'المؤشر'), pick('Match', 'المباراة'), '1H', '2H']}
      empty={pick('No events logged', 'لا أحداث مسجّلة')}
    />
  );
}

/** A player's match in figures. */
export function PlayerActionsData({ data: { actions, passes, passTargets } }: { data: PlayerActionData }) {
  // The list of receivers disappears with its heading when there are none. Its items are keyed by
  // player id, so passTargets has to hold each teammate once, with the passes already summed in
  // count.
  const pick = usePick();
  return (
    <ReportSection
      title={pick('Player Actions Data', 'بيانات أفعال اللاعب')}
      extra={pick('Match · 1st half · 2nd half', 'المباراة · الشوط الأول · الشوط الثاني')}
    >
      <div className="grid items-start gap-x-8 gap-y-4 md:grid-cols-2">
        <PlayerActionsDataTable title={pick('Actions', 'الأفعال')} rows={actions} />
        <PlayerActionsDataTable title={pick('Passes', 'التمريرات')} rows={passes} />
      </div>
      {passTargets.length > 0 && (
        <div className="mt-4">
          <h4 className="mb-1 font-semibold text-xs">
            {pick('Completed passes to teammates', 'التمريرات المكتملة إلى الزملاء')}
          </h4>
          <ul className="flex flex-wrap gap-1.5">
            {passTargets.map(({ player, count }) => (
              <li
                key={player.id}
                className="flex items-baseline gap-2 rounded-md bg-foreground/[0.045] py-1 ps-1 pe-2.5 text-xs"
              >
                <NumberedName player={player} />
                <b className="font-semibold tabular-nums">{count}</b>
              </li>
            ))}
          </ul>
        </div>
      )}
    </ReportSection>
  );
}
