import { createStore } from '../store';

/** The letters that another part of the screen takes before the player hears of them. Lower case. */
export const takenKeys = createStore<ReadonlySet<string>>(new Set());
