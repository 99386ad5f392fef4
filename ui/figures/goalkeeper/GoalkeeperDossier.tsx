/*
 * Lays out the sheet of one goalkeeper from metrics that its caller has already computed; nothing
 * is counted again here except the split by halves, which is read from the metric rows. The
 * leading totals come first, then the tables, the two maps and the log, all fed from the same
 * metrics object so that their figures agree. A total that is null appears as a dash, which keeps
 * "not known" apart from a true zero.
 */
import type { Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import type { GoalkeeperMetrics } from '../../model/stats/goalkeeping';
import { PaperBrand, PaperHeading, PaperSheet, SavesAndGoals } from '../Paper';
import { GoalMap } from '../pictures/GoalMap';
import { KpiTile } from '../reportBlocks';
import { useMatchLine } from '../useNamedMatch';
import { GoalkeeperActionMap } from './GoalkeeperActionMap';
import { GoalkeeperEventLog } from './GoalkeeperEventLog';
import { keeperLabel } from './keeperLabel';
import { GoalkeeperActionsTable, GoalkeeperKpiTiles, SavesBySituation } from './keeperTables';
import { SavePercentRing } from './SavePercentRing';

interface GoalkeeperDossierProps {
  player: Player;
  metrics: GoalkeeperMetrics;
}

const GREEN = '#8BC412';
/**
 * One column on narrow screens, two from the md breakpoint on, shared 1.25 to 1: with 900 pixels
 * left after the gap they get 500 and 400. The minimum of 0 lets a wide table shrink instead of
 * pushing its column out.
 */
const PAIR = 'grid items-start gap-4 md:grid-cols-[minmax(0,1.25fr)_minmax(0,1fr)]';

/** Everything about one goalkeeper in a match. */
export function GoalkeeperDossier({ player, metrics }: GoalkeeperDossierProps) {
  const pick = usePick();
  const matchLine = useMatchLine();
  const { totals, saveEvents, concedeEvents, mouthEvents } = metrics;
  // Events from mouthEvents are preferred. If there are none, the saves and the conceded goals
  // stand in: 3 saves and 2 goals give 5 targets, and that is also the count in the heading. With
  // none of either, the goal map and its heading are left out.
  const targets = mouthEvents.length > 0 ? mouthEvents : [...saveEvents, ...concedeEvents];
  // The map is turned for the side 'away' only; any other teamId attacks to the right. The dashes
  // come from ??, so a 0 is still shown as 0.
  return (
    <PaperSheet
      mark={{ 'data-brellik-gk-report': '1' }}
      start={<PaperBrand caption="GOALKEEPER · DOSSIER" />}
      title={pick('PROFESSIONAL GOALKEEPER DOSSIER', 'ملف حارس المرمى الاحترافي')}
      about={matchLine}
      end={
        <span className="font-semibold">
          <bdi>{keeperLabel(player)}</bdi> <span style={{ color: '#5b8210' }}>· GK</span>
        </span>
      }
    >
      <div className="flex flex-wrap items-center gap-x-6 gap-y-3">
        <SavePercentRing pct={totals.savePct} />
        <div className="min-w-0 flex-1">
          <p className="text-muted-foreground text-xs">{pick('Performance summary', 'ملخص الأداء')}</p>
          <div className="flex flex-wrap gap-x-8">
            <KpiTile size="lead" value={totals.faced ?? '—'} label={pick('Faced', 'التسديدات على الحارس')} />
            <KpiTile size="lead" value={totals.saves} label={pick('Saves', 'تصدي')} accent={GREEN} />
            <KpiTile
              size="lead"
              value={totals.conceded ?? '—'}
              label={pick('Conceded', 'أهداف')}
              accent="#DC2626"
            />
            <KpiTile size="lead" value={totals.sweeper} label={pick('Sweeper', 'خروج الحارس')} />
          </div>
        </div>
        <Halves metrics={metrics} />
      </div>
      <GoalkeeperKpiTiles metrics={metrics} />
      <div className={PAIR}>
        <GoalkeeperActionsTable
          title={pick('Detailed goalkeeper actions', 'إحصائيات الحراسة التفصيلية')}
          rows={metrics.rows}
        />
        <SavesBySituation metrics={metrics} />
      </div>
      <div className={PAIR}>
        <GoalkeeperActionMap events={metrics.events} attackRight={player.teamId !== 'away'} />
        {targets.length > 0 && (
          <div className="min-w-0">
            <PaperHeading count={targets.length}>{pick('Goal mouth map', 'خريطة المرمى')}</PaperHeading>
            <GoalMap events={targets} title={pick('Save / concede targets', 'مواقع التصدي على المرمى')} />
          </div>
        )}
      </div>
      <GoalkeeperEventLog events={metrics.events} saves={metrics.saveEvents} />
    </PaperSheet>
  );
}

/**
 * Saves and goals of each half, looked up in the rows that also fill the table of actions.
 */
function Halves({ metrics }: { metrics: GoalkeeperMetrics }) {
  const pick = usePick();
  // A key without a row counts as 0, so a keeper with no 'saves' row shows 0 saves in both halves.
  const count = (key: string, half: 'h1' | 'h2') =>
    metrics.rows.find((row) => row.key === key)?.[half].total ?? 0;
  // When the total of goals is null, null is passed on for both halves too. Otherwise the fallback
  // of count would turn an unknown number into a 0.
  return (
    <dl className="grid grid-cols-[auto_auto] gap-x-8 gap-y-1">
      {(['h1', 'h2'] as const).map((half) => (
        <div key={half} className="contents">
          <dt className="text-muted-foreground">
            {half === 'h1' ? pick('1st half', 'الشوط 1') : pick('2nd half', 'الشوط 2')}
          </dt>
          <dd className="text-end">
            <SavesAndGoals
              saves={count('saves', half)}
              conceded={metrics.totals.conceded === null ? null : count('conceded', half)}
            />
          </dd>
        </div>
      ))}
    </dl>
  );
}
