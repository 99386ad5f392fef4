/*
 * Renders a short one-line label in a span, coloured by its tone, and hands other span attributes
 * through.
 */
import type { ComponentProps } from 'react';
import { cx } from '../cx';

const TONES = {
  neutral: 'bg-muted-foreground/15 text-foreground',
  primary: 'bg-primary/16 text-primary-text',
  success: 'bg-success/15 text-success',
  warning: 'bg-warning/6 text-warning dark:bg-warning/15',
  danger: 'bg-destructive/16 text-danger-text',
};

interface BadgeProps extends ComponentProps<'span'> {
  /**
   * The names come from the keys of TONES, so a new entry there is accepted here without another
   * change.
   */
  tone?: keyof typeof TONES;
}

export function Badge({ tone = 'neutral', className, ...props }: BadgeProps) {
  return (
    <span
      {...props}
      className={cx(
        'inline-flex h-5 shrink-0 items-center gap-1 whitespace-nowrap rounded-sm px-1.5 font-medium text-2xs tabular-nums [&_svg]:size-3',
        TONES[tone],
        className,
      )}
    />
  );
}
