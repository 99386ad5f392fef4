/*
 * Holds the sample matches and the building blocks that the sample screens share. The blocks have
 * no state and know no language: text reaches them translated, and only `fixtureTitle` takes a
 * `Pick` to do that itself.
 */
import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../../core/cx';

/** Names of sample teams, with the day on which they met. */
export const FIXTURES = [
  { home: ['Falcons', 'الصقور'], away: ['Harbour City', 'الميناء'], date: '18 Nov' },
  { home: ['Lakeside', 'البحيرة'], away: ['Falcons', 'الصقور'], date: '12 Nov' },
  { home: ['Falcons', 'الصقور'], away: ['North United', 'اتحاد الشمال'], date: '04 Nov' },
] as const;

/**
 * The argument order is a rule for each pair in these screens: English first, Arabic second. Both
 * are strings, so the compiler does not notice a swap.
 */
export type Pick = (english: string, arabic: string) => string;

/**
 * For the first fixture in English this gives "Falcons vs Harbour City"; the "vs" stays in Arabic
 * too.
 */
export const fixtureTitle = ({ home, away }: (typeof FIXTURES)[number], pick: Pick) =>
  `${pick(home[0], home[1])} vs ${pick(away[0], away[1])}`;

/**
 * `className` is taken out of the props and joined to the panel's own classes. Left in the spread,
 * it would be overwritten by the attribute after it.
 */
export const MockPanel = ({ className, ...props }: ComponentProps<'section'>) => (
  <section {...props} className={cx('rounded-lg border bg-card p-4', className)} />
);

export const MockChip = ({ className, ...props }: ComponentProps<'span'>) => (
  <span
    {...props}
    className={cx('whitespace-nowrap rounded-md bg-secondary px-2 py-0.5 text-xs', className)}
  />
);

interface MockHeadingProps {
  title: string;
  text: string;
  children?: ReactNode;
}

export const MockHeading = ({ title, text, children }: MockHeadingProps) => (
  <header className="flex flex-wrap items-center justify-between gap-3">
    <div>
      <h2 className="font-semibold text-xl">{title}</h2>
      <p className="text-muted-foreground">{text}</p>
    </div>
    {children}
  </header>
);

/** Mown grass, in the colour of the palette. */
export function StripedPitch({ className, children }: { className?: string; children: ReactNode }) {
  // Stripes start at 0, 30, 60 and 90 and are 15 wide, so the last one ends at the edge, 105.
  // Children come last and so lie over the lines; they must be SVG elements placed in the units of
  // the view box.
  return (
    <svg
      viewBox="0 0 105 60"
      aria-hidden
      className={cx('block w-full rounded-md border bg-primary/12 text-primary', className)}
    >
      {[0, 2, 4, 6].map((stripe) => (
        <rect key={stripe} x={stripe * 15} width="15" height="60" fill="currentColor" opacity="0.1" />
      ))}
      <g fill="none" stroke="hsl(var(--foreground))" strokeWidth="0.35" opacity="0.45">
        <rect x="3" y="3" width="99" height="54" />
        <path d="M52.5 3v54" />
        <circle cx="52.5" cy="30" r="8" />
        <path d="M3 16h14v28H3M102 16H88v28h14" />
      </g>
      {children}
    </svg>
  );
}
