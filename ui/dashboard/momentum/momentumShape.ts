import type { TeamSide } from '../../core/data/records';
import type { MatchMomentum } from '../../model/ratings/momentum';
import type { MinuteLine } from '../../model/stats/matchTime';

/** The plot in units of its drawing; the home curve rises from the middle, the away curve falls. */
export const PLOT = { width: 900, height: 224, middle: 112 };
/** A team that was fully on top reaches so far towards the edge. */
const REACH = 0.92;

export const lastMinuteOf = ({ points }: Pick<MatchMomentum, 'points'>): number =>
  points.at(-1)?.minute ?? 45;

/** From 0 to 1 along the plot. */
export const placeOf = (minute: number, lastMinute: number): number => minute / Math.max(1, lastMinute);

/** The minutes with a name below the plot: the first, every quarter of an hour, and the end. */
export const ticksOf = ({ minutes }: MinuteLine): number[] =>
  minutes.flatMap(({ isTick }, index) => (isTick || index === minutes.length - 1 ? index : []));

/** A team's curve as the points of a polyline, and the area between it and the middle. */
export function curveOf({ points }: Pick<MatchMomentum, 'points'>, team: TeamSide) {
  const last = points.at(-1)?.minute ?? 0;
  const direction = team === 'home' ? -1 : 1;
  const line = points
    .map((point) => {
      const x = placeOf(point.minute, last) * PLOT.width;
      const y = PLOT.middle + direction * point[team] * PLOT.middle * REACH;
      return `${x.toFixed(1)},${y.toFixed(1)}`;
    })
    .join(' ');
  return { line, area: `0,${PLOT.middle} ${line} ${PLOT.width},${PLOT.middle}` };
}

/** Whole percent of the minutes that had a stronger team; half of them for teams that were equal throughout. */
export function homeShareOf({ homeDominantMin, awayDominantMin }: MatchMomentum): number {
  const decided = homeDominantMin + awayDominantMin;
  return decided === 0 ? 50 : Math.round((homeDominantMin / decided) * 100);
}
