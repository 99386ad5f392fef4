import { fetchGlobalTagPanelDefaults } from '../../boards/platformPanels';
import { isolated } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { migrateTagPanels } from '../../model/migration';
import type { TagPanel } from '../../model/tagPanel';
import { useMatchPart } from '../../session/MatchContext';
import { defaultOfBoard, restoreBoard } from '../boardEdits/editBoards';
import type { EditMode } from '../boardEdits/useBoardEditing';
import { showTagNotice } from '../tagNotice';
import type { Tagging } from '../useTagging';
import { readBoardFile, saveBoardFile } from './boardFile';
import { importSelectionIndex, importTagBoards } from './importTagBoards';

/** The menu "Board tools": files, counters and the platform's defaults. */
export function useBoardTools(tagging: Tagging, { ask }: Pick<EditMode, 'ask'>) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const { board, boardEdits, countedBoards, clearCounters, setActiveBoardId } = tagging;
  const { getBoards, updateBoards } = boardEdits;

  /** A merged board leaves all others as they are. */
  function lossOfOne(existing: TagPanel[], panels: TagPanel[]) {
    const replaced = existing.find((known) => !panels.includes(known));
    return (
      replaced && {
        title: pick(
          `Replace your board "${replaced.name}" by that of the file?`,
          `استبدال لوحتك «${isolated(replaced.name)}» بلوحة الملف؟`,
        ),
      }
    );
  }

  function lossOfAll(existing: TagPanel[], panels: TagPanel[]) {
    const kept = new Set(panels.map(({ id }) => id));
    const lost = existing.filter(({ id }) => !kept.has(id)).map(({ name }) => name);
    return {
      title: pick('Replace all boards by those of the file?', 'استبدال كل اللوحات بلوحات الملف؟'),
      text:
        lost.length > 0
          ? `${pick('These boards will go:', 'ستُحذف هذه اللوحات:')} ${lost.map(isolated).join(pick(', ', '، '))}`
          : undefined,
    };
  }

  async function importFile(file: File) {
    const raw = await readBoardFile(file);
    if (raw === undefined) return;
    const existing = getBoards();
    const result = importTagBoards({ raw, sport, existing });
    if (!result.ok) return showNotice({ kind: 'error', en: result.messageEn, ar: result.messageAr });
    const { panels, mode, importedCount } = result;
    const isMerged = mode === 'merge';
    const question = isMerged ? lossOfOne(existing, panels) : lossOfAll(existing, panels);
    if (question && !(await ask({ ...question, confirmLabel: pick('Replace', 'استبدال'), danger: true })))
      return;
    if (!updateBoards(panels)) {
      showNotice({
        kind: 'error',
        en: 'Could not save boards locally (browser storage full?)',
        ar: 'تعذر حفظ اللوحات محلياً (مساحة المتصفح ممتلئة؟)',
      });
    }
    const shown = panels[isMerged ? importSelectionIndex(panels, existing) : 0];
    if (shown) setActiveBoardId(shown.id);
    showNotice({
      kind: 'success',
      en: `Imported ${importedCount} board(s)${isMerged ? ' (merged with current boards)' : ''}`,
      ar: `تم استيراد ${importedCount} لوحة${isMerged ? ' (دمج مع اللوحات الحالية)' : ''}`,
    });
  }

  async function restoreDefault() {
    if (!board) return;
    const defaults = await fetchGlobalTagPanelDefaults(sport);
    if (!defaults?.length) {
      return showNotice({
        kind: 'error',
        en: 'No admin default board for this sport',
        ar: 'لا توجد لوحة افتراضية من الأدمن لهذه الرياضة',
      });
    }
    const found = defaultOfBoard(board, defaults);
    if (!found) {
      return showNotice({
        kind: 'error',
        en: 'This board is not in the admin defaults',
        ar: 'هذه اللوحة غير موجودة في افتراضي الأدمن',
      });
    }
    const { id, name } = board;
    const isSure = await ask({
      title: pick(
        `Reset "${name}" to the admin default board? Undo with Ctrl+Z.`,
        `إعادة «${isolated(name)}» إلى لوحة الأدمن الافتراضية؟ يمكن التراجع بـ Ctrl+Z.`,
      ),
    });
    if (!isSure) return;
    const source = migrateTagPanels([found], sport).find((known) => known.id === found.id) ?? found;
    updateBoards((boards) => restoreBoard(boards, id, source, sport));
    showTagNotice({
      kind: 'success',
      en: `"${name}" restored from admin default`,
      ar: `تمت استعادة «${isolated(name)}» من افتراضي الأدمن`,
    });
  }

  async function clearAllCounters() {
    const count = countedBoards()
      .flatMap(({ buttons }) => buttons)
      .filter(({ clickCount }) => clickCount > 0).length;
    if (count === 0) {
      return showTagNotice({ kind: 'info', en: 'No counters to clear', ar: 'لا توجد عدّادات لتصفيرها' });
    }
    const isSure = await ask({
      title: pick(`Clear the counters of all buttons (${count})?`, `تصفير عدّادات كل الأزرار (${count} زر)؟`),
    });
    if (!isSure) return;
    clearCounters();
    showTagNotice({ kind: 'success', en: '✓ All counters cleared', ar: '✓ تم تصفير كل العدّادات' });
  }

  return {
    importFile,
    exportBoards: () => saveBoardFile(countedBoards(), sport),
    restoreDefault,
    clearAllCounters,
  };
}
