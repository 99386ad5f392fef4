/*
 * Paints the markers of the full range on a canvas and lays a frame over it for the stretch in
 * view. The canvas is drawn anew when the markers or the range change, while the frame follows the
 * timeline's state through a subscription that writes transforms straight to the elements. A press
 * or drag goes the other way: its place becomes a time for the timeline to centre on, and the new
 * state then moves the frame.
 */
import { type PointerEvent, useCallback, useLayoutEffect, useRef } from 'react';
import { cx } from '../../../core/cx';
import { useStore } from '../../../core/store';
import { useLang } from '../../../core/texts/lang';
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
  const inSight = useRef<HTMLDivElement>(null);

  const draw = useCallback(
    (context: CanvasRenderingContext2D, width: number, height: number) => {
      let last = -1;
      for (const { time, color } of markers) {
        const left = Math.round(((time - range.start) / range.length) * width);
        // Markers come sorted by time, so those that round to the same pixel are neighbours and
        // the first gives its colour. With 5000 seconds on 1000 pixels, 100 s and 101 s both land
        // on pixel 20 and the second is skipped.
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
      const { range, view } = timeline.state.get();
      const from = (view.start - range.start) / range.length;
      const share = view.length / range.length;
      // Taken by position: the order of the three divs below must stay ground, left edge, right
      // edge.
      const [ground, left, right] = (inSight.current?.children ?? []) as Iterable<HTMLElement>;
      if (!ground || !left || !right) return;
      // Percentages refer to the strip's own width. For a range of 0 to 1000 and a view of 250 to
      // 500 the ground moves by 25% and shrinks to 0.25, and the right edge moves by -50%, which
      // puts its border at 500. The edges are separate elements because the scaling would squeeze
      // their borders too.
      ground.style.transform = `translateX(${from * 100}%) scaleX(${share})`;
      left.style.transform = `translateX(${from * 100}%)`;
      right.style.transform = `translateX(${(from + share - 1) * 100}%)`;
    };
    place();
    return timeline.state.subscribe(place);
  }, [timeline]);

  function centreOnPointer({ currentTarget, clientX }: PointerEvent) {
    const { left, width } = currentTarget.getBoundingClientRect();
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
      {/* All as wide as the strip: moved and stretched, they need no layout while the timeline zooms. */}
      <div ref={inSight} className="*:absolute *:inset-0 *:border-foreground/70 *:will-change-transform">
        <div className="origin-left border-y-[1.5px] bg-foreground/10" />
        <div className="border-l-[1.5px]" />
        <div className="border-r-[1.5px]" />
      </div>
    </div>
  );
}
