import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useLang } from '../../../core/texts/lang';

/** Stands over the part of the picture that is seen. The drawings lie on all of it, and are cut off, enlarged and moved. */
export function OverPicture({ children }: { children: ReactNode }) {
  const { lang } = useLang();
  const mark = useRef<HTMLSpanElement>(null);
  const [area, setArea] = useState<Element | null>(null);
  useLayoutEffect(() => setArea(mark.current!.closest('[data-picture-area]')), []);
  return (
    <>
      <span ref={mark} hidden />
      {area && createPortal(<div dir={lang === 'ar' ? 'rtl' : 'ltr'}>{children}</div>, area)}
    </>
  );
}
