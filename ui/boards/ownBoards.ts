import type { Sport } from '../core/data/records';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import type { TagPanel } from '../model/tagPanel';
import { hasStoredTagPanels, loadPanelsFromLocalStorage, readLocalTagPanelsOwner } from './panelStorage';
import { fetchUserTagPanelsForSport } from './userPanels';

/** The user's boards: those of this device, unless somebody else left them, else those of the account, else the factory's. */
export async function boardsOfUser(userId: string, sport: Sport): Promise<TagPanel[]> {
  const owner = readLocalTagPanelsOwner(sport);
  if ((!owner || owner === userId) && hasStoredTagPanels(sport)) return loadPanelsFromLocalStorage(sport);
  return (await fetchUserTagPanelsForSport(userId, sport)) ?? createDefaultPanelsForSport(sport);
}

export const boardsOfBothSports = async (userId: string): Promise<Record<Sport, TagPanel[]>> => ({
  football: await boardsOfUser(userId, 'football'),
  handball: await boardsOfUser(userId, 'handball'),
});
