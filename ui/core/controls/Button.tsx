/*
 * Renders a button whose look comes from two class tables, one for the variant and one for the
 * size. While busy, its content stays in the layout but transparent under a spinner, so the width
 * doesn't jump. Other button attributes go through to the element.
 */
import type { ComponentProps, MouseEvent, ReactNode } from 'react';
import { cx } from '../cx';
import { Spinner } from './Spinner';

const VARIANTS = {
  primary: 'bg-primary text-primary-foreground hover:bg-primary/88 active:bg-primary/80',
  secondary: 'border bg-secondary text-secondary-foreground hover:bg-surface-3 active:bg-border',
  outline: 'border border-input-line bg-transparent hover:bg-foreground/6 active:bg-foreground/10',
  ghost: 'text-muted-foreground hover:bg-foreground/7 hover:text-foreground active:bg-foreground/12',
  danger: 'bg-danger text-destructive-foreground hover:bg-danger/88 active:bg-danger/80',
};

const SIZES = {
  sm: 'h-7 gap-1.5 px-2.5 text-xs [&_svg]:size-3.5',
  md: 'h-8 gap-2 px-3 text-sm [&_svg]:size-4',
  lg: 'h-10 gap-2 px-4 text-base [&_svg]:size-[1.125rem]',
};

type ButtonVariant = keyof typeof VARIANTS;
type ButtonSize = keyof typeof SIZES;

export interface ButtonProps extends ComponentProps<'button'> {
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** Shows a spinner in the same space and takes no clicks, yet keeps the focus. */
  busy?: boolean;
  icon?: ReactNode;
}

/**
 * The type defaults to "button" because HTML would otherwise make it a submit button inside a
 * form.
 */
export function Button({
  variant = 'secondary',
  size = 'md',
  busy = false,
  icon,
  className,
  children,
  onClick,
  type = 'button',
  ...props
}: ButtonProps) {
  // A busy button is only marked as disabled for assistive technology, since the real attribute
  // would cost it the focus. Clicks therefore still arrive, and preventing their default also
  // keeps a submit button from sending its form.
  const ignoreClick = (event: MouseEvent) => event.preventDefault();
  return (
    <button
      type={type}
      aria-busy={busy || undefined}
      aria-disabled={busy || undefined}
      onClick={busy ? ignoreClick : onClick}
      {...props}
      className={cx(
        'relative inline-flex shrink-0 select-none items-center justify-center whitespace-nowrap rounded-md font-medium transition-colors duration-100 disabled:cursor-not-allowed disabled:opacity-45 [&_svg]:shrink-0',
        VARIANTS[variant],
        SIZES[size],
        className,
      )}
    >
      {busy ? (
        <>
          <Spinner className="absolute inset-0 justify-center text-current" />
          <span className="inline-flex items-center gap-[inherit] opacity-0">
            {icon}
            {children}
          </span>
        </>
      ) : (
        <>
          {icon}
          {children}
        </>
      )}
    </button>
  );
}
