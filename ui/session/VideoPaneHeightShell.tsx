import { GripHorizontal } from 'lucide-react';
import type { ReactNode } from 'react';
import { Group, Panel, Separator, useDefaultLayout } from 'react-resizable-panels';
import { clamp } from '../core/clamp';
import { cx } from '../core/cx';
import { usePick } from '../core/texts/lang';

interface VideoPaneHeightShellProps {
  /** Names the remembered split. */
  storageKey: string;
  /** The video. It stays as it is when the lower pane comes and goes. */
  children: ReactNode;
  bottom?: ReactNode;
  /** The share of the video, in percent. */
  defaultPct?: number;
  className?: string;
}

const LEAST_PCT = 30;
const MOST_PCT = 95;

/** The video over the whole height, or above a second pane, with a handle between the two. */
export function VideoPaneHeightShell({
  storageKey,
  children,
  bottom,
  defaultPct = 78,
  className,
}: VideoPaneHeightShellProps) {
  const pick = usePick();
  const hasBottom = Boolean(bottom);
  const share = clamp(defaultPct, LEAST_PCT, MOST_PCT);
  const { defaultLayout, onLayoutChanged } = useDefaultLayout({
    id: `${storageKey}-split`,
    panelIds: ['upper-pane', 'lower-pane'],
  });
  return (
    <Group
      defaultLayout={hasBottom ? defaultLayout : undefined}
      onLayoutChanged={hasBottom ? onLayoutChanged : undefined}
      orientation="vertical"
      className={cx('min-h-0 overflow-hidden', className)}
    >
      <Panel
        id="upper-pane"
        defaultSize={`${hasBottom ? share : 100}%`}
        minSize={`${LEAST_PCT}%`}
        maxSize={hasBottom ? `${MOST_PCT}%` : '100%'}
      >
        {children}
      </Panel>
      {hasBottom && (
        <>
          <Separator
            aria-label={pick('Height of the video', 'ارتفاع الفيديو')}
            title="اسحب لتغيير ارتفاع الفيديو · Drag to resize (double-click to reset)"
            className="group flex h-2 shrink-0 items-center justify-center bg-card outline-none hover:bg-primary/25 focus-visible:bg-primary/60 data-[separator=active]:bg-primary/40"
          >
            <GripHorizontal className="size-3.5 text-muted-foreground" aria-hidden />
          </Separator>
          <Panel id="lower-pane" defaultSize={`${100 - share}%`} minSize="5%" className="overflow-hidden">
            {bottom}
          </Panel>
        </>
      )}
    </Group>
  );
}
