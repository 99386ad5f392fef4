import { useState } from 'react';
import type { MatchEvent } from '../core/data/records';
import { eventsInPanelScope } from '../model/panelScope';
import { actionsOf } from '../model/stats/actions';
import type { TagPanel } from '../model/tagPanel';
import { useMatchPart } from '../session/MatchContext';
import { dashboardPanelKind } from './dashboardPanelKind';
import { panelTabValue } from './dashboardPanels';

/**
 * The board that shows while none was chosen: the first one with events, if there is one. It is decided once, so that no
 * tag that comes in changes the tab under the reader.
 */
export function useOpeningTab(panels: readonly TagPanel[], shownEvents: readonly MatchEvent[]) {
  const allEvents = useMatchPart('events');
  const isLoading = useMatchPart('loadingMatch');
  const [opening, setOpening] = useState<string>();
  if (opening !== undefined || isLoading || panels.length === 0) return opening;
  const isTagged = (panel: TagPanel) => {
    // Its figures are always about the whole match.
    const events = dashboardPanelKind(panel) === 'handball-live' ? allEvents : shownEvents;
    return actionsOf(eventsInPanelScope(events, panel.name, panel.id)).length > 0;
  };
  const decided = panelTabValue(panels.find(isTagged) ?? panels[0]!);
  setOpening(decided);
  return decided;
}
