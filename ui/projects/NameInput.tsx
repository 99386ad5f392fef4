import type { ComponentProps } from 'react';
import { TextInput } from '../core/controls/TextInput';
import { cx } from '../core/cx';
import { useLang } from '../core/texts/lang';

/**
 * For names, which may be Arabic in English forms and the other way round: the text reads in its own direction,
 * but stands where the form's other texts do.
 */
export function NameInput({ className, ...props }: ComponentProps<typeof TextInput>) {
  const { dir } = useLang();
  return (
    <TextInput dir="auto" {...props} className={cx(dir === 'rtl' ? 'text-right' : 'text-left', className)} />
  );
}
