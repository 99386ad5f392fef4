import { Switch as Radix } from 'radix-ui';
import { type ComponentProps, type ReactNode, useId } from 'react';
import { cx } from '../cx';

interface SwitchProps extends Omit<ComponentProps<'button'>, 'onChange' | 'value'> {
  checked: boolean;
  onChange: (checked: boolean) => void;
  label: ReactNode;
  /** A second, quieter line below the label. */
  text?: ReactNode;
}

/** For settings that apply at once. The label stands at the start, the switch at the end of the row. */
export function Switch({ checked, onChange, label, text, className, ...props }: SwitchProps) {
  const id = useId();
  return (
    <div className={cx('flex min-h-8 items-center justify-between gap-4', className)}>
      <label htmlFor={id} className="min-w-0 flex-1">
        {label}
        {text && <span className="block text-muted-foreground text-xs">{text}</span>}
      </label>
      <Radix.Root
        id={id}
        checked={checked}
        onCheckedChange={onChange}
        {...props}
        className="group relative h-[1.125rem] w-8 shrink-0 rounded-full bg-muted-foreground/40 transition-colors disabled:opacity-45 data-[state=checked]:bg-primary"
      >
        <Radix.Thumb className="absolute start-0.5 top-0.5 size-3.5 rounded-full bg-white shadow-sm transition-[inset-inline-start] duration-150 data-[state=checked]:start-[calc(100%-1rem)]" />
      </Radix.Root>
    </div>
  );
}
