import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../cx';
import { useFieldLink } from './Field';

/** The look that text boxes and lists of choices share. */
export const INPUT_CLASSES =
  'w-full min-w-0 rounded-md border border-input-line bg-input-surface text-foreground text-sm transition-colors hover:border-muted-foreground/50 focus-visible:border-ring focus-visible:outline-1 focus-visible:outline-offset-0 aria-invalid:border-destructive disabled:cursor-not-allowed disabled:opacity-50';

interface TextInputProps extends ComponentProps<'input'> {
  /** Stands inside the box, at its start. */
  icon?: ReactNode;
  /** Stands inside the box, at its end: a unit, or a small button. */
  end?: ReactNode;
}

export function TextInput({ icon, end, className, ...props }: TextInputProps) {
  const link = useFieldLink();
  const input = (
    <input
      type="text"
      {...link}
      {...props}
      className={cx(INPUT_CLASSES, 'h-8 px-2.5', icon && 'ps-8', end && 'pe-9', !(icon || end) && className)}
    />
  );
  if (!icon && !end) return input;
  return (
    <div className={cx('relative w-full min-w-0', className)}>
      {icon && (
        <span className="pointer-events-none absolute inset-y-0 start-0 flex w-8 items-center justify-center text-muted-foreground [&_svg]:size-4">
          {icon}
        </span>
      )}
      {input}
      {end && (
        <span className="absolute inset-y-0 end-0 flex items-center px-1 text-muted-foreground text-xs">
          {end}
        </span>
      )}
    </div>
  );
}
