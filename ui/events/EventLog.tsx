/*
 * Brings the list of tagged events together with its search, filters, selection, menu and dialogs.
 * Events pass through stages: the match's filtered events are cut down to the active board, then
 * the list hook applies filters and search and returns the shown events, their sequence numbers
 * and the selection. Actions on one row and on the whole selection share the same functions for
 * deleting, duplicating and adding to a playlist. Small states decide which dialog or menu is
 * open, and each of these is mounted just while it is needed.
 */
import { Search, X } from 'lucide-react';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { Button } from '../core/controls/Button';
import { IconButton } from '../core/controls/IconButton';
import { TextInput } from '../core/controls/TextInput';
import { useConfirm } from '../core/controls/useConfirm';
import type { MatchEvent } from '../core/data/records';
import { counted } from '../core/texts/counted';
import { leftToRight } from '../core/texts/direction';
import { useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { eventClipWindow } from '../model/clipWindow';
import { type EventSequences, eventSequenceLabel } from '../model/eventSequence';
import { eventsInPanelScope } from '../model/panelScope';
import type { TagPanel } from '../model/tagPanel';
import { translatePositionWord } from '../model/uiLabels';
import { EventEditorDialog } from '../session/eventList/EventEditorDialog';
import { EventListFilterBar } from '../session/eventList/EventListFilterBar';
import { useDeleteQuestion } from '../session/eventList/useDeleteQuestion';
import { useTaggedEventList } from '../session/eventList/useEventList';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { PlaylistsSection } from '../session/playlists/PlaylistsSection';
import { type PlaylistTarget, useAddToPlaylist } from '../session/playlists/useAddToPlaylist';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { useShareWithCoach } from '../sharing/sharing';
import { duplicatesOf, liveEventsLeftOut } from './bulkEdit';
import { EventBulkEditDialog } from './EventBulkEditDialog';
import type { RowActions } from './EventLogRow';
import { EventLogVirtualList } from './EventLogVirtualList';
import { searchTexts } from './eventSearch';
import { RowMenu } from './RowMenu';
import { SelectionActions } from './SelectionActions';

interface EventLogProps {
  panels?: readonly TagPanel[];
  /** The list holds the events of this board. */
  activePanelId?: string | null;
  /**
   * Takes away the playlists section and both ways to add to a playlist, from the selection and
   * from the row menu.
   */
  hidePlaylist?: boolean;
}

/** The events of a board: to find, play, correct and collect them, one or a thousand at once. */
export function EventLog({ panels, activePanelId, hidePlaylist = false }: EventLogProps) {
  const { t, lang } = useLang();
  const pick = usePick();
  const operations = useMatchOperations();
  const { getCurrentTime, goToEvent, playClip, addEvents, removeEvents } = operations;
  const { setEventFilter, setTeamFilter } = operations;
  const players = useMatchPart('allPlayers');
  const { homeTeam, awayTeam } = useMatchPart('match');
  // A team without a name falls back to the word for home or away. Remembered because the search
  // texts depend on this object and would otherwise be built anew on each render.
  const teamNames = useMemo(
    () => ({
      home: translatePositionWord(homeTeam.name, lang) || t('home'),
      away: translatePositionWord(awayTeam.name, lang) || t('away'),
    }),
    [homeTeam, awayTeam, lang, t],
  );
  const events = useMatchPart('events');
  const filteredEvents = useMatchPart('filteredEvents');
  const { activeVideoId } = useVideoSource();
  // This hook and the next each return a function and an element. The elements must be drawn at
  // the end of the component, or the question and the playlist dialog would have no place to
  // appear.
  const [ask, question] = useConfirm();
  const [addToPlaylist, playlistDialog] = useAddToPlaylist();
  const sharing = useShareWithCoach();
  const [edited, setEdited] = useState<MatchEvent | null>(null);
  const [isBulkEditing, setBulkEditing] = useState(false);
  const [arePlaylistsOpen, setPlaylistsOpen] = useState(false);
  // Holds the id and not the event, so the menu shows the event as it is now and goes away if the
  // event is deleted meanwhile.
  const [menu, setMenu] = useState<{ id: string; x: number; y: number } | null>(null);

  // Filters that other screens left behind would hide events from this list.
  useEffect(() => {
    setEventFilter('all');
    setTeamFilter('all');
  }, [setEventFilter, setTeamFilter]);

  // Undefined without boards, without an active id or with an id that is not among them; the list
  // then holds the filtered events of all boards.
  const board = panels?.find(({ id }) => id === activePanelId);
  const scopedEvents = useMemo(
    () => (board ? eventsInPanelScope(filteredEvents, board.name, board.id) : filteredEvents),
    [filteredEvents, board],
  );
  // Kept stable between renders, so the search texts change just with the players, the team names
  // or the language.
  const textsOf = useCallback(
    (found: readonly MatchEvent[], sequences: EventSequences) =>
      searchTexts(found, { players, teamNames, sequences, language: lang }),
    [players, teamNames, lang],
  );
  // The list key joins board and video, and changes when either does. Search texts are prepared
  // when the search field gets the focus, before the first letter is typed.
  const { shown, sequences, filters, search, setSearch, prepareSearch, selection } = useTaggedEventList({
    events: scopedEvents,
    // What is selected can be deleted at once: nothing of another video, which nobody sees, may be among it.
    list: `${activePanelId} ${activeVideoId}`,
    filtersOpen: true,
    textsOf,
  });
  const { ids, selectedEvents, toggle, clear } = selection;

  const deleteQuestion = useDeleteQuestion();
  // Used for one row, for the row menu and for the whole selection; the number of events decides
  // how it asks and what it reports.
  const remove = useCallback(
    async (removed: readonly MatchEvent[]) => {
      const count = removed.length;
      // Without events there is nothing to ask, and the question would speak of zero events.
      if (count === 0) return;
      const title = pick(`Delete ${counted(count, 'event')}?`, `حذف الأحداث المحددة (${count})؟`);
      // With a count of one the first element surely exists, and the question can be about that
      // event. For more, a general question names the number.
      const question =
        count === 1 ? deleteQuestion(removed[0]!) : { title, confirmLabel: t('delete'), danger: true };
      // Nothing is removed before the answer; a refusal leaves events and selection as they are.
      if (!(await ask(question))) return;
      // All ids go in one call, so the deletion is not split into one change per event.
      removeEvents(removed.map(({ id }) => id));
      if (count > 1) {
        showNotice({
          kind: 'success',
          en: `${counted(count, 'event')} deleted`,
          ar: `الأحداث المحذوفة: ${count}`,
        });
      }
    },
    [ask, deleteQuestion, removeEvents, pick, t],
  );
  // Passed to every remembered row. A new object here would redraw all of them, so each function
  // it is built from has to stay the same between renders too.
  const actions = useMemo<RowActions>(
    () => ({
      toggle,
      goTo: goToEvent,
      // The bounds come from eventClipWindow and not from the event's own clip fields, which can
      // be missing.
      play(event) {
        const { start, end } = eventClipWindow(event);
        playClip(start, end, event.id);
      },
      edit: setEdited,
      remove: (event) => void remove([event]),
    }),
    [toggle, goToEvent, playClip, remove],
  );

  /** Whether there are copies now. */
  function duplicate(copied: readonly MatchEvent[]): boolean {
    // Taken from the originals, since the copies no longer tell what was left out.
    const detail = liveEventsLeftOut(copied);
    // The copies are made with the playback time of this moment.
    const copies = duplicatesOf(copied, getCurrentTime());
    const count = addEvents(copies);
    // If all were left out, this notice gives the reason. Otherwise the same detail goes along
    // with the success notice below.
    if (copies.length === 0 && detail) showNotice({ kind: 'info', ...detail });
    // False keeps the selection: the caller clears it just when copies were really added.
    if (count === 0) return false;
    // The wording goes by how many were asked for, the number by how many were added. Three
    // selected with one left out reads "2 events duplicated", with the detail beside it.
    const said =
      copied.length === 1
        ? { en: 'Event duplicated', ar: 'تم تكرار الحدث' }
        : { en: `${counted(count, 'event')} duplicated`, ar: `الأحداث المكرَّرة: ${count}` };
    showNotice({ kind: 'success', ...said, detail });
    return true;
  }
  async function addSelectedToPlaylist(target: PlaylistTarget) {
    const added = await addToPlaylist(
      selectedEvents.map(({ id }) => id),
      target,
    );
    // When nothing was added, the selection stays, so it can be tried again without picking the
    // events anew.
    if (!added) return;
    clear();
    setPlaylistsOpen(true);
  }

  // Counted before the cut to the board. With 12 events of the active board shown out of 40, the
  // heading reads (12/40).
  const total = filteredEvents.length;
  // An active filter shows the total even if it hides nothing: 40 of 40 reads (40/40) with a
  // filter and (40) without.
  const hasTotal = shown.length !== total || filters.activeFilterCount > 0;
  // Looked up among all events of the match, not among the shown ones, so a filter that changes
  // does not close an open menu.
  const asked = menu && events.find(({ id }) => id === menu.id);
  // The editor is keyed by the event's id, so another event starts with a fresh form. The bulk
  // dialog needs its flag and a selection that is not empty. An empty list says whether there are
  // no events yet or just none that match.
  return (
    <div className="flex h-full min-h-0 flex-col gap-1.5">
      <div className="flex shrink-0 flex-col gap-1.5 short:flex-row short:items-center">
        <h2 className="shrink-0 font-semibold">
          {t('events')}{' '}
          <span className="font-normal text-muted-foreground tabular-nums">
            {leftToRight(`(${shown.length}${hasTotal ? `/${total}` : ''})`)}
            {selectedEvents.length > 0 && ` · ${t('selectedCount', { n: selectedEvents.length })}`}
          </span>
        </h2>
        <TextInput
          icon={<Search />}
          dir={search ? 'auto' : undefined}
          aria-label={t('search')}
          placeholder={t('search')}
          value={search}
          onFocus={prepareSearch}
          onChange={(event) => setSearch(event.target.value)}
          end={
            search && (
              <IconButton
                size="sm"
                icon={<X />}
                label={pick('Clear search', 'مسح البحث')}
                onClick={() => setSearch('')}
              />
            )
          }
        />
      </div>
      {total > 0 && (
        <EventListFilterBar model={filters} allPlayers={players} isOfOneBoard={board !== undefined} />
      )}
      <SelectionActions
        selectedEvents={selectedEvents}
        areAllSelected={selection.areAllSelected}
        onToggleAll={selection.toggleAll}
        onClear={clear}
        onEdit={() => setBulkEditing(true)}
        onDuplicate={() => duplicate(selectedEvents) && clear()}
        onDelete={() => void remove(selectedEvents)}
        onAddToPlaylist={hidePlaylist ? undefined : (target) => void addSelectedToPlaylist(target)}
      >
        {search && (
          <Button
            size="sm"
            variant="ghost"
            icon={<X />}
            onClick={() => {
              // The button stands here while there is a search text, yet it drops the filters as
              // well, so that nothing goes on hiding events after the click.
              filters.clearAll();
              setSearch('');
            }}
            className="ms-auto"
          >
            {t('clearFilters')}
          </Button>
        )}
      </SelectionActions>
      <EventLogVirtualList
        events={shown}
        sequences={sequences}
        players={players}
        teamNames={teamNames}
        selection={ids}
        actions={actions}
        emptyText={t(total === 0 ? 'noEventsYet' : 'noEventsMatchFilter')}
        onMenu={(id, x, y) => setMenu({ id, x, y })}
      />
      {!hidePlaylist && (
        <PlaylistsSection
          isOpen={arePlaylistsOpen}
          onToggle={() => setPlaylistsOpen(!arePlaylistsOpen)}
          selectedEvents={selectedEvents}
          onClearSelection={clear}
        />
      )}
      {asked && (
        <RowMenu
          event={asked}
          label={eventSequenceLabel(asked, sequences)}
          playerName={players.find(({ id }) => id === asked.playerId)?.name}
          isSelected={ids.has(asked.id)}
          at={menu}
          actions={actions}
          onDuplicate={() => duplicate([asked])}
          onAddToPlaylist={hidePlaylist ? undefined : () => void addToPlaylist([asked.id], 'active')}
          shareEntries={sharing?.entries(asked)}
          onClose={() => setMenu(null)}
        />
      )}
      {edited && (
        <EventEditorDialog
          key={edited.id}
          event={edited}
          panels={panels}
          activePanelId={activePanelId}
          onClose={() => setEdited(null)}
        />
      )}
      {isBulkEditing && selectedEvents.length > 0 && (
        <EventBulkEditDialog
          events={selectedEvents}
          panels={panels}
          activePanelId={activePanelId}
          onClose={() => setBulkEditing(false)}
          onApplied={clear}
        />
      )}
      {question}
      {playlistDialog}
    </div>
  );
}
