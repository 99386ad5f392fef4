/*
 * A square button that shows just an icon, wrapped in a Hint. One label serves as both the
 * accessible name and the tip, and it goes in for both languages, so callers pass a text that
 * suits either.
 */
import type { ReactNode } from 'react';
import { cx } from '../cx';
import { Button, type ButtonProps } from './Button';
import { Hint } from './Hint';

const SQUARE = { sm: 'size-7', md: 'size-8', lg: 'size-10' };

interface IconButtonProps extends Omit<ButtonProps, 'children'> {
  /** The accessible name, also shown as the tip. */
  label: string;
  icon: ReactNode;
  hintSide?: 'top' | 'right' | 'bottom' | 'left';
}

export function IconButton({
  label,
  icon,
  variant = 'ghost',
  size = 'md',
  hintSide,
  className,
  ...props
}: IconButtonProps) {
  return (
    <Hint en={label} ar={label} side={hintSide}>
      <Button
        aria-label={label}
        variant={variant}
        size={size}
        icon={icon}
        {...props}
        className={cx('px-0', SQUARE[size], className)}
      />
    </Hint>
  );
}
