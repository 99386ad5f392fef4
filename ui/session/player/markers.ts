import type { MatchEvent } from '../../core/data/records';
import { eventMarkerColor } from '../../model/gamePhaseMarkers';
import type { TimelineView } from './timelineView';

export interface Marker {
  event: MatchEvent;
  time: number;
  color: string;
  /** The colour of the team. */
  ring: string;
}

const AT_PLAYHEAD_SECONDS = 0.45;
const VIEW_SLACK_SECONDS = 0.05;
const HOME_RING = '#3b82f6';
const AWAY_RING = '#ef4444';

/** In the order in which they are drawn. */
export const markersOf = (events: readonly MatchEvent[]): Marker[] =>
  events
    .map((event) => ({
      event,
      time: event.timestamp,
      color: eventMarkerColor(event),
      ring: event.teamId === 'away' ? AWAY_RING : HOME_RING,
    }))
    .sort((a, b) => a.time - b.time || (a.event.id < b.event.id ? -1 : 1));

/** The place of the first marker at or after the time. */
export function firstMarkerFrom(markers: readonly Marker[], time: number): number {
  let low = 0;
  let high = markers.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (markers[middle]!.time < time) low = middle + 1;
    else high = middle;
  }
  return low;
}

const between = (markers: readonly Marker[], from: number, to: number): Marker[] => {
  const first = firstMarkerFrom(markers, from);
  let end = first;
  while (end < markers.length && markers[end]!.time <= to) end += 1;
  return markers.slice(first, end);
};

export const markersInView = (markers: readonly Marker[], { start, end }: TimelineView) =>
  between(markers, start - VIEW_SLACK_SECONDS, end + VIEW_SLACK_SECONDS);

export const markersAtPlayhead = (markers: readonly Marker[], time: number) =>
  between(markers, time - AT_PLAYHEAD_SECONDS, time + AT_PLAYHEAD_SECONDS);

/** Without those that one drawn later would hide. */
export function uncovered(markers: readonly Marker[], leftOf: (marker: Marker) => number): Marker[] {
  const shown: Marker[] = [];
  let coveredFrom = Number.POSITIVE_INFINITY;
  for (const marker of markers.toReversed()) {
    const left = leftOf(marker);
    if (coveredFrom - left < 0.5) continue;
    coveredFrom = left;
    shown.push(marker);
  }
  return shown.reverse();
}

/** Percent of the track; markers at its ends stay whole. */
export const markerPercent = (time: number, { start, length }: TimelineView) =>
  Math.min(99.6, Math.max(0.4, ((time - start) / length) * 100));

/** The marker under the pointer, the nearest of several; of two in one place the one that is drawn on top. */
export function markerNear(
  markers: readonly Marker[],
  view: TimelineView,
  percent: number,
  reachPercent: number,
): Marker | null {
  const time = view.start + (percent / 100) * view.length;
  // At the ends markers are drawn beside their time.
  const reach = ((reachPercent + 0.4) / 100) * view.length;
  let found: Marker | null = null;
  let distance = reachPercent;
  for (const marker of between(markers, Math.max(view.start, time - reach) - 0.05, time + reach)) {
    const away = Math.abs(markerPercent(marker.time, view) - percent);
    if (away > distance) continue;
    found = marker;
    distance = away;
  }
  return found;
}
