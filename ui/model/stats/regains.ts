import type { MatchEvent } from '../../core/data/records';
import { isPossessionLossType } from '../eventTypes';
import { isInOpponentHalf, isInOwnHalf } from './zones';

interface RegainLossStats {
  recovery: { total: number; opp: number };
  loss: { total: number; own: number };
  interception: { total: number; opp: number };
}

export function regainLossStats(events: readonly MatchEvent[], attackRight?: boolean): RegainLossStats {
  const stats: RegainLossStats = {
    recovery: { total: 0, opp: 0 },
    loss: { total: 0, own: 0 },
    interception: { total: 0, opp: 0 },
  };
  for (const event of events) {
    if (isPossessionLossType(event.type)) {
      stats.loss.total += 1;
      if (isInOwnHalf(event, attackRight)) stats.loss.own += 1;
    } else if (event.type === 'ball-recovery' || event.type === 'interception') {
      const regain = event.type === 'interception' ? stats.interception : stats.recovery;
      regain.total += 1;
      if (isInOpponentHalf(event, attackRight)) regain.opp += 1;
    }
  }
  return stats;
}
