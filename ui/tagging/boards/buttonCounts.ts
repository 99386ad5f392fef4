/*
 * Keeps how often each button was used and for how many seconds, apart from the boards, and joins
 * the two for display. Changes are pure functions from counters to counters; saveMatchCounters
 * applies one to the store of the match and saves the result. The join caches by object identity,
 * so it relies on boards and buttons being replaced, not altered in place.
 */
import { useCallback } from 'react';
import { createStore, useStore } from '../../core/store';
import { type ButtonCounters, buttonCountersModule } from '../../model/buttonCounters';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { useOwnStore } from '../../session/useOwnStore';

const { loadButtonCounters, saveButtonCounters } = buttonCountersModule;

const NO_COUNTS = { clickCount: 0, totalDuration: 0 };

/**
 * Adds to what is there and leaves the given counters untouched: 2 clicks and 10 seconds with
 * seconds = 5 become 2 clicks and 15 seconds. A button without an entry starts from zero.
 */
const withButton = (
  counters: ButtonCounters,
  buttonId: string,
  { clicks = 0, seconds = 0 },
): ButtonCounters => {
  const { clickCount, totalDuration } = counters[buttonId] ?? NO_COUNTS;
  return {
    ...counters,
    [buttonId]: { clickCount: clickCount + clicks, totalDuration: totalDuration + seconds },
  };
};

/** One event more for each of the buttons. */
export const incrementButtonClickCount = (counters: ButtonCounters, buttonIds: readonly string[]) =>
  buttonIds.reduce((now, id) => withButton(now, id, { clicks: 1 }), counters);

export const addRecordedSeconds = (counters: ButtonCounters, buttonId: string, seconds: number) =>
  withButton(counters, buttonId, { seconds });

/**
 * Joins boards with the counters of the match, for display only. What did not change keeps its identity, so a
 * press redraws its own button.
 */
export function createCountJoin() {
  // Keyed by the stored objects: an edited button is a new key and is joined afresh, and entries
  // of objects no longer in use can be collected.
  const buttons = new WeakMap<TagButtonConfig, TagButtonConfig>();
  const panels = new WeakMap<TagPanel, TagPanel>();

  const counted = (button: TagButtonConfig, { clickCount, totalDuration } = NO_COUNTS): TagButtonConfig => {
    const last = buttons.get(button);
    // Only the latest result is kept for a button. On the first call last is undefined, which
    // equals no count, so a new object is made.
    if (last?.clickCount === clickCount && last.totalDuration === totalDuration) return last;
    const next = { ...button, clickCount, totalDuration };
    buttons.set(button, next);
    return next;
  };

  return (boards: readonly TagPanel[], counters: ButtonCounters): TagPanel[] =>
    boards.map((board) => {
      const joined = board.buttons.map((button) => counted(button, counters[button.id]));
      const last = panels.get(board);
      // Comparing by position is enough, because the same board object has the same list of
      // buttons as last time.
      if (last && joined.every((button, index) => button === last.buttons[index])) return last;
      const next = { ...board, buttons: joined };
      panels.set(board, next);
      return next;
    });
}

type Id = string | null | undefined;

/** The counters of the open match: a record of their own, since the boards serve every match. */
export function useButtonCounts(projectId: Id, matchId: Id) {
  // Both ids form the key, so the counters belong to one match of one project.
  const store = useOwnStore(`${projectId} ${matchId}`, () =>
    createStore(loadButtonCounters(projectId, matchId)),
  );
  const counters = useStore(store, (now) => now);
  const saveMatchCounters = useCallback(
    (change: (counters: ButtonCounters) => ButtonCounters) => {
      // The update comes first: store.get() below must already hold the change, or the state
      // before it would be saved.
      store.update(change);
      saveButtonCounters(projectId, matchId, store.get());
    },
    [store, projectId, matchId],
  );
  return { counters, saveMatchCounters };
}
