import { isRecord } from '../../core/isRecord';
import { readJson, writeStored } from '../../core/page/storage';

/** The half that was chosen last on each board, by board id. What counts are the events that start halves. */
export function noteHalfOfBoard(matchId: string | null | undefined, boardId: string, half: string): void {
  const key = `zv_panel_half_${matchId || 'default'}`;
  const stored = readJson(key);
  writeStored(key, JSON.stringify({ ...(isRecord(stored) && stored), [boardId]: half }));
}
