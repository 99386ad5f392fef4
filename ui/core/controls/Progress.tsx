/*
 * A progress bar for known and unknown amounts of work. A number sets the width of the bar; null
 * shows a sweeping one and leaves out aria-valuenow, which tells screen readers that the progress
 * is indeterminate.
 */
import type { ComponentProps } from 'react';
import { clamp } from '../clamp';
import { cx } from '../cx';

interface ProgressProps extends ComponentProps<'div'> {
  /** Percent from 0 to 100; null while the amount of work is unknown. */
  value: number | null;
  label: string;
}

export function Progress({ value, label, className, ...props }: ProgressProps) {
  // Keeps the bar within its track: 130 becomes 100. The width keeps its decimals while the
  // announced value is rounded, so 66.6 draws 66.6% and reads as 67.
  const percent = value === null ? null : clamp(value, 0, 100);
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent === null ? undefined : Math.round(percent)}
      {...props}
      className={cx('relative h-1.5 w-full overflow-hidden rounded-full bg-muted-foreground/25', className)}
    >
      {percent === null ? (
        <span className="absolute inset-y-0 w-2/5 animate-sweep rounded-full bg-primary" />
      ) : (
        <span
          className="absolute inset-y-0 start-0 rounded-full bg-primary transition-[width] duration-200"
          style={{ width: `${percent}%` }}
        />
      )}
    </div>
  );
}
