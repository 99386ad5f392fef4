import type { MatchEvent, TeamSide } from '../../core/data/records';
import { type ClipWindow, eventClipWindow } from '../clipWindow';
import { PRESSURE_EVENT_TYPES } from '../eventTypes';
import { isGamePhaseEvent } from '../gamePhaseMarkers';
import { type AllowedTypes, individualPossessionSide } from './individualSides';
import { type PossessionSide, type PressHeight, phaseMarkerSide } from './phaseSides';
import { heightAt, PHASE_MARKER_HEIGHTS, thirdSubTagHeight } from './pressHeights';
import {
  defaultMatchEnd,
  eventTeamSide,
  inOrderOfStart,
  SHORTEST_WINDOW_SECONDS,
  startOf,
} from './teamEvents';

/** A stretch in which a team had the ball, or had not. Times in seconds of video. */
export interface PossessionWindow {
  side: Exclude<PossessionSide, 'neutral'>;
  /** How high the team pressed; null with the ball, and where nothing tells. */
  height: PressHeight | null;
  teamId: TeamSide;
  start: number;
  end: number;
  /** Type and label of the latest event in it. */
  phaseType: string;
  label: string | undefined;
}

export interface IndividualOptions {
  allowedTypes?: AllowedTypes;
  attackRight?: boolean;
  matchEndSec?: number;
}

const SAME_PHASE_GAP_SECONDS = 0.5;
const SAME_SPELL_GAP_SECONDS = 10;
const BEFORE_ACTION_SECONDS = 0.5;
const AFTER_ACTION_SECONDS = 8;

type Joins = (kept: PossessionWindow, next: PossessionWindow) => boolean;

/** Neighbours of one side become one window, and none reaches into the next. */
function merged(windows: readonly PossessionWindow[], joins: Joins): PossessionWindow[] {
  const kept: PossessionWindow[] = [];
  for (const next of windows) {
    let last = kept.at(-1);
    if (last && last.side === next.side && joins(last, next)) {
      last.end = Math.max(last.end, next.end);
      last.height ??= next.height;
      last.phaseType = next.phaseType;
      last.label = next.label;
      continue;
    }
    // A marker without a clip begins before its press, and can reach back over more than one window.
    while (last && next.start < last.end) {
      last.end = next.start;
      if (last.end > last.start) break;
      kept.pop();
      last = kept.at(-1);
    }
    kept.push({ ...next });
  }
  return kept;
}

interface Sided {
  event: MatchEvent;
  side: PossessionWindow['side'];
}

/** The team's events that tell whether it had the ball, each with the start of the next. */
function sidedEvents(
  events: readonly MatchEvent[],
  teamId: TeamSide,
  sideOf: (event: MatchEvent) => PossessionSide,
  matchEndSec = defaultMatchEnd(events),
): (Sided & { nextStart: number })[] {
  const sides = new Map<MatchEvent, Sided['side']>();
  const told = inOrderOfStart(events, (event) => {
    const side = eventTeamSide(event) === teamId ? sideOf(event) : 'neutral';
    if (side !== 'neutral') sides.set(event, side);
    return side !== 'neutral';
  });
  return told.map((event, index) => {
    const next = told[index + 1];
    return { event, side: sides.get(event)!, nextStart: next ? startOf(next) : matchEndSec };
  });
}

/** A team's phases: each lasts until its clip ends or the next one begins. */
export function phaseMarkerWindows(
  events: readonly MatchEvent[],
  teamId: TeamSide,
  matchEndSec?: number,
): PossessionWindow[] {
  const sideOf = (event: MatchEvent) => (isGamePhaseEvent(event) ? phaseMarkerSide(event) : 'neutral');
  const windows = sidedEvents(events, teamId, sideOf, matchEndSec).map(({ event, side, nextStart }) => {
    const { start, end } = eventClipWindow(event);
    const until = event.endClip == null ? nextStart : Math.min(end, nextStart);
    return {
      side,
      height: PHASE_MARKER_HEIGHTS.get(event.type) ?? null,
      teamId,
      start,
      end: Math.max(until, start + SHORTEST_WINDOW_SECONDS),
      phaseType: event.type,
      label: event.eventLabel,
    };
  });
  return merged(windows, (kept, next) => Math.abs(next.start - kept.end) < SAME_PHASE_GAP_SECONDS);
}

export function individualEventWindow(
  { timestamp, startClip, endClip }: Pick<MatchEvent, 'timestamp' | 'startClip' | 'endClip'>,
  nextStartSec: number,
): ClipWindow {
  const start = startClip ?? Math.max(0, timestamp - BEFORE_ACTION_SECONDS);
  const end = Math.min(endClip ?? timestamp + AFTER_ACTION_SECONDS, nextStartSec);
  return { start, end: Math.max(end, start + SHORTEST_WINDOW_SECONDS) };
}

/** How high a team defended: as a sub-tag says, else where it was. */
export function outWindowHeight(
  event: Pick<MatchEvent, 'type' | 'subTags' | 'x'>,
  attackRight: boolean,
): PressHeight | null {
  const tagged = thirdSubTagHeight(event);
  if (tagged) return tagged;
  if (event.x != null) return heightAt(event.x, attackRight);
  return PRESSURE_EVENT_TYPES.has(event.type) ? 'mid' : null;
}

/** Spells with and without the ball, read from what the team's players did. */
export function individualPossessionWindows(
  events: readonly MatchEvent[],
  teamId: TeamSide,
  { allowedTypes, attackRight = teamId === 'home', matchEndSec }: IndividualOptions = {},
): PossessionWindow[] {
  const sideOf = (event: MatchEvent) => individualPossessionSide(event, allowedTypes);
  const windows = sidedEvents(events, teamId, sideOf, matchEndSec).map(({ event, side, nextStart }) => ({
    side,
    height: side === 'out' ? outWindowHeight(event, attackRight) : null,
    teamId,
    ...individualEventWindow(event, nextStart),
    phaseType: event.type,
    label: event.eventLabel,
  }));
  return merged(windows, (kept, next) => next.start - kept.end < SAME_SPELL_GAP_SECONDS);
}
