import type { ComponentProps, KeyboardEvent } from 'react';
import { Dialog } from '../../core/controls/Dialog';
import { useOverlayContainer } from '../../core/page/useOverlayContainer';

interface QuestionDialogProps extends Omit<ComponentProps<typeof Dialog>, 'open' | 'onClose'> {
  onCancel: () => void;
  /** Enter. Missing while something is still to be answered. */
  onConfirm?: () => void;
}

/** A question about an event over the window. Only a "Cancel" drops the event: a press beside the question does not. */
export function QuestionDialog({ onCancel, onConfirm, ...dialog }: QuestionDialogProps) {
  const confirmByKey = (event: KeyboardEvent) => {
    const onButton = event.target instanceof Element && event.target.closest('button');
    if (event.key !== 'Enter' || event.repeat || onButton || !onConfirm) return;
    event.preventDefault();
    onConfirm();
  };
  return (
    <Dialog
      open
      onClose={onCancel}
      staysOnOutsidePress
      container={useOverlayContainer()}
      onKeyDown={confirmByKey}
      // Enter is meant for the question, not for the button that was clicked last.
      onMouseDown={(event) => event.preventDefault()}
      {...dialog}
    />
  );
}
