import { useVirtualizer } from '@tanstack/react-virtual';
import { type MouseEvent, useRef } from 'react';
import type { MatchEvent, Player, TeamSide } from '../core/data/records';
import { type EventSequences, eventSequenceLabel } from '../model/eventSequence';
import { EventLogRow, type RowActions } from './EventLogRow';

const ROW_PX = 52;

interface EventLogVirtualListProps {
  events: readonly MatchEvent[];
  sequences: EventSequences;
  players: readonly Player[];
  teamNames: Record<TeamSide, string>;
  selection: ReadonlySet<string>;
  actions: RowActions;
  /** Said where the list would stand when it has no rows. */
  emptyText: string;
  onMenu: (eventId: string, x: number, y: number) => void;
}

/** Draws only the rows in sight. */
export function EventLogVirtualList(props: EventLogVirtualListProps) {
  const { events, sequences, players, teamNames, selection, actions, emptyText, onMenu } = props;
  const scroller = useRef<HTMLDivElement>(null);
  const rows = useVirtualizer({
    count: events.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => ROW_PX,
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
      className="-mx-2.5 min-h-24 flex-1 overflow-y-auto overscroll-contain border-t [scrollbar-gutter:stable]"
    >
      {events.length === 0 && (
        <p className="px-6 py-8 text-balance text-center text-muted-foreground">{emptyText}</p>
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
                <EventLogRow
                  event={event}
                  label={eventSequenceLabel(event, sequences)}
                  players={players}
                  teamName={teamNames[event.teamId]}
                  isSelected={selection.has(event.id)}
                  actions={actions}
                />
              </li>
            )
          );
        })}
      </ul>
    </div>
  );
}
