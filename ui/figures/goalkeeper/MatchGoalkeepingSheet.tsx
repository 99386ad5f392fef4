/*
 * Lays out the goalkeeping of a whole team: leading figures, the actions by half, the saves by
 * situation and a line for each keeper. The figures of the team come from teamMetrics and those of
 * the keepers from byPlayer; they are not added up or compared here, so the caller must compute
 * both from the same events. The tiles and tables are those of the single keeper's dossier, which
 * keeps the two sheets alike.
 */
import type { Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { percentText } from '../../model/format';
import type { GoalkeeperMetrics } from '../../model/stats/goalkeeping';
import { PaperBrand, PaperSheet, PaperTable } from '../Paper';
import { useMatchLine } from '../useNamedMatch';
import { keeperLabel } from './keeperLabel';
import { GoalkeeperActionsTable, GoalkeeperKpiTiles, SavesBySituation } from './keeperTables';

interface MatchGoalkeepingSheetProps {
  teamLabel: string;
  teamMetrics: GoalkeeperMetrics;
  /**
   * The id of the player serves as the key of his row, so a player may occur only once.
   */
  byPlayer: readonly { player: Player; metrics: GoalkeeperMetrics }[];
}

/** The goalkeeping of a team in a match. */
export function MatchGoalkeepingSheet({ teamLabel, teamMetrics, byPlayer }: MatchGoalkeepingSheetProps) {
  const pick = usePick();
  const matchLine = useMatchLine();
  // The label of the team leads the line about the match. The table by goalkeeper is left out when
  // byPlayer is empty, and the situations then stand alone in their column.
  return (
    <PaperSheet
      mark={{ 'data-brellik-gk-report': 'team' }}
      start={<PaperBrand caption="MATCH · GOALKEEPER" />}
      title={pick('MATCH GOALKEEPING', 'حراسة المرمى — المباراة')}
      about={[teamLabel, ...matchLine]}
    >
      <GoalkeeperKpiTiles metrics={teamMetrics} />
      <div className="grid items-start gap-4 md:grid-cols-2">
        <GoalkeeperActionsTable
          title={pick('Team goalkeeper actions', 'إحصائيات حراسة الفريق')}
          rows={teamMetrics.rows}
        />
        <div className="grid gap-4">
          <SavesBySituation metrics={teamMetrics} />
          {byPlayer.length > 0 && (
            <PaperTable
              title={pick('By goalkeeper', 'حسب الحارس')}
              rows={byPlayer}
              rowKey={({ player }) => player.id}
              columns={[
                { title: pick('Player', 'اللاعب'), cell: ({ player }) => <bdi>{keeperLabel(player)}</bdi> },
                {
                  title: pick('Saves', 'تصدي'),
                  // Saves are printed as they are, whereas the goals below may be null and then
                  // show a dash.
                  cell: ({ metrics }) => metrics.totals.saves,
                  highlight: true,
                },
                {
                  title: '%',
                  cell: ({ metrics: { totals } }) => percentText(totals.savePct),
                },
                { title: pick('GA', 'أهداف'), cell: ({ metrics }) => metrics.totals.conceded ?? '—' },
              ]}
            />
          )}
        </div>
      </div>
    </PaperSheet>
  );
}
