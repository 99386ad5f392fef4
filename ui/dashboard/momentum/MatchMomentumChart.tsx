/*
 * Computes the momentum of a match from its events and sport, and lays out what is drawn from it.
 * A bar with the minutes and goals of both teams stands above a frame in which the plot, the
 * minute picker and the goal marks lie on top of each other. The momentum and the team colours are
 * worked out once in the outer component and passed down, so the parts agree. Without any points a
 * hint with a legend is shown in their place.
 */
import { Activity } from 'lucide-react';
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { TeamSplit } from '../../figures/Duel';
import { EmptyFigures, ReportSection } from '../../figures/reportBlocks';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { normalizeSport } from '../../model/matchSport';
import { computeMatchMomentum, type MatchMomentum } from '../../model/ratings/momentum';
import { useMatchPart } from '../../session/MatchContext';
import { MinutePicker } from './MinutePicker';
import { MomentumPlot } from './MomentumPlot';
import { homeShareOf, lastMinuteOf, placeOf, ticksOf } from './momentumShape';
import { type TeamColors, teamColors } from './teamColors';

interface MatchMomentumChartProps {
  /**
   * Used twice: for the momentum, and for the clips that the minute picker opens.
   */
  events: readonly MatchEvent[];
  panelLabel: string;
}

/** Who was on top, minute by minute, and when the match turned. */
export function MatchMomentumChart({ events, panelLabel }: MatchMomentumChartProps) {
  const pick = usePick();
  const match = useMatchPart('match');
  // Recomputed only for other events or another sport, not when the label or the language changes.
  const momentum = useMemo(
    () => computeMatchMomentum(events, normalizeSport(match.sport)),
    [events, match.sport],
  );
  // Takes the whole match, since a team's colour may come from its chosen kit or from the default
  // fills.
  const colors = { home: teamColors(match, 'home'), away: teamColors(match, 'away') };
  return (
    <ReportSection
      icon={<Activity />}
      title={pick('Match Momentum', 'زخم المباراة')}
      extra={<bdi>{panelLabel || pick('Live dominance from tagged events', 'تفوّق لحظي من أحداث التاج')}</bdi>}
    >
      {momentum.points.length === 0 ? (
        <NoMomentum />
      ) : (
        <>
          <Dominance momentum={momentum} colors={colors} />
          <MomentumFrame momentum={momentum} colors={colors} events={events} />
          <p className="mt-1 text-2xs text-muted-foreground">
            {pick(
              'Minutes = tagging-based dominance · Top Home · Bottom Away · G Goal',
              'الدقائق = فترات تفوّق من أحداث التاج · الأعلى مضيف · الأسفل ضيف · G هدف',
            )}
          </p>
        </>
      )}
    </ReportSection>
  );
}

/**
 * What the bar and the frame both need: the colours are looked up by the side that a goal or a
 * curve belongs to.
 */
interface ShownMomentum {
  momentum: MatchMomentum;
  colors: Record<TeamSide, TeamColors>;
}

/** In how many minutes each team was the stronger one. */
function Dominance({ momentum, colors }: ShownMomentum) {
  const { homeTeam, awayTeam } = useNamedMatch();
  // The away share is the rest to 100 and is not rounded by itself. With 30 home minutes and 15
  // away minutes the home share is 67, so away gets 33. Minutes in which neither team was stronger
  // count for nobody.
  const homeShare = homeShareOf(momentum);
  // The constant assertion keeps the sides as literals, so that they can index the colours below.
  const teams = [
    { side: 'home', name: homeTeam.name, minutes: momentum.homeDominantMin, share: homeShare },
    { side: 'away', name: awayTeam.name, minutes: momentum.awayDominantMin, share: 100 - homeShare },
  ] as const;
  return (
    <>
      <div className="flex justify-between gap-3">
        {teams.map(({ side, name, minutes, share }) => {
          // Goals are counted by the team that the momentum gives them to; a team without one gets
          // no mark.
          const goals = momentum.goals.filter(({ teamId }) => teamId === side).length;
          return (
            <span
              key={side}
              className={cx(
                'flex min-w-0 items-center gap-x-1.5 max-sm:flex-wrap',
                side === 'away' && 'flex-row-reverse',
              )}
            >
              <span className="size-2 shrink-0 rounded-xs" style={{ background: colors[side].fill }} />
              <bdi className="truncate max-sm:max-w-[calc(100%-1rem)]" title={name}>
                {name}
              </bdi>
              <bdi dir="ltr" className="shrink-0 font-semibold tabular-nums">
                {side === 'home' ? `${minutes}' · ${share}%` : `${share}% · ${minutes}'`}
              </bdi>
              {goals > 0 && (
                <span className="flex shrink-0 items-center gap-1 tabular-nums">
                  <GoalMark colors={colors[side]} />
                  {goals}
                </span>
              )}
            </span>
          );
        })}
      </div>
      <TeamSplit
        big
        home={homeShare}
        away={100 - homeShare}
        fills={{ home: colors.home.fill, away: colors.away.fill }}
        className="mt-1 mb-3"
      />
    </>
  );
}

