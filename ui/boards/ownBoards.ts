import type { Sport } from '../core/data/records';
import { wait } from '../core/wait';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import type { TagPanel } from '../model/tagPanel';
import { hasStoredTagPanels, loadPanelsFromLocalStorage, readLocalTagPanelsOwner } from './panelStorage';
import { fetchUserTagPanelsRow } from './userPanels';

/** Files are written and read on a dead line, too. */
const LONGEST_WAIT_MS = 8000;

async function tooLate(): Promise<never> {
  await wait(LONGEST_WAIT_MS);
  throw new Error('The account does not answer');
}

/**
 * The user's boards: those of this device, unless somebody else left them, else those of the account, else the factory's.
 * Rejects when the account can't be asked: it may well have some.
 */
export async function boardsOfUser(userId: string, sport: Sport): Promise<TagPanel[]> {
  const owner = readLocalTagPanelsOwner(sport);
  if ((!owner || owner === userId) && hasStoredTagPanels(sport)) return loadPanelsFromLocalStorage(sport);
  const saved = await Promise.race([fetchUserTagPanelsRow(userId, sport, { strict: true }), tooLate()]);
  return saved?.panels ?? createDefaultPanelsForSport(sport);
}

/** For a file that takes them along. Null where they can't be read: who opens the file then keeps the own ones. */
export async function boardsOfBothSports(userId: string): Promise<Record<Sport, TagPanel[] | null> | null> {
  const read = (sport: Sport) =>
    boardsOfUser(userId, sport).catch((error) => {
      console.warn('tag boards not exported', error);
      return null;
    });
  const [football, handball] = await Promise.all([read('football'), read('handball')]);
  return football || handball ? { football, handball } : null;
}
