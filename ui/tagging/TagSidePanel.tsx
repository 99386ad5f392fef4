import { Search, X } from 'lucide-react';
import { type MouseEvent, Suspense, useState } from 'react';
import { IconButton } from '../core/controls/IconButton';
import { Select } from '../core/controls/Select';
import { Spinner } from '../core/controls/Spinner';
import { TextInput } from '../core/controls/TextInput';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { leaveKeysFree } from '../core/page/pressHandlers';
import { useLang, usePick } from '../core/texts/lang';
import { playerLabelIn } from '../model/playerLabel';
import { panelKindOf } from '../model/tagPanel';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { BoardArea } from './BoardArea';
import { BoardTabs } from './BoardTabs';
import { useBoardCommands } from './boardEdits/useBoardCommands';
import { useBoardEditing } from './boardEdits/useBoardEditing';
import { boardViewOf } from './boardView';
import { NewBoardForm } from './NewBoardForm';
import { StatusStrip } from './StatusStrip';
import { TeamRow, type TeamRowProps } from './TeamRow';
import type { Tagging } from './useTagging';

// Tagging must not wait for tools that it does without.
const EditToolbar = lazyWithChunkReload(() => import('./EditToolbar'));
const ButtonEditorDialog = lazyWithChunkReload(() => import('./buttonEditor/ButtonEditorDialog'));
const EventLog = lazyWithChunkReload(async () => ({
  default: (await import('../events/EventLog')).EventLog,
}));

/** Boards that don't ask who did it take the player selected here. */
function PlayerChoice({ board }: Tagging) {
  const { setSelectedPlayerId } = useMatchOperations();
  const selectedPlayerId = useMatchPart('selectedPlayerId');
  const squads = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
  const { lang } = useLang();
  const pick = usePick();
  const players = squads[useMatchPart('selectedTeamId')];
  if (!board || panelKindOf(board) !== 'individual' || players.length === 0) return null;
  if (['recordFirst', 'players'].includes(boardViewOf(board))) return null;
  return (
    <Select
      size="sm"
      label={pick('Player', 'اللاعب')}
      value={selectedPlayerId}
      onChange={setSelectedPlayerId}
      options={players.map((player) => ({
        value: player.id,
        label: <bdi>{[playerLabelIn(player, lang), player.position].filter(Boolean).join(' — ')}</bdi>,
      }))}
    />
  );
}

function SearchRow({
  value,
  onChange,
  onClose,
}: {
  value: string;
  onChange: (text: string) => void;
  onClose: () => void;
}) {
  const pick = usePick();
  const label = pick('Search buttons…', 'بحث في الأزرار…');
  return (
    <TextInput
      autoFocus
      icon={<Search />}
      aria-label={label}
      placeholder={label}
      value={value}
      onChange={(event) => onChange(event.target.value)}
      onKeyDown={(event) => event.key === 'Escape' && onClose()}
      end={<IconButton size="sm" icon={<X />} label={pick('Close', 'إغلاق')} onClick={onClose} />}
    />
  );
}

/** Else the arrow keys would change the board or the team that was clicked last, instead of moving the video. */
function onMouseDown(event: MouseEvent<HTMLElement>) {
  const { target, currentTarget } = event;
  // Dialogs and menus of the panel stand elsewhere in the page: they keep their focus.
  const isInPanel = target instanceof Element && currentTarget.contains(target);
  // What is dragged needs the press; it gives the focus back by itself.
  if (isInPanel && target.closest('button:not([draggable=true])')) leaveKeysFree(event);
}

/** Everything beside the video. */
export function TagSidePanel({
  tagging,
  ...timeline
}: { tagging: Tagging } & Pick<TeamRowProps, 'showsTimeline' | 'onToggleTimeline'>) {
  const [isSearching, setSearching] = useState(false);
  const [search, setSearch] = useState('');
  const [showsEvents, setShowsEvents] = useState(false);
  const [isNaming, setNaming] = useState(false);
  const commands = useBoardCommands(tagging);
  const mode = useBoardEditing(tagging);
  const { isEditing, setEditing, editing } = mode;
  /** There is a board or a list of events to look at: only boards are edited. */
  const toggleEvents = () => {
    setShowsEvents(!showsEvents);
    setEditing(false);
  };
  const toggleEditMode = () => {
    setShowsEvents(false);
    setEditing(!isEditing);
  };
  // Other boards show all their buttons at their places.
  const canSearch = !showsEvents && tagging.board !== undefined && boardViewOf(tagging.board) === 'grid';
  const closeSearch = () => {
    setSearching(false);
    setSearch('');
  };
  const toggleSearch = isSearching ? closeSearch : () => setSearching(true);
  return (
    <aside
      onMouseDown={onMouseDown}
      className="flex h-full min-w-0 flex-col gap-2 short:gap-1.5 overflow-hidden bg-card px-2.5 pt-2 short:pt-1.5 pb-2.5 min-[1200px]:px-3 min-[1680px]:px-3.5 min-[1200px]:pb-3"
    >
      <StatusStrip {...tagging} />
      <TeamRow
        {...tagging}
        {...timeline}
        isEditing={isEditing}
        showsEvents={showsEvents}
        onToggleEvents={toggleEvents}
      />
      {!showsEvents && <PlayerChoice {...tagging} />}
      <BoardTabs
        {...tagging}
        isSearching={isSearching}
        commands={commands}
        onToggleSearch={canSearch ? toggleSearch : undefined}
        onNewBoard={() => setNaming(true)}
        isEditing={isEditing}
        onToggleEditMode={toggleEditMode}
      />
      {isEditing && (
        <Suspense>
          <EditToolbar tagging={tagging} mode={mode} commands={commands} />
        </Suspense>
      )}
      {isNaming && <NewBoardForm onCreate={commands.create} onClose={() => setNaming(false)} />}
      {canSearch && isSearching && <SearchRow value={search} onChange={setSearch} onClose={closeSearch} />}
      {showsEvents && (
        <div className="min-h-0 flex-1">
          <Suspense fallback={<Spinner className="h-full justify-center" />}>
            <EventLog panels={tagging.boards} activePanelId={tagging.board?.id} hidePlaylist />
          </Suspense>
        </div>
      )}
      {/* The board stays behind the list: what it records goes on, and its keys work. */}
      <div hidden={showsEvents} className="min-h-0 flex-1">
        <BoardArea tagging={tagging} search={search} editMode={isEditing} editing={editing} />
      </div>
      {mode.editedButton && (
        <Suspense>
          <ButtonEditorDialog
            key={mode.editedButton.id}
            tagging={tagging}
            editing={editing}
            edited={mode.editedButton}
            onClose={() => mode.setEditedButton(null)}
          />
        </Suspense>
      )}
      {mode.question}
    </aside>
  );
}
