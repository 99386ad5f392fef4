/*
 * Shows the video and a side pane as two resizable panels, in the layout that fits the width of
 * the screen. The chosen layout's id serves as the React key and as the name of the remembered
 * sizes, so the two levels stay in step. Remembered sizes come first; without them the layout's
 * own defaults apply. A layout that gives a preferred side width is fitted again at each window
 * resize, until the user takes over the border.
 */
import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import {
  Group,
  Panel,
  type PanelProps,
  Separator,
  useDefaultLayout,
  useGroupRef,
} from 'react-resizable-panels';
import { useNarrowScreen } from '../core/page/useNarrowScreen';
import { usePick } from '../core/texts/lang';

interface PaneLayout {
  /** Names the remembered sizes. */
  id: string;
  orientation: 'horizontal' | 'vertical';
  video: PanelProps;
  side: PanelProps;
  /** The width that suits the side in the present window, until the user drags the border. */
  sidePx?: () => number;
}

interface ScreenPanesProps {
  layouts: Readonly<Record<'wide' | 'narrow', PaneLayout>>;
  video: ReactNode;
  side: ReactNode;
}

/** The video and what stands beside it, or below it on a narrow screen. The border can be dragged. */
export function ScreenPanes({ layouts, ...panes }: ScreenPanesProps) {
  const layout = layouts[useNarrowScreen() ? 'narrow' : 'wide'];
  // Layouts with different ids get a fresh mount, so the drag flag and the remembered sizes of one
  // are not carried into the other.
  return <Panes key={layout.id} layout={layout} {...panes} />;
}

function Panes({ layout, ...panes }: Omit<ScreenPanesProps, 'layouts'> & { layout: PaneLayout }) {
  const pick = usePick();
  const { id, orientation, video, side, sidePx } = layout;
  const { defaultLayout, onLayoutChanged } = useDefaultLayout({ id, onlySaveAfterUserInteractions: true });
  // The panel and the key given to `setLayout` must use the same id, or the fitted sizes would
  // miss the side panel.
  const sideId = side.id ?? 'side';
  const group = useGroupRef();
  // Remembered sizes count as a drag: only user interactions are saved, so a resize must not
  // overwrite them.
  const isDragged = useRef(defaultLayout !== undefined);
  const defaultSize = useMemo(() => (sidePx ? `${sidePx()}px` : side.defaultSize), [sidePx, side]);

  useEffect(() => {
    if (!sidePx) return;
    function fit() {
      // Panel sizes are percentages: 400 px in a window of 1600 px gives 25 for the side and 75
      // for the video.
      const part = (100 * sidePx!()) / window.innerWidth;
      if (!isDragged.current) group.current?.setLayout({ video: 100 - part, [sideId]: part });
    }
    window.addEventListener('resize', fit);
    return () => window.removeEventListener('resize', fit);
  }, [sidePx, sideId, group]);

  return (
    <Group
      id={id}
      orientation={orientation}
      defaultLayout={defaultLayout}
      groupRef={group}
      onLayoutChanged={(layout, change) => {
        // Stays true once set. Layout changes made by `fit` are not user interactions, so they do
        // not end the fitting.
        isDragged.current ||= change.isUserInteraction;
        onLayoutChanged(layout, change);
      }}
      className="size-full"
    >
      <Panel id="video" {...video}>
        {panes.video}
      </Panel>
      <Separator
        aria-label={pick('Size of the video', 'حجم الفيديو')}
        className="bg-border transition-colors data-[separator=active]:bg-primary data-[separator=hover]:bg-primary/60 aria-[orientation=horizontal]:h-1 aria-[orientation=vertical]:w-px"
      />
      <Panel {...side} id={sideId} defaultSize={defaultSize}>
        {panes.side}
      </Panel>
    </Group>
  );
}
