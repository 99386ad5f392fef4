import { LayoutGrid } from 'lucide-react';
import { Suspense } from 'react';
import { EmptyState } from '../core/controls/EmptyState';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { usePick } from '../core/texts/lang';
import { panelKindOf } from '../model/tagPanel';
import { ActiveDescriptors } from './ActiveDescriptors';
import type { BoardEditing } from './boardEditing';
import { boardViewOf } from './boardView';
import { TagButtonContextMenu } from './buttons/TagButtonContextMenu';
import { FreeBoardView } from './free/FreeBoardView';
import { GridBoardView } from './grid/GridBoardView';
import { MatchPeriods } from './halvesAndStops/MatchPeriods';
import { PlayerBoardView, RecordFirstBoardView } from './individual/PlayerBoardViews';
import type { Tagging } from './useTagging';

// Tagging must not wait for tools that it does without.
const BoardEditor = lazyWithChunkReload(() => import('./BoardEditor'));

interface BoardAreaProps {
  tagging: Tagging;
  search: string;
  editMode?: boolean;
  /** Without it boards are fixed: no menu, no button leads to editing. */
  editing?: BoardEditing;
}

/** The active board, below the match bar. */
export function BoardArea({ tagging, search, editMode = false, editing }: BoardAreaProps) {
  const pick = usePick();
  const { board, boards, press, currentHalf } = tagging;
  if (!board) {
    return <EmptyState icon={<LayoutGrid />} title={pick('No tag boards', 'لا توجد لوحات تاج')} />;
  }
  const edited = editMode ? editing : undefined;
  const view = boardViewOf(board);

  const placedBoard = () => {
    const props = { board, boards, press };
    if (edited) {
      return (
        <Suspense>
          <BoardEditor {...props} search={search} editing={edited} />
        </Suspense>
      );
    }
    return view === 'free' ? (
      <FreeBoardView {...props} half={currentHalf} />
    ) : (
      <GridBoardView {...props} search={search} onStartEditing={editing?.toggleEditMode} />
    );
  };
  return (
    <div className="flex h-full flex-col gap-2.5 *:shrink-0">
      <MatchPeriods tagging={tagging} startOnly={panelKindOf(board) !== 'individual'} />
      <ActiveDescriptors board={board} press={press} />
      {view === 'recordFirst' ? (
        <RecordFirstBoardView tagging={tagging} board={board} editing={edited} />
      ) : view === 'players' ? (
        <PlayerBoardView tagging={tagging} board={board} editing={edited} />
      ) : (
        <TagButtonContextMenu
          buttons={board.buttons}
          resetButtonCounter={tagging.resetButtonCounter}
          {...editing}
        >
          {placedBoard()}
        </TagButtonContextMenu>
      )}
    </div>
  );
}
