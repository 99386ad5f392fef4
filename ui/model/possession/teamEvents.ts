import type { MatchEvent, TeamSide } from '../../core/data/records';

/** Of which team an event is; null where its record names neither. */
export const eventTeamSide = ({ teamId }: Pick<MatchEvent, 'teamId'>): TeamSide | null =>
  teamId === 'home' || teamId === 'away' ? teamId : null;

type TimeFields = Pick<MatchEvent, 'timestamp' | 'startClip' | 'endClip'>;

/** The second of video in which an event begins. */
export const startOf = ({ startClip, timestamp }: TimeFields): number => startClip ?? timestamp;

const hasTimes = ({ timestamp, startClip, endClip }: TimeFields) =>
  Number.isFinite(timestamp) && Number.isFinite(startClip ?? 0) && Number.isFinite(endClip ?? 0);

const ids = new Intl.Collator();

/** The events that `choose` takes, by their start. What has no time can be in no window. */
export const inOrderOfStart = (
  events: readonly MatchEvent[],
  choose: (event: MatchEvent) => boolean,
): MatchEvent[] =>
  events
    .filter((event) => hasTimes(event) && choose(event))
    .sort((a, b) => startOf(a) - startOf(b) || ids.compare(a.id, b.id));

/** Where the last window of a match ends when nothing says so: a second after its last event. */
export function defaultMatchEnd(events: readonly MatchEvent[]): number {
  if (events.length === 0) return 0;
  let latest = 0;
  for (const event of events) {
    if (hasTimes(event)) latest = Math.max(latest, event.endClip ?? event.timestamp);
  }
  return latest + 1;
}

/** A window has some length, however close the next one follows. */
export const SHORTEST_WINDOW_SECONDS = 0.2;
