import { List, Search, Undo2, X } from 'lucide-react';
import { type MouseEvent, Suspense, useState } from 'react';
import { IconButton } from '../core/controls/IconButton';
import { Segmented } from '../core/controls/Segmented';
import { Select } from '../core/controls/Select';
import { Spinner } from '../core/controls/Spinner';
import { TextInput } from '../core/controls/TextInput';
import { cx } from '../core/cx';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { useLang, usePick } from '../core/texts/lang';
import { panelKindOf } from '../model/tagPanel';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { BoardArea } from './BoardArea';
import { BoardTabs } from './BoardTabs';
import { boardViewOf } from './boardView';
import { leaveKeysFree } from './buttons/pressHandlers';
import { StatusStrip } from './StatusStrip';
import type { Tagging } from './useTagging';

// Tagging must not wait for tools that it does without.
const EventLog = lazyWithChunkReload(async () => ({
  default: (await import('../events/EventLog')).EventLog,
}));

interface TeamRowProps extends Tagging {
  showsEvents: boolean;
  onToggleEvents: () => void;
}

function TeamRow({ selectTeam, removeLastEvent, showsEvents, onToggleEvents }: TeamRowProps) {
  const selectedTeamId = useMatchPart('selectedTeamId');
  const hasEvents = useMatchPart('filteredEvents').length > 0;
  const { t } = useLang();
  const pick = usePick();
  return (
    <div className="flex items-center gap-2">
      <Segmented
        size="sm"
        label={pick('Team', 'الفريق')}
        value={selectedTeamId}
        onChange={selectTeam}
        options={[
          { value: 'home', label: t('home') },
          { value: 'away', label: t('away') },
        ]}
        className="flex-1"
      />
      <IconButton
        size="sm"
        icon={<Undo2 className="rtl:-scale-x-100" />}
        label={`${t('undo')} (${pick('last event', 'آخر حدث')})`}
        disabled={!hasEvents}
        onClick={removeLastEvent}
      />
      <IconButton
        size="sm"
        icon={<List />}
        label={showsEvents ? pick('Show the board', 'عرض اللوحة') : pick('Show the events', 'عرض الأحداث')}
        aria-pressed={showsEvents}
        className={cx(showsEvents && 'bg-primary/20 text-primary-text hover:text-primary-text')}
        onClick={onToggleEvents}
      />
    </div>
  );
}

/** Boards that don't ask who did it take the player selected here. */
function PlayerChoice({ board }: Tagging) {
  const { setSelectedPlayerId } = useMatchOperations();
  const selectedPlayerId = useMatchPart('selectedPlayerId');
  const squads = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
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
      options={players.map(({ id, number, name, position }) => ({
        value: id,
        label: `${number} ${name} — ${position}`,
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
  if (isInPanel && target.closest('button')) leaveKeysFree(event);
}

/** Everything beside the video. */
export function TagSidePanel({ tagging }: { tagging: Tagging }) {
  const [isSearching, setSearching] = useState(false);
  const [search, setSearch] = useState('');
  const [showsEvents, setShowsEvents] = useState(false);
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
      className="flex h-full min-w-0 flex-col gap-2 overflow-hidden bg-card p-2.5"
    >
      <StatusStrip {...tagging} />
      <TeamRow {...tagging} showsEvents={showsEvents} onToggleEvents={() => setShowsEvents(!showsEvents)} />
      {!showsEvents && <PlayerChoice {...tagging} />}
      <BoardTabs
        {...tagging}
        isSearching={isSearching}
        onToggleSearch={canSearch ? toggleSearch : undefined}
      />
      {canSearch && isSearching && <SearchRow value={search} onChange={setSearch} onClose={closeSearch} />}
      {showsEvents && (
        <div className="min-h-0 flex-1">
          <Suspense fallback={<Spinner className="h-full justify-center" />}>
            <EventLog panels={tagging.boards} activePanelId={tagging.board?.id} />
          </Suspense>
        </div>
      )}
      {/* The board stays behind the list: what it records goes on, and its keys work. */}
      <div hidden={showsEvents} className="-mx-2.5 -mt-1 min-h-0 flex-1 overflow-y-auto px-2.5 pt-1 pb-1">
        <BoardArea tagging={tagging} search={search} />
      </div>
    </aside>
  );
}
