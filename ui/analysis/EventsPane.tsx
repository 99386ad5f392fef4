/*
 * Shows the match's filtered events as rows beside the video and carries out what is asked for
 * them. The events pass through a second set of filters, which yields the listed rows, and the
 * export works on those that are ticked or, without a tick, on the whole list. Ticks collect
 * several events for export or a playlist, while the one selected event belongs to the parent,
 * which also selects, plays and presents. Rows and the context menu share the same handlers, and
 * the questions and dialogs that these await are elements rendered at the end of the pane.
 */
import { Download, Eraser, List, ListPlus, MonitorPlay, Pencil, Play, Trash2 } from 'lucide-react';
import { useCallback, useMemo, useState } from 'react';
import { Button } from '../core/controls/Button';
import { Menu } from '../core/controls/Menu';
import { useConfirm } from '../core/controls/useConfirm';
import type { MatchEvent } from '../core/data/records';
import { announce } from '../core/page/windowEvents';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { leftToRight } from '../core/texts/direction';
import { useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { eventPerson } from '../model/eventPerson';
import { eventSequenceLabel } from '../model/eventSequence';
import { translateSequenceLabel } from '../model/uiLabels';
import { useAskClipOptions } from '../session/clips/useAskClipOptions';
import { useEventDrawings } from '../session/drawings/EventDrawingsProvider';
import { EventEditorDialog } from '../session/eventList/EventEditorDialog';
import { EventListFilterBar } from '../session/eventList/EventListFilterBar';
import { EventRows } from '../session/eventList/EventRows';
import { useDeleteQuestion } from '../session/eventList/useDeleteQuestion';
import { useTaggedEventList } from '../session/eventList/useEventList';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { PlaylistsSection } from '../session/playlists/PlaylistsSection';
import { useAddToPlaylist } from '../session/playlists/useAddToPlaylist';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { useShareWithCoach } from '../sharing/sharing';
import { AnalysisEventRow, type RowActions } from './AnalysisEventRow';
import { CLIP_CHOICES, QUICK_CHOICE } from './export/clipChoices';
import { useExportEventClips } from './export/useExportEventClips';

/**
 * The selection lives in the parent, because the video and the drawings follow it too. The pane
 * just reports clicks and gets `selectedId` back, which is undefined while no event is selected.
 */
interface EventsPaneProps {
  selectedId: string | undefined;
  onSelect: (event: MatchEvent) => void;
  onPlay: (event: MatchEvent) => void;
  onPresent: () => void;
}

/**
 * Has to match the height that AnalysisEventRow gives itself: `h-10.5` is 10.5 × 0.25rem =
 * 2.625rem, which makes 42px at a root size of 16px. Change both together, since EventRows is told
 * this number and does not get it from the row.
 */
const ROW_PX = 42;

/** The events of the video: one is chosen to draw on its clip, many are collected in playlists. */
export function EventsPane({ selectedId, onSelect, onPlay, onPresent }: EventsPaneProps) {
  const { t, lang } = useLang();
  const pick = usePick();
  const { removeEvent } = useMatchOperations();
  const { deleteDrawings } = useEventDrawings();
  // The whole set, used to look up the edited event and the one with the menu, so that a filter
  // which hides a row does not close its dialog.
  const events = useMatchPart('events');
  const filteredEvents = useMatchPart('filteredEvents');
  const players = useMatchPart('allPlayers');
  const match = useMatchPart('match');
  const { videoSrc } = useVideoSource();
  // Like the two other hooks that return a pair, this gives a function to await and an element.
  // The element must stay in the output below, or the question would have nowhere to appear.
  const [ask, question] = useConfirm();
  const [addToPlaylist, playlistDialog] = useAddToPlaylist();
  const sharing = useShareWithCoach();
  const shareClip = sharing?.share;
  // An id and not the event itself: the dialog then gets the current record at each render, and
  // goes away when that event is deleted.
  const [editedId, setEditedId] = useState<string | null>(null);
  const { exportEventClip, exportSelectedClips, hasVideo, isExporting } = useExportEventClips();
  const [askClipOptions, exportDialog] = useAskClipOptions();
  const [arePlaylistsOpen, setPlaylistsOpen] = useState(true);
  // Guards the export of several clips. With one tick among ten rows `clips` has one entry and the
  // button shows regardless; without a tick it has ten, and the button needs `bulkExport` to be
  // visible.
  const { visible } = useFeatureVisibility();
  // The event's id with the point where the menu opens; null means closed.
  const [menu, setMenu] = useState<{ id: string; x: number; y: number } | null>(null);

  const { shown: listed, sequences, filters, selection } = useTaggedEventList({ events: filteredEvents });
  const { ids: ticked, selectedEvents, toggle, clear } = selection;
  /** Nobody exports what a filter hides; without a tick all that are listed are meant. */
  const clips = selectedEvents.length > 0 ? listed.filter(({ id }) => ticked.has(id)) : listed;

  const deleteQuestion = useDeleteQuestion();
  // The event goes once the question is confirmed; a refusal leaves everything as it was, without
  // a notice. Both the row's bin and the menu end here.
  const remove = useCallback(
    async (event: MatchEvent) => {
      if (!(await ask(deleteQuestion(event)))) return;
      removeEvent(event.id);
      showNotice({ kind: 'success', en: 'Event deleted', ar: 'تم حذف الحدث' });
    },
    [ask, deleteQuestion, removeEvent],
  );
  // One object for all rows. AnalysisEventRow is memoised, so a new object on each render would
  // make every row render again, for example on each tick. It changes with its dependencies: when
  // a video arrives, `exportClip` turns from undefined into a function and the rows enable their
  // button.
  const actions = useMemo<RowActions>(
    () => ({
      toggle,
      select: onSelect,
      play: onPlay,
      edit: ({ id }) => setEditedId(id),
      remove,
      exportClip: hasVideo ? (event) => void exportEventClip(event, QUICK_CHOICE) : undefined,
      shareClip: hasVideo && shareClip ? (event) => void shareClip(event, false) : undefined,
    }),
    [toggle, onSelect, onPlay, remove, hasVideo, exportEventClip, shareClip],
  );

  // `clips` is the array of the render in which the button was clicked. The count shown in the
  // dialog and the clips exported therefore agree, even if the list changes while the dialog is
  // open. A dismissed dialog gives no options and ends it.
  async function exportClips() {
    const options = await askClipOptions({ count: clips.length });
    if (options) await exportSelectedClips(clips, options);
  }
  // Removes the drawings and keeps the event. The window event goes out after the deletion has
  // succeeded, so listeners don't drop drawings that are still stored.
  async function removeDrawings({ id }: MatchEvent) {
    const title = pick('Delete the drawings of this clip?', 'حذف رسوم هذا المقطع؟');
    if (!(await ask({ title, confirmLabel: t('delete'), danger: true }))) return;
    if (!(await deleteDrawings(id))) return;
    announce('zvp-clear-event-drawings', id);
    showNotice({ kind: 'success', en: 'Drawings of this clip deleted', ar: 'تم حذف رسوم هذا المقطع' });
  }
  // Ticks are cleared after the events were added; if that is cancelled or fails, they stay for
  // another try. The playlists are then unfolded to show the result.
  async function addTicked() {
    const added = await addToPlaylist(
      selectedEvents.map(({ id }) => id),
      'active',
    );
    if (!added) return;
    clear();
    setPlaylistsOpen(true);
  }

  // Counted before the list's own filters: 5 rows left of 12 read "(5/12)", and all 12 read
  // "(12)". It also decides whether an empty list says that there are no events or that none
  // match.
  const total = filteredEvents.length;
  const edited = events.find(({ id }) => id === editedId);
  // Null without a menu and undefined once its event is gone; either way no menu is rendered.
  const asked = menu && events.find(({ id }) => id === menu.id);
  return (
    <aside className="flex size-full min-h-0 flex-col bg-card text-sm">
      <header className="flex h-14 shrink-0 items-center gap-2 ps-3 pe-2 max-[1200px]:h-10">
        <List className="size-4 shrink-0 text-muted-foreground" aria-hidden />
        <h2 className="min-w-0 flex-1 truncate font-semibold text-base">
          {t('events')}{' '}
          <span className="font-normal text-muted-foreground text-sm tabular-nums">
            {leftToRight(`(${listed.length}${listed.length === total ? '' : `/${total}`})`)}
            {selectedEvents.length > 0 && ` · ${t('selectedCount', { n: selectedEvents.length })}`}
          </span>
        </h2>
        <Button
          size="sm"
          icon={<MonitorPlay />}
          title={t(videoSrc ? 'glintPresent' : 'uploadVideoFirst')}
          disabled={!videoSrc}
          onClick={onPresent}
        >
          {t('glintPresent')}
        </Button>
      </header>
      <EventListFilterBar model={filters} allPlayers={players} className="px-3 pb-1" />
      <div className="flex h-8 shrink-0 items-center gap-1 px-1.5">
        <Button
          size="sm"
          variant="ghost"
          disabled={listed.length === 0}
          onClick={selection.toggleAll}
          className="px-1.5"
        >
          {t(selection.areAllSelected ? 'deselectAll' : 'glintSelectAll')}
        </Button>
        {(listed.length > 1 || selectedEvents.length > 0) &&
          (clips.length === 1 || visible('bulkExport')) && (
            <ExportButton
              count={clips.length}
              isAll={selectedEvents.length === 0}
              hasVideo={hasVideo}
              disabled={!hasVideo || isExporting || clips.length === 0}
              onClick={() => void exportClips()}
            />
          )}
        {selectedEvents.length > 0 && (
          <Button
            size="sm"
            variant="ghost"
            icon={<ListPlus />}
            title={t('addSelectedToPlaylist')}
            onClick={() => void addTicked()}
          >
            {t('addN', { n: selectedEvents.length })}
          </Button>
        )}
      </div>
      <EventRows
        events={listed}
        rowPx={ROW_PX}
        rowOf={(event) => (
          <AnalysisEventRow
            event={event}
            label={eventSequenceLabel(event, sequences)}
            person={eventPerson(event, players)}
            teamName={match[event.teamId === 'away' ? 'awayTeam' : 'homeTeam'].name}
            isSelected={event.id === selectedId}
            isTicked={ticked.has(event.id)}
            actions={actions}
          />
        )}
        emptyText={t(total === 0 ? 'noEventsYet' : 'noEventsMatchFilter')}
        onMenu={(id, x, y) => setMenu({ id, x, y })}
      />
      <div className="contents [&>div]:mx-0 [&>div]:px-3">
        <PlaylistsSection
          isOpen={arePlaylistsOpen}
          onToggle={() => setPlaylistsOpen(!arePlaylistsOpen)}
          selectedEvents={selectedEvents}
          onClearSelection={clear}
        />
      </div>
      {asked && (
        <Menu
          open
          onOpenChange={() => setMenu(null)}
          trigger={<span className="fixed" style={{ left: menu.x, top: menu.y }} />}
          heading={<EventName label={eventSequenceLabel(asked, sequences)} />}
          items={[
            { icon: <Play />, label: pick('Play clip', 'تشغيل المقطع'), onSelect: () => onPlay(asked) },
            { icon: <Pencil />, label: t('editEvent'), onSelect: () => setEditedId(asked.id) },
            ...(sharing?.entries(asked) ?? []),
            'separator',
            ...CLIP_CHOICES.map((choice) => ({
              icon: <Download />,
              label: choice.label[lang],
              onSelect: () => void exportEventClip(asked, choice),
            })),
            'separator',
            { icon: <Trash2 />, label: t('deleteEvent'), onSelect: () => void remove(asked), danger: true },
            {
              icon: <Eraser />,
              label: t('deleteDrawings'),
              onSelect: () => void removeDrawings(asked),
              danger: true,
            },
          ]}
        />
      )}
      {edited && <EventEditorDialog key={edited.id} event={edited} onClose={() => setEditedId(null)} />}
      {exportDialog}
      {question}
      {playlistDialog}
    </aside>
  );
}

interface ExportButtonProps {
  /**
   * The number of clips that a click would export, which can be 0 when the ticked events are not
   * listed.
   */
  count: number;
  /** Of the list, not only those that are ticked. */
  isAll: boolean;
  hasVideo: boolean;
  disabled: boolean;
  onClick: () => void;
}

/**
 * `disabled` and `onClick` travel in the rest to the Button, while `hasVideo` just picks the
 * tooltip that explains a disabled button. The number is formatted as `en` in both languages, so
 * 1200 reads "1,200" in the Arabic text too.
 */
function ExportButton({ count, isAll, hasVideo, ...button }: ExportButtonProps) {
  const { t } = useLang();
  const pick = usePick();
  const title = isAll
    ? pick('Export every clip in the list', 'تصدير كل المقاطع الظاهرة في القائمة')
    : t('exportSelectedClips');
  return (
    <Button
      {...button}
      size="sm"
      variant="ghost"
      icon={<Download />}
      title={hasVideo ? title : t('uploadVideoFirst')}
      className="ms-auto"
    >
      {isAll
        ? pick(`Export all (${count.toLocaleString('en')})`, `تصدير الكل (${count.toLocaleString('en')})`)
        : t('exportN', { n: count })}
    </Button>
  );
}

/**
 * Takes the untranslated label and translates it here, as the row does for itself.
 */
function EventName({ label }: { label: string }) {
  const { lang } = useLang();
  return <b className="text-foreground">{translateSequenceLabel(label, lang)}</b>;
}
