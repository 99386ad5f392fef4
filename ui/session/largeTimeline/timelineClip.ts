import type { MatchEvent, Player } from '../../core/data/records';
import { fileLabel } from '../../core/files/fileLabel';
import { type EventSequences, eventSequenceLabel } from '../../model/eventSequence';
import { formatClock } from '../../model/format';

/** A part of the match that is being marked, in whole seconds. */
export interface ClipRange {
  start: number | null;
  end: number | null;
}

export interface TimelineClip {
  id: string;
  /** Its times are those of this video; null where the match has none yet. */
  videoId: string | null;
  label: string;
  start: number;
  end: number;
}

export const NO_RANGE: ClipRange = { start: null, end: null };

/** The first press sets one end and the second the other, in any order. A marked range stays. */
export function withMark(range: ClipRange, second: number): ClipRange {
  if (range.start === null) return { start: second, end: null };
  if (range.end !== null) return range;
  return { start: Math.min(range.start, second), end: Math.max(range.start, second) };
}

/** The receiver travels among the sub-tags, by an id that nobody can read. */
export const ownSubTags = ({ subTags }: Pick<MatchEvent, 'subTags'>) =>
  subTags?.filter(({ category }) => !category.startsWith('__')) ?? [];

export interface TimelineClipFile {
  clip: { label: string; start: string; end: string; durationSeconds: number };
  events: { time: string; type: string; player?: string; subTags?: string[]; notes?: string }[];
}

export function timelineClipFile(
  { label, start, end }: TimelineClip,
  shownEvents: readonly MatchEvent[],
  players: readonly Player[],
  sequences: EventSequences,
): TimelineClipFile {
  return {
    clip: { label, start: formatClock(start), end: formatClock(end), durationSeconds: end - start },
    events: shownEvents
      .filter(({ timestamp }) => timestamp >= start && timestamp <= end)
      .map((event) => ({
        time: formatClock(event.timestamp),
        type: eventSequenceLabel(event, sequences),
        player: players.find(({ id }) => id === event.playerId)?.name,
        subTags: event.subTags && ownSubTags(event).map(({ value }) => value),
        notes: event.notes || undefined,
      })),
  };
}

export const clipFileName = (label: string) => `${fileLabel(label, { keeps: 'signs' })}.json`;
