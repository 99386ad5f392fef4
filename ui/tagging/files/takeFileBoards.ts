import { boardsOfUser } from '../../boards/ownBoards';
import { persistTagPanelsForUser } from '../../boards/userPanels';
import type { Question } from '../../core/controls/useConfirm';
import type { MatchEvent, Sport } from '../../core/data/records';
import { pickNow } from '../../core/texts/lang';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { normalizeSport } from '../../model/matchSport';
import type { TagPanel } from '../../model/tagPanel';
import { boardBeside, importTagBoards } from './importTagBoards';

/** What project files say of boards. */
interface FileBoards {
  tagPanels?: unknown;
  tagPanelsBySport?: unknown;
  /** For a list whose boards don't name their sport. */
  sport?: unknown;
}

type BoardOfEvent = Pick<MatchEvent, 'panelId' | 'panelName'>;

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

/** The user's boards, and those of the file without which some of its tags would stand in no report. */
function withNeededBoards(own: TagPanel[], boards: readonly TagPanel[], events: readonly BoardOfEvent[]) {
  const ids = new Set(own.map(({ id }) => id));
  const names = new Set(own.map(({ name }) => name));
  const joined = [...own];
  for (const board of boards) {
    const isNeeded = events.some(({ panelId, panelName }) =>
      panelId ? panelId === board.id && !ids.has(panelId) : panelName === board.name && !names.has(panelName),
    );
    if (isNeeded) joined.push(boardBeside(board, joined));
  }
  return joined;
}

const loss = (): Question => ({
  title: pickNow('Replace your tag boards by those of the file?', 'استبدال لوحات التاج لديك بلوحات الملف؟'),
  text: pickNow(
    'Everything else is imported in any case. “Cancel” keeps your boards, and adds those that the tags of the file need.',
    'يُستورد كل ما عداها في كل الأحوال. «إلغاء» يُبقي لوحاتك، ويضيف إليها ما تحتاجه تاجات الملف.',
  ),
  confirmLabel: pickNow('Replace', 'استبدال'),
  danger: true,
});

/**
 * Takes over the boards that came with a project file and its `events`. The user is asked before own ones are lost; with
 * "no" they stay. Rejects when the boards can't be saved.
 */
export async function takeFileBoards(
  file: FileBoards,
  events: readonly BoardOfEvent[],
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
    const save = (list: TagPanel[]) => persistTagPanelsForUser(userId, list, { sport, force: true });
    if (!isLoss || !keepsOwn) {
      await save(boards);
      continue;
    }
    // Read anew: the answer may have taken a while.
    const own = await boardsOfUser(userId, sport).catch(() => null);
    const joined = own && withNeededBoards(own, boards, events);
    if (joined && joined.length > own.length) await save(joined);
  }
}
