import type { MatchEvent, Sport, TeamSide } from '../../core/data/records';
import { GAME_PHASES_PRE_DURATION } from '../factory/footballPanels';
import { isGamePhaseEvent } from '../gamePhaseMarkers';
import { isKnownAs } from '../knownBoards';
import type { PressHeight } from './phaseSides';
import { pressHeightOfMarker } from './pressHeights';
import {
  defaultMatchEnd,
  eventTeamSide,
  inOrderOfStart,
  SHORTEST_WINDOW_SECONDS,
  startOf,
} from './teamEvents';

/** A stretch in which a team presses, in seconds of video. */
export interface PressWindow {
  height: PressHeight;
  teamId: TeamSide;
  start: number;
  end: number;
  phaseType: string;
}

const SLACK_SECONDS = 0.01;
const SHORTEST_LEAD_SECONDS = 0.4;

/** Whether the event is a marker of a phases board: any of them can begin or end a press. */
export const isPressMarkerCandidate = (
  event: Pick<MatchEvent, 'type' | 'panelId' | 'panelName' | 'panelKind'>,
): boolean =>
  isGamePhaseEvent(event) ||
  event.type?.startsWith('hb-phase-') ||
  isKnownAs({ id: event.panelId, name: event.panelName?.trim() }, 'panel-handball-phases');

function pressStart({ timestamp, startClip, endClip }: MatchEvent): number {
  if (startClip != null) return startClip;
  if (endClip == null) return timestamp;
  return Math.max(0, timestamp - Math.max(SHORTEST_LEAD_SECONDS, endClip - timestamp));
}

/** When a team pressed, by its phase markers: until the clip ends or another phase begins. */
export function pressWindowsFromPhaseMarkers(
  events: readonly MatchEvent[],
  teamId: TeamSide,
  sport: Sport,
): PressWindow[] {
  const matchEnd = defaultMatchEnd(events);
  const markers = inOrderOfStart(
    events,
    (event) => eventTeamSide(event) === teamId && isPressMarkerCandidate(event),
  ).map((event) => ({ event, start: startOf(event), height: pressHeightOfMarker(event, sport) }));

  const windows: PressWindow[] = [];
  markers.forEach(({ event, height }, index) => {
    if (!height) return;
    const start = pressStart(event);
    const shortest = start + SHORTEST_WINDOW_SECONDS;
    const ownEnd = event.endClip == null ? matchEnd : Math.max(event.endClip, shortest);
    // A phase is recorded from some seconds before its press: what ended this one lies in them, and belongs to it.
    const lead = (event.endClip ?? Number.POSITIVE_INFINITY) - GAME_PHASES_PRE_DURATION - SLACK_SECONDS;
    let next = index + 1;
    const endsPress = (marker: (typeof markers)[number]) =>
      marker.start > start && (marker.start < lead || marker.height !== null);
    while (next < markers.length && !endsPress(markers[next]!)) next += 1;
    const end = Math.max(shortest, Math.min(ownEnd, markers[next]?.start ?? ownEnd));
    windows.push({ height, teamId, start, end, phaseType: event.type || event.eventLabel || 'press' });
  });
  return windows;
}

export const inPressWindow = (seconds: number, { start, end }: PressWindow): boolean =>
  seconds >= start - SLACK_SECONDS && seconds < end;
