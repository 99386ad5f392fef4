/*
 * A dropdown menu built from a list of items, on top of Radix. Menu lays out the frame and the
 * optional heading and note, and turns each item into a separator or an Entry. Entry then chooses
 * between a plain item and a checkbox item by whether checked is set. No check state is kept here:
 * the caller passes it in and changes it in onSelect.
 */
import { Check } from 'lucide-react';
import { DropdownMenu as Radix } from 'radix-ui';
import type { ComponentProps, ReactElement, ReactNode } from 'react';
import { cx } from '../cx';

export interface MenuEntry {
  label: ReactNode;
  icon?: ReactNode;
  onSelect: () => void;
  danger?: boolean;
  disabled?: boolean;
  /** Set for choices that can be on or off. */
  checked?: boolean;
  /** Keys that do the same, such as "Ctrl+Z". */
  shortcut?: string;
}

export type MenuItem = MenuEntry | 'separator';

interface MenuProps extends Omit<ComponentProps<typeof Radix.Content>, 'children'> {
  /** The button that opens the menu. */
  trigger: ReactElement;
  heading?: ReactNode;
  items: readonly MenuItem[];
  /** What the user should know, below the items. */
  note?: ReactNode;
  /** Leave both out and it opens and closes by itself. */
  open?: boolean;
  /**
   * Also called when the menu opens or closes by itself, so it can be used just to listen.
   */
  onOpenChange?: (open: boolean) => void;
}

export const MENU_CLASSES =
  'z-[70] max-h-(--radix-dropdown-menu-content-available-height) min-w-44 max-w-80 animate-pop overflow-y-auto rounded-md border bg-popover p-1 text-popover-foreground text-sm shadow-xl';

/**
 * A checked of false is not the same as none: it still draws the tick, but invisibly, so the
 * labels of ticked and unticked entries line up. The tick takes the place of the icon, which is
 * not shown then. The shortcut is only displayed; pressing those keys is handled elsewhere.
 */
function Entry({ label, icon, onSelect, danger, disabled, checked, shortcut }: MenuEntry) {
  const content = (
    <>
      {checked !== undefined ? <Check className={cx(!checked && 'invisible')} aria-hidden /> : icon}
      <span className="min-w-0 flex-1 truncate">{label}</span>
      {shortcut && (
        <kbd dir="ltr" className="ms-4 font-sans text-muted-foreground text-xs">
          {shortcut}
        </kbd>
      )}
    </>
  );
  const className = cx(
    'flex min-h-7 cursor-default select-none items-center gap-2.5 rounded-sm px-2 py-1 outline-none data-disabled:opacity-45 data-highlighted:bg-foreground/8 [&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:text-muted-foreground',
    danger && 'text-danger-text data-highlighted:bg-destructive/15 [&_svg]:text-danger-text',
  );
  // Only undefined makes a plain item. With false the entry must stay a checkbox, or screen
  // readers would not hear that it can be turned on.
  if (checked === undefined) {
    return (
      <Radix.Item onSelect={onSelect} disabled={disabled} className={className}>
        {content}
      </Radix.Item>
    );
  }
  return (
    <Radix.CheckboxItem
      checked={checked}
      onCheckedChange={onSelect}
      disabled={disabled}
      className={className}
    >
      {content}
    </Radix.CheckboxItem>
  );
}

/**
 * Not modal, so the page around the open menu stays usable. The trigger is rendered as it is, so
 * it has to accept the props and ref that Radix puts on it. Placement props from the caller win
 * over the defaults, while className is added to them.
 */
export function Menu({ trigger, heading, items, note, open, onOpenChange, className, ...props }: MenuProps) {
  return (
    <Radix.Root modal={false} open={open} onOpenChange={onOpenChange}>
      <Radix.Trigger asChild>{trigger}</Radix.Trigger>
      <Radix.Portal>
        <Radix.Content
          align="start"
          sideOffset={4}
          collisionPadding={8}
          {...props}
          className={cx(MENU_CLASSES, className)}
        >
          {heading && (
            <Radix.Label className="mb-1 border-b px-2 py-1 text-muted-foreground text-xs">
              {heading}
            </Radix.Label>
          )}
          {items.map((item, index) =>
            item === 'separator' ? (
              <Radix.Separator key={index} className="mx-1 my-1 h-px bg-border" />
            ) : (
              <Entry key={index} {...item} />
            ),
          )}
          {note && <p className="mt-1 border-t px-2 py-1.5 text-muted-foreground text-xs">{note}</p>}
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  );
}
