import type { Language, MatchEvent, TeamSide } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import { eventsOfButtons, nameKey, teamsStatValue } from '../panelScope';
import type { TagButtonConfig } from '../tagPanel';
import { eventsByVideo } from './eventsByVideo';
import { formatCountSuccessRate, type OutcomeStats, outcomeStats } from './outcomes';

/** Seconds by event id. */
export type EventDurations = ReadonlyMap<string, number>;

type TimingButton = Pick<TagButtonConfig, 'label' | 'eventType'>;

export interface ButtonTimingRow {
  key: string;
  label: string;
  eventType: string;
  count: number;
  home: number;
  away: number;
  totalSec: number;
  avgSec: number;
  /** Of the time of all rows, in whole percent. */
  sharePct: number;
  outcome: OutcomeStats;
  successLabel: string;
  clipSec: number;
  estimatedSec: number;
  events: MatchEvent[];
}

export interface TimingSummary {
  totalSec: number;
  /** Events with a clip of their own. */
  withClip: number;
  avgSec: number;
  longest: number;
  totalEvents: number;
  /** Some event has no clip of its own. */
  estimated: boolean;
}

const USUAL_SECONDS = 12;
const LONGEST_GAP_SECONDS = 180;

const secondsOf = (value: number) => (Number.isFinite(value) ? Math.max(0, value) : 0);

export const eventClipDuration = ({ startClip, endClip }: MatchEvent): number =>
  startClip == null || endClip == null ? 0 : secondsOf(endClip - startClip);

/** An event without a time stands at the end and leaves the order of the others alone. */
const timeOf = ({ timestamp }: MatchEvent) => (Number.isFinite(timestamp) ? timestamp : Number.MAX_VALUE);

export const inOrderOfTime = (events: readonly MatchEvent[]): MatchEvent[] =>
  events.toSorted((a, b) => timeOf(a) - timeOf(b));

/** Each event lasts as long as its clip; one without a clip lasts until the next event of its video. */
export function estimateEventDurations(events: readonly MatchEvent[]): EventDurations {
  const durations = new Map<string, number>();
  for (const ofVideo of eventsByVideo(events)) {
    const inOrder = ofVideo.sort((a, b) => timeOf(a) - timeOf(b) || (a.id < b.id ? -1 : 1));
    for (const [index, event] of inOrder.entries()) {
      const next = inOrder[index + 1];
      const gap = next ? secondsOf(next.timestamp - event.timestamp) : 0;
      const estimate = Math.min(gap || USUAL_SECONDS, LONGEST_GAP_SECONDS);
      durations.set(event.id, eventClipDuration(event) || estimate);
    }
  }
  return durations;
}

export const eventDuration = (event: MatchEvent, durations: EventDurations): number =>
  durations.get(event.id) ?? eventClipDuration(event);

const sumOf = (events: readonly MatchEvent[], seconds: (event: MatchEvent) => number) =>
  events.reduce((sum, event) => sum + seconds(event), 0);

/** What the event counts for: its team figure, else its button, else its type. */
export function eventGroupKey(event: MatchEvent): string {
  const label = event.eventLabel?.trim();
  return teamsStatValue(event) || (label && !/^\d+$/.test(label) ? label : event.type) || 'other';
}

/** What counts together on a board. */
export interface EventGroup {
  key: string;
  label: string;
  eventType: string;
  events: MatchEvent[];
}

function groupsByButton(events: readonly MatchEvent[], buttons: readonly TimingButton[]): EventGroup[] {
  const byLabel = new Map<string, TimingButton>();
  for (const button of buttons) {
    // A name of digits only tells no events: those of the button follow under what they are called.
    const name = nameKey(button.label);
    if (name && !byLabel.has(name)) byLabel.set(name, button);
  }
  const named = [...byLabel.values()];
  const found = eventsOfButtons(events, named);
  return named.map((button, index) => ({
    key: `${button.label}::${button.eventType}`,
    label: cleanLabel(button.label),
    eventType: button.eventType,
    events: found[index] ?? [],
  }));
}

function groupsByEvent(events: readonly MatchEvent[]): EventGroup[] {
  const groups = new Map<string, EventGroup>();
  for (const event of events) {
    const name = eventGroupKey(event);
    const label = cleanLabel(EVENT_TYPE_LABELS.get(name) ?? name);
    // "Long_Ball" and "long ball" read alike.
    const group = groups.get(label.toLowerCase());
    if (group) group.events.push(event);
    else groups.set(label.toLowerCase(), { key: name, label, eventType: event.type, events: [event] });
  }
  return [...groups.values()];
}

/** A group for each button, then one for each name of what they did not make: its button was deleted. */
export function eventGroups(events: readonly MatchEvent[], buttons: readonly TimingButton[]): EventGroup[] {
  const ofButtons = groupsByButton(events, buttons);
  const counted = new Set(ofButtons.flatMap((group) => group.events));
  return [...ofButtons, ...groupsByEvent(events.filter((event) => !counted.has(event)))];
}

/** How long the match was spent on what each button tags, the longest first. */
export function buttonTimingRows(
  events: readonly MatchEvent[],
  buttons: readonly TimingButton[],
  durations = estimateEventDurations(events),
): ButtonTimingRow[] {
  const groups = eventGroups(events, buttons).filter((group) => group.events.length > 0);
  const timed = groups.map((group) => ({
    ...group,
    totalSec: sumOf(group.events, (event) => eventDuration(event, durations)),
  }));
  const wholeSec = timed.reduce((sum, { totalSec }) => sum + totalSec, 0);
  const rows = timed.map(({ totalSec, ...group }): ButtonTimingRow => {
    const count = group.events.length;
    const countOf = (team: TeamSide) => group.events.filter(({ teamId }) => teamId === team).length;
    const outcome = outcomeStats(group.events);
    const clipSec = sumOf(group.events, eventClipDuration);
    return {
      ...group,
      count,
      home: countOf('home'),
      away: countOf('away'),
      totalSec,
      avgSec: count > 0 ? totalSec / count : 0,
      sharePct: wholeSec > 0 ? Math.round((totalSec / wholeSec) * 100) : 0,
      outcome,
      successLabel: formatCountSuccessRate(outcome.total, outcome.success, outcome.rate),
      clipSec,
      estimatedSec: Math.max(0, totalSec - clipSec),
    };
  });
  return rows.sort((a, b) => b.totalSec - a.totalSec || b.count - a.count);
}

export function panelTimingSummary(
  events: readonly MatchEvent[],
  durations = estimateEventDurations(events),
): TimingSummary {
  const lengths = [...durations.values()];
  const totalSec = lengths.reduce((sum, seconds) => sum + seconds, 0);
  const withClip = events.filter((event) => eventClipDuration(event) > 0).length;
  return {
    totalSec,
    withClip,
    avgSec: events.length > 0 ? totalSec / events.length : 0,
    longest: lengths.reduce((longest, seconds) => Math.max(longest, seconds), 0),
    totalEvents: events.length,
    estimated: withClip < events.length,
  };
}

/** "12.5s", "1m 15s"; in Arabic with the letters of its words. */
export function formatTimingDuration(seconds: number | null | undefined, lang: Language = 'en'): string {
  if (!seconds || !(seconds > 0)) return '—';
  const [minute, second] = lang === 'ar' ? ['د', 'ث'] : ['m', 's'];
  const tenths = Math.round(seconds * 10) / 10;
  if (tenths < 60) return `${tenths}${second}`;
  const whole = Math.round(seconds);
  return `${Math.floor(whole / 60)}${minute} ${whole % 60}${second}`;
}
