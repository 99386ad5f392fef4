import type { MatchEvent } from '../../core/data/records';
import { changedId, type EventChange, withChanges } from './eventList';
import { editedFields, pickFields } from './eventPatch';

/** What one press did. */
export type HistoryStep = readonly EventChange[];

/** Newest step last, in both lists. */
export interface EventHistory {
  undo: HistoryStep[];
  redo: HistoryStep[];
}

export const UNDO_DEPTH = 12;
export const EMPTY_HISTORY: EventHistory = { undo: [], redo: [] };

const pushed = (steps: HistoryStep[], step: HistoryStep) => [...steps, step].slice(-UNDO_DEPTH);

export const recorded = (history: EventHistory, step: HistoryStep): EventHistory => ({
  undo: pushed(history.undo, step),
  redo: [],
});

/** An answer to a question about an event belongs to the step that brought the event: one undo takes back both. */
export function completed(history: EventHistory, after: MatchEvent): EventHistory {
  const isAbout = (change: EventChange) => changedId(change) === after.id;
  const at = history.undo.findLastIndex((step) => step.some(isAbout));
  const withAnswer = (step: HistoryStep) =>
    step.map((change) => (isAbout(change) ? { ...change, after } : change));
  return { ...history, undo: history.undo.map((step, index) => (index === at ? withAnswer(step) : step)) };
}

/** As if the event had never been tagged. */
export function forgotten({ undo, redo }: EventHistory, eventId: string): EventHistory {
  const withoutIt = (steps: HistoryStep[]) =>
    steps
      .map((step) => step.filter((change) => changedId(change) !== eventId))
      .filter((step) => step.length > 0);
  return { undo: withoutIt(undo), redo: withoutIt(redo) };
}

/** The event that the user added last, wherever it lies; older than the history, the last one up to `time`. */
export function lastAdded(
  events: MatchEvent[],
  { undo }: EventHistory,
  time: number,
): MatchEvent | undefined {
  const byId = new Map(events.map((event) => [event.id, event]));
  const added = undo.flat().findLast(({ before, after }) => !before && after && byId.has(after.id));
  return (
    (added?.after && byId.get(added.after.id)) ??
    events.findLast(({ timestamp }) => timestamp <= time) ??
    events.at(-1)
  );
}

export interface SteppedEvents {
  events: MatchEvent[];
  history: EventHistory;
  /** What the step did to the list as it stands now; nothing when there was no step to take. */
  changes: HistoryStep;
}

/** What a history held at some moment. Steps keep these records whatever happens around them. */
export type EarlierChanges = ReadonlySet<EventChange>;
const NOTHING_EARLIER: EarlierChanges = new Set();

export const changesIn = ({ undo, redo }: EventHistory): EarlierChanges => new Set([...undo, ...redo].flat());

/** The step that a press would take now, unless it was there before. */
export function nextStep(steps: readonly HistoryStep[], earlier: EarlierChanges): HistoryStep | undefined {
  const step = steps.at(-1);
  return step?.some((change) => earlier.has(change)) ? undefined : step;
}

export function undone(
  events: MatchEvent[],
  history: EventHistory,
  earlier = NOTHING_EARLIER,
): SteppedEvents {
  const step = nextStep(history.undo, earlier);
  if (!step) return { events, history, changes: [] };
  const undo = history.undo.slice(0, -1);
  const changes = changesNow(events, reversed(step));
  // Its events were deleted elsewhere: the press is meant for the step before.
  if (changes.length === 0) return undone(events, { ...history, undo }, earlier);
  const redo = pushed(history.redo, reversed(changes));
  return { events: withChanges(events, changes), history: { undo, redo }, changes };
}

export function redone(
  events: MatchEvent[],
  history: EventHistory,
  earlier = NOTHING_EARLIER,
): SteppedEvents {
  const step = nextStep(history.redo, earlier);
  if (!step) return { events, history, changes: [] };
  const redo = history.redo.slice(0, -1);
  const changes = changesNow(events, step);
  if (changes.length === 0) return redone(events, { ...history, redo }, earlier);
  const undo = pushed(history.undo, changes);
  return { events: withChanges(events, changes), history: { undo, redo }, changes };
}

const reversed = (step: HistoryStep): HistoryStep =>
  step.map(({ before, after }) => ({ before: after, after: before }));

/**
 * Loads and other devices change the list between a step and its undoing. So a step touches its own events
 * only, and of an edited event only the fields that were edited.
 */
function changesNow(events: readonly MatchEvent[], step: HistoryStep): HistoryStep {
  const byId = new Map(events.map((event) => [event.id, event]));
  return step.flatMap((change): EventChange[] => {
    const { before, after } = change;
    const current = byId.get(changedId(change)) ?? null;
    if (!after) return current ? [{ before: current, after: null }] : [];
    if (!before) return [{ before: current, after }];
    return current ? [{ before: current, after: withEditedFields(current, before, after) }] : [];
  });
}

function withEditedFields(current: MatchEvent, before: MatchEvent, after: MatchEvent): MatchEvent {
  return { ...current, ...pickFields(after, editedFields(before, after)) };
}
