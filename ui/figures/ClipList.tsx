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
}

/** The clips behind a figure, in the order of the match. Draws only the rows in sight: a figure can count thousands. */
export function ClipList({ events, rowOf = (event) => <ClipRow event={event} /> }: ClipListProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const inOrder = useMemo(() => inOrderOfTime(events), [events]);
  const rows = useVirtualizer({
    count: inOrder.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => ROW_PX,
    initialRect: { width: 0, height: ROW_PX * MOST_ROWS },
    overscan: 4,
  });
  return (
    <div
      ref={scroller}
      className="-mx-2 overflow-y-auto overscroll-contain"
      style={{ maxHeight: ROW_PX * (MOST_ROWS + 0.5) }}
    >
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
