import type { TeamSide } from '../../core/data/records';
import type { HbLineupSnapshot } from './lineups';

interface HbTimeOnCourt {
  minutes: number;
  plusMinus: number;
}

interface ScoredGoal {
  clockSec: number;
  teamId: TeamSide;
}

/** How long each player was on court, and by how much the score changed for his team meanwhile. */
export function hbMinutesAndPlusMinus(
  snapshots: readonly HbLineupSnapshot[],
  goals: readonly ScoredGoal[],
  endSec: number,
  playerIds: readonly string[],
): Map<string, HbTimeOnCourt> {
  const times = new Map(playerIds.map((id) => [id, { minutes: 0, plusMinus: 0 }]));
  const add = (ids: readonly string[], change: Partial<HbTimeOnCourt>) => {
    for (const id of ids) {
      const known = times.get(id) ?? { minutes: 0, plusMinus: 0 };
      times.set(id, {
        minutes: known.minutes + (change.minutes ?? 0),
        plusMinus: known.plusMinus + (change.plusMinus ?? 0),
      });
    }
  };
  const history = [...snapshots].sort((a, b) => a.clockSec - b.clockSec);
  history.forEach(({ clockSec, home, away }, index) => {
    const until = Math.min(endSec, history[index + 1]?.clockSec ?? endSec);
    add([...home, ...away], { minutes: Math.max(0, until - clockSec) / 60 });
  });
  for (const { clockSec, teamId } of goals) {
    const onCourt = history.findLast((snapshot) => snapshot.clockSec <= clockSec) ?? history[0];
    if (!onCourt) break;
    add(onCourt[teamId], { plusMinus: 1 });
    add(onCourt[teamId === 'home' ? 'away' : 'home'], { plusMinus: -1 });
  }
  for (const [id, time] of times) times.set(id, { ...time, minutes: Math.round(time.minutes) });
  return times;
}
