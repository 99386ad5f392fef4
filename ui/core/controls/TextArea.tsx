/*
 * Draws a text area linked to the field around it; the caller's props come later and win over the
 * link's.
 */
import type { ComponentProps } from 'react';
import { cx } from '../cx';
import { useFieldLink } from './Field';
import { INPUT_CLASSES } from './TextInput';

export function TextArea({ className, rows = 3, ...props }: ComponentProps<'textarea'>) {
  const link = useFieldLink();
  return (
    <textarea
      rows={rows}
      {...link}
      {...props}
      className={cx(INPUT_CLASSES, 'min-h-16 resize-y px-2.5 py-1.5', className)}
    />
  );
}
