import { Popover as Radix } from 'radix-ui';
import type { ComponentProps, ReactElement } from 'react';
import { cx } from '../cx';

interface PopoverProps extends ComponentProps<typeof Radix.Content> {
  /** The button that opens it. */
  trigger: ReactElement;
  /** Leave both out and it opens and closes by itself. */
  open?: boolean;
  onOpenChange?: (open: boolean) => void;
}

export function Popover({ trigger, open, onOpenChange, className, ...props }: PopoverProps) {
  return (
    <Radix.Root open={open} onOpenChange={onOpenChange}>
      <Radix.Trigger asChild>{trigger}</Radix.Trigger>
      <Radix.Portal>
        <Radix.Content
          align="start"
          sideOffset={4}
          collisionPadding={8}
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
