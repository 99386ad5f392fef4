import type { MatchEvent } from '../../core/data/records';
import { withEvent, withoutEvent } from './eventList';
import { editedFields, pickFields } from './eventPatch';

/** One event before and after a change; null where it does not exist. */
export interface EventChange {
  before: MatchEvent | null;
  after: MatchEvent | null;
}

/** Newest step last, in both lists. */
export interface EventHistory {
  undo: EventChange[];
  redo: EventChange[];
}

export const UNDO_DEPTH = 12;
export const EMPTY_HISTORY: EventHistory = { undo: [], redo: [] };

const pushed = (steps: EventChange[], step: EventChange) => [...steps, step].slice(-UNDO_DEPTH);

export const recorded = (history: EventHistory, change: EventChange): EventHistory => ({
  undo: pushed(history.undo, change),
  redo: [],
});

const isAbout =
  (eventId: string) =>
  ({ before, after }: EventChange) =>
    (before ?? after)?.id === eventId;

/** An answer to a question about an event belongs to the step that brought the event: one undo takes back both. */
export function completed(history: EventHistory, after: MatchEvent): EventHistory {
  const at = history.undo.findLastIndex(isAbout(after.id));
  const undo = history.undo.map((step, index) => (index === at ? { ...step, after } : step));
  return { ...history, undo };
}

/** As if the event had never been tagged. */
export function forgotten({ undo, redo }: EventHistory, eventId: string): EventHistory {
  const isOther = (step: EventChange) => !isAbout(eventId)(step);
  return { undo: undo.filter(isOther), redo: redo.filter(isOther) };
}

/** The event that the user added last, wherever it lies; older than the history, the last one up to `time`. */
export function lastAdded(
  events: MatchEvent[],
  { undo }: EventHistory,
  time: number,
): MatchEvent | undefined {
  const byId = new Map(events.map((event) => [event.id, event]));
  const added = undo.findLast(({ before, after }) => !before && after && byId.has(after.id));
  return (
    (added?.after && byId.get(added.after.id)) ??
    events.findLast(({ timestamp }) => timestamp <= time) ??
    events.at(-1)
  );
}

export interface SteppedEvents {
  events: MatchEvent[];
  history: EventHistory;
  /** What the step did to the list as it stands now; null when there was no step to take. */
  change: EventChange | null;
}

export function undone(events: MatchEvent[], history: EventHistory): SteppedEvents {
  const step = history.undo.at(-1);
  if (!step) return { events, history, change: null };
  const undo = history.undo.slice(0, -1);
  const applied = applyChange(events, reversed(step));
  // Its event was deleted elsewhere: the press is meant for the step before.
  if (!applied.change) return undone(events, { ...history, undo });
  return { ...applied, history: { undo, redo: pushed(history.redo, reversed(applied.change)) } };
}

export function redone(events: MatchEvent[], history: EventHistory): SteppedEvents {
  const step = history.redo.at(-1);
  if (!step) return { events, history, change: null };
  const redo = history.redo.slice(0, -1);
  const applied = applyChange(events, step);
  if (!applied.change) return redone(events, { ...history, redo });
  return { ...applied, history: { undo: pushed(history.undo, applied.change), redo } };
}

const reversed = ({ before, after }: EventChange): EventChange => ({ before: after, after: before });

/**
 * Loads and other devices change the list between a step and its undoing. So a step touches its own event
 * only, and of an edited event only the fields that were edited.
 */
function applyChange(
  events: MatchEvent[],
  { before, after }: EventChange,
): Pick<SteppedEvents, 'events' | 'change'> {
  const id = (before ?? after)?.id;
  const current = events.find((event) => event.id === id) ?? null;
  if (!after) {
    if (!current) return { events, change: null };
    return { events: withoutEvent(events, current.id), change: { before: current, after: null } };
  }
  if (before && !current) return { events, change: null };
  const next = before && current ? withEditedFields(current, before, after) : after;
  return { events: withEvent(events, next), change: { before: current, after: next } };
}

function withEditedFields(current: MatchEvent, before: MatchEvent, after: MatchEvent): MatchEvent {
  return { ...current, ...pickFields(after, editedFields(before, after)) };
}
