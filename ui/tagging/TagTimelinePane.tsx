import { Suspense, useMemo } from 'react';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { eventsInPanelScope } from '../model/panelScope';
import { useMatchPart } from '../session/MatchContext';

const Timeline = lazyWithChunkReload(async () => ({
  default: (await import('../session/largeTimeline/Timeline')).Timeline,
}));

interface TagTimelinePaneProps {
  boardId: string | undefined;
  boardName: string | undefined;
}

/** The large timeline, with the events of the board. */
export function TagTimelinePane({ boardId, boardName }: TagTimelinePaneProps) {
  const events = useMatchPart('filteredEvents');
  const shown = useMemo(
    () => (boardId || boardName ? eventsInPanelScope(events, boardName, boardId) : events),
    [events, boardId, boardName],
  );
  return (
    <Suspense>
      <Timeline eventsOverride={shown} />
    </Suspense>
  );
}
