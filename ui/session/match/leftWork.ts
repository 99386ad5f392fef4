import { noteOpenMatch } from '../../core/data/backgroundSync';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchEventRow } from '../../core/data/records';
import { createEventSaver } from './eventSaver';
import { rowTimes } from './loadMatch';
import { hasHeritage, matchesWithUnsavedEvents, readOwnUnsavedEvents } from './unsavedEvents';

/** Matches that this page has open, and how each reads its events anew. */
const openMatches = new Map<string, () => Promise<void>>();

/** An open match sends its own work. Call the answer when it closes. */
export function keepOpen(matchId: string, reload: () => Promise<void>): () => void {
  openMatches.set(matchId, reload);
  const close = noteOpenMatch(matchId);
  return () => {
    close();
    if (openMatches.get(matchId) === reload) openMatches.delete(matchId);
  };
}

/** Sends what was tagged in matches that were left, or in tabs that are gone, before it had reached the account. */
export async function sendLeftWork(userId: string): Promise<void> {
  for (const matchId of matchesWithUnsavedEvents()) {
    const reload = openMatches.get(matchId);
    const isOwn = !reload && readOwnUnsavedEvents(matchId).length > 0;
    if (!isOwn && !(await hasHeritage(matchId))) continue;
    await (reload ? reload() : sendWorkOf(matchId, userId));
  }
}

async function sendWorkOf(matchId: string, userId: string) {
  const adapter = getDataAdapter();
  // Another account's work waits for that account, whose matches the shell's store holds too.
  const [match] = await adapter.select('matches', { id: matchId, user_id: userId }, ['id']);
  if (!match) return;
  const rows = await adapter.select<MatchEventRow>('match_events', { match_id: matchId }, ['updated_at']);
  if (openMatches.has(matchId)) return;

  const saver = createEventSaver({ matchId, getUserId: () => userId, onProgress() {} });
  saver.restore(readOwnUnsavedEvents(matchId));
  const stop = saver.start();
  try {
    await saver.inherit();
    saver.loadEnds(rowTimes(rows));
    saver.writeRecord();
    await saver.save();
    await saver.confirmDisk();
  } finally {
    stop();
  }
}
