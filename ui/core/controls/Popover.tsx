/*
 * A floating panel opened by a button, on top of Radix. It keeps its own open state so that
 * closeWithTip can close it when a tip inside has used up Escape.
 */
import { Popover as Radix } from 'radix-ui';
import { type ComponentProps, type ReactElement, useId, useState } from 'react';
import { cx } from '../cx';
import { closeWithTip } from './Hint';

interface PopoverProps extends ComponentProps<typeof Radix.Content> {
  /** The button that opens it. */
  trigger: ReactElement;
  /** Leave both out and it opens and closes by itself. */
  open?: boolean;
  onOpenChange?: (open: boolean) => void;
}

export function Popover({ trigger, open, onOpenChange, className, ...props }: PopoverProps) {
  // The panel is named after its button, unless the caller gives an aria-label, which
  // aria-labelledby would otherwise override.
  const triggerId = useId();
  const [isOpen, setIsOpen] = useState(false);
  // The own state follows along even when the caller passes open, but open wins then: the panel
  // closes only once the caller changes it.
  const change = (next: boolean) => {
    setIsOpen(next);
    onOpenChange?.(next);
  };
  return (
    <Radix.Root open={open ?? isOpen} onOpenChange={change}>
      <Radix.Trigger id={triggerId} asChild>
        {trigger}
      </Radix.Trigger>
      <Radix.Portal>
        <Radix.Content
          align="start"
          sideOffset={4}
          collisionPadding={8}
          onKeyDown={closeWithTip(() => change(false))}
          aria-labelledby={props['aria-label'] ? undefined : triggerId}
          {...props}
          className={cx(
            'z-[60] max-h-(--radix-popover-content-available-height) w-72 animate-pop overflow-y-auto rounded-lg border bg-popover p-3 text-popover-foreground shadow-xl outline-none',
            className,
          )}
        />
      </Radix.Portal>
    </Radix.Root>
  );
}
