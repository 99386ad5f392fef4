import type { ReactNode } from 'react';
import { Group, Panel, type PanelProps, Separator, useDefaultLayout } from 'react-resizable-panels';
import { useNarrowScreen } from '../core/page/useNarrowScreen';
import { usePick } from '../core/texts/lang';

interface PaneLayout {
  /** Names the remembered sizes. */
  id: string;
  orientation: 'horizontal' | 'vertical';
  video: PanelProps;
  side: PanelProps;
}

interface ScreenPanesProps {
  layouts: Readonly<Record<'wide' | 'narrow', PaneLayout>>;
  video: ReactNode;
  side: ReactNode;
}

/** The video and what stands beside it, or below it on a narrow screen. The border can be dragged. */
export function ScreenPanes({ layouts, ...panes }: ScreenPanesProps) {
  const pick = usePick();
  const { id, orientation, video, side } = layouts[useNarrowScreen() ? 'narrow' : 'wide'];
  const { defaultLayout, onLayoutChanged } = useDefaultLayout({ id });
  return (
    <Group
      key={id}
      id={id}
      orientation={orientation}
      defaultLayout={defaultLayout}
      onLayoutChanged={onLayoutChanged}
      className="size-full"
    >
      <Panel id="video" {...video}>
        {panes.video}
      </Panel>
      <Separator
        aria-label={pick('Size of the video', 'حجم الفيديو')}
        className="bg-border transition-colors data-[separator=active]:bg-primary data-[separator=hover]:bg-primary/60 aria-[orientation=horizontal]:h-1 aria-[orientation=vertical]:w-px"
      />
      <Panel id="side" {...side}>
        {panes.side}
      </Panel>
    </Group>
  );
}
