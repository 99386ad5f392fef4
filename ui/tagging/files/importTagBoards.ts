import type { Sport } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { corePanelOrder, createDefaultPanelsForSport } from '../../model/coreBoards';
import { normalizeSport } from '../../model/matchSport';
import { migrateTagPanels } from '../../model/migration';
import { nameBeside } from '../../model/migration/footballIdentity';
import { marked, TAG_PRE_DURATION_UPGRADE } from '../../model/migration/upgrades';
import type { TagPanel } from '../../model/tagPanel';
import { withOwnButtonIds } from '../boardEdits/newIds';
import { findBoardsInJson } from './findBoardsInJson';
import { importedBoardId, normalizeImportedBoard } from './importedBoard';

export type ImportResult =
  | {
      ok: true;
      /** The whole list that the screen now holds. */
      panels: TagPanel[];
      importedCount: number;
      mode: 'replace' | 'merge';
      /** Boards of the other sport, which were left out. */
      skippedForeign: number;
    }
  | { ok: false; error: 'empty' | 'invalid' | 'foreign_sport'; messageEn: string; messageAr: string };

const failure = (
  error: 'empty' | 'invalid' | 'foreign_sport',
  { en, ar }: InBothLanguages,
): ImportResult => ({
  ok: false,
  error,
  messageEn: en,
  messageAr: ar,
});

const NO_BOARD = {
  en: 'Invalid file — need a panel or an array of panels',
  ar: 'ملف غير صالح — يجب أن يحتوي على لوحة أو مصفوفة لوحات',
};
const UNREADABLE = {
  en: 'Could not read any valid boards from this file',
  ar: 'تعذر قراءة أي لوحة صالحة من هذا الملف',
};
const NOTHING_LEFT = {
  en: 'Import produced no boards (panels may have been filtered)',
  ar: 'الاستيراد لم ينتج لوحات (ربما تمت تصفية اللوحات)',
};

const foreignSport = (sport: Sport): InBothLanguages => ({
  en: `This file is for another sport. Open a ${sport === 'handball' ? 'football' : 'handball'} match or export matching boards.`,
  ar: `هذا الملف خاص برياضة أخرى. افتح مباراة ${sport === 'handball' ? 'كرة قدم' : 'كرة يد'} أو صدّر لوحات متوافقة.`,
});

const withOwnId = (board: TagPanel, index: number, boards: TagPanel[]): TagPanel =>
  boards.findIndex(({ id }) => id === board.id) < index
    ? { ...board, id: importedBoardId(board.name) }
    : board;

/** Each board gives way to those before it. */
function withOwnButtons(boards: readonly TagPanel[]): TagPanel[] {
  const list: TagPanel[] = [];
  for (const board of boards) list.push(withOwnButtonIds(board, list));
  return list;
}

/** The board as one more beside the others: neither its name nor its buttons are taken for theirs. */
export const boardBeside = (board: TagPanel, others: readonly TagPanel[]): TagPanel =>
  withOwnButtonIds(
    others.some(({ name }) => name === board.name)
      ? { ...board, name: nameBeside(board.name, others) }
      : board,
    others,
  );

/**
 * It takes the place of the same board or of its namesake, whose tags then stand in its reports. A factory board keeps its
 * place beside a namesake: it would come back anyway, without what the user has made of it.
 */
function mergeBoard(board: TagPanel, existing: readonly TagPanel[], sport: Sport): TagPanel[] {
  const core = corePanelOrder(sport);
  const replaced =
    existing.find(({ id }) => id === board.id) ??
    existing.find(({ id, name }) => name === board.name && !core.includes(id));
  const others = existing.filter((known) => known !== replaced);
  const id = replaced?.id ?? board.id;
  const ids = new Set([id, ...others.map((known) => known.id)]);
  const factory = createDefaultPanelsForSport(sport);
  const missing = core
    .filter((coreId) => !ids.has(coreId))
    .flatMap((coreId) => factory.find((known) => known.id === coreId) ?? []);
  // Unmarked, the next reading would set what the file says of clips back to the usual seconds.
  const read = marked({ ...board, id }, TAG_PRE_DURATION_UPGRADE);
  return [...others, boardBeside(read, [...others, ...missing]), ...missing];
}

interface ImportRequest {
  /** The parsed file. */
  raw: unknown;
  sport: string;
  existing: readonly TagPanel[];
  forceReplace?: boolean;
}

/** The boards after an import: one board joins the others, several take their place. */
export function importTagBoards({ raw, existing, forceReplace, ...asked }: ImportRequest): ImportResult {
  const sport = normalizeSport(asked.sport);
  const found = findBoardsInJson(raw);
  if (found.length === 0) return failure('empty', NO_BOARD);
  const boards = found.map((board) => normalizeImportedBoard(board, sport));
  if (boards.length === 0) return failure('invalid', UNREADABLE);
  const accepted = boards.filter((board) => board.sport === sport).map(withOwnId);
  const [only] = accepted;
  if (!only) return failure('foreign_sport', foreignSport(sport));
  const mode = forceReplace || accepted.length > 1 ? 'replace' : 'merge';
  const panels =
    mode === 'replace'
      ? withOwnButtons(migrateTagPanels(accepted, sport))
      : mergeBoard(only, existing, sport);
  if (panels.length === 0) return failure('invalid', NOTHING_LEFT);
  return {
    ok: true,
    panels,
    importedCount: accepted.length,
    mode,
    skippedForeign: boards.length - accepted.length,
  };
}

/** Which board to show after one was merged: the one that it has changed, else the new one, before the factory's. */
export function importSelectionIndex(next: readonly TagPanel[], old: readonly TagPanel[]): number {
  const before = new Map(old.map((board) => [board.id, board]));
  const changed = next.findLastIndex(({ id, name, buttons }) => {
    const known = before.get(id);
    return known && (known.name !== name || known.buttons.length !== buttons.length);
  });
  if (changed >= 0) return changed;
  const added = next.findIndex(({ id }) => !before.has(id));
  return added >= 0 ? added : Math.max(0, next.length - 1);
}
