import { useDeferredValue, useMemo } from 'react';
import { buildEventSequences } from '../../model/eventSequence';
import { eventsInPanelScope } from '../../model/panelScope';
import { useMatchData } from '../MatchContext';
import { markersOf } from './markers';

/** The events on the timeline, of one board or of all, and the names of all events. */
export function useEventMarkers(panelId: string | undefined, panelName: string | undefined) {
  const match = useMatchData();
  // A long match has thousands of events: the button that was pressed shows it first.
  const events = useDeferredValue(match.events);
  const filteredEvents = useDeferredValue(match.filteredEvents);
  const sequences = useMemo(() => buildEventSequences(events), [events]);
  const markers = useMemo(
    () =>
      markersOf(
        panelId || panelName ? eventsInPanelScope(filteredEvents, panelName, panelId) : filteredEvents,
      ),
    [filteredEvents, panelId, panelName],
  );
  return { markers, sequences };
}
