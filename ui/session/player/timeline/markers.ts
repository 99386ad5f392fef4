import { clamp } from '../../../core/clamp';
import type { MatchEvent } from '../../../core/data/records';
import { eventMarkerColor } from '../../../model/gamePhaseMarkers';
import type { TimelineView } from './timelineView';

export interface Marker {
  event: MatchEvent;
  time: number;
  color: string;
  isAway: boolean;
}

const AT_PLAYHEAD_SECONDS = 0.45;

/** In the order in which they are drawn. */
export const markersOf = (events: readonly MatchEvent[]): Marker[] =>
  events
    .map((event) => ({
      event,
      time: event.timestamp,
      color: eventMarkerColor(event),
      isAway: event.teamId === 'away',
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

export function markersAtPlayhead(markers: readonly Marker[], time: number): Marker[] {
  const first = firstMarkerFrom(markers, time - AT_PLAYHEAD_SECONDS);
  let end = first;
  while (end < markers.length && markers[end]!.time <= time + AT_PLAYHEAD_SECONDS) end += 1;
  return markers.slice(first, end);
}

const RECENT_SECONDS = 10;

/** The place of the event that the picture shows: that of the clip that plays, else the last one just begun; or -1. */
export function markerOnShow(markers: readonly Marker[], time: number, clipEventId?: string | null): number {
  const ofClip = clipEventId ? markers.findIndex(({ event }) => event.id === clipEventId) : -1;
  if (ofClip >= 0) return ofClip;
  const last = firstMarkerFrom(markers, time + AT_PLAYHEAD_SECONDS) - 1;
  return (markers[last]?.time ?? Number.NEGATIVE_INFINITY) > time - RECENT_SECONDS ? last : -1;
}

/** Percent of the track; markers at its ends stay whole. */
export const markerPercent = (time: number, { start, length }: TimelineView) =>
  clamp(((time - start) / length) * 100, 0.4, 99.6);
