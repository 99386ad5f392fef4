/*
 * Wraps a board and opens one menu for whichever of its buttons is right-clicked. The handler on
 * the wrapper reads the button's id from the event target and stores it with the pointer position.
 * While that state is set and the id is still among the buttons, the menu is mounted at that
 * position. The commands passed as props decide which entries exist, and each is called with the
 * button's id. Closing the menu clears the state.
 */
import { Copy, ListPlus, Move, Pencil, RotateCcw, Trash2 } from 'lucide-react';
import { type MouseEvent, type ReactNode, useState } from 'react';
import { Menu, type MenuEntry, type MenuItem } from '../../core/controls/Menu';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import type { ButtonCommands } from '../boardEditing';
import { tagButtonIdAt } from './tagButtonIdAt';

/**
 * Calls a hook, so it has to run on every render of its caller.
 */
function useMenuItems({ id, type, clickCount }: TagButtonConfig, commands: ButtonCommands): MenuItem[] {
  const pick = usePick();
  // Gives a list of one entry, or an empty one without a command, so that sections can spread it
  // with no checks of their own.
  const entry = (
    command: ((buttonId: string) => void) | undefined,
    icon: ReactNode,
    label: ReactNode,
    more?: Partial<MenuEntry>,
  ): MenuEntry[] => (command ? [{ icon, label, onSelect: () => command(id), ...more }] : []);

  const { editButton, addLinkedSubTag, duplicateButton, toggleEditMode, resetButtonCounter, deleteButton } =
    commands;
  // Three sections. Empty ones are dropped before the separators go in, so none leads the menu or
  // stands twice: with only reset and delete given, the result is reset, separator, delete.
  return [
    [
      ...entry(editButton, <Pencil />, pick('Edit button', 'تعديل الزر')),
      ...entry(
        type === 'category' ? addLinkedSubTag : undefined,
        <ListPlus />,
        pick('Add a Sub Tag category', 'إضافة فئة Sub Tag'),
      ),
      ...entry(duplicateButton, <Copy />, pick('Duplicate', 'تكرار')),
      ...entry(toggleEditMode, <Move />, pick('Turn moving on or off', 'تفعيل/تعطيل التحريك')),
    ],
    entry(
      resetButtonCounter,
      <RotateCcw />,
      <>
        {pick('Reset counter', 'تصفير العدّاد')}
        {clickCount > 0 && <span className="text-muted-foreground tabular-nums"> ({clickCount})</span>}
      </>,
    ),
    entry(deleteButton, <Trash2 />, pick('Delete', 'حذف'), { danger: true }),
  ]
    .filter((section) => section.length > 0)
    .flatMap((section, index): MenuItem[] => (index > 0 ? ['separator', ...section] : section));
}

interface OpenMenuProps extends ButtonCommands {
  btn: TagButtonConfig;
  x: number;
  y: number;
  onClose: () => void;
}

function OpenMenu({ btn, x, y, onClose, ...commands }: OpenMenuProps) {
  const { lang } = useLang();
  // The trigger is an empty span fixed at the pointer, which gives the menu a point to hang on.
  // The component is mounted only while the menu is open, so a change of that state can only mean
  // closing.
  return (
    <Menu
      open
      onOpenChange={onClose}
      trigger={<span className="fixed" style={{ left: x, top: y }} />}
      heading={
        <>
          {btn.type === 'descriptor' ? 'Sub Tag' : 'Main Tag'} •{' '}
          <bdi className="font-bold text-foreground">{translateLabel(btn.label, lang)}</bdi>
        </>
      }
      items={useMenuItems(btn, commands)}
    />
  );
}

interface TagButtonContextMenuProps extends ButtonCommands {
  buttons: readonly TagButtonConfig[];
  /** The board that shows them. */
  children: ReactNode;
}

/** The menu of every button of a board. There is none until it is asked for: pressing a button costs nothing. */
export function TagButtonContextMenu({ buttons, children, ...commands }: TagButtonContextMenuProps) {
  const [asked, setAsked] = useState<{ id: string; x: number; y: number } | null>(null);
  // Looked up afresh on each render: label and count stay current, and the menu goes away when its
  // button is deleted.
  const btn = asked && buttons.find(({ id }) => id === asked.id);

  const ask = (event: MouseEvent) => {
    const id = tagButtonIdAt(event.target);
    // Between the buttons the browser's own menu still opens, as its default is not prevented.
    if (!id) return;
    event.preventDefault();
    setAsked({ id, x: event.clientX, y: event.clientY });
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the buttons inside have the focus, and the menu key works on them
    <div className="contents" onContextMenu={ask}>
      {children}
      {btn && <OpenMenu {...commands} {...asked} btn={btn} onClose={() => setAsked(null)} />}
    </div>
  );
}
