import { useMemo } from 'react';
import { buildEventSequences } from '../../model/eventSequence';
import { eventsInPanelScope } from '../../model/panelScope';
import { useMatchPart } from '../MatchContext';
import { markersOf } from './markers';

/** The events on the timeline, of one board or of all, and the names of all events. */
export function useEventMarkers(panelId: string | undefined, panelName: string | undefined) {
  const events = useMatchPart('events');
  const filteredEvents = useMatchPart('filteredEvents');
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
