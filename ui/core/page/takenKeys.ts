import { createStore, useStore } from '../store';

/** The letters that another part of the screen takes before the player hears of them. Lower case. */
export const takenKeys = createStore<ReadonlySet<string>>(new Set());

/** The key of a control in brackets behind its name; nothing where the key does something else now. */
export function useKeyHint(key: string): string {
  return useStore(takenKeys, (taken) => taken.has(key.toLowerCase())) ? '' : ` (${key})`;
}
