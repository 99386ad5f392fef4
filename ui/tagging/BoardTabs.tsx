import { EyeOff, Pencil, Plus, Search } from 'lucide-react';
import { type ComponentProps, type DragEvent, useState } from 'react';
import { Button } from '../core/controls/Button';
import { IconButton } from '../core/controls/IconButton';
import { Menu } from '../core/controls/Menu';
import { Tabs } from '../core/controls/Tabs';
import { INPUT_CLASSES } from '../core/controls/TextInput';
import { cx } from '../core/cx';
import { useLang, usePick } from '../core/texts/lang';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import type { BoardCommands } from './boardEdits/useBoardCommands';
import { inTwoLines } from './inTwoLines';
import type { Tagging } from './useTagging';

/** What a dragged tab carries. */
const BOARD_ID = 'text/panel-id';

interface NameFieldProps {
  name: string;
  onLeave: (name: string) => void;
  onCancel: () => void;
}

function NameField({ name, onLeave, onCancel }: NameFieldProps) {
  const pick = usePick();
  return (
    <input
      // biome-ignore lint/a11y/noAutofocus: it takes the place of the tab that was clicked
      autoFocus
      dir="auto"
      defaultValue={name}
      aria-label={pick('Board name', 'اسم اللوحة')}
      onFocus={(event) => event.target.select()}
      onBlur={(event) => onLeave(event.target.value)}
      onKeyDown={(event) => {
        if (event.nativeEvent.isComposing) return;
        // The keys of tabs would move on to the next one.
        event.stopPropagation();
        if (event.key === 'Enter') event.currentTarget.blur();
        if (event.key === 'Escape') onCancel();
      }}
      className={cx(INPUT_CLASSES, 'field-sizing-content mb-1 h-7 w-auto min-w-20 max-w-40 px-2 text-xs')}
    />
  );
}

interface BoardTabsProps
  extends Pick<Tagging, 'boards' | 'board' | 'visibleBoards' | 'setActiveBoardId' | 'setBoardHidden'> {
  commands: BoardCommands;
  isSearching: boolean;
  /** Missing where the board has nothing to search. */
  onToggleSearch?: () => void;
  onNewBoard: () => void;
  isEditing: boolean;
  onToggleEditMode: () => void;
}

export function BoardTabs({
  boards,
  board,
  visibleBoards,
  setActiveBoardId,
  setBoardHidden,
  commands,
  isSearching,
  onToggleSearch,
  onNewBoard,
  isEditing,
  onToggleEditMode,
}: BoardTabsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const [renamedId, setRenamedId] = useState<string | null>(null);
  const hiddenBoards = boards.filter(({ hidden }) => hidden);

  const show = (boardId: string) => {
    setBoardHidden(boardId, false);
    setActiveBoardId(boardId);
  };
  const tabButton = ({ id }: TagPanel): Omit<ComponentProps<'button'>, 'value'> => ({
    draggable: true,
    title: pick(
      'Drag to reorder · Double-click: rename · Right-click: duplicate',
      'اسحب لإعادة الترتيب · نقر مزدوج: إعادة تسمية · زر يمين: تكرار',
    ),
    // A focused tab would take the arrow keys of the player.
    onMouseUp: ({ currentTarget }) => currentTarget.blur(),
    onDragStart({ dataTransfer }: DragEvent) {
      dataTransfer.setData(BOARD_ID, id);
      dataTransfer.effectAllowed = 'move';
    },
    onDragEnd: ({ currentTarget }) => currentTarget.blur(),
    onDragOver(event: DragEvent) {
      if (event.dataTransfer.types.includes(BOARD_ID)) event.preventDefault();
    },
    onDrop(event: DragEvent) {
      event.preventDefault();
      commands.move(event.dataTransfer.getData(BOARD_ID), id);
    },
    onDoubleClick: () => setRenamedId(id),
    onContextMenu(event) {
      event.preventDefault();
      commands.duplicate(id);
    },
  });
  const instead = (known: TagPanel) =>
    known.id === renamedId && (
      <NameField
        name={translateLabel(known.name, lang)}
        onLeave={(name) => {
          setRenamedId(null);
          commands.rename(known, name);
        }}
        onCancel={() => setRenamedId(null)}
      />
    );

  return (
    <div className="flex shrink-0 items-end gap-1 border-b">
      <Tabs
        value={board?.id ?? ''}
        onChange={setActiveBoardId}
        label={pick('Tag boards', 'لوحات التاج')}
        tabs={visibleBoards.map((known) => ({
          value: known.id,
          label: <bdi>{inTwoLines(translateLabel(known.name, lang))}</bdi>,
          button: tabButton(known),
          instead: instead(known),
        }))}
        // Names take a second line before the row has to be scrolled; a third one would be cut.
        className="-ms-2 -mb-px flex-1 **:[[role=tab]]:h-8.5 **:[[role=tab]]:shrink **:[[role=tab]]:text-balance **:[[role=tab]]:px-2 **:[[role=tab]]:text-center **:[[role=tab]]:text-xs **:[[role=tab]]:leading-3.5 **:[[role=tablist]]:gap-0 **:[[role=tablist]]:border-b-0 **:[[role=tab]]:whitespace-normal"
      />
      <div className="flex shrink-0 items-center pb-0.75">
        {board && visibleBoards.length > 1 && (
          <IconButton
            size="sm"
            icon={<EyeOff />}
            label={pick(
              'Hide current panel (auto-hides in Dashboard too)',
              'إخفاء اللوحة الحالية (تختفي من الداشبورد أيضاً)',
            )}
            onClick={() => commands.hide(board)}
          />
        )}
        {hiddenBoards.length > 0 && (
          <Menu
            align="end"
            heading={pick('Hidden panels (click to show)', 'اللوحات المخفية (اضغط للإظهار)')}
            trigger={
              <Button
                size="sm"
                variant="ghost"
                icon={<EyeOff />}
                title={pick('Show hidden panels', 'إظهار اللوحات المخفية')}
                aria-label={`${pick('Show hidden panels', 'إظهار اللوحات المخفية')} (${hiddenBoards.length})`}
                className="px-1.5 text-warning"
              >
                {hiddenBoards.length}
              </Button>
            }
            items={hiddenBoards.map(({ id, name }) => ({
              label: translateLabel(name, lang),
              onSelect: () => show(id),
            }))}
          />
        )}
        <IconButton size="sm" icon={<Plus />} label={pick('New board', 'لوحة جديدة')} onClick={onNewBoard} />
        {onToggleSearch && (
          <IconButton
            size="sm"
            icon={<Search />}
            label={pick('Search buttons', 'بحث في الأزرار')}
            aria-pressed={isSearching}
            variant={isSearching ? 'secondary' : 'ghost'}
            onClick={onToggleSearch}
          />
        )}
        <IconButton
          size="sm"
          icon={<Pencil />}
          label={pick('Edit board', 'تعديل اللوحة')}
          aria-pressed={isEditing}
          className={cx(isEditing && 'bg-primary/20 text-primary-text hover:text-primary-text')}
          onClick={onToggleEditMode}
        />
      </div>
    </div>
  );
}
