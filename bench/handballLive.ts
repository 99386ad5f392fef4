import { buildHandballLiveReport } from '../ui/model/handballLive/liveReport';
import { buildLiveHandballMatch } from '../ui/model/samples/liveHandballMatch';
import { atMost } from './parts/limit';
import { medianMs } from './parts/median';

const EVENTS = 5000;
const LARGEST_RATIO = 2;

/** The report of a match tagged live, which each new event builds anew, against writing its events as text. */
export function measureLiveReport(): string[] {
  const match = buildLiveHandballMatch({ endSec: 3600, everySec: 3600 / EVENTS });
  const text = medianMs(() => JSON.stringify(match.events));
  const report = medianMs(() => buildHandballLiveReport(match));
  return [
    `live report of ${match.events.length} handball events: ${report.toFixed(1)} ms, ${(report / text).toFixed(1)} × their text (${atMost(report / text, LARGEST_RATIO)})`,
  ];
}
