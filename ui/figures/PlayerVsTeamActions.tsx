import { ChartColumn, Target } from 'lucide-react';
import { useMemo } from 'react';
import { Hint } from '../core/controls/Hint';
import { cx } from '../core/cx';
import type { MatchEvent, Player } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { isChallengeType, isShotType } from '../model/eventTypes';
import { PLOT_COLORS } from '../model/images/actionPlot';
import { type TeamVolumeRow, teamVolumeRows } from '../model/stats/challenges';
import { DASHBOARD_CHALLENGE_KINDS } from '../model/stats/dashboardChallenges';
import { withoutHalfMarkers } from '../model/stats/halves';
import { isLocated } from '../model/stats/zones';
import { ActionPlotCanvas } from './pictures/ActionPlotCanvas';
import { ReportSection } from './reportBlocks';

interface PlayerVsTeamActionsProps {
  /** Who is compared. */
  players: readonly Player[];
  /** What the plots show. */
  events: readonly MatchEvent[];
  /** What the bars count; the plotted events if left out. */
  compareEvents?: readonly MatchEvent[];
  focusPlayerId?: string;
  attackRight?: boolean;
  onSelectPlayer?: (playerId: string) => void;
}

/** How busy each player of a side was, and where its shots, challenges and other actions took place. */
export function PlayerVsTeamActions({
  players,
  events,
  compareEvents = events,
  focusPlayerId = '',
  attackRight = true,
  onSelectPlayer,
}: PlayerVsTeamActionsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { rows, avg } = useMemo(() => {
    const volume = teamVolumeRows(players, compareEvents, focusPlayerId);
    const order = new Map(players.map(({ id }, index) => [id, index]));
    const busiestFirst = volume.rows.toSorted(
      (a, b) => b.count - a.count || order.get(a.id)! - order.get(b.id)!,
    );
    return { rows: busiestFirst, avg: volume.avg };
  }, [players, compareEvents, focusPlayerId]);
  const plotted = useMemo(() => {
    const played = withoutHalfMarkers(events);
    return {
      shots: played.filter(({ type }) => isShotType(type)),
      challenges: played.filter(({ type }) => isChallengeType(type)),
      all: played.filter(isLocated),
    };
  }, [events]);
  const hasPlots = Object.values(plotted).some((list) => list.length > 0);
  if (rows.length === 0 && !hasPlots) return null;

  const { good, bad, goal } = PLOT_COLORS;
  return (
    <>
      {rows.length > 0 && (
        <ReportSection
          icon={<ChartColumn />}
          title={pick('Player Actions Vs. Team Actions', 'أفعال اللاعب مقابل الفريق')}
          extra={
            <span className="flex items-center gap-1.5">
              <span className="w-4 border-destructive border-t-2 border-dashed" aria-hidden />
              {pick('Avg', 'متوسط')} <span className="tabular-nums">{Math.round(avg)}</span>
            </span>
          }
        >
          <Columns rows={rows} average={avg} onSelectPlayer={onSelectPlayer} />
        </ReportSection>
      )}
      {hasPlots && (
        <ReportSection
          icon={<Target />}
          title={pick('Shots · Challenges · All actions', 'خرائط التسديد · التحديات · كل الأفعال')}
        >
          <div className="grid gap-4 md:grid-cols-3">
            <ActionPlotCanvas
              title={pick('Shots', 'التسديدات')}
              events={plotted.shots}
              attackRight={attackRight}
              mode="shot"
              empty={pick('No located shots', 'لا تسديدات بموقع')}
              legend={[
                { color: good, shape: 'dot', label: pick('Saved / on target', 'تصدّى / على المرمى') },
                { color: bad, shape: 'cross', label: pick('Off target', 'خارج المرمى') },
                { color: goal, shape: 'dot', label: pick('Goal', 'هدف') },
              ]}
            />
            <ActionPlotCanvas
              title={pick('Challenges', 'التحديات')}
              events={plotted.challenges}
              attackRight={attackRight}
              mode="challenge"
              empty={pick('No located challenges', 'لا تحديات بموقع')}
              legend={DASHBOARD_CHALLENGE_KINDS.map(({ color, shape, ...names }) => ({
                color,
                shape,
                label: names[lang],
              }))}
            />
            <ActionPlotCanvas
              title={pick('All actions', 'كل الأفعال')}
              events={plotted.all}
              attackRight={attackRight}
              mode="all"
              empty={pick('No located actions', 'لا مواقع مسجّلة')}
              legend={[
                { color: good, shape: 'dot', label: pick('Successful', 'ناجحة') },
                { color: bad, shape: 'cross', label: pick('Unsuccessful', 'غير ناجحة') },
              ]}
            />
          </div>
        </ReportSection>
      )}
    </>
  );
}

interface ColumnsProps {
  rows: readonly TeamVolumeRow[];
  average: number;
  onSelectPlayer?: (playerId: string) => void;
}

/** One column a player, by shirt number, and a line at the average. */
function Columns({ rows, average, onSelectPlayer }: ColumnsProps) {
  const most = Math.max(...rows.map(({ count }) => count));
  const heightOf = (count: number) => `${(count / most) * 100}%`;
  return (
    <div>
      <div className="relative flex h-36 gap-1 border-b pt-4">
        {rows.map(({ id, number, name, count, focus }) => (
          <Hint key={id} en={`No. ${number} · ${name}: ${count}`} ar={`رقم ${number} · ${name}: ${count}`}>
            <button
              type="button"
              aria-label={`${number} ${name}: ${count}`}
              onClick={onSelectPlayer && (() => onSelectPlayer(id))}
              className={cx(
                'group/column relative h-full min-w-0 flex-1 text-2xs tabular-nums',
                !onSelectPlayer && 'cursor-default',
              )}
            >
              <span
                className={cx(
                  'absolute inset-x-0 bottom-0 mx-auto max-w-5.5 rounded-t-sm',
                  focus ? 'bg-primary' : 'bg-muted-foreground/40 group-hover/column:bg-muted-foreground/65',
                )}
                style={{ height: heightOf(count) }}
              />
              <span
                className={cx('absolute inset-x-0', focus ? 'font-semibold' : 'text-muted-foreground')}
                style={{ bottom: heightOf(count) }}
              >
                {count}
              </span>
            </button>
          </Hint>
        ))}
        <span className="pointer-events-none absolute inset-x-0 top-4 bottom-0" aria-hidden>
          <span
            className="absolute inset-x-0 border-destructive border-t-2 border-dashed"
            style={{ bottom: heightOf(average) }}
          />
        </span>
      </div>
      <div className="flex gap-1 pt-1 text-center text-2xs text-muted-foreground tabular-nums" aria-hidden>
        {rows.map(({ id, number }) => (
          <span key={id} className="min-w-0 flex-1">
            {number}
          </span>
        ))}
      </div>
    </div>
  );
}
