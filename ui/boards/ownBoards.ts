import { layEditsOver } from '../../bridge/joinBoards';
import type { Sport } from '../core/data/records';
import { wait } from '../core/wait';
import { migrateTagPanels } from '../model/migration';
import type { TagPanel } from '../model/tagPanel';
import {
  hasStoredTagPanels,
  loadPanelsFromLocalStorage,
  readEditedFrom,
  readLocalTagPanelsOwner,
  readLocalTagPanelsUpdatedAt,
  readStoredTagPanels,
} from './panelStorage';
import { type CloudTagPanels, fetchUserTagPanelsRow, pickPreferredTagPanels } from './userPanels';

/** Files are written and read on a dead line, too. */
const LONGEST_WAIT_MS = 8000;

async function tooLate(): Promise<never> {
  await wait(LONGEST_WAIT_MS);
  throw new Error('The account does not answer');
}

/** Whether what this device holds is the user's, or nobody's. */
export const isOwnCopy = (sport: Sport, userId: string) =>
  [null, userId].includes(readLocalTagPanelsOwner(sport));

/** The newer boards of the account's and, unless somebody else left them, this device's. */
export function preferredBoards(userId: string, sport: Sport, cloud: CloudTagPanels | null) {
  const isOwn = isOwnCopy(sport, userId);
  const localUpdatedAt = isOwn ? readLocalTagPanelsUpdatedAt(sport) : 0;
  // A copy of the account's boards is no edit: written back, it would undo what another computer has changed.
  const isCopy = localUpdatedAt > 0 && localUpdatedAt === cloud?.updatedAt;
  const local = isOwn && !isCopy ? readStoredTagPanels(sport) : null;
  return pickPreferredTagPanels({ cloud, local, localUpdatedAt });
}

/**
 * The boards that the tagging screen would open with: those of the account or of this device, with the edits over them
 * that the account lacks, else the factory's. Rejects when there may be some that can't be read.
 */
export async function boardsOfUser(userId: string, sport: Sport): Promise<TagPanel[]> {
  const cloud = await Promise.race([fetchUserTagPanelsRow(userId, sport, { strict: true }), tooLate()]).catch(
    (error) => {
      if (isOwnCopy(sport, userId) && hasStoredTagPanels(sport)) return null;
      throw error;
    },
  );
  const editedFrom = isOwnCopy(sport, userId) ? readEditedFrom(sport) : null;
  if (cloud && editedFrom) return layEditsOver(cloud.panels, editedFrom, loadPanelsFromLocalStorage(sport));
  return preferredBoards(userId, sport, cloud).panels ?? migrateTagPanels([], sport);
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
