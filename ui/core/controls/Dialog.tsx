import { X } from 'lucide-react';
import { Dialog as Radix } from 'radix-ui';
import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../cx';
import { useLang } from '../texts/lang';
import { closeWithTip } from './Hint';
import { IconButton } from './IconButton';
import { useReturnFocus } from './useReturnFocus';

const SIZES = { sm: 'max-w-sm', md: 'max-w-lg', lg: 'max-w-210', xl: 'max-w-6xl' };

interface DialogProps extends Omit<ComponentProps<'div'>, 'title'> {
  open: boolean;
  /** The user asks to close: Escape, a press outside or the close button. */
  onClose: () => void;
  title: ReactNode;
  /** Stands before the title. */
  icon?: ReactNode;
  description?: ReactNode;
  /** Buttons, the main one last. */
  footer?: ReactNode;
  size?: keyof typeof SIZES;
  /** False while work runs that must not be lost: only the footer closes the dialog then. */
  dismissible?: boolean;
  /** For questions whose answers a slip beside the dialog must not throw away. */
  staysOnOutsidePress?: boolean;
  /** Where it stands: a full-screen video hides the rest of the page. */
  container?: Element;
}

/** The field of a file is hidden behind a button, and takes no focus. */
const FIELDS = '[data-dialog-body] :is(input:not([type=file]), textarea, [role=combobox]):not(:disabled)';

/** The first field of a form or the answer to a question, not the close button, is where the user goes on. */
function focusWhereUserGoesOn(event: Event) {
  const dialog = event.currentTarget as HTMLElement;
  event.preventDefault();
  (dialog.querySelector<HTMLElement>(`${FIELDS}, [data-first-focus]`) ?? dialog).focus();
}

/** Escape takes back what is typed in a field that closes with it, and leaves the dialog open. */
function leaveToField(event: KeyboardEvent) {
  if (event.target instanceof Element && event.target.closest('[data-takes-escape]')) event.preventDefault();
}

export function Dialog({
  open,
  onClose,
  title,
  icon,
  description,
  footer,
  size = 'md',
  dismissible = true,
  staysOnOutsidePress = false,
  container,
  className,
  children,
  ...props
}: DialogProps) {
  const { t, dir } = useLang();
  const { rememberFocus, returnFocus } = useReturnFocus();
  const askToClose = (stillOpen: boolean) => {
    if (!stillOpen && dismissible) onClose();
  };
  return (
    <Radix.Root open={open} onOpenChange={askToClose}>
      <Radix.Portal container={container}>
        <Radix.Overlay
          onKeyDown={closeWithTip(() => askToClose(false))}
          // The dialog keeps the focus, and with it its keys.
          onMouseDown={(event) => {
            if (staysOnOutsidePress && event.target === event.currentTarget) event.preventDefault();
          }}
          className="fixed inset-0 z-50 grid animate-appear place-items-center overflow-hidden bg-overlay p-4"
        >
          <Radix.Content
            data-modal
            dir={dir}
            onOpenAutoFocus={(event) => {
              rememberFocus();
              focusWhereUserGoesOn(event);
            }}
            onCloseAutoFocus={returnFocus}
            onEscapeKeyDown={leaveToField}
            onInteractOutside={(event) => staysOnOutsidePress && event.preventDefault()}
            {...(description ? {} : { 'aria-describedby': undefined })}
            {...props}
            className={cx(
              'flex max-h-[calc(100dvh-2rem)] w-full animate-pop flex-col overflow-hidden rounded-lg border bg-card text-card-foreground shadow-2xl outline-none',
              SIZES[size],
            )}
          >
            <header className="flex items-start gap-3 py-2.5 ps-4 pe-2">
              {icon}
              <div className="wrap-anywhere min-w-0 flex-1 py-1">
                <Radix.Title className="font-semibold text-base">{title}</Radix.Title>
                {description && (
                  <Radix.Description className="mt-0.5 text-muted-foreground text-sm">
                    {description}
                  </Radix.Description>
                )}
              </div>
              {dismissible && <IconButton label={t('close')} icon={<X />} onClick={onClose} />}
            </header>
            {children && (
              <div data-dialog-body className={cx('min-h-0 flex-1 overflow-y-auto border-t p-4', className)}>
                {children}
              </div>
            )}
            {footer && (
              <footer className="flex flex-wrap justify-end gap-2 border-t bg-surface-0/50 px-4 py-3">
                {footer}
              </footer>
            )}
          </Radix.Content>
        </Radix.Overlay>
      </Radix.Portal>
    </Radix.Root>
  );
}
