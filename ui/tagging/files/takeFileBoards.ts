import { boardsOfUser } from '../../boards/ownBoards';
import { persistTagPanelsForUser } from '../../boards/userPanels';
import type { Question } from '../../core/controls/useConfirm';
import type { Sport } from '../../core/data/records';
import { pickNow } from '../../core/texts/lang';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { normalizeSport } from '../../model/matchSport';
import type { TagPanel } from '../../model/tagPanel';
import { importTagBoards } from './importTagBoards';

/** What project files say of boards. */
interface FileBoards {
  tagPanels?: unknown;
  tagPanelsBySport?: unknown;
  /** For a list whose boards don't name their sport. */
  sport?: unknown;
}

const SPORTS: readonly Sport[] = ['football', 'handball'];

function listsOf({ tagPanels, tagPanelsBySport, sport }: FileBoards): Partial<Record<Sport, unknown>> {
  const bySport = Object(tagPanelsBySport) as Partial<Record<Sport, unknown>>;
  if (SPORTS.some((name) => bySport[name])) return bySport;
  if (!Array.isArray(tagPanels)) return {};
  const named = tagPanels.find((board) => board?.sport)?.sport;
  return { [normalizeSport(named ?? sport)]: tagPanels };
}

/** Boards as the application would write them, without what a foreign file may not say; nothing when there are none. */
function readBoards(list: unknown, sport: Sport): TagPanel[] {
  if (!Array.isArray(list)) return [];
  const stamped = list.map((board) => ({ ...board, sport }));
  const result = importTagBoards({ raw: stamped, sport, existing: [], forceReplace: true });
  return result.ok ? result.panels : [];
}

/** Counts belong to a match, and upgrades are noted when the boards are read. */
const NO_CONTENT = new Set(['clickCount', 'appliedUpgrades']);

/** A switch that is off is stored or left out. */
const contentOf = (boards: readonly TagPanel[]) =>
  JSON.stringify(boards, (key, value) => (value === false || NO_CONTENT.has(key) ? undefined : value));

const loss = (): Question => ({
  title: pickNow('Replace your tag boards by those of the file?', 'استبدال لوحات التاج لديك بلوحات الملف؟'),
  text: pickNow(
    'Everything else is imported in any case. “Cancel” keeps your boards.',
    'يُستورد كل ما عداها في كل الأحوال. «إلغاء» يُبقي لوحاتك.',
  ),
  confirmLabel: pickNow('Replace', 'استبدال'),
  danger: true,
});

/**
 * Takes over the boards that came with a project file. The user is asked before own ones are lost; with "no" they stay.
 * Rejects when the boards can't be saved.
 */
export async function takeFileBoards(
  file: FileBoards,
  userId: string,
  ask: (question: Question) => Promise<boolean>,
): Promise<void> {
  const lists = listsOf(file);
  const changes: { sport: Sport; boards: TagPanel[]; isLoss: boolean }[] = [];
  for (const sport of SPORTS) {
    const boards = readBoards(lists[sport], sport);
    if (boards.length === 0) continue;
    // What can't be read may be the user's work.
    const saved = await boardsOfUser(userId, sport).catch(() => null);
    const own = saved && contentOf(readBoards(saved, sport));
    if (own === contentOf(boards)) continue;
    const factory = contentOf(readBoards(createDefaultPanelsForSport(sport), sport));
    changes.push({ sport, boards, isLoss: own !== factory });
  }
  const keepsOwn = changes.some(({ isLoss }) => isLoss) && !(await ask(loss()));
  for (const { sport, boards, isLoss } of changes) {
    if (isLoss && keepsOwn) continue;
    await persistTagPanelsForUser(userId, boards, { sport, force: true });
  }
}
