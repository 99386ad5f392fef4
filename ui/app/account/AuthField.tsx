import { CircleAlert } from 'lucide-react';
import { type ComponentProps, type ReactNode, useId } from 'react';
import { INPUT_CLASSES } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';

interface AuthFieldProps extends Omit<ComponentProps<'input'>, 'size'> {
  /** The accessible name; it shows inside the empty box unless there is another placeholder. */
  label: string;
  icon: ReactNode;
  end?: ReactNode;
  problem?: string;
  /** Addresses and passwords run from left to right in every language. */
  latin?: boolean;
}

/** A large text box with its icon, as the sign-in screens use it. */
export function AuthField({ label, icon, end, problem, latin, className, ...input }: AuthFieldProps) {
  const { dir } = useLang();
  const id = useId();
  return (
    <div className={className}>
      <div className="relative">
        <span className="pointer-events-none absolute inset-y-0 start-0 flex w-10 items-center justify-center text-muted-foreground [&_svg]:size-4">
          {icon}
        </span>
        <input
          aria-label={label}
          placeholder={label}
          dir={latin && input.value ? 'ltr' : undefined}
          aria-invalid={problem ? true : undefined}
          aria-describedby={problem ? id : undefined}
          {...input}
          // Beside its icon, whatever the direction of the text.
          className={cx(INPUT_CLASSES, 'h-11 px-10 text-base', dir === 'rtl' && 'text-right')}
        />
        {end && <span className="absolute inset-y-0 end-0 flex w-10 items-center justify-center">{end}</span>}
      </div>
      {problem && (
        <p id={id} className="mt-1.5 flex gap-1 text-danger-text text-xs">
          <CircleAlert className="mt-0.5 size-3.5 shrink-0" aria-hidden />
          {problem}
        </p>
      )}
    </div>
  );
}
