/*
 * Draws a turning icon that is announced as a status when it has a label and hidden from assistive
 * technology otherwise.
 */
import { LoaderCircle } from 'lucide-react';
import type { ComponentProps } from 'react';
import { cx } from '../cx';

interface SpinnerProps extends ComponentProps<'span'> {
  /** Text beside the spinner. Without it the spinner is only decoration. */
  label?: string;
}

export function Spinner({ label, className, ...props }: SpinnerProps) {
  // The props follow both attributes, so a caller can override either.
  return (
    <span
      role={label ? 'status' : undefined}
      aria-hidden={label ? undefined : true}
      {...props}
      className={cx('inline-flex items-center gap-2 text-muted-foreground', className)}
    >
      <LoaderCircle className="size-4 shrink-0 animate-spin" />
      {label}
    </span>
  );
}
