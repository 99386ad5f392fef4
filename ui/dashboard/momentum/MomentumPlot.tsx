/*
 * Draws the momentum as an SVG: two tinted halves, the lines of the minutes, the filled curves of
 * both teams and, if wanted, a dashed line for each goal. Points and places come from the shared
 * shape helpers, in units of the drawing, so that the marks laid over it elsewhere can use the
 * same fractions of the width.
 */
import { useId } from 'react';
import type { TeamSide } from '../../core/data/records';
import type { MatchMomentum } from '../../model/ratings/momentum';
import { curveOf, lastMinuteOf, PLOT, placeOf } from './momentumShape';
import type { TeamColors } from './teamColors';

interface MomentumPlotProps {
  momentum: MatchMomentum;
  colors: Record<TeamSide, TeamColors>;
  /** From each goal down to its minute. */
  hasGoalLines: boolean;
}

/**
 * The middle is half of the height, so one value serves as the height of both bands and as the top
 * of the lower one.
 */
const { width, height, middle } = PLOT;

/** The curves of both teams over the minutes. Words stand beside it: they keep their size at any width. */
export function MomentumPlot({ momentum, colors, hasGoalLines }: MomentumPlotProps) {
  // Ids of gradients hold for the whole page. A prefix of its own keeps a second plot from taking
  // its fill from the first.
  const id = useId();
  const last = lastMinuteOf(momentum);
  // A value of 1 reaches 92% of the way to the edge: the home curve then stands at 112 - 103.04,
  // about 9 units below the top. The area adds a point on the middle line at both ends, so the
  // polygon closes along it.
  const home = curveOf(momentum, 'home');
  const away = curveOf(momentum, 'away');
  // Strokes do not scale with the drawing, so lines keep their thickness on a narrow screen.
  return (
    <svg
      viewBox={`0 0 ${width} ${height}`}
      role="img"
      aria-label="Match Momentum"
      className="block w-full overflow-visible [&_*]:[vector-effect:non-scaling-stroke]"
    >
      <defs>
        <Fade id={`${id}home`} color={colors.home.fill} from={0} to={1} />
        <Fade id={`${id}away`} color={colors.away.fill} from={1} to={0} />
      </defs>
      <rect width={width} height={middle} fill={colors.home.fill} opacity={0.05} />
      <rect y={middle} width={width} height={middle} fill={colors.away.fill} opacity={0.05} />
      {momentum.line.minutes.map(({ endsHalf, isTick }, minute) => {
        // With 90 as the last minute, minute 45 lies at 450 of 900.
        const x = placeOf(minute, last) * width;
        // Only the end of a half, a tick and the last minute get a line; the end of a half is
        // dashed and stronger.
        if (!endsHalf && !isTick && minute !== last) return null;
        return (
          <line
            key={minute}
            x1={x}
            x2={x}
            y2={height}
            stroke="currentColor"
            opacity={endsHalf ? 0.25 : 0.07}
            strokeDasharray={endsHalf ? '4 3' : undefined}
          />
        );
      })}
      <line x2={width} y1={middle} y2={middle} stroke="currentColor" opacity={0.22} strokeWidth={1.4} />
      <polygon points={home.area} fill={`url(#${id}home)`} />
      <polygon points={away.area} fill={`url(#${id}away)`} />
      <polyline
        points={home.line}
        fill="none"
        stroke={colors.home.fill}
        strokeWidth={2}
        strokeLinejoin="round"
      />
      <polyline
        points={away.line}
        fill="none"
        stroke={colors.away.fill}
        strokeWidth={2}
        strokeLinejoin="round"
      />
      {(hasGoalLines ? momentum.goals : []).map(({ minute, teamId }, index) => {
        // Same scale as the curves, so the line crosses them at the minute of the goal.
        const x = placeOf(minute, last) * width;
        return (
          <line
            key={index}
            x1={x}
            x2={x}
            y1={20}
            y2={height - 20}
            stroke={colors[teamId].fill}
            strokeWidth={1.2}
            strokeDasharray="3 3"
            opacity={0.5}
          />
        );
      })}
    </svg>
  );
}

/** From strong at a team's edge to faint in the middle. */
const Fade = ({ id, color, from, to }: { id: string; color: string; from: number; to: number }) => (
  <linearGradient id={id} x1={0} x2={0} y1={from} y2={to}>
    <stop stopColor={color} stopOpacity={0.85} />
    <stop offset={1} stopColor={color} stopOpacity={0.08} />
  </linearGradient>
);
