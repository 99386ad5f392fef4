/*
 * Decides which events a list shows and what its board, event, label and player filters offer.
 * Names are derived from the events each time, by the same functions for counting and for
 * matching, so a value picked from the options finds its events again. An option list leaves out
 * its own filter, which keeps the alternatives to the current choice in view. Boards are counted
 * over all events given. Cleaned sub-tag values are shared by all calls through one map.
 */
import type { MatchEvent, Player } from '../core/data/records';
import { cleanLabel } from './cleanLabel';
import { EVENT_TYPE_LABELS } from './eventTypes';
import { isHandballLiveEvent } from './handballLive/liveEvents';

/** The value of a filter that lets every event pass. */
export const ALL = 'all';

export const LABEL_FILTER_SEPARATOR = '::';

export interface ParsedLabelFilter {
  /** Without it, events of any name pass. */
  event?: string;
  label: string;
}

interface EventFilters {
  panelFilter: string;
  eventFilter: string;
  parsedLabelFilter?: ParsedLabelFilter;
  playerFilter: string;
}

/** A value with the number of events, or of sub-tags, that have it. */
export type CountedOption = [value: string, count: number];

export interface LabelOptionGroup {
  event: string;
  labels: CountedOption[];
}

export interface PlayerFilterOption extends Pick<Player, 'id' | 'name' | 'number'> {
  count: number;
}

/**
 * A label of blanks trims to an empty string, which must fall through to the type: hence || and
 * not ??.
 */
export const eventDisplayLabel = ({ type, eventLabel }: Pick<MatchEvent, 'type' | 'eventLabel'>): string =>
  eventLabel?.trim() || cleanLabel(EVENT_TYPE_LABELS.get(type) ?? type);

/** Under which name the board filter lists the event; none for an event of no board. */
export function eventBoardKey({
  panelName,
  panelKind,
}: Pick<MatchEvent, 'panelName' | 'panelKind'>): string | undefined {
  const name = panelName?.trim();
  // An individual board without a name still gets a key, so its events can be filtered.
  if (panelKind === 'individual') return name || 'Individual';
  // So old events are marked that came from no board.
  if (!name || (!panelKind && name === 'Individual')) return undefined;
  return name;
}

/**
 * "Long Pass::Lost" gives the event "Long Pass" and the label "Lost"; plain "Lost" gives a label
 * for events of any name. The first separator splits, so "A::B::C" becomes "A" and "B::C".
 */
export function parseLabelFilter(value: string): ParsedLabelFilter | undefined {
  if (value === ALL) return undefined;
  const at = value.indexOf(LABEL_FILTER_SEPARATOR);
  if (at < 0) return { label: value };
  return { event: value.slice(0, at), label: value.slice(at + LABEL_FILTER_SEPARATOR.length) };
}

/** A long match repeats a few hundred values: to clean each of its sub-tags anew would take three frames. */
const cleanValues = new Map<string, string>();

/**
 * Null and undefined become an empty string. The map is keyed by the trimmed text, so values that
 * differ only in outer blanks share an entry.
 */
function cleanValue(value: unknown): string {
  const text = String(value ?? '').trim();
  const clean = cleanValues.get(text) ?? cleanLabel(text);
  cleanValues.set(text, clean);
  return clean;
}

/**
 * Values that clean to nothing are dropped here, so they are neither offered nor matched.
 */
const labelsOf = ({ subTags }: Pick<MatchEvent, 'subTags'>): string[] =>
  (subTags ?? []).map(({ value }) => cleanValue(value)).filter(Boolean);

export const matchesBoardFilter = (event: MatchEvent, panelFilter: string): boolean =>
  panelFilter === ALL || eventBoardKey(event) === panelFilter;

/**
 * Sub-tags are compared in their cleaned form: a filter holding the raw "key-pass" would miss what
 * is listed as "Key Pass".
 */
