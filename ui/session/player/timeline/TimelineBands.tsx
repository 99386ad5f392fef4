/*
 * Turns stretches of time into bands on the zoomed track: the ground after the video's end, the
 * trim and the segments of followed players. Each component reads the current view from the
 * timeline's state and passes its window through bandOf, which cuts it to the view and gives
 * percentages for the style. A null band renders nothing.
 */
import { cx } from '../../../core/cx';
import { useStore } from '../../../core/store';
import { leftToRight } from '../../../core/texts/direction';
import { usePick } from '../../../core/texts/lang';
import type { ClipWindow } from '../../../model/clipWindow';
import { formatClock } from '../../../model/format';
import type { PlayerTrackSegment } from '../../drawings/PlayerTrackProvider';
import type { Timeline } from './timelineState';
import type { TimelineView } from './timelineView';

/** The ground of a timeline where its video has no picture. */
export const WITHOUT_PICTURE =
  'border-foreground/40 border-l bg-[repeating-linear-gradient(135deg,transparent_0_5px,var(--color-border)_5px_6px)]';

interface Band {
  left: string;
  width: string;
}

/** Null when the window lies outside of the view. */
export function bandOf(window: ClipWindow, view: TimelineView, leastPercent = 0): Band | null {
  const start = Math.max(view.start, window.start);
  const end = Math.min(view.end, window.end);
  // Also true for windows that only touch the view and for empty ones, so the least width does not
  // bring those back.
  if (end <= start) return null;
  // In a view of 100 to 200, a window of 150 to 250 is cut at 200 and gives left 50% and width
  // 50%. The least width extends a band to the right only; its left stays at the true start.
  return {
    left: `${((start - view.start) / view.length) * 100}%`,
    width: `${Math.max(leastPercent, ((end - start) / view.length) * 100)}%`,
  };
}

const isInside = (time: number, { start, end }: TimelineView) => time >= start && time <= end;

/** Tags go on where the video has ended. */
export function BeyondVideo({ end, timeline }: { end: number; timeline: Timeline }) {
  const pick = usePick();
  const view = useStore(timeline.state, (now) => now.view);
  // The open end is cut to the end of the view before the division, so the width stays finite.
  const band = bandOf({ start: end, end: Number.POSITIVE_INFINITY }, view);
  return (
    band && (
      <div
        title={pick('No video', 'لا يوجد فيديو')}
        style={band}
        className={cx('absolute inset-y-0', WITHOUT_PICTURE)}
      />
    )
  );
}

/** What lies between IN and OUT. */
export function TrimBand({ trim, timeline }: { trim: ClipWindow; timeline: Timeline }) {
  const view = useStore(timeline.state, (now) => now.view);
  // The band is cut at the view, so its edge need not be IN or OUT. With a trim of 80 to 150 in a
  // view of 100 to 200 it begins at the left end, yet IN gets no tick there; OUT gets one at 50%.
  const band = bandOf(trim, view);
  const tick = 'absolute inset-y-0 w-0.5 bg-warning';
  return (
    band && (
      <div style={band} className="absolute top-4.75 bottom-0 bg-warning/16">
        {isInside(trim.start, view) && (
          <span title={`IN ${formatClock(trim.start)}`} className={`${tick} left-0`} />
        )}
        {isInside(trim.end, view) && (
          <span title={`OUT ${formatClock(trim.end)}`} className={`${tick} right-0`} />
        )}
      </div>
    )
  );
}

/** When each followed player is in the picture. */
export function TrackSegments({
  segments,
  timeline,
}: {
  segments: readonly PlayerTrackSegment[];
  timeline: Timeline;
}) {
  const pick = usePick();
  const view = useStore(timeline.state, (now) => now.view);
  return segments.map(({ elementId, startT, endT, color, label }) => {
    // At least 0.8% wide: half a second in a view of 100 seconds would otherwise be 0.5% and hard
    // to point at.
    const band = bandOf({ start: startT, end: endT }, view, 0.8);
    return (
      band && (
        <div
          key={`${elementId} ${startT}`}
          title={`${label || pick('Track', 'تتبّع')} · ${leftToRight(`${formatClock(startT)} → ${formatClock(endT)}`)}`}
          style={{ ...band, backgroundColor: color }}
          className="absolute top-0 h-[45%] rounded-sm opacity-60"
        />
      )
    );
  });
}
