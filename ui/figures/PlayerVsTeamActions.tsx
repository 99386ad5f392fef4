/*
 * Compares how active the players of a side were and plots where their actions took place. Two
 * separate sets of events feed it: compareEvents go through teamVolumeRows into sorted columns
 * with an average, while events are split by onePagerEventSets into the lists for three pitch
 * plots. Each half is a section of its own and is left out when it has nothing to show. The plots
 * share one palette with their legends, so a colour means the same in both.
 */
import { ChartColumn, Target } from 'lucide-react';
import { useMemo } from 'react';
import type { MatchEvent, Player } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { PLOT_COLORS } from '../model/images/actionPlot';
import { onePagerEventSets, teamVolumeRows } from '../model/stats/challenges';
import { DASHBOARD_CHALLENGE_KINDS } from '../model/stats/dashboardChallenges';
import { hasUnjudgedShots } from '../model/stats/shots';
import { ActionPlotCanvas } from './pictures/ActionPlotCanvas';
import { ReportSection } from './reportBlocks';
import { VolumeColumns } from './VolumeColumns';

/**
 * The bars and the plots may cover different events, for example one player's actions on the pitch
 * beside the counts of his whole team. A caller who wants that has to pass compareEvents;
 * otherwise both halves use the same array.
 */
interface PlayerVsTeamActionsProps {
  /** Who is compared. */
  players: readonly Player[];
  /** What the plots show. */
  events: readonly MatchEvent[];
  /** What the bars count; the plotted events if left out. */
  compareEvents?: readonly MatchEvent[];
  /**
   * Goes into the counting of the volume rows, whose focus flag then sets one column apart. It
   * does not narrow what the plots show.
   */
  focusPlayerId?: string;
  /**
   * Handed unchanged to all three plots, so that they share one direction of play.
   */
  attackRight?: boolean;
  /**
   * Reaches the columns alone. Without it they are drawn the same but do nothing when clicked.
   */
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
  // Counting and sorting are kept together until the players, the compared events or the focus
  // change, so switching the language does not count again.
  const { rows, avg } = useMemo(() => {
    const volume = teamVolumeRows(players, compareEvents, focusPlayerId);
    // Remembers each player's place in the given list, to settle ties. Every row must belong to
    // one of the players, as the comparison below relies on finding its id here.
    const order = new Map(players.map(({ id }, index) => [id, index]));
    // Higher counts come first, and equal ones keep the order of players: with A 4, B 7 and C 4
    // the columns read B, A, C. toSorted returns a new array and leaves the rows of the volume
    // result as they were.
    const busiestFirst = volume.rows.toSorted(
      (a, b) => b.count - a.count || order.get(a.id)! - order.get(b.id)!,
    );
    // The average is passed on unrounded, so the dashed line stands at its exact height. The
    // caption rounds it: 12.6 is written as 13.
    return { rows: busiestFirst, avg: volume.avg };
  }, [players, compareEvents, focusPlayerId]);
  // The same challenges as on his one-page sheet: the legend names dribbles and lost balls, too.
  const plotted = useMemo(() => onePagerEventSets(events), [events]);
  // One filled list is enough to show all three plots; a plot whose own list is empty gets a text
  // for that case through its empty prop.
  const hasPlots = Object.values(plotted).some((list) => list.length > 0);
  // Nothing is rendered when both halves are empty. With just one of them empty, the conditions
  // further down drop that section and keep the other.
  if (rows.length === 0 && !hasPlots) return null;

  // These colours go into the legends of the shot plot and the plot of all actions. The one for
  // unknown is listed only if some plotted shot has no judged outcome, while the challenge legend
  // brings its own colours from DASHBOARD_CHALLENGE_KINDS.
  const { good, bad, goal, unknown } = PLOT_COLORS;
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
          <VolumeColumns rows={rows} average={avg} onSelectPlayer={onSelectPlayer} />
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
                ...(hasUnjudgedShots(plotted.shots)
                  ? [{ color: unknown, shape: 'dot', label: pick('No outcome', 'بدون نتيجة') } as const]
                  : []),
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
              events={plotted.allLocated}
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
