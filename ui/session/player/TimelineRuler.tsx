/*
 * Draws a line and a clock time for each moment that rulerTimes gives for the part in view. The
 * view comes from the timeline's store and the width from a ResizeObserver on the component's own
 * element; a change of either places all lines anew.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { useStore } from '../../core/store';
import { formatClock } from '../../model/format';
import type { Timeline } from './timelineState';
import { rulerTimes } from './timelineView';

/** Room for a time at the end of the track. */
const LABEL_PX = 40;

/** Times along the track, and lines down from them. */
export function TimelineRuler({ timeline }: { timeline: Timeline }) {
  const box = useRef<HTMLDivElement>(null);
  // Stays 0 until the first measurement; until then no time is written, since not even 40 < 0
  // holds.
  const [width, setWidth] = useState(0);
  const view = useStore(timeline.state, (now) => now.view);

  useLayoutEffect(() => {
    // The element may be gone when this runs, which counts as width 0.
    const observer = new ResizeObserver(() => setWidth(box.current?.clientWidth ?? 0));
    if (box.current) observer.observe(box.current);
    return () => observer.disconnect();
  }, []);

  return (
    <div ref={box} className="absolute inset-0 text-2xs text-muted-foreground tabular-nums leading-3.5">
      {rulerTimes(view, width).map((time) => {
        // With a view from 60 that is 120 long, the time 90 gives 0.25: 200 px on a track of 800.
        // Its label shows, as 200 + 40 < 800; at 770 px just the line would.
        const ratio = (time - view.start) / view.length;
        return (
          <div
            key={time}
            style={{ transform: `translateX(${ratio * width}px)` }}
            className="absolute inset-y-0 border-border/75 border-l pl-1"
          >
            {ratio * width + LABEL_PX < width && (
              <span className="relative top-0.5">{formatClock(time)}</span>
            )}
          </div>
        );
      })}
      <div className="absolute inset-x-0 top-0 h-4.75 border-b" />
    </div>
  );
}
