import { BookmarkX, ChevronDown, Copy, FileDown, FileUp, Plus, RotateCcw, Trash2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Button } from '../core/controls/Button';
import { Menu, type MenuItem } from '../core/controls/Menu';
import { useFilePicker } from '../core/controls/useFilePicker';
import { cx } from '../core/cx';
import { usePick } from '../core/texts/lang';
import { BoardSizeBar } from './BoardSizeBar';
import { type BoardChange, changeBoard } from './boardEdits/changeBoard';
import { toggleBoardLayout } from './boardEdits/editBoards';
import { addMainTag, addSectionHeader } from './boardEdits/editButtons';
import { addGroup } from './boardEdits/editGroups';
import { newButtonId } from './boardEdits/newIds';
import type { BoardCommands } from './boardEdits/useBoardCommands';
import type { EditMode } from './boardEdits/useBoardEditing';
import { boardViewOf } from './boardView';
import { useBoardTools } from './files/useBoardTools';
import { showTagNotice } from './tagNotice';
import type { Tagging } from './useTagging';

interface EditToolbarProps {
  tagging: Tagging;
  mode: EditMode;
  commands: BoardCommands;
}

const FILE_TYPES = '.json,application/json,text/json';

/** What edit mode puts between the tabs and the board. Loaded when it is first asked for. */
export default function EditToolbar({ tagging, mode, commands }: EditToolbarProps) {
  const pick = usePick();
  const { board, boardEdits } = tagging;
  const [showsSize, setShowsSize] = useState(false);
  const { importFile, exportBoards, restoreDefault, clearAllCounters } = useBoardTools(tagging, mode);
  const [openPicker, fileInput] = useFilePicker(FILE_TYPES, importFile);
  const edit = (change: BoardChange) =>
    board && boardEdits.updateBoards((boards) => changeBoard(boards, board.id, change));

  const addTag = () => {
    const id = newButtonId();
    edit((now) => addMainTag(now, id));
    mode.setEditedButton({ id, isNew: true });
  };
  const addHeader = () => {
    edit(addSectionHeader);
    showTagNotice({
      kind: 'success',
      en: '+ Section header added — drag it to its place, or right-click to edit or delete it',
      ar: '+ تم إضافة عنوان قسم — اسحبه إلى مكانه أو اضغط بزر الفأرة الأيمن للتعديل/الحذف',
    });
  };
  const isFree = board?.layout === 'free';
  const toggleLayout = () => {
    edit(toggleBoardLayout);
    showTagNotice(
      isFree
        ? { kind: 'success', en: '▦ Grid mode', ar: '▦ وضع الشبكة' }
        : { kind: 'success', en: '🎨 Free Board mode', ar: '🎨 وضع اللوحة الحرة' },
    );
  };
  // The boards of players have a layout of their own.
  const hasLayout = board !== undefined && ['free', 'grid'].includes(boardViewOf(board));
  const hasCanvas = hasLayout && (isFree || board.canvasWidth > 0);

  const ofBoard: MenuItem[] = board
    ? [
        {
          icon: <Copy />,
          label: pick('Duplicate board', 'تكرار اللوحة'),
          onSelect: () => commands.duplicate(board.id),
        },
        {
          icon: <Trash2 />,
          label: pick('Delete board', 'حذف اللوحة'),
          danger: true,
          onSelect: () => commands.remove(board),
        },
        'separator',
      ]
    : [];
  const tool = (
    label: string,
    onClick: () => void,
    more: { title?: string; icon?: ReactNode; on?: boolean } = {},
  ) => (
    <Button
      size="sm"
      variant="ghost"
      icon={more.icon}
      title={more.title}
      aria-pressed={more.on}
      disabled={!board}
      onClick={onClick}
      className={cx('flex-auto px-1.5', more.on && 'bg-primary/20 text-primary-text hover:text-primary-text')}
    >
      {label}
    </Button>
  );
  return (
    <>
      <div
        role="toolbar"
        aria-label={pick('Edit board', 'تعديل اللوحة')}
        className="flex shrink-0 items-center rounded-lg border bg-surface-0 p-0.5"
      >
        {tool(pick('Main Tag', 'تاج رئيسي'), addTag, { icon: <Plus /> })}
        {tool(pick('Group', 'مجموعة'), () => edit((now) => addGroup(now, `Group ${now.groups.length + 1}`)))}
        {tool(pick('Label', 'عنوان'), addHeader, {
          title: pick('Section header (non-clickable)', 'عنوان قسم (غير قابل للضغط)'),
        })}
        {hasLayout &&
          tool(isFree ? pick('Grid', 'شبكة') : pick('Free', 'حر'), toggleLayout, {
            title: pick('Toggle Grid / Free Board', 'تبديل شبكة / لوحة حرة'),
          })}
        {hasCanvas &&
          tool(pick('Board', 'اللوحة'), () => setShowsSize(!showsSize), {
            title: pick('Board size and button layout', 'مقاس اللوحة وتوزيع الأزرار'),
            on: showsSize,
          })}
        <Menu
          align="end"
          heading={pick('Board tools', 'أدوات اللوحة')}
          trigger={
            <Button size="sm" variant="ghost" className="flex-auto gap-1 px-1.5">
              {pick('More', 'المزيد')}
              <ChevronDown aria-hidden />
            </Button>
          }
          items={[
            { icon: <FileDown />, label: pick('Export JSON', 'تصدير JSON'), onSelect: exportBoards },
            {
              icon: <FileUp />,
              label: pick('Import JSON', 'استيراد JSON'),
              onSelect: openPicker,
            },
            'separator',
            {
              icon: <RotateCcw />,
              label: pick('Clear counters', 'تصفير العدّادات'),
              onSelect: clearAllCounters,
            },
            {
              icon: <BookmarkX />,
              label: (
                <span title={pick('Restore admin default board only', 'استعادة لوحة الأدمن الافتراضية فقط')}>
                  {pick('Admin defaults', 'افتراضي الأدمن')}
                </span>
              ),
              onSelect: restoreDefault,
            },
            'separator',
            ...ofBoard,
            {
              label: pick('Auto-saved — undo: Ctrl+Z', 'حفظ تلقائي — تراجع: Ctrl+Z'),
              disabled: true,
              onSelect: () => {},
            },
          ]}
        />
        {fileInput}
      </div>
      {board && hasCanvas && showsSize && <BoardSizeBar board={board} edit={edit} />}
    </>
  );
}
