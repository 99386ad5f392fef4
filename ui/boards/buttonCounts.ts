import { useCallback } from 'react';
import { createStore, useStore } from '../core/store';
import { useOwnStore } from '../core/useOwnStore';
import type { TagButtonConfig, TagPanel } from '../model/tagPanel';
import { type ButtonCounters, buttonCountersModule } from './buttonCounters';

const { loadButtonCounters, saveButtonCounters } = buttonCountersModule;

const NO_COUNTS = { clickCount: 0, totalDuration: 0 };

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

type Id = string | null | undefined;

/** Which events the open match's counters leave out, since they were reset. The boards serve every match. */
export function useCounterResets(projectId: Id, matchId: Id) {
  const store = useOwnStore(`${projectId} ${matchId}`, () =>
    createStore(loadButtonCounters(projectId, matchId)),
  );
  const resets = useStore(store, (now) => now);
  const saveResets = useCallback(
    (change: (resets: ButtonCounters) => ButtonCounters) => {
      store.update(change);
      saveButtonCounters(projectId, matchId, store.get());
    },
    [store, projectId, matchId],
  );
  return { resets, saveResets };
}
