import { buildHandballLiveReport } from '../ui/model/handballLive/liveReport';
import { buildLiveHandballMatch } from '../ui/model/samples/liveHandballMatch';
import { outcomeStats } from '../ui/model/stats/outcomes';
import { median } from './parts/median';

const EVENTS = 5000;
const ROUNDS = 25;
const LARGEST_RATIO = 12;

/** The report of a match tagged live, which each new event builds anew, against one plain count of the events. */
export function measureLiveReport(): string[] {
  const match = buildLiveHandballMatch({ endSec: 3600, everySec: 3600 / EVENTS });
  const medianMs = (work: () => unknown) => {
    const times = Array.from({ length: ROUNDS }, () => {
      const start = performance.now();
      work();
      return performance.now() - start;
    });
    return median(times);
  };
  const count = medianMs(() => outcomeStats(match.events));
  const report = medianMs(() => buildHandballLiveReport(match));
  return [
    `live report of ${match.events.length} handball events: ${(report / count).toFixed(1)} of at most ${LARGEST_RATIO} times a count of their outcomes, which takes ${count.toFixed(1)} ms`,
  ];
}
