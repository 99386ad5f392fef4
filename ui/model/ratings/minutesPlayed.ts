import type { MatchEvent } from '../../core/data/records';
import { normalizeSport } from '../matchSport';
import { actionsOf } from '../stats/actions';
import { eventsByPlayer } from '../stats/byPlayer';
import { eventsByVideo } from '../stats/eventsByVideo';
import { minutesBeforeHalf } from '../stats/matchFilm';
import { changesOf, isSubstitution } from '../stats/substitutions';
import { subTagValueOf } from '../stats/subTagText';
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

const endOf = (events: readonly MatchEvent[]): number =>
  events.reduce((end, event) => Math.max(end, minuteOf(event)), 0);

/**
 * Substitutions tell when a player was on the pitch, also one who never touched the ball. Without any it is the time from his
 * first event to his last.
 */
export function estimateMinutesPlayed(
  playerId: string,
  playerEvents: readonly MatchEvent[],
  allEvents: readonly MatchEvent[],
): number | null {
  const changes = changesOf(playerId, allEvents);
  if (changes.length === 0) return spanMinutes(actionsOf(playerEvents));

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
  if (since !== null) minutes += endOf(all) - since;
  return limitMinutes(Math.round(minutes));
}

const isSentOff = (event: MatchEvent) =>
  event.type === 'foul-committed' && subTagValueOf(event, /^card$/) === 'Red';

/** Of a player whom nobody changed: all that was tagged, unless a red card ended it. */
function minutesFromStart(actions: readonly MatchEvent[], allEvents: readonly MatchEvent[]): number {
  const all = withTime(allEvents);
  const card = withTime(actions).find(isSentOff);
  return limitMinutes(Math.round((card ? minuteOf(card) : endOf(all)) - startOf(all)));
}

/** What is typed counts when it is a time on the pitch; else the estimate does. */
export function playedMinutes(typed: string, estimate: number | null): number | null {
  const minutes = Number(typed);
  return Number.isFinite(minutes) && minutes > 0 ? minutes : estimate;
}

/** What a user typed for a player; the empty text for nothing. */
export type TypedMinutes = (playerId: string) => string;

export interface PlayedMinutes {
  minutesOf: MinutesOf;
  /** Nothing tells them but the player's first and last action. */
  areMinutesEstimated: (playerId: string) => boolean;
}

interface MinutesRules {
  sport?: string | null;
  typedOf?: TypedMinutes;
  /** All of the match, where the events are those of one video: a team's substitutions can be in another. */
  allEvents?: readonly MatchEvent[];
}

const known = new WeakMap<readonly MatchEvent[], { rules: MinutesRules; played: PlayedMinutes }>();

/** How long everybody was on the pitch: as typed, else as the events tell. Worked out once. */
export function minutesInMatch(events: readonly MatchEvent[], rules: MinutesRules = {}): PlayedMinutes {
  const last = known.get(events);
  const isSame = (key: keyof MinutesRules) => last?.rules[key] === rules[key];
  if (last && isSame('sport') && isSame('typedOf') && isSame('allEvents')) return last.played;
  const played = newMinutes(events, rules);
  known.set(events, { rules, played });
  return played;
}

function newMinutes(
  events: readonly MatchEvent[],
  { sport: given, typedOf = () => '', allEvents = events }: MinutesRules,
): PlayedMinutes {
  const sport = normalizeSport(given);
  const eventsOf = eventsByPlayer(events);
  // In handball players come and go all the time: one change that was tagged says nothing of the others.
  const changes = sport === 'football' ? allEvents.filter(isSubstitution) : [];
  const changedTeams = new Set(changes.map(({ teamId }) => teamId));
  // Where nobody marked the halves, minutes are those of the film, which runs on while handball's clock stands.
  const hasExtraTime = events.some(({ matchTime }) => matchTime && matchTime.half > 2);
  const longest = minutesBeforeHalf(sport === 'football' || hasExtraTime ? 5 : 3, sport);

  function timeOnPitch(playerId: string) {
    const typed = playedMinutes(typedOf(playerId), null);
    if (typed !== null) return { minutes: typed, isEstimated: false };
    const actions = actionsOf(eventsOf.get(playerId) ?? []);
    const wasChanged = changesOf(playerId, events).length > 0;
    if (!wasChanged && actions.some(({ teamId }) => changedTeams.has(teamId))) {
      return { minutes: minutesFromStart(actions, events), isEstimated: false };
    }
    const estimate = estimateMinutesPlayed(playerId, actions, events);
    const minutes = estimate && Math.min(estimate, longest);
    return { minutes, isEstimated: !wasChanged && minutes !== null };
  }

  const times = new Map<string, ReturnType<typeof timeOnPitch>>();
  const timeOf = (playerId: string) => {
    if (!times.has(playerId)) times.set(playerId, timeOnPitch(playerId));
    return times.get(playerId)!;
  };
  return {
    minutesOf: (playerId) => timeOf(playerId).minutes,
    areMinutesEstimated: (playerId) => timeOf(playerId).isEstimated,
  };
}
