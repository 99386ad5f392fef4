import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useMemo, useRef } from 'react';
import type { MatchEvent } from '../core/data/records';
import { inOrderOfTime } from '../model/stats/eventDurations';
import { ClipRow } from './ClipRow';

const ROW_PX = 28;
const MOST_ROWS = 10;

interface ClipListProps {
  events: readonly MatchEvent[];
  rowOf?: (event: MatchEvent) => ReactNode;
  /** Of rows that are higher than a clip. */
  rowPx?: (event: MatchEvent) => number;
  /** What is beyond them scrolls. */
  mostRows?: number;
}

/** The clips behind a figure, in the order of the match. Draws only the rows in sight: a figure can count thousands. */
export function ClipList({
  events,
  rowOf = (event) => <ClipRow event={event} />,
  rowPx = () => ROW_PX,
  mostRows = MOST_ROWS,
}: ClipListProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const inOrder = useMemo(() => inOrderOfTime(events), [events]);
  const rows = useVirtualizer({
    count: inOrder.length,
    getScrollElement: () => scroller.current,
    estimateSize: (index) => rowPx(inOrder[index]!),
    // A filter leaves other events in the same places.
    getItemKey: (index) => inOrder[index]!.id,
    initialRect: { width: 0, height: ROW_PX * mostRows },
    overscan: 4,
  });
  return (
    <div ref={scroller} className="-mx-2 overflow-y-auto" style={{ maxHeight: ROW_PX * (mostRows + 0.5) }}>
      <ul className="relative" style={{ height: rows.getTotalSize() }}>
        {rows.getVirtualItems().map(({ index, key, start }) => {
          const event = inOrder[index];
          return (
            event && (
              <li key={key} className="absolute inset-x-0 top-0" style={{ translate: `0 ${start}px` }}>
                {rowOf(event)}
              </li>
            )
          );
        })}
      </ul>
    </div>
  );
}
