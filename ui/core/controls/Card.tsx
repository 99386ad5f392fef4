import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../cx';

interface CardProps extends Omit<ComponentProps<'section'>, 'title'> {
  title?: ReactNode;
  /** Buttons at the end of the title row. */
  actions?: ReactNode;
}

/** `className` reaches the card itself; the content keeps its padding. */
export function Card({ title, actions, className, children, ...props }: CardProps) {
  return (
    <section {...props} className={cx('min-w-0 rounded-lg border bg-card text-card-foreground', className)}>
      {(title || actions) && (
        <header className="flex min-h-11 items-center justify-between gap-2 border-b py-1.5 ps-4 pe-2">
          <h2 className="min-w-0 truncate font-semibold text-sm">{title}</h2>
          {actions && <div className="flex shrink-0 items-center gap-1">{actions}</div>}
        </header>
      )}
      <div className="p-4">{children}</div>
    </section>
  );
}
