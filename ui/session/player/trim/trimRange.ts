import type { MatchEvent } from '../../../core/data/records';
import type { ClipWindow } from '../../../model/clipWindow';

/** The marks IN and OUT, in seconds of the video. */
export interface Trim {
  in: number | null;
  out: number | null;
}

export const NO_TRIM: Trim = { in: null, out: null };

const MARGIN_SECONDS = 5;
const SHORTEST_TRIM_SECONDS = 0.2;
/** Smaller differences from the stored clip are rounding, not an edit. */
const SMALLEST_EDIT_SECONDS = 0.05;

export const trimOfEvent = ({
  timestamp,
  startClip,
  endClip,
}: Pick<MatchEvent, 'timestamp' | 'startClip' | 'endClip'>): ClipWindow => ({
  start: startClip ?? Math.max(0, timestamp - MARGIN_SECONDS),
  end: endClip ?? timestamp + MARGIN_SECONDS,
});

/** Null until both marks are set. */
export const trimWindow = ({ in: start, out: end }: Trim): ClipWindow | null =>
  start === null || end === null ? null : { start, end };

/** A mark set past the other one takes it along. */
export const withInPoint = ({ out }: Trim, time: number, limit: number): Trim => ({
  in: time,
  out: out !== null && out <= time ? Math.min(limit, time + MARGIN_SECONDS) : out,
});

export const withOutPoint = ({ in: start }: Trim, time: number): Trim => ({
  in: start !== null && start >= time ? Math.max(0, time - MARGIN_SECONDS) : start,
  out: time,
});

const inHundredths = (seconds: number) => Math.round(seconds * 100) / 100;

export function withNudge(trim: Trim, point: keyof Trim, delta: number, limit: number): Trim {
  const window = trimWindow(trim);
  if (!window) return trim;
  const { start, end } = window;
  if (point === 'in') {
    return { in: Math.max(0, Math.min(end - SHORTEST_TRIM_SECONDS, inHundredths(start + delta))), out: end };
  }
  // A clip may end after the video does: moving its end out must not cut it off there.
  const latest = Math.max(limit, end);
  return {
    in: start,
    out: Math.max(start + SHORTEST_TRIM_SECONDS, Math.min(latest, inHundredths(end + delta))),
  };
}

export const isTrimEdited = (edited: ClipWindow, stored: ClipWindow) =>
  Math.abs(edited.start - stored.start) >= SMALLEST_EDIT_SECONDS ||
  Math.abs(edited.end - stored.end) >= SMALLEST_EDIT_SECONDS;
