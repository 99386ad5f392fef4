/*
 * Turns what the user does with whole boards into a change of the stored list, a new selection and
 * a notice. The list changes through updateBoards, while hiding goes through setBoardHidden.
 * Creating and duplicating select the new board, hiding and deleting select a neighbour; renaming
 * and moving leave the selection alone and show no notice.
 */
import { isolated } from '../../core/texts/direction';
import { useLang } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { useMatchPart } from '../../session/MatchContext';
import { showTagNotice } from '../tagNotice';
import type { Tagging } from '../useTagging';
import { changeBoard } from './changeBoard';
import { deleteBoard, duplicateBoard, isFactoryBoard, moveBoard, newBoard } from './editBoards';

type Boards = Pick<Tagging, 'boardEdits' | 'visibleBoards' | 'setActiveBoardId' | 'setBoardHidden'>;

/** What can be done with whole boards. */
export function useBoardCommands({ boardEdits, visibleBoards, setActiveBoardId, setBoardHidden }: Boards) {
  const { lang } = useLang();
  const { sport } = useMatchPart('match');
  const { getBoards, updateBoards } = boardEdits;

  // The next board is preferred, else the one before: of three boards, leaving the last gives at =
  // 2, finds nothing at 3 and takes the one at 1. A board that is the only visible one has no
  // neighbour, and the selection then stays.
  const selectNeighbour = (boardId: string) => {
    const at = visibleBoards.findIndex(({ id }) => id === boardId);
    const next = visibleBoards[at + 1] ?? visibleBoards[at - 1];
    if (next) setActiveBoardId(next.id);
  };
  const hide = (board: TagPanel) => {
    const name = translateLabel(board.name, lang);
    selectNeighbour(board.id);
    setBoardHidden(board.id, true);
    showTagNotice({
      kind: 'info',
      en: `Hidden “${name}” from Tag & Dashboard`,
      ar: `تم إخفاء «${isolated(name)}» من شاشة التاج والداشبورد`,
    });
  };

  return {
    hide,
    /** False when the name is blank. */
    create(typed: string, layout: TagPanel['layout']): boolean {
      const name = typed.trim();
      if (!name) {
        showNotice({ kind: 'error', en: 'Enter a board name', ar: 'أدخل اسم اللوحة' });
        return false;
      }
      // Made outside the updater, so that its id is at hand for the selection below.
      const board = newBoard(name, layout, sport);
      updateBoards((boards) => [...boards, board]);
      setActiveBoardId(board.id);
      const isFree = layout === 'free';
      showTagNotice({
        kind: 'success',
        en: `Board “${name}” created${isFree ? ' (free)' : ''}`,
        ar: `تم إنشاء لوحة «${isolated(name)}»${isFree ? ' (حر)' : ''}`,
      });
      return true;
    },
    duplicate(boardId: string) {
      updateBoards((boards) => duplicateBoard(boards, boardId));
      // Read again after the update, as visibleBoards still holds the list of the last render. The
      // copy is looked for directly behind its original.
      const boards = getBoards();
      const copy = boards[boards.findIndex(({ id }) => id === boardId) + 1];
      if (copy) setActiveBoardId(copy.id);
      showTagNotice({ kind: 'success', en: '📋 Panel duplicated', ar: '📋 تم تكرار اللوحة' });
    },
    remove(board: TagPanel) {
      // A factory board is only hidden. The command ends here, so the list is not edited and the
      // notice about undo does not appear.
      if (isFactoryBoard(board, sport)) return hide(board);
      selectNeighbour(board.id);
      updateBoards((boards) => deleteBoard(boards, board.id, sport));
      const name = translateLabel(board.name, lang);
      showTagNotice({
        kind: 'info',
        en: `Board “${name}” deleted — undo: Ctrl+Z`,
        ar: `تم حذف لوحة «${isolated(name)}» — تراجع: Ctrl+Z`,
      });
    },
    /** `typed` began as the name that is shown. */
    rename(board: TagPanel, typed: string) {
      const name = typed.trim();
      // Compared with the translated name, since the field began with that one: otherwise
      // confirming it untouched would store the translation into the current language as the name
      // itself.
      if (!name || name === translateLabel(board.name, lang)) return;
      updateBoards((boards) => changeBoard(boards, board.id, (known) => ({ ...known, name })));
    },
    move: (boardId: string, targetId: string) =>
      updateBoards((boards) => moveBoard(boards, boardId, targetId)),
  };
}

export type BoardCommands = ReturnType<typeof useBoardCommands>;