export const matchesLabelFilter = (event: MatchEvent, { event: name, label }: ParsedLabelFilter): boolean =>
  (name === undefined || name === eventDisplayLabel(event)) && labelsOf(event).includes(label);

const matchesEventFilter = (event: MatchEvent, eventFilter: string) =>
  eventFilter === ALL || eventDisplayLabel(event) === eventFilter;

/** Only on individual boards and in live handball an event is one player's. */
const isOnePlayers = (event: MatchEvent) => event.panelKind === 'individual' || isHandballLiveEvent(event);

/**
 * An event of a shared board is hidden by a player filter even if it carries that player's id.
 */
const matchesPlayerFilter = (event: MatchEvent, playerFilter: string) =>
  playerFilter === ALL || (isOnePlayers(event) && event.playerId === playerFilter);

export const eventPassesFilters = (event: MatchEvent, filters: EventFilters): boolean =>
  matchesBoardFilter(event, filters.panelFilter) &&
  matchesEventFilter(event, filters.eventFilter) &&
  (!filters.parsedLabelFilter || matchesLabelFilter(event, filters.parsedLabelFilter)) &&
  matchesPlayerFilter(event, filters.playerFilter);

export const filterVisibleEvents = (events: readonly MatchEvent[], filters: EventFilters): MatchEvent[] =>
  events.filter((event) => eventPassesFilters(event, filters));

/**
 * Skips undefined and empty values, so events of no board add no option. The result is sorted by
 * name, not by count.
 */
function counted(values: Iterable<string | undefined>): CountedOption[] {
  const counts = new Map<string, number>();
  for (const value of values) if (value) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts].sort(([a], [b]) => a.localeCompare(b));
}

export const boardFilterOptions = (events: readonly MatchEvent[]): CountedOption[] =>
  counted(events.map(eventBoardKey));

export const eventFilterOptions = (
  events: readonly MatchEvent[],
  panelFilter: string,
  playerFilter: string,
): CountedOption[] =>
  counted(
    filterVisibleEvents(events, { panelFilter, eventFilter: ALL, playerFilter }).map(eventDisplayLabel),
  );

export function labelFilterOptions(
  events: readonly MatchEvent[],
  panelFilter: string,
  eventFilter: string,
  playerFilter: string,
): LabelOptionGroup[] {
  const labels = new Map<string, string[]>();
  for (const event of filterVisibleEvents(events, { panelFilter, eventFilter, playerFilter })) {
    const name = eventDisplayLabel(event);
    const known = labels.get(name);
    // Pushing is harmless to the events, since labelsOf builds a new array each time.
    if (known) known.push(...labelsOf(event));
    else labels.set(name, labelsOf(event));
  }
  // An event name whose events have no usable sub-tags would be an empty heading, so its group is
  // removed.
  return Array.from(labels, ([event, values]) => ({ event, labels: counted(values) }))
    .filter((group) => group.labels.length > 0)
    .sort((a, b) => a.event.localeCompare(b.event));
}

export function playerFilterOptions(
  events: readonly MatchEvent[],
  players: readonly Player[],
  panelFilter: string,
  eventFilter: string,
  parsedLabelFilter?: ParsedLabelFilter,
): PlayerFilterOption[] {
  const filters = { panelFilter, eventFilter, parsedLabelFilter, playerFilter: ALL };
  const counts = new Map<string, number>();
  for (const event of events) {
    // The same test of ownership as in the player filter, so a count equals what choosing that
    // player shows.
    if (!isOnePlayers(event) || !event.playerId || !eventPassesFilters(event, filters)) continue;
    counts.set(event.playerId, (counts.get(event.playerId) ?? 0) + 1);
  }
  // Starting from the players drops ids that are not in the list, and the first filter guarantees
  // the count read below. It also makes a new array, so sorting leaves the caller's order alone.
  return players
    .filter(({ id }) => counts.has(id))
    .map(({ id, name, number }) => ({ id, name, number, count: counts.get(id)! }))
    .sort((a, b) => a.name.localeCompare(b.name));
}
