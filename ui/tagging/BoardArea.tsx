import { LayoutGrid } from 'lucide-react';
import { Suspense } from 'react';
import { EmptyState } from '../core/controls/EmptyState';
import { Spinner } from '../core/controls/Spinner';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { useStore } from '../core/store';
import { useLang, usePick } from '../core/texts/lang';
import { HandballLiveTagger } from '../handball/handballLive';
import { isLivePanel, panelKindOf, type TagPanel } from '../model/tagPanel';
import { useMatchPart } from '../session/MatchContext';
import { ActiveDescriptors } from './ActiveDescriptors';
import { BoardRoom } from './BoardRoom';
import type { BoardEditing } from './boardEditing';
import { boardViewOf } from './boardView';
import { TagButtonContextMenu } from './buttons/TagButtonContextMenu';
import { FreeBoardView } from './free/FreeBoardView';
import { GridBoardView, OpenSubTags } from './grid/GridBoardView';
import { MatchPeriods } from './halvesAndStops/MatchPeriods';
import { PlayerBoardView, RecordFirstBoardView } from './individual/PlayerBoardViews';
import { SubTagCard, SubTagPlace, useLargestQuestion } from './SubTagCard';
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

/** A board that is nothing but buttons: what it asks stands below them. */
function PlainBoard({ tagging, board, search, editMode, editing }: BoardAreaProps & { board: TagPanel }) {
  const { boards, press, currentHalf } = tagging;
  const props = { board, boards, press };
  const largest = useLargestQuestion(props);
  const isAsking = useStore(press.desk.state, (now) => now.subTagPick !== null);
  const hasOpenSubTags = useStore(press.desk.state, (now) => now.expandedButtonId !== null);
  const hasPlace = largest.length > 0 && !editMode;
  const question = () => {
    if (isAsking) return !hasPlace && <SubTagCard press={press} />;
    return hasOpenSubTags && <OpenSubTags {...props} />;
  };
  const descriptors = <ActiveDescriptors board={board} press={press} />;
  return (
    <>
      <BoardRoom question={question()}>
        {editMode && editing ? (
          <Suspense>
            <BoardEditor {...props} search={search} editing={editing} />
          </Suspense>
        ) : boardViewOf(board) === 'free' ? (
          <FreeBoardView {...props} half={currentHalf} />
        ) : (
          <GridBoardView {...props} search={search} onStartEditing={editing?.toggleEditMode} />
        )}
      </BoardRoom>
      {hasPlace ? (
        <SubTagPlace largest={largest} press={press}>
          {descriptors}
        </SubTagPlace>
      ) : (
        !editMode && descriptors
      )}
    </>
  );
}

/** Handball live: the board asks by itself where, who and how. */
function LiveBoard({ tagging }: { tagging: Tagging }) {
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  return (
    <div className="flex h-full flex-col gap-2 short:gap-1.5">
      <MatchPeriods tagging={tagging} startOnly />
      <Suspense fallback={<Spinner className="h-full justify-center" />}>
        <HandballLiveTagger
          homePlayers={homePlayers}
          awayPlayers={awayPlayers}
          startHalf={tagging.startHalf}
        />
      </Suspense>
    </div>
  );
}

/** The active board, below the match bar. */
export function BoardArea({ tagging, search, editMode = false, editing }: BoardAreaProps) {
  const pick = usePick();
  const { t } = useLang();
  const isLoading = useMatchPart('loadingMatch');
  const { board } = tagging;
  if (!board) {
    if (isLoading) return <Spinner label={t('loading')} className="flex justify-center py-16" />;
    return <EmptyState icon={<LayoutGrid />} title={pick('No tag boards', 'لا توجد لوحات تاج')} />;
  }
  const edited = editMode ? editing : undefined;
  if (isLivePanel(board) && !edited) return <LiveBoard tagging={tagging} />;
  const view = boardViewOf(board);

  return (
    <div className="flex h-full flex-col gap-2 short:gap-1.5">
      {!edited && <MatchPeriods tagging={tagging} startOnly={panelKindOf(board) !== 'individual'} />}
      <TagButtonContextMenu
        buttons={board.buttons}
        resetButtonCounter={tagging.resetButtonCounter}
        {...editing}
      >
        {view === 'recordFirst' ? (
          <RecordFirstBoardView tagging={tagging} board={board} editing={edited} />
        ) : view === 'players' ? (
          <PlayerBoardView tagging={tagging} board={board} editing={edited} />
        ) : (
          <PlainBoard tagging={tagging} board={board} search={search} editMode={editMode} editing={editing} />
        )}
      </TagButtonContextMenu>
    </div>
  );
}
