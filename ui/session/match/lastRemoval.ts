import { readShellSetting, writeShellSetting } from '../../core/data/shellSettings';

const keyOf = (matchId: string) => `events_removed_${matchId}`;

/**
 * Notes in the shell's store until when it had every event that was handed over. After a kill the browser's own record
 * can be a minute old: what it still holds from before, and the store does not, was removed and must not come back.
 */
export async function noteRemoval(matchId: string, at: number): Promise<void> {
  try {
    await writeShellSetting(keyOf(matchId), String(at));
  } catch (error) {
    console.warn('removal not noted', error);
  }
}

/** In ms; 0 where nothing is known of one. */
export async function lastRemoval(matchId: string): Promise<number> {
  try {
    return Number((await readShellSetting(keyOf(matchId))) ?? 0);
  } catch (error) {
    console.warn('last removal not read', error);
    return 0;
  }
}
