import type { MatchEvent } from '../../core/data/records';
import { pointTowardsGoal } from './thirds';

export const ZONE_GRID_COLUMNS = 4;
const ZONE_GRID_ROWS = 3;
/** The penalty area in percent of the pitch. */
const BOX = { depth: 17, top: 21, bottom: 79 };

export const isLocated = ({ x, y }: Pick<MatchEvent, 'x' | 'y'>) => x != null && y != null;

/** The first of the bands begins at 0 percent, and the last one holds 100. */
export function bandOf(percent: number, bands: number): number {
  const band = Math.floor((percent / 100) * bands);
  return Math.min(bands - 1, Math.max(0, band));
}

/** 0 to 11, row by row from the side's left wing; column 3 is the one in front of the attacked goal. */
export function zoneIndex(x: number, y: number, attackRight = true): number {
  const [along, across] = pointTowardsGoal(x, y, attackRight);
  return bandOf(across, ZONE_GRID_ROWS) * ZONE_GRID_COLUMNS + bandOf(along, ZONE_GRID_COLUMNS);
}

export function zoneGridCounts(events: readonly Pick<MatchEvent, 'x' | 'y'>[], attackRight = true): number[] {
  const counts: number[] = Array(ZONE_GRID_COLUMNS * ZONE_GRID_ROWS).fill(0);
  for (const { x, y } of events) {
    if (x != null && y != null) counts[zoneIndex(x, y, attackRight)]! += 1;
  }
  return counts;
}

/** Whether the point lies in the penalty area that the side attacks. */
export function isInBox(x: number | undefined, y: number | undefined, attackRight: boolean): boolean {
  if (x == null || y == null) return false;
  const toGoalLine = attackRight ? 100 - x : x;
  return toGoalLine <= BOX.depth && y >= BOX.top && y <= BOX.bottom;
}

/** The half-way line belongs to the opponent's half, whichever way the team attacks. */
export function isInOpponentHalf({ x }: Pick<MatchEvent, 'x'>, attackRight?: boolean): boolean {
  if (x == null) return false;
  return attackRight ? x >= 50 : x <= 50;
}

export function isInOwnHalf({ x }: Pick<MatchEvent, 'x'>, attackRight?: boolean): boolean {
  return x != null && !isInOpponentHalf({ x }, attackRight);
}
