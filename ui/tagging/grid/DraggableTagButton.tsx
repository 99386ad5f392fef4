/*
 * Wraps a button of the grid with the handlers that `bindButton` gives for it, and fades it while
 * it is the one being dragged. The bar at its edge tells on which side the dragged button would
 * land.
 */
import type { ComponentProps } from 'react';
import { cx } from '../../core/cx';
import type { ButtonDropSpot } from './moveButtonToTarget';
import type { DraggableButton, useButtonDragDrop } from './useButtonDragDrop';

/**
 * Other attributes of a div are passed on after those of `bindButton`, so a handler of the same
 * name given here replaces the one that dragging needs.
 */
interface DraggableTagButtonProps extends ComponentProps<'div'> {
  btn: DraggableButton;
  bindButton: ReturnType<typeof useButtonDragDrop>['bindButton'];
  over: ButtonDropSpot | null;
  isDraggingThis: boolean;
}

/** The frame of a button that can be dragged; it shows where another one would be put in. */
export function DraggableTagButton({
  btn,
  bindButton,
  over,
  isDraggingThis,
  className,
  children,
  ...props
}: DraggableTagButtonProps) {
  // Null unless the pointer is over this very button, so neither ring nor bar shows when the spot
  // is a group or another button.
  const place = over?.kind === 'btn' && over.id === btn.id ? over.place : null;
  return (
    <div
      {...bindButton(btn)}
      {...props}
      className={cx(
        'relative min-w-0 cursor-grab touch-manipulation select-none rounded-lg [&_button]:cursor-grab',
        isDraggingThis && 'scale-95 opacity-40',
        place && 'ring-2 ring-primary',
        className,
      )}
    >
      {children}
      {place && (
        <span
          className={cx(
            'pointer-events-none absolute inset-y-0 w-1 rounded-full bg-primary shadow-[0_0_10px_2px_hsl(var(--primary))]',
            place === 'before' ? '-start-1.5' : '-end-1.5',
          )}
        />
      )}
    </div>
  );
}
