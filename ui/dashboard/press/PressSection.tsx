/*
 * Lays its children out in as many equal columns of at least 22rem as fit, under one accessible
 * name.
 */
import type { ReactNode } from 'react';
import { usePick } from '../../core/texts/lang';

export function PressSection({ children }: { children: ReactNode }) {
  const pick = usePick();
  return (
    <section
      aria-label={pick('Press & PPDA', 'الضغط و PPDA')}
      className="grid min-w-0 grid-cols-[repeat(auto-fit,minmax(22rem,1fr))] content-start gap-3"
    >
      {children}
    </section>
  );
}
