import { desktopBridge } from '../../core/page/desktop';

const keyOf = (matchId: string) => `events_removed_${matchId}`;

/**
 * Notes in the shell's store until when it had every event that was handed over. After a kill the browser's own record
 * can be a minute old: what it still holds from before, and the store does not, was removed and must not come back.
 */
export async function noteRemoval(matchId: string, at: number): Promise<void> {
  try {
    const sql = 'INSERT OR REPLACE INTO app_settings(key, value) VALUES(?, ?)';
    await desktopBridge()?.db.run(sql, [keyOf(matchId), String(at)]);
  } catch (error) {
    console.warn('removal not noted', error);
  }
}

/** In ms; 0 where nothing is known of one. */
export async function lastRemoval(matchId: string): Promise<number> {
  try {
    const sql = 'SELECT value FROM app_settings WHERE key = ?';
    const [row] = (await desktopBridge()?.db.all(sql, [keyOf(matchId)])) ?? [];
    return Number(row?.value ?? 0);
  } catch (error) {
    console.warn('last removal not read', error);
    return 0;
  }
}
