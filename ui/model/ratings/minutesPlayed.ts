import type { MatchEvent } from '../../core/data/records';
import { isAction } from '../stats/actions';
import { eventsByPlayer } from '../stats/byPlayer';
import { eventsByVideo } from '../stats/eventsByVideo';
import { valueText } from '../stats/subTagText';
import { clampScore } from './scoreTools';

/** How long a player was on the pitch; null when nothing tells. */
export type MinutesOf = (playerId: string) => number | null;

type Moment = Pick<MatchEvent, 'timestamp' | 'videoId' | 'matchTime'>;

export const limitMinutes = (minutes: number): number => clampScore(minutes, 1, 120);

/** Minutes of the match, where the event knows them: added time adds nothing. */
const minuteOf = ({ matchTime, timestamp }: Moment): number => matchTime?.minute ?? timestamp / 60;

const withTime = <E extends Moment>(events: readonly E[]): E[] =>
  events.filter(({ timestamp }) => Number.isFinite(timestamp));

/** From the first event to the last, in all videos; both their minutes count. */
function spanMinutes(events: readonly Moment[]): number | null {
  const timed = withTime(events);
  if (timed.length === 0) return null;
  const minutes = eventsByVideo(timed).reduce((sum, ofVideo) => {
    const times = ofVideo.map(minuteOf);
    return sum + Math.max(...times) - Math.min(...times);
  }, 0);
  return limitMinutes(Math.round(minutes) + 1);
}

export const matchSpanMinutes = (events: readonly Moment[]): number => spanMinutes(events) ?? 90;

/** The minute before the first one that these events can tell of. */
function startOf(events: readonly MatchEvent[]): number {
  return events.reduce((start, event) => {
    const { matchTime } = event;
    const before = matchTime ? (matchTime.half === 1 ? 0 : matchTime.minute - 1) : minuteOf(event);
    return Math.min(start, before);
  }, Number.POSITIVE_INFINITY);
}

const namesPlayer = ({ subTags }: MatchEvent, category: string, playerId: string) =>
  (subTags ?? []).some((tag) => tag?.category === category && valueText(tag) === playerId);

/**
 * Substitutions tell when a player was on the pitch, also one who never touched the ball. Without any it is the time from his
 * first event to his last.
 */
export function estimateMinutesPlayed(
  playerId: string,
  playerEvents: readonly MatchEvent[],
  allEvents: readonly MatchEvent[],
): number | null {
  const changes = withTime(allEvents.filter(({ type }) => type === 'substitution'))
    .map((event) => ({
      event,
      on: namesPlayer(event, 'PlayerOn', playerId),
      off: namesPlayer(event, 'PlayerOff', playerId),
    }))
    .filter(({ on, off }) => on !== off)
    .sort((a, b) => a.event.timestamp - b.event.timestamp);
  if (changes.length === 0) return spanMinutes(playerEvents.filter(isAction));

  const all = withTime(allEvents);
  let minutes = 0;
  // Who goes off before he came on has played from the start.
  let since = changes[0]!.off ? startOf(all) : null;
  for (const { event, on } of changes) {
    if (on) since ??= minuteOf(event);
    else if (since !== null) {
      minutes += minuteOf(event) - since;
      since = null;
    }
  }
  if (since !== null) minutes += all.reduce((end, event) => Math.max(end, minuteOf(event)), since) - since;
  return limitMinutes(Math.round(minutes));
}

/** What is typed counts when it is a time on the pitch; else the estimate does. */
export function playedMinutes(typed: string, estimate: number | null): number | null {
  const minutes = Number(typed);
  return Number.isFinite(minutes) && minutes > 0 ? minutes : estimate;
}

/** What a user typed for a player; the empty text for nothing. */
export type TypedMinutes = (playerId: string) => string;

const NOTHING_TYPED: TypedMinutes = () => '';
const known = new WeakMap<readonly MatchEvent[], WeakMap<TypedMinutes, MinutesOf>>();

/** How long everybody was on the pitch: as typed, else estimated from all events of the match. Worked out once. */
export function minutesInMatch(
  events: readonly MatchEvent[],
  typedOf: TypedMinutes = NOTHING_TYPED,
): MinutesOf {
  const ofMatch = known.get(events) ?? new WeakMap<TypedMinutes, MinutesOf>();
  known.set(events, ofMatch);
  const minutesOf = ofMatch.get(typedOf) ?? newMinutesOf(events, typedOf);
  ofMatch.set(typedOf, minutesOf);
  return minutesOf;
}

function newMinutesOf(events: readonly MatchEvent[], typedOf: TypedMinutes): MinutesOf {
  const eventsOf = eventsByPlayer(events);
  const minutes = new Map<string, number | null>();
  return (playerId) => {
    if (!minutes.has(playerId)) {
      const estimate = estimateMinutesPlayed(playerId, eventsOf.get(playerId) ?? [], events);
      minutes.set(playerId, playedMinutes(typedOf(playerId), estimate));
    }
    return minutes.get(playerId)!;
  };
}
