/*
 * Draws a modal dialog as a panel along the left or right edge of the window. The caller owns
 * `open`: a wish to close only calls `onClose`, and the panel stays until `open` turns false.
 */
import { Dialog as Radix } from 'radix-ui';
import type { ComponentProps } from 'react';
import { cx } from '../cx';
import { useLang } from '../texts/lang';
import { closeWithTip } from './Hint';
import { useReturnFocus } from './useReturnFocus';

/**
 * Physical edges, so a side stays where it is when the writing direction turns; the border faces
 * the page.
 */
const SIDES = { left: 'left-0 border-r', right: 'right-0 border-l' };

interface SheetProps extends Omit<ComponentProps<'div'>, 'title'> {
  open: boolean;
  onClose: () => void;
  /** The accessible name; the content draws its own heading. */
  title: string;
  side?: keyof typeof SIDES;
}

/** A panel over one side of the window. Its content has the whole height and brings its own close button. */
export function Sheet({ open, onClose, title, side = 'right', className, children, ...props }: SheetProps) {
  const { dir } = useLang();
  const { focusDialog, returnFocus } = useReturnFocus();
  // The caller's props are spread after the panel's own, so an `onKeyDown` passed in replaces the
  // closing one instead of joining it. `className` is taken out beforehand and merged.
  return (
    <Radix.Root open={open} onOpenChange={(stillOpen) => !stillOpen && onClose()}>
      <Radix.Portal>
        <Radix.Overlay className="fixed inset-0 z-50 animate-appear bg-overlay" />
        <Radix.Content
          data-modal
          dir={dir}
          aria-describedby={undefined}
          onOpenAutoFocus={focusDialog}
          onCloseAutoFocus={returnFocus}
          onKeyDown={closeWithTip(onClose)}
          {...props}
          className={cx(
            'fixed inset-y-0 z-50 flex w-full max-w-md flex-col bg-background text-foreground shadow-2xl outline-none',
            SIDES[side],
            side === 'right' ? 'animate-from-right' : 'animate-from-left',
            className,
          )}
        >
          <Radix.Title className="sr-only">{title}</Radix.Title>
          {children}
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  );
}
