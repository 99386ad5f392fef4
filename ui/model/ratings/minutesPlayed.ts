import type { MatchEvent } from '../../core/data/records';
import { isHalfStartMarker } from '../stats/halves';
import { clampScore } from './scoreTools';

type TimeSpan = readonly [start: number, end: number];

export const limitMinutes = (minutes: number): number => clampScore(minutes, 1, 120);

function timeSpan(events: readonly Pick<MatchEvent, 'timestamp'>[]): TimeSpan | null {
  let start = Number.POSITIVE_INFINITY;
  let end = Number.NEGATIVE_INFINITY;
  for (const { timestamp } of events) {
    if (!Number.isFinite(timestamp)) continue;
    start = Math.min(start, timestamp);
    end = Math.max(end, timestamp);
  }
  return end < start ? null : [start, end];
}

/** Whole minutes, the first and the last both counted. */
const minutesOf = ([start, end]: TimeSpan) => limitMinutes(Math.round((end - start) / 60) + 1);

export function matchSpanMinutes(events: readonly Pick<MatchEvent, 'timestamp'>[]): number {
  const span = timeSpan(events);
  return span ? minutesOf(span) : 90;
}

/** `allEvents` are asked for substitutions only. Null when no event of the player tells. */
export function estimateMinutesPlayed(
  playerId: string,
  playerEvents: readonly MatchEvent[],
  allEvents: readonly MatchEvent[],
): number | null {
  const played = timeSpan(
    playerEvents.filter((event) => event.type !== 'stoppage' && !isHalfStartMarker(event)),
  );
  if (!played) return null;
  let [start, end] = played;
  const id = playerId.toLowerCase();
  for (const event of allEvents) {
    if (event.type !== 'substitution' || !Number.isFinite(event.timestamp)) continue;
    const text = `${event.notes ?? ''} ${event.eventLabel ?? ''}`.toLowerCase();
    const isOwn = event.playerId === playerId;
    if (!isOwn && !text.includes(id)) continue;
    if (/\bout\b|خروج|خارج/.test(text)) end = Math.min(end, event.timestamp);
    if (isOwn || /\bin\b|دخول|داخل/.test(text)) start = Math.min(start, event.timestamp);
  }
  return minutesOf([start, end]);
}
