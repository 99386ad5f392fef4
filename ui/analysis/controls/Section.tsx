import type { ReactNode } from 'react';

/** A part of a panel, below a line. */
export const Section = ({ children }: { children: ReactNode }) => (
  <section className="grid gap-1.5 border-t px-3 py-2">{children}</section>
);
