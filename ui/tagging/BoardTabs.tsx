import { EyeOff, Search } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { IconButton } from '../core/controls/IconButton';
import { Menu } from '../core/controls/Menu';
import { Tabs } from '../core/controls/Tabs';
import { isolated } from '../core/texts/direction';
import { useLang, usePick } from '../core/texts/lang';
import { translateLabel } from '../model/uiLabels';
import { showTagNotice } from './tagNotice';
import type { Tagging } from './useTagging';

interface BoardTabsProps
  extends Pick<Tagging, 'boards' | 'board' | 'visibleBoards' | 'setActiveBoardId' | 'setBoardHidden'> {
  isSearching: boolean;
  /** Missing where the board has nothing to search. */
  onToggleSearch?: () => void;
}

export function BoardTabs({
  boards,
  board,
  visibleBoards,
  setActiveBoardId,
  setBoardHidden,
  isSearching,
  onToggleSearch,
}: BoardTabsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const hiddenBoards = boards.filter(({ hidden }) => hidden);

  const hide = () => {
    if (!board) return;
    const name = translateLabel(board.name, lang);
    setBoardHidden(board.id, true);
    showTagNotice({
      kind: 'info',
      en: `Hidden “${name}” from Tag & Dashboard`,
      ar: `تم إخفاء «${isolated(name)}» من شاشة التاج والداشبورد`,
    });
  };
  const show = (boardId: string) => {
    setBoardHidden(boardId, false);
    setActiveBoardId(boardId);
  };
  return (
    <div className="flex shrink-0 items-end gap-1 border-b">
      <Tabs
        value={board?.id ?? ''}
        onChange={setActiveBoardId}
        label={pick('Tag boards', 'لوحات التاج')}
        tabs={visibleBoards.map(({ id, name }) => ({ value: id, label: translateLabel(name, lang) }))}
        className="-ms-2 -mb-px flex-1 **:[[role=tab]]:h-8.5 **:[[role=tab]]:max-w-24 **:[[role=tab]]:text-balance **:[[role=tab]]:px-2 **:[[role=tab]]:text-center **:[[role=tab]]:text-xs **:[[role=tab]]:leading-3.5 **:[[role=tablist]]:gap-0 **:[[role=tablist]]:border-b-0 **:[[role=tab]]:whitespace-normal **:data-[state=active]:font-semibold"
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
            onClick={hide}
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
      </div>
    </div>
  );
}
