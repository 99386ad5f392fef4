import type { ButtonCounters } from '../boards/buttonCounters';
import { addRecordedSeconds, incrementButtonClickCount } from '../boards/buttonCounts';
import type { MatchEvent } from '../core/data/records';
import { isHandballLiveEvent } from '../model/handballLive/liveEvents';
import { HALF_OPTIONS, isHalfStartMarker } from '../model/stats/halves';
import type { TagPanel } from '../model/tagPanel';
import type { HalfByBoard } from './halvesAndStops/halfByBoard';

/*
 * Counters and chosen halves are kept on each device. One that opens a match for the first time learns them from the
 * events.
 */

/** The last half that was started on each board. Times do not tell: each video begins at 0. */
export function halvesOfEvents(events: readonly MatchEvent[]): HalfByBoard {
  const halves: Record<string, string> = {};
  const places: readonly string[] = HALF_OPTIONS;
  for (const { panelId, subTags } of events.filter(isHalfStartMarker)) {
    const half = subTags?.find(({ category }) => category === 'Half')?.value;
    if (panelId && half && places.indexOf(half) >= places.indexOf(halves[panelId] ?? ''))
      halves[panelId] = half;
  }
  return halves;
}

export function countsOfEvents(events: readonly MatchEvent[], boards: readonly TagPanel[]): ButtonCounters {
  const buttonIds = new Map(
    boards.flatMap(({ id, buttons }) =>
      buttons.map((button) => [`${id} ${button.label}`, button.id] as const),
    ),
  );
  let counters: ButtonCounters = {};
  // Live handball has no buttons: its events are counted by themselves.
  for (const { panelId, eventLabel, notes } of events.filter((event) => !isHandballLiveEvent(event))) {
    const buttonId = buttonIds.get(`${panelId} ${eventLabel}`);
    if (!buttonId) continue;
    const [, seconds] = /^Duration: (\d+)s/.exec(notes ?? '') ?? [];
    counters = incrementButtonClickCount(counters, [buttonId]);
    if (seconds) counters = addRecordedSeconds(counters, buttonId, Number(seconds));
  }
  return counters;
}
