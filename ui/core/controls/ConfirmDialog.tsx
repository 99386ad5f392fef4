/*
 * Asks a question in a small dialog with a cancel and a confirm button. The caller opens and
 * closes it; confirming calls only `onConfirm`. While busy, neither button acts and the dialog
 * can't be dismissed.
 */
import type { ReactNode } from 'react';
import { useLang } from '../texts/lang';
import { Button } from './Button';
import { Dialog } from './Dialog';

interface ConfirmDialogProps {
  open: boolean;
  onClose: () => void;
  onConfirm: () => void;
  title: ReactNode;
  text?: ReactNode;
  confirmLabel?: string;
  /** For what cannot be taken back. */
  danger?: boolean;
  busy?: boolean;
  /** What else the answer decides. */
  children?: ReactNode;
}

export function ConfirmDialog({
  open,
  onClose,
  onConfirm,
  title,
  text,
  confirmLabel,
  danger,
  busy,
  children,
}: ConfirmDialogProps) {
  const { t } = useLang();
  // The first focus goes to cancel for a dangerous question, so a hasty Enter does no harm, and
  // otherwise to confirm. A field among the children comes earlier in the document and wins over
  // both.
  return (
    <Dialog
      open={open}
      onClose={onClose}
      title={title}
      description={text}
      size="sm"
      role="alertdialog"
      dismissible={!busy}
      footer={
        <>
          <Button variant="ghost" onClick={onClose} disabled={busy} data-first-focus={danger || undefined}>
            {t('cancel')}
          </Button>
          <Button
            variant={danger ? 'danger' : 'primary'}
            onClick={onConfirm}
            busy={busy}
            data-first-focus={!danger || undefined}
          >
            {confirmLabel ?? t('confirm')}
          </Button>
        </>
      }
    >
      {children}
    </Dialog>
  );
}
