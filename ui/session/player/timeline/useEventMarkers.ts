import { useMemo } from 'react';
import { eventsInPanelScope } from '../../../model/panelScope';
import { useMatchPart } from '../../MatchContext';
import { useEventSequences } from '../../useEventSequences';
import { markersOf } from './markers';

/** The events on the timeline, of one board or of all, and the names of all events. */
export function useEventMarkers(panelId: string | undefined, panelName: string | undefined) {
  const filteredEvents = useMatchPart('filteredEvents');
  const sequences = useEventSequences();
  const markers = useMemo(
    () =>
      markersOf(
        panelId || panelName ? eventsInPanelScope(filteredEvents, panelName, panelId) : filteredEvents,
      ),
    [filteredEvents, panelId, panelName],
  );
  return { markers, sequences };
}
