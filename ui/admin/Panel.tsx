import type { ComponentProps, ReactNode } from 'react';
import { Badge } from '../core/controls/Badge';
import { Spinner } from '../core/controls/Spinner';
import { cx } from '../core/cx';
import { friendlyErrorMessage } from '../core/texts/errors';
import { useLang, usePick } from '../core/texts/lang';

interface PanelProps extends Omit<ComponentProps<'section'>, 'title'> {
  title?: ReactNode;
  text?: ReactNode;
  actions?: ReactNode;
}

/** A box whose head stays in sight while its content scrolls. */
export function Panel({ title, text, actions, className, children, ...props }: PanelProps) {
  return (
    <section
      {...props}
      className={cx('flex min-h-0 min-w-0 flex-col overflow-hidden rounded-lg border bg-card', className)}
    >
      {title && (
        <header className="flex min-h-11 shrink-0 items-center gap-2 border-b py-1.5 ps-4 pe-2">
          <div className="min-w-0 flex-1">
            <h2 className="font-semibold">{title}</h2>
            {text && <p className="text-muted-foreground text-xs">{text}</p>}
          </div>
          {actions}
        </header>
      )}
      {children}
    </section>
  );
}

/** A part of a panel, divided from the one above it. */
export function Block({
  title,
  actions,
  className,
  children,
}: {
  title?: ReactNode;
  actions?: ReactNode;
  className?: string;
  children: ReactNode;
}) {
  return (
    <div className={cx('border-t px-4 py-3', className)}>
      {title && (
        <div className="mb-1.5 flex min-h-7 items-center gap-2">
          <h3 className="flex min-w-0 flex-1 items-center gap-2 font-semibold [&_svg]:size-4">{title}</h3>
          {actions}
        </div>
      )}
      {children}
    </div>
  );
}

/** What can't be undone stands apart, at the end of its block. */
export const LastResort = ({ children }: { children: ReactNode }) => (
  <div className="mt-5 flex justify-end border-t border-dashed pt-2.5">{children}</div>
);

/** Beside the button that saves a form. */
export function Unsaved() {
  const pick = usePick();
  return (
    <Badge tone="warning" className="h-8 shrink-0 px-3 text-sm">
      {pick('Unsaved changes', 'تغييرات غير محفوظة')}
    </Badge>
  );
}

/** In place of a list that could not be read: an empty one would say that there is nothing. */
export function NotRead({ error }: { error: unknown }) {
  const { lang } = useLang();
  return (
    <p role="alert" className="p-4 text-danger-text">
      {friendlyErrorMessage(error, undefined, lang)}
    </p>
  );
}

export const QUIET_DANGER = 'text-danger-text hover:text-danger-text';

/** An address, an id or a code: it reads from the left, and stands where the lines around it begin. */
export const Latin = ({ children, className }: { children: ReactNode; className?: string }) => (
  <bdi dir="ltr" className={cx('inline-block max-w-full truncate align-bottom', className)}>
    {children}
  </bdi>
);

export const Waiting = ({ children = '…' }: { children?: ReactNode }) => (
  <p role="status" className="flex items-center gap-2 p-4 text-muted-foreground">
    <Spinner />
    {children}
  </p>
);
