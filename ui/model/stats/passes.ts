import type { MatchEvent } from '../../core/data/records';
import { isPassType } from '../eventTypes';
import { toTenth } from '../format';
import { outcomeClassOf } from './outcomes';
import { pointTowardsGoal } from './thirds';
import { isInBox } from './zones';

export interface PassDirection {
  forward: boolean;
  back: boolean;
  left: boolean;
  right: boolean;
  intoBox: boolean;
  /** In percent of the pitch; null without both points. */
  length: number | null;
}

type Direction = Exclude<keyof PassDirection, 'length'>;

export type PassStats = Record<Direction | `${Direction}Ok`, number> & {
  total: number;
  /** Passes that succeeded. */
  accurate: number;
  /** Passes that succeeded or failed. */
  judged: number;
  lengths: number[];
  /** To one decimal; null without lengths. */
  avgLen: number | null;
  passes: MatchEvent[];
};

type Points = Pick<MatchEvent, 'x' | 'y' | 'endX' | 'endY'>;

const DIRECTIONS: readonly Direction[] = ['forward', 'back', 'left', 'right', 'intoBox'];

/** Travel (percent of the pitch) within which a pass counts as going neither way. */
const NO_DIRECTION_WITHIN = 3;

export function passDirection({ x, y, endX, endY }: Points, attackRight = true): PassDirection {
  if (x == null || y == null || endX == null || endY == null) {
    return { forward: false, back: false, left: false, right: false, intoBox: false, length: null };
  }
  const [fromX, fromY] = pointTowardsGoal(x, y, attackRight);
  const [toX, toY] = pointTowardsGoal(endX, endY, attackRight);
  const dx = toX - fromX;
  const dy = toY - fromY;
  return {
    forward: dx > NO_DIRECTION_WITHIN,
    back: dx < -NO_DIRECTION_WITHIN,
    left: dy < -NO_DIRECTION_WITHIN,
    right: dy > NO_DIRECTION_WITHIN,
    intoBox: isInBox(endX, endY, attackRight),
    length: Math.hypot(dx, dy),
  };
}

export function passStats(events: readonly MatchEvent[], attackRight = true): PassStats {
  const passes = events.filter((event) => isPassType(event.type));
  const stats: PassStats = {
    total: passes.length,
    accurate: 0,
    judged: 0,
    forward: 0,
    forwardOk: 0,
    back: 0,
    backOk: 0,
    left: 0,
    leftOk: 0,
    right: 0,
    rightOk: 0,
    intoBox: 0,
    intoBoxOk: 0,
    lengths: [],
    avgLen: null,
    passes,
  };
  for (const pass of passes) {
    const outcome = outcomeClassOf(pass);
    const succeeded = outcome === 'success';
    if (outcome !== 'neutral') stats.judged += 1;
    if (succeeded) stats.accurate += 1;
    const direction = passDirection(pass, attackRight);
    for (const name of DIRECTIONS) {
      if (!direction[name]) continue;
      stats[name] += 1;
      if (succeeded) stats[`${name}Ok`] += 1;
    }
    if (direction.length !== null) stats.lengths.push(direction.length);
  }
  if (stats.lengths.length > 0) {
    const sum = stats.lengths.reduce((total, length) => total + length, 0);
    stats.avgLen = toTenth(sum / stats.lengths.length);
  }
  return stats;
}

/** Square: [i][j] counts the passes from the i-th to the j-th player of `playerIds`. */
export function passMatrix(events: readonly MatchEvent[], playerIds: readonly string[]): number[][] {
  const places = new Map(playerIds.map((id, place) => [id, place]));
  const matrix = playerIds.map(() => playerIds.map(() => 0));
  for (const event of events) {
    if (!isPassType(event.type) || !event.receiverId) continue;
    const from = places.get(event.playerId);
    const to = places.get(event.receiverId);
    if (from !== undefined && to !== undefined) matrix[from]![to]! += 1;
  }
  return matrix;
}