/** So many letters can still be told apart: a football match has fewer goals, a handball match more. */
const MOST_LETTERS = 16;

/**
 * The disc and its letter take their colours as a pair, since the letter has to be readable on
 * that background. The ring has the colour of the card and sets the mark off from the curves
 * behind it.
 */
const GoalMark = ({ colors }: { colors: TeamColors }) => (
  <span
    className="grid size-4.5 shrink-0 place-items-center rounded-full font-bold text-2xs ring-2 ring-card"
    style={colors.letter}
  >
    G
  </span>
);

/** The plot with its words around it. It runs from left to right in both languages, as the match does. */
function MomentumFrame({ momentum, colors, events }: ShownMomentum & { events: readonly MatchEvent[] }) {
  const pick = usePick();
  // The minute of the last point, which is the right edge of the plot. The fallback in the helper
  // is not reached from here, because the frame is drawn only when there are points.
  const last = lastMinuteOf(momentum);
  // Sixteen goals still get letters; from the seventeenth on all of them become dots, and the plot
  // leaves out their dashed lines.
  const isCrowded = momentum.goals.length > MOST_LETTERS;
  // The same fraction as the plot uses for its x, so marks and tick labels stand over their
  // minutes at any width. Minute 30 of 60 lies at 50%.
  const leftOf = (minute: number) => ({ left: `${placeOf(minute, last) * 100}%` });
  // The first column holds the two words, the second the plot with its ticks below. In the
  // relative box the goal marks come after the picker and so lie above it; they ignore the
  // pointer, so that a press on a goal still reaches the minute button.
  return (
    <div dir="ltr" className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-3.5 pe-2">
      <div className="flex flex-col justify-between font-semibold text-2xs">
        <span>{pick('HOME', 'مضيف')}</span>
        <span>{pick('AWAY', 'ضيف')}</span>
      </div>
      <div className="relative">
        <MomentumPlot momentum={momentum} colors={colors} hasGoalLines={!isCrowded} />
        <MinutePicker events={events} line={momentum.line} />
        {momentum.goals.map(({ minute, teamId }, index) => (
          <span
            key={index}
            className={cx(
              'pointer-events-none absolute -translate-x-1/2',
              teamId === 'home' ? 'top-1' : 'bottom-1',
            )}
            style={leftOf(minute)}
          >
            {isCrowded ? (
              <span className="block size-1.5 rounded-full" style={{ background: colors[teamId].fill }} />
            ) : (
              <GoalMark colors={colors[teamId]} />
            )}
          </span>
        ))}
      </div>
      <div className="relative col-start-2 mt-1 h-4 text-2xs text-muted-foreground tabular-nums">
        {ticksOf(momentum.line).map((minute, index, all) => {
          // The end has no room beside a tick that is close to it.
          const next = all[index + 1];
          // Drops the earlier of two ticks that are less than 5% of the plot apart. With an end at
          // 47, the tick at 45 is 2/47 or about 4% away and gives way; with an end at 50 the
          // distance is 10% and both are shown.
          if (next !== undefined && placeOf(next - minute, last) < 0.05) return null;
          return (
            <span key={minute} className="absolute -translate-x-1/2" style={leftOf(minute)}>
              {momentum.line.minutes[minute]!.label}
            </span>
          );
        })}
      </div>
    </div>
  );
}

/**
 * The legend uses colours of the theme and not those of the teams, as it receives no match.
 */
function NoMomentum() {
  const pick = usePick();
  return (
    <EmptyFigures title={pick('No momentum yet', 'لا يوجد زخم بعد')}>
      {pick(
        'Tag events (passes, shots, recoveries, goals…) so dominance curves can build minute by minute.',
        'سجّل أحداثاً (تمريرات، تسديدات، استعادة، أهداف…) من لوحة التاج لتظهر منحنيات التفوّق لحظة بلحظة.',
      )}
      <span className="mt-1 flex flex-wrap justify-center gap-x-3">
        <span className="flex items-center gap-1.5">
          <span className="size-2 rounded-full bg-primary" />
          {pick('Top = Home', 'الأعلى = مضيف')}
        </span>
        <span className="flex items-center gap-1.5">
          <span className="size-2 rounded-full bg-destructive" />
          {pick('Bottom = Away', 'الأسفل = ضيف')}
        </span>
        <span>{pick('G = Goal', 'G = هدف')}</span>
      </span>
    </EmptyFigures>
  );
}
