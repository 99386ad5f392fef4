/*
 * Wraps a Radix slider, which works with a list of values, as a control for one number. The caller
 * holds that number; `min`, `max`, `step`, `disabled` and `dir` reach the root through the
 * remaining props.
 */
import { Slider as Radix } from 'radix-ui';
import type { ComponentProps } from 'react';
import { cx } from '../cx';
import { useFieldLink } from './Field';

interface SliderProps extends Omit<ComponentProps<'span'>, 'onChange' | 'defaultValue' | 'dir'> {
  value: number;
  onChange: (value: number) => void;
  /** Once, when the user lets go. */
  onCommit?: (value: number) => void;
  label: string;
  min?: number;
  max?: number;
  step?: number;
  disabled?: boolean;
  /** Sliders follow the writing direction; those that stand for a time line do not. */
  dir?: 'ltr' | 'rtl';
}

export function Slider({ value, onChange, onCommit, label, className, ...props }: SliderProps) {
  // The thumb is the element with the slider role, so the field's id and description go there; an
  // `id` among the props lands on the root.
  const { id, ...description } = useFieldLink();
  // A value of 40 goes in as [40], and a move to 41 comes back as [41]. Comparing with undefined
  // lets 0 through.
  return (
    <Radix.Root
      value={[value]}
      onValueChange={([next]) => next !== undefined && onChange(next)}
      onValueCommit={([next]) => next !== undefined && onCommit?.(next)}
      {...props}
      className={cx(
        'relative flex h-8 w-full touch-none select-none items-center data-disabled:opacity-45',
        className,
      )}
    >
      <Radix.Track className="relative h-1 grow rounded-full bg-muted-foreground/30">
        <Radix.Range className="absolute h-full rounded-full bg-primary" />
      </Radix.Track>
      <Radix.Thumb
        id={id}
        aria-label={label}
        {...description}
        className="block size-3.5 rounded-full border-2 border-primary bg-background shadow-sm transition-transform hover:scale-115"
      />
    </Radix.Root>
  );
}
