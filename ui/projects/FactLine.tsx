import { Fragment } from 'react';

interface FactLineProps {
  /** Empty ones are left out. */
  facts: (string | false | null | undefined)[];
  separator?: string;
}

/** Short facts in one line. Each keeps its own direction: a date must not run into an English name before it. */
export function FactLine({ facts, separator = ' · ' }: FactLineProps) {
  return (
    <span className="block truncate text-muted-foreground text-xs">
      {facts.filter(Boolean).map((fact, index) => (
        <Fragment key={index}>
          {index > 0 && separator}
          <bdi>{fact}</bdi>
        </Fragment>
      ))}
    </span>
  );
}
