/*
 * Renders a native details element that lists terms with their meanings. The browser keeps track
 * of whether it is open, so no React state is needed.
 */
import { ChevronDown } from 'lucide-react';

/** A term and what it means. */
export type Explanation = readonly [term: string, meaning: string];

interface ExplainerProps {
  title: string;
  /**
   * The term also serves as the React key, so no term may occur twice in one list. The order given
   * is the order shown.
   */
  entries: readonly Explanation[];
}

/** What the figures of a card mean, for those who ask. */
export function Explainer({ title, entries }: ExplainerProps) {
  return (
    <details className="group/explain -mx-2 mt-2 -mb-2">
      <summary className="flex h-7 cursor-default list-none items-center justify-between gap-2 rounded-md px-2 text-muted-foreground text-xs hover:bg-foreground/7 [&::-webkit-details-marker]:hidden">
        {title}
        <ChevronDown className="size-4 group-open/explain:rotate-180" aria-hidden />
      </summary>
      <dl className="space-y-1.5 px-2 pt-1 pb-2 text-muted-foreground text-xs">
        {entries.map(([term, meaning]) => (
          <div key={term}>
            <dt className="inline font-semibold text-foreground">
              <bdi>{term}</bdi>:
            </dt>{' '}
            <dd className="inline">{meaning}</dd>
          </div>
        ))}
      </dl>
    </details>
  );
}
