import { clamp } from '../../../core/clamp';
import type { Sport } from '../../../core/data/records';

/** The part of the timeline that is in sight. All values are seconds of the video. */
export interface TimelineView {
  start: number;
  length: number;
  end: number;
}

/** What can be shown at all: the whole video, or the clip to which playback keeps. */
export interface TimelineRange {
  start: number;
  end: number;
  length: number;
}

/** The least that a match is given. */
export const MATCH_SECONDS: Record<Sport, number> = { football: 90 * 60, handball: 60 * 60 };
const MATCH_STEP_SECONDS = 600;
/** A wrong time in stored data must not stretch the timeline without end. */
const LONGEST_MATCH_SECONDS = 6 * 3600;

/** With breaks a match lasts longer: it goes on to the next full ten minutes after whatever comes last. */
export const matchLength = (lasts: readonly number[], sport: Sport): number =>
  Math.ceil(Math.min(LONGEST_MATCH_SECONDS, Math.max(MATCH_SECONDS[sport], ...lasts)) / MATCH_STEP_SECONDS) *
  MATCH_STEP_SECONDS;

export const lastEventSecond = (events: readonly { timestamp: number }[]): number =>
  events.reduce(
    (last, { timestamp }) => (timestamp <= LONGEST_MATCH_SECONDS ? Math.max(last, timestamp) : last),
    0,
  );

export const SHORTEST_VIEW_SECONDS = 6;
export const ZOOM_STEP = 1.55;
export const PAN_STEP = 0.3;
/** A view this close to the whole range counts as the whole range. */
export const WHOLE_RANGE_TOLERANCE = 0.08;
const SHORTEST_RANGE_SECONDS = 0.05;

export function timelineBaseRange(
  isClipScoped: boolean,
  inPoint: number | null,
  outPoint: number | null,
  trackLength: number,
): TimelineRange {
  const [start, end] =
    isClipScoped && inPoint !== null && outPoint !== null
      ? [inPoint, outPoint]
      : [0, Math.max(SHORTEST_RANGE_SECONDS, trackLength)];
  return { start, end, length: Math.max(SHORTEST_RANGE_SECONDS, end - start) };
}

export function clampTimelineView(
  start: number,
  length: number,
  baseStart: number,
  baseEnd: number,
): TimelineView {
  const total = Math.max(SHORTEST_RANGE_SECONDS, baseEnd - baseStart);
  const shortest = Math.min(SHORTEST_VIEW_SECONDS, total);
  const seen = Math.min(total, Math.max(shortest, length));
  const from = Math.min(Math.max(start, baseStart), Math.max(baseStart, baseEnd - seen));
  return { start: from, length: seen, end: from + seen };
}

/** The anchor keeps its place on the screen. */
export function zoomTimelineView(
  viewStart: number,
  viewLength: number,
  baseStart: number,
  baseEnd: number,
  anchor: number,
  factor: number,
): TimelineView {
  const ratio = viewLength <= 0 ? 0.5 : clamp((anchor - viewStart) / viewLength, 0, 1);
  const length = clampTimelineView(viewStart, viewLength * factor, baseStart, baseEnd).length;
  return clampTimelineView(anchor - length * ratio, length, baseStart, baseEnd);
}

export const panTimelineView = (
  viewStart: number,
  viewLength: number,
  baseStart: number,
  baseEnd: number,
  delta: number,
): TimelineView => clampTimelineView(viewStart + delta, viewLength, baseStart, baseEnd);

/** Where the view has to start so that the playhead stays clear of its edges. */
export function followTimelineView(viewStart: number, viewLength: number, time: number, margin = 0.12) {
  const clear = viewLength * margin;
  if (time < viewStart + clear) return time - clear;
  if (time > viewStart + viewLength - clear) return time + clear - viewLength;
  return viewStart;
}

/** An event this close is the one being looked at. A little more than 0.2 s, which sums of times only come near. */
export const ADJACENT_GAP_SECONDS = 0.200001;

/** The next event before or after a moment. */
export function adjacentEvent<E extends { timestamp: number }>(
  events: readonly E[],
  time: number,
  direction: number,
  gap = ADJACENT_GAP_SECONDS,
): E | null {
  let found: E | null = null;
  for (const event of events) {
    const { timestamp } = event;
    if (direction < 0) {
      if (timestamp < time - gap && (!found || timestamp >= found.timestamp)) found = event;
    } else if (timestamp > time + gap && (!found || timestamp < found.timestamp)) found = event;
  }
  return found;
}

const RULER_STEPS = [1, 2, 5, 10, 15, 30, 60, 120, 300, 600, 900, 1800, 3600];
const RULER_STEP_PX = 76;

/** The times that stand along a track of this width. */
export function rulerTimes({ start, length, end }: TimelineView, widthPx: number): number[] {
  const step = RULER_STEPS.find((seconds) => (seconds / length) * widthPx >= RULER_STEP_PX);
  if (!step) return [];
  const first = Math.ceil(start / step);
  return Array.from({ length: Math.ceil(end / step) - first }, (_, index) => (first + index) * step);
}
