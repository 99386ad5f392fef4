import { LayoutGrid } from 'lucide-react';
import { EmptyState } from '../core/controls/EmptyState';
import { usePick } from '../core/lang';
import { isDetailedFlowPanel, isQuickFlowPanel, isRecordFirstPanel, panelKindOf } from '../model/tagPanel';
import { ActiveDescriptors } from './ActiveDescriptors';
import { TagButtonContextMenu } from './buttons/TagButtonContextMenu';
import { FreeBoardView } from './free/FreeBoardView';
import { GridBoardView } from './grid/GridBoardView';
import { PlayerBoardView, RecordFirstBoardView } from './individual/PlayerBoardViews';
import { MatchPeriods } from './match/MatchPeriods';
import type { Tagging } from './useTagging';

/** The active board, below the match bar. */
export function BoardArea({ tagging, search }: { tagging: Tagging; search: string }) {
  const pick = usePick();
  const { board, boards, press, currentHalf, match } = tagging;
  if (!board) {
    return <EmptyState icon={<LayoutGrid />} title={pick('No tag boards', 'لا توجد لوحات تاج')} />;
  }
  const view = { board, boards, press };
  return (
    <div className="flex h-full flex-col gap-2.5 *:shrink-0">
      <MatchPeriods tagging={tagging} startOnly={panelKindOf(board) !== 'individual'} />
      <ActiveDescriptors board={board} press={press} />
      {isRecordFirstPanel(board) ? (
        <RecordFirstBoardView tagging={tagging} board={board} />
      ) : isQuickFlowPanel(board) || isDetailedFlowPanel(board) ? (
        <PlayerBoardView tagging={tagging} board={board} />
      ) : (
        <TagButtonContextMenu buttons={board.buttons} resetButtonCounter={tagging.resetButtonCounter}>
          {board.layout === 'free' ? (
            <FreeBoardView {...view} half={currentHalf} events={match.filteredEvents} />
          ) : (
            <GridBoardView {...view} search={search} />
          )}
        </TagButtonContextMenu>
      )}
    </div>
  );
}
