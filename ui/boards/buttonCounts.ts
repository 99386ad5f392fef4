import { useCallback } from 'react';
import { createStore, useStoreLater } from '../core/store';
import { useOwnStore } from '../core/useOwnStore';
import type { TagButtonConfig, TagPanel } from '../model/tagPanel';
import { type ButtonCounters, buttonCountersModule, hasButtonCounters } from './buttonCounters';

const { loadButtonCounters, saveButtonCounters } = buttonCountersModule;

const NO_COUNTS = { clickCount: 0, totalDuration: 0 };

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

export const withoutButtonCount = (counters: ButtonCounters, buttonId: string): ButtonCounters => ({
  ...counters,
  [buttonId]: NO_COUNTS,
});

/**
 * Joins a board with the counters of the match, for display only. Buttons whose counts did not change keep
 * their identity, so a press redraws its own button.
 */
export function createCountJoin() {
  const joined = new WeakMap<TagButtonConfig, TagButtonConfig>();

  const counted = (button: TagButtonConfig, { clickCount, totalDuration } = NO_COUNTS): TagButtonConfig => {
    const last = joined.get(button);
    if (last?.clickCount === clickCount && last.totalDuration === totalDuration) return last;
    const next = { ...button, clickCount, totalDuration };
    joined.set(button, next);
    return next;
  };
  return (board: TagPanel, counters: ButtonCounters): TagPanel => ({
    ...board,
    buttons: board.buttons.map((button) => counted(button, counters[button.id])),
  });
}

/** All events that the boards' buttons made in the match. */
export const totalClicks = (boards: readonly TagPanel[], counters: ButtonCounters): number =>
  boards.reduce(
    (sum, { buttons }) => buttons.reduce((now, { id }) => now + (counters[id]?.clickCount ?? 0), sum),
    0,
  );

type Id = string | null | undefined;

/**
 * The counters of the open match: a record of their own, since the boards serve every match. A device without one
 * counts anew.
 */
export function useButtonCounts(projectId: Id, matchId: Id, countAnew: () => ButtonCounters) {
  const store = useOwnStore(`${projectId} ${matchId}`, () =>
    createStore(hasButtonCounters(projectId, matchId) ? loadButtonCounters(projectId, matchId) : countAnew()),
  );
  const counters = useStoreLater(store);
  const saveMatchCounters = useCallback(
    (change: (counters: ButtonCounters) => ButtonCounters) => {
      store.update(change);
      saveButtonCounters(projectId, matchId, store.get());
    },
    [store, projectId, matchId],
  );
  return { counters, saveMatchCounters };
}
