import type { Language, MatchEvent } from '../../core/data/records';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';
import { translateCleanLabel } from '../../model/uiLabels';

const BUCKET_MINUTES = 5;

/** The events of one phase within some minutes. */
interface PhasePart {
  /** Of the phase, among `series`. */
  series: number;
  events: MatchEvent[];
}

interface TimelineBucket {
  /** `45'`, and `45+'` for added time. */
  from: string;
  /** In seconds of the film. */
  start: number;
  events: MatchEvent[];
  parts: PhasePart[];
}

interface PhaseTimeline {
  /** Names of the phases, in the order in which the match met them. */
  series: string[];
  /** Those with events, by time. */
  buckets: TimelineBucket[];
}

export const phaseName = ({ eventLabel, type }: MatchEvent, lang: Language): string =>
  translateCleanLabel(eventLabel?.trim() || EVENT_TYPE_LABELS.get(type) || type, lang);

function bucketOf({ timestamp, matchTime }: MatchEvent): string {
  if (matchTime?.added) return `${matchTime.minute}+'`;
  const played = matchTime ? matchTime.minute - 1 : timestamp / 60;
  return `${Math.floor(played / BUCKET_MINUTES) * BUCKET_MINUTES}'`;
}

/** Which phases were tagged in each five minutes. */
export function phaseTimeline(events: readonly MatchEvent[], lang: Language): PhaseTimeline {
  const series: string[] = [];
  // Thousands of events share a few labels.
  const names = new Map<string, string>();
  const nameOf = (event: MatchEvent) => {
    const key = `${event.eventLabel} ${event.type}`;
    const name = names.get(key) ?? phaseName(event, lang);
    names.set(key, name);
    return name;
  };
  const buckets = new Map<string, TimelineBucket>();
  for (const event of events) {
    const name = nameOf(event);
    if (!name || !Number.isFinite(event.timestamp)) continue;
    if (!series.includes(name)) series.push(name);
    const at = series.indexOf(name);
    const from = bucketOf(event);
    const bucket = buckets.get(from) ?? { from, start: event.timestamp, events: [], parts: [] };
    buckets.set(from, bucket);
    bucket.start = Math.min(bucket.start, event.timestamp);
    bucket.events.push(event);
    const part = bucket.parts.find((one) => one.series === at);
    if (part) part.events.push(event);
    else bucket.parts.push({ series: at, events: [event] });
  }
  for (const { parts } of buckets.values()) parts.sort((a, b) => a.series - b.series);
  return { series, buckets: [...buckets.values()].sort((a, b) => a.start - b.start) };
}
