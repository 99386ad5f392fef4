/*
 * Connects the event log to the shared row list: it turns each event into an EventLogRow with its
 * label, team name and selection state, and leaves the placing of the rows to EventRows.
 */
import type { MatchEvent, Player, TeamSide } from '../core/data/records';
import { type EventSequences, eventSequenceLabel } from '../model/eventSequence';
import { EventRows } from '../session/eventList/EventRows';
import { EventLogRow, type RowActions } from './EventLogRow';

/**
 * The row height in pixels as told to EventRows. The row itself sets none: it grows as sub-tags
 * and notes wrap.
 */
const ROW_PX = 52;

interface EventLogVirtualListProps {
  events: readonly MatchEvent[];
  sequences: EventSequences;
  players: readonly Player[];
  teamNames: Record<TeamSide, string>;
  /**
   * A set, so each row finds out whether it is selected without a search through the selection.
   */
  selection: ReadonlySet<string>;
  actions: RowActions;
  /** Said where the list would stand when it has no rows. */
  emptyText: string;
  onMenu: (eventId: string, x: number, y: number) => void;
}

/** The rows of the events, each with its number among its like. */
export function EventLogVirtualList(props: EventLogVirtualListProps) {
  // The label and the team name are resolved here to plain strings, so a row whose texts stay the
  // same is not drawn again.
  const { events, sequences, players, teamNames, selection, actions, emptyText, onMenu } = props;
  return (
    <EventRows
      events={events}
      rowPx={ROW_PX}
      emptyText={emptyText}
      onMenu={onMenu}
      className="-mx-2.5 [scrollbar-gutter:stable]"
      rowOf={(event) => (
        <EventLogRow
          event={event}
          label={eventSequenceLabel(event, sequences)}
          players={players}
          teamName={teamNames[event.teamId]}
          isSelected={selection.has(event.id)}
          actions={actions}
        />
      )}
    />
  );
}
