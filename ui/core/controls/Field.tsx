import { CircleAlert } from 'lucide-react';
import { type ComponentProps, createContext, type ReactNode, useContext, useId } from 'react';
import { cx } from '../cx';

interface FieldLink {
  id: string;
  'aria-describedby'?: string;
  'aria-invalid'?: true;
}

const FieldContext = createContext<FieldLink | null>(null);

/** Ties a control to the label, hint and error of the field around it. Empty outside a field. */
export const useFieldLink = (): Partial<FieldLink> => useContext(FieldContext) ?? {};

interface FieldProps extends ComponentProps<'div'> {
  label: ReactNode;
  /** One line of help below the control; an error takes its place. */
  hint?: ReactNode;
  error?: ReactNode;
  /** One control. */
  children: ReactNode;
}

export function Field({ label, hint, error, children, className, ...props }: FieldProps) {
  const id = useId();
  const note = error || hint;
  const link: FieldLink = { id };
  if (note) link['aria-describedby'] = `${id}-note`;
  if (error) link['aria-invalid'] = true;
  return (
    <div {...props} className={cx('flex min-w-0 flex-col gap-1.5', className)}>
      <label htmlFor={id} className="font-medium text-muted-foreground text-xs">
        {label}
      </label>
      <FieldContext value={link}>{children}</FieldContext>
      {note && (
        <p
          id={`${id}-note`}
          role={error ? 'alert' : undefined}
          className={cx('flex gap-1 text-xs', error ? 'text-danger-text' : 'text-muted-foreground')}
        >
          {error && <CircleAlert className="mt-0.5 size-3.5 shrink-0" aria-hidden />}
          <span>{note}</span>
        </p>
      )}
    </div>
  );
}
