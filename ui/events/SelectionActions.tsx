/*
 * Draws the row of controls that acts on a selection of events. The toggle for all rows stands
 * there even with nothing selected; the rest appears once at least one event is. The selection
 * belongs to the parent, so editing, duplicating, deleting and clearing go back to it through
 * callbacks, while moves between teams and the exports are started here. The function that moves
 * events is made once in the outer component and handed down to the menu, so a menu item and its
 * matching button run the same patches, notice and clearing.
 */
import {
  ArrowLeftRight,
  ChevronDown,
  Copy,
  Download,
  FileJson,
  FileSpreadsheet,
  ListPlus,
  MoveRight,
  Pencil,
  SquareCheck,
  Trash2,
} from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../core/controls/Button';
import { Menu, type MenuItem } from '../core/controls/Menu';
import { cx } from '../core/cx';
import type { MatchEvent, TeamSide } from '../core/data/records';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { useStore } from '../core/store';
import { counted } from '../core/texts/counted';
import { useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { useClipExports } from '../session/clips/ClipExportProvider';
import { useExportLogClips } from '../session/clips/useExportLogClips';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { usePlaylist } from '../session/playlists/PlaylistProvider';
import type { PlaylistTarget } from '../session/playlists/useAddToPlaylist';
import { useVideoStore } from '../session/videos/VideoSourceProvider';
import { liveEventsLeftOut, teamPatch } from './bulkEdit';
import { exportEventsCsv, exportEventsJson } from './eventFiles';

/**
 * These props go down to the menu and the team hook as a whole, so a new callback added here
 * reaches them without further wiring.
 */
interface SelectionActionsProps {
  selectedEvents: readonly MatchEvent[];
  areAllSelected: boolean;
  onToggleAll: () => void;
  onClear: () => void;
  onEdit: () => void;
  onDuplicate: () => void;
  onDelete: () => void;
  /** Left out where playlists are hidden. */
  onAddToPlaylist?: (target: PlaylistTarget) => void;
  /** Stands at the end of the row. */
  children?: ReactNode;
}

/** Moves the selected events to a team, or each to its other one. */
function useMoveToTeam({ selectedEvents, onClear }: SelectionActionsProps) {
  // The full list of players is needed because a patch depends on which team the player and the
  // receiver of an event belong to.
  const { updateEvents } = useMatchOperations();
  const players = useMatchPart('allPlayers');
  // Collects the patches by event id, hands them over in one call, tells the result and then
  // clears the selection.
  return (to: TeamSide | 'swap') => {
    const patches = new Map(
      selectedEvents.flatMap((event) => {
        // There is no patch for an event that is already on the wanted side or that comes from the
        // handball live board. The empty array makes flatMap drop it, so the map holds just the
        // events that really change.
        const patch = teamPatch(event, to, players);
        return patch ? [[event.id, patch] as const] : [];
      }),
    );
    updateEvents(patches);
    // The counts come from the patches and not from the selection. With two home events and one
    // away event selected, a move to Home reports 1, and a swap reports 3.
    const said = {
      home: {
        en: `${counted(patches.size, 'event')} moved to Home`,
        ar: `الأحداث المنقولة إلى المضيف: ${patches.size}`,
      },
      away: {
        en: `${counted(patches.size, 'event')} moved to Away`,
        ar: `الأحداث المنقولة إلى الضيف: ${patches.size}`,
      },
      swap: {
        en: `${counted(patches.size, 'event')} swapped Home ⇄ Away`,
        ar: `الأحداث التي تبدّل فريقها (مضيف ⇄ ضيف): ${patches.size}`,
      },
    };
    // The detail is undefined when no handball live event was selected; otherwise it tells how
    // many of them stayed as they were.
    showNotice({ kind: 'success', ...said[to], detail: liveEventsLeftOut(selectedEvents) });
    onClear();
  };
}

/**
 * Builds the list of menu items anew on each render from the selection, the playlists and the
 * state of the video. It gets the team move as a prop instead of calling the hook a second time.
 */
function ActionsMenu(props: SelectionActionsProps & { moveToTeam: (to: TeamSide | 'swap') => void }) {
  const { selectedEvents, onEdit, onDuplicate, onDelete, onAddToPlaylist, moveToTeam } = props;
  const { t, lang } = useLang();
  const pick = usePick();
  const players = useMatchPart('allPlayers');
  const { playlists } = usePlaylist();
  // Either a current source or a non-empty list of videos is enough. Without both, the clip export
  // is disabled and its label asks for a video instead.
  const hasVideo = useStore(useVideoStore().state, ({ videos, videoSrc }) =>
    Boolean(videoSrc || videos.length),
  );
  // A state other than null counts as a running export, and a second one can't be started from
  // this menu meanwhile.
  const isExporting = useStore(useClipExports().state, (now) => now !== null);
  // The hook returns the function that starts the export together with a dialog. The dialog has to
  // be rendered, which happens beside the menu at the end of this component.
  const [exportLogClips, dialog] = useExportLogClips();
  const { visible } = useFeatureVisibility();
  const count = selectedEvents.length;

  // The separator is part of this list, so without the callback the whole section goes and no
  // stray line is left in the menu.
  const playlistItems: MenuItem[] = onAddToPlaylist
    ? [
        'separator',
        { icon: <ListPlus />, label: t('newPlaylist'), onSelect: () => onAddToPlaylist('new') },
        ...playlists.map(({ id, name, clips }) => ({
          icon: <ListPlus />,
          label: (
            <>
              <bdi>{name}</bdi> ({clips.length})
            </>
          ),
          // An existing playlist is passed on by its id, whereas the item above passes the word
          // "new" to ask for one that does not exist yet.
          onSelect: () => onAddToPlaylist({ id }),
        })),
      ]
    : [];
  // Kept apart from the other items because it is put in conditionally: for a single selected
  // event in any case, for several only where the feature "bulkExport" is visible.
  const exportClips: MenuItem = {
    icon: <Download />,
    label: hasVideo ? pick('Export clips', 'تصدير المقاطع') : t('uploadVideoFirst'),
    disabled: !hasVideo || isExporting,
    // The result is dropped with void, since a menu item has no use for it.
    onSelect: () => void exportLogClips(selectedEvents),
  };
  const items: MenuItem[] = [
    { icon: <Pencil />, label: pick('Bulk edit…', 'تعديل جماعي…'), onSelect: onEdit },
    { icon: <Copy />, label: pick('Duplicate', 'تكرار'), onSelect: onDuplicate },
    {
      icon: <MoveRight className="rtl:-scale-x-100" />,
      label: pick('Move to Home', 'نقل إلى المضيف'),
      onSelect: () => moveToTeam('home'),
    },
    {
      icon: <MoveRight className="rtl:-scale-x-100" />,
      label: pick('Move to Away', 'نقل إلى الضيف'),
      onSelect: () => moveToTeam('away'),
    },
    {
      icon: <ArrowLeftRight />,
      label: pick('Swap Home / Away', 'تبديل مضيف / ضيف'),
      onSelect: () => moveToTeam('swap'),
    },
    ...playlistItems,
    'separator',
    ...(count === 1 || visible('bulkExport') ? [exportClips] : []),
    {
      icon: <FileSpreadsheet />,
      label: pick('Export CSV', 'تصدير CSV'),
      // Takes the selection as it is, handball live events included, so the notice can use the
      // plain count. Players and language are needed to write names and sub-tags in words. The
      // selection stays, unlike after a move.
      onSelect() {
        exportEventsCsv(selectedEvents, players, lang);
        showNotice({
          kind: 'success',
          en: `${counted(count, 'event')} exported`,
          ar: `الأحداث المصدَّرة: ${count}`,
        });
      },
    },
    {
      icon: <FileJson />,
      label: pick('Export JSON', 'تصدير JSON'),
      // Needs neither players nor language, because the events are written with their stored ids
      // and values.
      onSelect() {
        exportEventsJson(selectedEvents);
        showNotice({
          kind: 'success',
          en: `${counted(count, 'event')} exported as JSON`,
          ar: `الأحداث المصدَّرة بصيغة JSON: ${count}`,
        });
      },
    },
    'separator',
    { icon: <Trash2 />, label: t('delete'), onSelect: onDelete, danger: true },
  ];
  return (
    <>
      <Menu
        trigger={
          <Button size="sm" icon={<ChevronDown />}>
            {pick('Actions', 'إجراءات')} ({count})
          </Button>
        }
        items={items}
      />
      {dialog}
    </>
  );
}

/** What can be done with the selected events. */
export function SelectionActions(props: SelectionActionsProps) {
  const { selectedEvents, areAllSelected, onToggleAll, onClear, onEdit, onDelete } = props;
  const { t } = useLang();
  const pick = usePick();
  // Called even while nothing is selected: React needs the same hooks in the same order on each
  // render, so this can't move into the conditional part below.
  const moveToTeam = useMoveToTeam(props);
  const count = selectedEvents.length;
  // Joins the three team buttons into one strip. Each drops its border at the end side, so that
  // neighbours share a single line, and the last one gets it back. The classes name start and end
  // instead of left and right, which lets the strip turn around in Arabic.
  const side = 'rounded-none border-e-0 first:rounded-s-md last:rounded-e-md last:border-e';
  return (
    <div className="flex flex-wrap items-center gap-1">
      <Button
        size="sm"
        variant="ghost"
        icon={areAllSelected ? <SquareCheck /> : undefined}
        title={areAllSelected ? pick('Deselect all', 'إلغاء تحديد الكل') : pick('Select all', 'تحديد الكل')}
        onClick={onToggleAll}
        // Alone it reads as text, and stands in line with the rows.
        className={cx(count === 0 && '-ms-2.5')}
      >
        {areAllSelected ? pick('All', 'الكل') : pick('Select all', 'تحديد الكل')}
      </Button>
      {count > 0 && (
        <>
          <ActionsMenu {...props} moveToTeam={moveToTeam} />
          <Button
            size="sm"
            onClick={onEdit}
            title={pick(
              'Edit team / half / event type / sub-tag of selected events',
              'تعديل الفريق / الشوط / نوع الحدث / التاج الفرعي للأحداث المحددة',
            )}
          >
            {pick('Edit', 'تعديل')} ({count})
          </Button>
          <fieldset
            title={pick('Move selected events to a team', 'نقل الأحداث المحددة إلى فريق')}
            className="flex"
          >
            <Button size="sm" className={side} onClick={() => moveToTeam('home')}>
              {pick('→ Home', '← مضيف')}
            </Button>
            <Button size="sm" className={side} onClick={() => moveToTeam('away')}>
              {pick('→ Away', '← ضيف')}
            </Button>
            <Button
              size="sm"
              className={side}
              title={pick('Swap each event to the other team', 'نقل كل حدث إلى الفريق الآخر')}
              aria-label={pick('Swap each event to the other team', 'نقل كل حدث إلى الفريق الآخر')}
              onClick={() => moveToTeam('swap')}
            >
              ⇄
            </Button>
          </fieldset>
          <Button
            size="sm"
            title={pick(`Delete ${count} selected event(s)`, `حذف الأحداث المحددة (${count})`)}
            onClick={onDelete}
          >
            {t('delete')} ({count})
          </Button>
          <Button size="sm" variant="ghost" onClick={onClear}>
            {t('clear')}
          </Button>
        </>
      )}
      {props.children}
    </div>
  );
}
