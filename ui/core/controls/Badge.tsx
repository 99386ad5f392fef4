import type { ComponentProps } from 'react';
import { cx } from '../cx';

const TONES = {
  neutral: 'bg-muted-foreground/15 text-foreground',
  primary: 'bg-primary/18 text-primary',
  success: 'bg-success/18 text-success',
  warning: 'bg-warning/18 text-warning',
  danger: 'bg-destructive/18 text-danger-text',
};

interface BadgeProps extends ComponentProps<'span'> {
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
