import { createContext, type ReactNode, useContext } from 'react';
import { cx } from '../core/cx';
import type { Language } from '../core/data/records';

/** In which language the narrative was written: a change of the interface does not translate it. */
export const WrittenIn = createContext<Language>('en');

/** Handball's systems, such as 6-0, stay on one line, and in their order among Arabic words. */
const unbroken = (text: string) => text.replace(/(?<!\d)(\d)-(\d)(?!\d)/g, '\u2066$1\u2011$2\u2069');

interface WrittenProps {
  children: string;
  as?: 'p' | 'li' | 'dd';
  className?: string;
}

/** A text of the narrative, in its own direction and with its line breaks; "—" for an empty one. */
export function Written({ children, as: Element = 'p', className }: WrittenProps) {
  const lang = useContext(WrittenIn);
  return (
    <Element
      lang={lang}
      dir={lang === 'ar' ? 'rtl' : 'ltr'}
      className={cx('wrap-anywhere whitespace-pre-line text-pretty', className)}
    >
      {unbroken(children || '—')}
    </Element>
  );
}

/** A list with marks on the side where its language begins. */
export function Bullets({ items, className }: { items: readonly string[]; className?: string }): ReactNode {
  const lang = useContext(WrittenIn);
  return (
    <ul
      dir={lang === 'ar' ? 'rtl' : 'ltr'}
      className={cx('list-disc ps-4 marker:text-muted-foreground', className)}
    >
      {items.map((item, index) => (
        <Written key={index} as="li">
          {item}
        </Written>
      ))}
    </ul>
  );
}
