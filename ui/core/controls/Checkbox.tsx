/*
 * Draws a checkbox with three states on top of the Radix one, alone or in a row with its label.
 * The caller owns the state: a press only reports the wanted value through `onChange`.
 */
import { Check, Minus } from 'lucide-react';
import { Checkbox as Radix } from 'radix-ui';
import { type ComponentProps, type ReactNode, useId } from 'react';
import { cx } from '../cx';

interface CheckboxProps extends Omit<ComponentProps<'button'>, 'onChange' | 'value'> {
  /** "indeterminate": some of the things that it stands for are chosen. */
  checked: boolean | 'indeterminate';
  /**
   * Gets a plain boolean: the Radix value is compared with true, so "indeterminate" would arrive
   * as false.
   */
  onChange: (checked: boolean) => void;
  /** Without a visible label pass `aria-label`. */
  label?: ReactNode;
}

export function Checkbox({ checked, onChange, label, className, ...props }: CheckboxProps) {
  const id = useId();
  // The check mark is also picked for an unchecked box, but Radix renders the indicator only when
  // checked or indeterminate.
  const Mark = checked === 'indeterminate' ? Minus : Check;
  const box = (
    <Radix.Root
      id={id}
      checked={checked}
      onCheckedChange={(next) => onChange(next === true)}
      {...props}
      className={cx(
        'flex size-4 shrink-0 items-center justify-center rounded-xs border border-muted-foreground/60 transition-colors disabled:opacity-45 data-[state=checked]:border-primary data-[state=indeterminate]:border-primary data-[state=checked]:bg-primary data-[state=indeterminate]:bg-primary',
        !label && className,
      )}
    >
      <Radix.Indicator className="text-primary-foreground">
        <Mark className="size-3" strokeWidth={3.5} aria-hidden />
      </Radix.Indicator>
    </Radix.Root>
  );
  // `className` goes to the outermost element: the box here, the row when there is a label.
  if (!label) return box;
  return (
    <div className={cx('flex min-h-7 items-center gap-2', className)}>
      {box}
      <label htmlFor={id} className="min-w-0">
        {label}
      </label>
    </div>
  );
}
