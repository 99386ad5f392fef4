import { useVirtualizer } from '@tanstack/react-virtual';
import { type MouseEvent, type ReactNode, useRef } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';

interface EventRowsProps {
  events: readonly MatchEvent[];
  /** Rows may be higher. */
  rowPx: number;
  rowOf: (event: MatchEvent) => ReactNode;
  /** Said where the list would stand when it has no rows. */
  emptyText: string;
  onMenu: (eventId: string, x: number, y: number) => void;
  className?: string;
}

/** A list of events that draws only the rows in sight. */
export function EventRows({ events, rowPx, rowOf, emptyText, onMenu, className }: EventRowsProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const rows = useVirtualizer({
    count: events.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowPx,
    getItemKey: (index) => events[index]?.id ?? index,
    overscan: 8,
  });
  const openMenu = (press: MouseEvent) => {
    const row = press.target instanceof Element && press.target.closest<HTMLElement>('[data-event-id]');
    if (!row) return;
    press.preventDefault();
    onMenu(row.dataset.eventId!, press.clientX, press.clientY);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the buttons inside have the focus, and the menu key works on them
    <div
      ref={scroller}
      onContextMenu={openMenu}
      className={cx('min-h-24 flex-1 overflow-y-auto overscroll-contain border-t', className)}
    >
      {events.length === 0 && (
        <p className="text-balance px-6 py-8 text-center text-muted-foreground">{emptyText}</p>
      )}
      <ul className="relative" style={{ height: rows.getTotalSize() }}>
        {rows.getVirtualItems().map(({ index, key, start }) => {
          const event = events[index];
          return (
            event && (
              <li
                key={key}
                ref={rows.measureElement}
                data-index={index}
                data-event-id={event.id}
                className="absolute inset-x-0 top-0"
                style={{ translate: `0 ${start}px` }}
              >
                {rowOf(event)}
              </li>
            )
          );
        })}
      </ul>
    </div>
  );
}
