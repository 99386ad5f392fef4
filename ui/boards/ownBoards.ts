import type { Sport } from '../core/data/records';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import type { TagPanel } from '../model/tagPanel';
import { hasStoredTagPanels, loadPanelsFromLocalStorage, readLocalTagPanelsOwner } from './panelStorage';
import { fetchUserTagPanelsRow } from './userPanels';

/**
 * The user's boards: those of this device, unless somebody else left them, else those of the account, else the factory's.
 * Rejects when the account can't be asked: it may well have some.
 */
export async function boardsOfUser(userId: string, sport: Sport): Promise<TagPanel[]> {
  const owner = readLocalTagPanelsOwner(sport);
  if ((!owner || owner === userId) && hasStoredTagPanels(sport)) return loadPanelsFromLocalStorage(sport);
  const saved = await fetchUserTagPanelsRow(userId, sport, { strict: true });
  return saved?.panels ?? createDefaultPanelsForSport(sport);
}

/** For a file that takes them along. Null when they can't be read: who opens the file then keeps the own ones. */
export async function boardsOfBothSports(userId: string): Promise<Record<Sport, TagPanel[]> | null> {
  try {
    return {
      football: await boardsOfUser(userId, 'football'),
      handball: await boardsOfUser(userId, 'handball'),
    };
  } catch (error) {
    console.warn('tag boards not exported', error);
    return null;
  }
}
