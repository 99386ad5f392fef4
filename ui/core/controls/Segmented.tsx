/*
 * A row of choices of which one is chosen, on top of the Radix toggle group. The chosen value
 * lives with the caller: a press goes out through onChange, and the row changes once the new value
 * comes back in.
 */
import { ToggleGroup } from 'radix-ui';
import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../cx';

/**
 * Value is narrowed to the texts of the options, so onChange gives the caller one of them and not
 * just a string. The div's own onChange and defaultValue are dropped, as they would clash with
 * that.
 */
interface SegmentedProps<Value extends string>
  extends Omit<ComponentProps<'div'>, 'onChange' | 'dir' | 'defaultValue'> {
  value: Value;
  /**
   * Not called for an empty text, so no option may have '' as its value: it could never be chosen.
   */
  onChange: (value: Value) => void;
  options: readonly { value: Value; label: ReactNode; icon?: ReactNode; disabled?: boolean }[];
  /** The accessible name of the group. */
  label: string;
  size?: 'sm' | 'md';
}

/** One of a few choices, all in sight. */
export function Segmented<Value extends string>({
  value,
  onChange,
  options,
  label,
  size = 'md',
  className,
  ...props
}: SegmentedProps<Value>) {
  return (
    <ToggleGroup.Root
      type="single"
      aria-label={label}
      value={value}
      // Pressing the chosen one again reports an empty text: one always stays chosen.
      onValueChange={(next) => next && onChange(next as Value)}
      {...props}
      className={cx('inline-flex shrink-0 rounded-md border bg-surface-0 p-0.5', className)}
    >
      {options.map((option) => (
        <ToggleGroup.Item
          key={option.value}
          value={option.value}
          disabled={option.disabled}
          className={cx(
            'flex flex-1 items-center justify-center gap-1.5 whitespace-nowrap rounded-sm font-medium text-muted-foreground transition-colors hover:text-foreground disabled:opacity-45 data-[state=on]:bg-surface-3 data-[state=on]:text-foreground [&_svg]:size-3.5',
            size === 'sm' ? 'h-[1.375rem] px-2 text-xs' : 'h-[1.625rem] px-3 text-sm',
          )}
        >
          {option.icon}
          {option.label}
        </ToggleGroup.Item>
      ))}
    </ToggleGroup.Root>
  );
}
