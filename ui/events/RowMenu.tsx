/*
 * Shows the menu for one event of the log at the place where it was asked for. The items call the
 * same actions as the buttons of the row, while duplicating, adding to a playlist and sharing come
 * from the parent, which also mounts and removes the menu.
 */
import { Copy, ListPlus, Pencil, Play, SquareCheck, SquareX, Trash2 } from 'lucide-react';
import { Menu, type MenuItem } from '../core/controls/Menu';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { translateSequenceLabel } from '../model/uiLabels';
import type { RowActions } from './EventLogRow';

interface RowMenuProps {
  event: MatchEvent;
  label: string;
  /**
   * Undefined when the event has no known player; the heading is then the label alone.
   */
  playerName: string | undefined;
  isSelected: boolean;
  /** Where it was asked for. */
  at: { x: number; y: number };
  actions: RowActions;
  onDuplicate: () => void;
  /** Left out where playlists are hidden. */
  onAddToPlaylist?: () => void;
  /** Ways to send the clip to others. */
  shareEntries?: readonly MenuItem[];
  onClose: () => void;
}

export function RowMenu(props: RowMenuProps) {
  const { event, label, playerName, isSelected, at, actions, onDuplicate, onAddToPlaylist, onClose } = props;
  // The empty default matters: spreading undefined into the list of items would throw.
  const { shareEntries = [] } = props;
  const { lang } = useLang();
  const pick = usePick();
  // Optional entries are spread in, so a missing one leaves no gap. Deleting comes last, behind a
  // separator, away from the harmless items.
  const items: MenuItem[] = [
    { icon: <Play />, label: pick('Play clip', 'تشغيل المقطع'), onSelect: () => actions.play(event) },
    { icon: <Pencil />, label: pick('Edit', 'تعديل'), onSelect: () => actions.edit(event) },
    { icon: <Copy />, label: pick('Duplicate', 'تكرار'), onSelect: onDuplicate },
    ...(onAddToPlaylist
      ? [
          {
            icon: <ListPlus />,
            label: pick('Add to playlist', 'إضافة إلى قائمة التشغيل'),
            onSelect: onAddToPlaylist,
          },
        ]
      : []),
    {
      icon: isSelected ? <SquareX /> : <SquareCheck />,
      label: isSelected ? pick('Deselect', 'إلغاء التحديد') : pick('Select', 'تحديد'),
      // One action for both directions; just the icon and the label depend on the present state.
      onSelect: () => actions.toggle(event.id),
    },
    ...shareEntries,
    'separator',
    { icon: <Trash2 />, label: pick('Delete', 'حذف'), onSelect: () => actions.remove(event), danger: true },
  ];
  // The menu is open as long as it is mounted, so any change of its state means closing. Its
  // trigger is an empty element fixed at the given point of the window, which gives the menu
  // something to stand at.
  return (
    <Menu
      open
      onOpenChange={onClose}
      trigger={<span className="fixed" style={{ left: at.x, top: at.y }} />}
      heading={
        <>
          <b className="text-foreground">{translateSequenceLabel(label, lang)}</b>
          {playerName && (
            <>
              {' · '}
              <bdi>{playerName}</bdi>
            </>
          )}
        </>
      }
      items={items}
    />
  );
}
