import type { ReactNode } from 'react';

/** Divides a card. */
export const CardHeading = ({ children }: { children: ReactNode }) => (
  <h4 className="mt-3 mb-1 text-balance font-semibold text-muted-foreground text-xs">{children}</h4>
);
