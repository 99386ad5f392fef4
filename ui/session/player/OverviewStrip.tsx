/*
 * Shows the full range of the timeline as a thin strip, with marker colours on a canvas and a
 * frame around the part in view. Drawing depends on the markers and the range alone; the frame is
 * moved by writing its style on each change of the timeline, so panning needs no repaint. Pressing
 * or dragging calls centreOn, and the view that results moves the frame.
 */
import { type PointerEvent, useCallback, useLayoutEffect, useRef } from 'react';
import { cx } from '../../core/cx';
import { useStore } from '../../core/store';
import { useLang } from '../../core/texts/lang';
import type { Marker } from './markers';
import type { Timeline } from './timelineState';
import { useCanvas } from './useCanvas';

interface OverviewStripProps {
  markers: readonly Marker[];
  timeline: Timeline;
  /** Where the track has no height to spare. */
  slim: boolean;
}

/** The whole timeline in small, with the part that the zoomed track shows. Its height comes off that track. */
export function OverviewStrip({ markers, timeline, slim }: OverviewStripProps) {
  const { t } = useLang();
  const range = useStore(timeline.state, (now) => now.range);
  // Hides the browser's global window throughout this component.
  const window = useRef<HTMLDivElement>(null);

  const draw = useCallback(
    (context: CanvasRenderingContext2D, width: number, height: number) => {
      let last = -1;
      for (const { time, color } of markers) {
        const left = Math.round(((time - range.start) / range.length) * width);
        // With 5400 seconds on 900 pixels, 600 and 602 both round to 100, and only the first is
        // painted. Just the previous position is compared, so this works for markers in order of
        // time.
        if (left === last) continue;
        last = left;
        context.fillStyle = color;
        context.fillRect(left, 2, 2, height - 4);
      }
    },
    [markers, range],
  );
  const { canvas } = useCanvas(draw);

  useLayoutEffect(() => {
    const place = () => {
      // Percentages follow a resize by themselves. A view from 1350 of length 1350 in a range of 0
      // to 5400 gives 25% for both left and width.
      const { range, view } = timeline.state.get();
      if (!window.current) return;
      window.current.style.left = `${((view.start - range.start) / range.length) * 100}%`;
      window.current.style.width = `${(view.length / range.length) * 100}%`;
    };
    place();
    return timeline.state.subscribe(place);
  }, [timeline]);

  function centreOnPointer({ currentTarget, clientX }: PointerEvent) {
    const { left, width } = currentTarget.getBoundingClientRect();
    // The lower limit of 1 avoids a division by zero while the strip has no width. Because the
    // pointer is captured, a drag can go on outside the strip and ask for times beyond the range.
    timeline.centreOn(range.start + ((clientX - left) / Math.max(1, width)) * range.length);
  }

  return (
    <div
      title={t('timelineOverview')}
      onPointerDown={(event) => {
        event.currentTarget.setPointerCapture(event.pointerId);
        centreOnPointer(event);
      }}
      onPointerMove={(event) =>
        event.currentTarget.hasPointerCapture(event.pointerId) && centreOnPointer(event)
      }
      className={cx(
        'relative shrink-0 cursor-pointer overflow-hidden rounded-xs bg-surface-0',
        slim ? 'h-2' : 'mt-1 h-3',
      )}
    >
      <canvas ref={canvas} aria-hidden className="absolute inset-0 size-full opacity-70" />
      <div
        ref={window}
        className="absolute inset-y-0 min-w-1 rounded-xs border-[1.5px] border-foreground/70 bg-foreground/10"
      />
    </div>
  );
}
