import { Group, Panel, Separator, useDefaultLayout } from 'react-resizable-panels';
import { Toasts } from '../core/controls/Toasts';
import { useNarrowScreen } from '../core/page/useNarrowScreen';
import { EventQuestions } from './EventQuestions';
import { FastTagOverlay } from './fastTag/FastTagOverlay';
import { TagSidePanel } from './TagSidePanel';
import { TagVideoPane } from './TagVideoPane';
import { TAG_NOTICES } from './tagNotice';
import { useTagging } from './useTagging';

const LAYOUTS = {
  wide: {
    id: 'tag-view-h',
    orientation: 'horizontal',
    video: { defaultSize: '70%', minSize: '30%' },
    side: { defaultSize: '30%', minSize: '18%', maxSize: '60%' },
  },
  narrow: {
    id: 'tag-view-mobile',
    orientation: 'vertical',
    video: { defaultSize: '38%', minSize: '20%' },
    side: { defaultSize: '62%', minSize: '25%', maxSize: '80%' },
  },
} as const;

// Over the picture, where nothing is pressed, and below the player's own line of notices.
const NOTICE_OFFSET = { top: 44, right: 12 };

/** The tagging screen: the match video, and the boards whose buttons turn presses into events. */
export default function TagView() {
  const tagging = useTagging();
  const { id, orientation, video, side } = LAYOUTS[useNarrowScreen() ? 'narrow' : 'wide'];
  const { defaultLayout, onLayoutChanged } = useDefaultLayout({ id });
  const { board, userId, fastTag } = tagging;
  return (
    <>
      <Group
        key={id}
        id={id}
        orientation={orientation}
        defaultLayout={defaultLayout}
        onLayoutChanged={onLayoutChanged}
        className="size-full"
      >
        <Panel id="video" {...video} className="relative">
          <TagVideoPane boardId={board?.id} boardName={board?.name} userId={userId} />
          <Toasts
            id={TAG_NOTICES}
            position="top-right"
            offset={NOTICE_OFFSET}
            style={{ position: 'absolute' }}
          />
        </Panel>
        <Separator className="bg-border transition-colors data-[separator=active]:bg-primary data-[separator=hover]:bg-primary/60 aria-[orientation=horizontal]:h-1 aria-[orientation=vertical]:w-1" />
        <Panel id="side" {...side}>
          <TagSidePanel tagging={tagging} />
        </Panel>
      </Group>
      <EventQuestions {...tagging} />
      <FastTagOverlay step={fastTag.step} onStop={fastTag.toggleFastTag} onCommit={fastTag.commitFastTag} />
    </>
  );
}
