/*
 * Lets the user change, copy or delete one group from a popover behind a settings button. Colour
 * and shape are reported as soon as they are chosen, while the name is typed into a local draft
 * and reported when the form is submitted. The outer component owns the open state and hands the
 * inner one a way to close, which saving the name, copying and deleting use.
 */
import { Check, Copy, Settings, Trash2, X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Field } from '../../core/controls/Field';
import { IconButton } from '../../core/controls/IconButton';
import { Popover } from '../../core/controls/Popover';
import { TextInput } from '../../core/controls/TextInput';
import { useColorName } from '../../core/texts/colorName';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagGroup } from '../../model/tagPanel';
import { BUTTON_SHAPES } from '../buttons/buttonStyle';
import { ColorInput } from '../subTagEditor/ColorInput';

/**
 * A swatch shows as chosen when its text equals the group's colour exactly, so these must be
 * written as the stored colours are: `#22C55E` would not match `#22c55e`. Any other colour comes
 * from the colour input, and then no swatch is marked.
 */
const GROUP_COLORS = ['#6366f1', '#22c55e', '#ef4444', '#f59e0b', '#06b6d4', '#a855f7', '#ec4899'];

interface GroupSettingsProps {
  group: TagGroup;
  /**
   * Gets just the field that changed, so the receiver has to merge it into the group and keep the
   * rest.
   */
  onUpdate: (changes: Partial<Pick<TagGroup, 'name' | 'color' | 'shape'>>) => void;
  onDuplicate: () => void;
  onDelete: () => void;
}

function GroupSettings({
  group,
  onUpdate,
  onDuplicate,
  onDelete,
  onClose,
}: GroupSettingsProps & { onClose: () => void }) {
  const { lang } = useLang();
  const pick = usePick();
  const nameOf = useColorName();
  // Filled from the group once, at mounting. A name changed elsewhere does not reach the field
  // while it is mounted, and text that is typed but not submitted is never reported.
  const [name, setName] = useState(group.name);
  // Runs for the button and for Enter in the field. Without `preventDefault` the browser would
  // submit the form and load the page anew.
  const rename = (event: FormEvent) => {
    event.preventDefault();
    // A blank name is not accepted: "  " falls back to the old name, so nothing is reported and
    // the popover just closes. " Goals " is saved as "Goals". An unchanged name causes no update
    // either, which spares the editing a change that changes nothing.
    const changed = name.trim() || group.name;
    if (changed !== group.name) onUpdate({ name: changed });
    onClose();
  };
  // Makes a click handler that closes first and acts second. Deleting takes away the group this
  // popover belongs to, so closing is asked for while the group is still there.
  const closeAnd = (act: () => void) => () => {
    onClose();
    act();
  };
  return (
    <>
      <header className="flex items-center justify-between">
        <h4 className="font-semibold">{pick('Group', 'المجموعة')}</h4>
        <IconButton size="sm" icon={<X />} label={pick('Close', 'إغلاق')} onClick={onClose} />
      </header>
      <form onSubmit={rename} className="flex items-end gap-1.5">
        <Field label={pick('Name', 'الاسم')} className="flex-1">
          <TextInput value={name} onChange={(event) => setName(event.target.value)} />
        </Field>
        <IconButton
          type="submit"
          variant="secondary"
          icon={<Check />}
          label={pick('Save name', 'حفظ الاسم')}
        />
      </form>
      <fieldset>
        <legend className="mb-1.5 font-medium text-muted-foreground text-xs">{pick('Color', 'اللون')}</legend>
        <div className="flex items-center justify-between">
          <ColorInput
            label={pick('Color', 'اللون')}
            value={group.color}
            onChange={(color) => onUpdate({ color })}
          />
          {GROUP_COLORS.map((color) => (
            <button
              key={color}
              type="button"
              title={color}
              aria-label={nameOf(color)}
              aria-pressed={color === group.color}
              onClick={() => onUpdate({ color })}
              style={{ backgroundColor: color }}
              className="size-6 rounded-full border border-foreground/25 aria-pressed:ring-2 aria-pressed:ring-ring aria-pressed:ring-offset-2 aria-pressed:ring-offset-popover"
            />
          ))}
        </div>
      </fieldset>
      <fieldset>
        <legend className="mb-1.5 font-medium text-muted-foreground text-xs">
          {pick('Shape (given to all buttons)', 'الشكل (يطبَّق على الأزرار)')}
        </legend>
        <div className="grid grid-cols-6 gap-1">
          {BUTTON_SHAPES.map(({ value, label, icon }) => (
            <button
              key={value}
              type="button"
              title={label[lang]}
              aria-label={label[lang]}
              aria-pressed={value === group.shape}
              onClick={() => onUpdate({ shape: value })}
              className="h-8 rounded-md border bg-surface-2 text-base leading-none hover:border-muted-foreground aria-pressed:border-primary aria-pressed:bg-primary/15"
            >
              {icon}
            </button>
          ))}
        </div>
      </fieldset>
      <footer className="grid grid-cols-2 gap-2 border-t pt-3">
        <Button size="sm" icon={<Copy />} onClick={closeAnd(onDuplicate)}>
          {pick('Duplicate', 'تكرار')}
        </Button>
        <Button size="sm" variant="danger" icon={<Trash2 />} onClick={closeAnd(onDelete)}>
          {pick('Delete', 'حذف')}
        </Button>
      </footer>
    </>
  );
}

/** The settings of one group of a grid board. */
export function GroupSettingsPopover(props: GroupSettingsProps) {
  const pick = usePick();
  // Kept here and not in `GroupSettings`, because the trigger and the buttons inside the popover
  // both have to change it.
  const [isOpen, setOpen] = useState(false);
  // The word beside the icon shows once the surrounding container is wide enough. In a narrow
  // group the icon stands alone, and `title` and `aria-label` still name the button.
  return (
    <Popover
      open={isOpen}
      onOpenChange={setOpen}
      align="end"
      aria-label={pick('Group settings', 'إعدادات المجموعة')}
      className="w-66 space-y-3 font-normal"
      trigger={
        <Button
          size="sm"
          variant="ghost"
          icon={<Settings />}
          title={pick('Group settings', 'إعدادات المجموعة')}
          aria-label={pick('Group settings', 'إعدادات المجموعة')}
          data-no-drag
          className="ms-auto h-6 px-1 data-[state=open]:bg-primary/16 data-[state=open]:text-primary-text"
        >
          <span className="@3xs:inline hidden">{pick('Settings', 'إعدادات')}</span>
        </Button>
      }
    >
      <GroupSettings {...props} onClose={() => setOpen(false)} />
    </Popover>
  );
}
