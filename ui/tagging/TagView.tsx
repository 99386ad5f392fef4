import { useState } from 'react';
import { ScreenPanes } from '../session/ScreenPanes';
import { VideoPaneHeightShell } from '../session/VideoPaneHeightShell';
import { EventQuestions } from './EventQuestions';
import { FastTagOverlay } from './fastTag/FastTagOverlay';
import { TagSidePanel } from './TagSidePanel';
import { TagTimelinePane } from './TagTimelinePane';
import { TagVideoPane } from './TagVideoPane';
import { useTagging } from './useTagging';

const LAYOUTS = {
  wide: {
    id: 'tag-view-h',
    orientation: 'horizontal',
    video: { defaultSize: '70%', minSize: '30%' },
    // No button of a board gets too narrow for its caption.
    side: { defaultSize: '30%', minSize: '372px', maxSize: '60%' },
  },
  narrow: {
    id: 'tag-view-mobile',
    orientation: 'vertical',
    video: { defaultSize: '38%', minSize: '20%' },
    side: { defaultSize: '62%', minSize: '25%', maxSize: '80%' },
  },
} as const;

/** The tagging screen: the match video, and the boards whose buttons turn presses into events. */
export default function TagView() {
  const tagging = useTagging();
  const { board, userId, fastTag } = tagging;
  const [showsTimeline, setShowsTimeline] = useState(false);
  return (
    <>
      <ScreenPanes
        layouts={LAYOUTS}
        video={
          <VideoPaneHeightShell
            storageKey="tag-video-height-v1"
            defaultPct={72}
            className="size-full"
            bottom={showsTimeline && <TagTimelinePane boardId={board?.id} boardName={board?.name} />}
          >
            <TagVideoPane boardId={board?.id} boardName={board?.name} userId={userId} />
          </VideoPaneHeightShell>
        }
        side={
          <TagSidePanel
            tagging={tagging}
            showsTimeline={showsTimeline}
            onToggleTimeline={() => setShowsTimeline(!showsTimeline)}
          />
        }
      />
      <EventQuestions {...tagging} />
      <FastTagOverlay step={fastTag.step} onStop={fastTag.toggleFastTag} onCommit={fastTag.commitFastTag} />
    </>
  );
}
