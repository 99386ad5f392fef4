/*
 * Holds the tables and the chart that describe one player in numbers: his actions by kind, the
 * team-mates his passes reached, and his volume beside that of others. The rows of the first two
 * come ready from the caller, while the chart derives its own from players and events. Each part
 * shows a short text instead when it has nothing to list.
 */
import type { MatchEvent, Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { teamVolumeRows } from '../../model/stats/challenges';
import type { PassTarget } from '../../model/stats/playerActions';
import type { StatRow } from '../../model/stats/statCells';
import { NumberedName } from '../NumberedName';
import { StatTable } from '../StatTable';
import { VolumeColumns } from '../VolumeColumns';

/** The rows that sum up a table. */
export const ONE_PAGE_HIGHLIGHT_KEYS: readonly string[] = ['actions', 'passes', 'challenges', 'challenge'];

/** What the player did of each kind. Kinds without any event are left out. */
export function OnePageStatsTable({ title, rows }: { title: string; rows: readonly StatRow[] }) {
  // The filter looks at the total of the whole match, so a kind with events in one half alone
  // stays. When no row passes it, `StatTable` gets an empty list and the `empty` text.
  const pick = usePick();
  return (
    <StatTable
      title={title}
      rows={rows.filter(({ match }) => match.total > 0)}
      heads={[
        pick('Actions', 'المؤشر'),
        pick('per match', 'المباراة'),
        pick('1st half', 'ش1'),
        pick('2nd half', 'ش2'),
      ]}
      isHighlighted={({ key }) => ONE_PAGE_HIGHLIGHT_KEYS.includes(key)}
      empty={pick('No events logged', 'لا أحداث مسجّلة')}
    />
  );
}

/** Whom his passes reached. */
export function PassesToTable({ targets }: { targets: readonly PassTarget[] }) {
  const pick = usePick();
  // Serves twice, as the visible heading and as the accessible name of the table, since the
  // heading stands outside of it.
  const title = pick('No. Passes To', 'التمرير إلى');
  return (
    <div className="min-w-0">
      <h4 className="font-semibold text-xs">{title}</h4>
      {targets.length === 0 ? (
        <p className="py-3 text-muted-foreground text-xs">{pick('No passes logged', 'لا تمريرات مسجّلة')}</p>
      ) : (
        <table aria-label={title} className="w-full table-fixed border-separate border-spacing-0 text-xs">
          <thead>
            <tr className="text-2xs text-muted-foreground *:px-1.5 *:py-1 *:font-medium">
              <th scope="col" className="ps-8 text-start">
                {pick('Player', 'اللاعب')}
              </th>
              <th scope="col" className="w-10 text-end">
                #
              </th>
            </tr>
          </thead>
          <tbody>
            {targets.map(({ player, count }) => (
              <tr key={player.id} className="*:border-t *:px-1.5 *:py-[3px]">
                <td>
                  <NumberedName player={player} />
                </td>
                <td className="text-end font-semibold tabular-nums">{count}</td>
              </tr>
            ))}
          </tbody>
        </table>
      )}
    </div>
  );
}

interface PlayerVsTeamBarChartProps {
  players: readonly Player[];
  /**
   * Handed on unfiltered: `teamVolumeRows` gets all that the caller passes, together with the
   * players to compare.
   */
  events: readonly MatchEvent[];
  focusPlayerId: string;
}

/** How busy the player was among his team-mates. */
export function PlayerVsTeamBarChart({ players, events, focusPlayerId }: PlayerVsTeamBarChartProps) {
  const pick = usePick();
  // The average is rounded for the heading alone. With 12.5 the heading says 13, while the columns
  // get 12.5. Without rows both are left out, so an average over nobody is not shown.
  const { rows, avg } = teamVolumeRows(players, events, focusPlayerId);
  return (
    <div className="min-w-0">
      <h4 className="flex justify-between gap-2 font-semibold text-xs">
        {pick('Player Actions Vs. Team Actions', 'أفعال اللاعب مقابل الفريق')}
        {rows.length > 0 && (
          <span className="text-danger-text tabular-nums">
            {pick('Avg', 'متوسط')} {Math.round(avg)}
          </span>
        )}
      </h4>
      {rows.length > 0 ? (
        <VolumeColumns rows={rows} average={avg} />
      ) : (
        <p className="py-3 text-muted-foreground text-xs">
          {pick('No actions to compare', 'لا أفعال للمقارنة')}
        </p>
      )}
    </div>
  );
}
