/*
 * A centred placeholder for a place with nothing to show: a title, with an icon, a text and
 * actions where given. A part left out brings no wrapper either, so it leaves no gap.
 */
import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../cx';

/**
 * The title attribute of a div takes only a string, so it is dropped here to let the heading be
 * any node.
 */
interface EmptyStateProps extends Omit<ComponentProps<'div'>, 'title'> {
  icon?: ReactNode;
  title: ReactNode;
  /** What the user can do about it. */
  text?: ReactNode;
  action?: ReactNode;
}

export function EmptyState({ icon, title, text, action, className, ...props }: EmptyStateProps) {
  return (
    <div
      {...props}
      className={cx('flex flex-col items-center justify-center px-6 py-10 text-center', className)}
    >
      {icon && (
        <span className="mb-3 grid size-11 place-items-center rounded-xl bg-muted text-muted-foreground [&_svg]:size-5">
          {icon}
        </span>
      )}
      <p className="font-medium text-base">{title}</p>
      {text && <p className="mt-1 max-w-sm text-balance text-muted-foreground">{text}</p>}
      {action && <div className="mt-4 flex flex-wrap justify-center gap-2">{action}</div>}
    </div>
  );
}
