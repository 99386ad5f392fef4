/*
 * Turns pointer and wheel events on the track into seeks, played markers, pans and zooms. The
 * press decides the kind of drag and keeps it in a ref, each move acts by that kind, and the
 * release plays a marker if the press is still one. All of them convert pixels into time through
 * the same helper, which reads the timeline's current view.
 */
import { type PointerEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { type Marker, markerNear } from './markers';
import type { Playback } from './playback';
import type { Timeline } from './timelineState';
import { ZOOM_STEP } from './timelineView';

interface ScrubInput {
  track: RefObject<HTMLDivElement | null>;
  markers: readonly Marker[];
  timeline: Timeline;
  playback: Playback;
  playEvent: (event: Marker['event']) => void;
}

type Drag =
  | { kind: 'scrub' }
  | { kind: 'pan'; fromX: number; start: number }
  | { kind: 'marker'; fromX: number; marker: Marker };

const MARKER_REACH_PX = 5;
const DRAG_THRESHOLD_PX = 4;
/** One notch of a mouse wheel moves at least this far; touch pads send many small parts. */
const WHEEL_NOTCH_PX = 50;

/** What the pointer does on the track: seek, scrub, play a marker, pan with Shift, zoom and pan by the wheel. */
export function useScrub({ track, markers, timeline, playback, playEvent }: ScrubInput) {
  const drag = useRef<Drag | null>(null);
  const [hovered, setHovered] = useState<Marker | null>(null);

  // The ratio is held between 0 and 1, so a drag past an edge stays at the first or last visible
  // second; a width of at least 1 avoids dividing by zero. On a track 500 px wide that begins at
  // 100, showing 120 seconds from 60, a pointer at 350 gives ratio 0.5 and time 120.
  function placeOf(clientX: number) {
    const { left, width } = track.current!.getBoundingClientRect();
    const ratio = Math.min(1, Math.max(0, (clientX - left) / Math.max(1, width)));
    const { view } = timeline.state.get();
    return { ratio, width: Math.max(1, width), view, time: view.start + ratio * view.length };
  }

  function markerAt({ clientX, target }: PointerEvent): Marker | null {
    if ((target as Element).closest('[data-scrub-lane]')) return null;
    // Position and reach are passed as percentages of the track: 5 px on 500 px is a reach of 1.
    const { ratio, width, view } = placeOf(clientX);
    return markerNear(markers, view, ratio * 100, (MARKER_REACH_PX / width) * 100);
  }

  const isOwnControl = ({ target }: PointerEvent) =>
    Boolean((target as Element).closest('[data-drawing-control]'));

  // Runs after each render, so that the listener works with the current timeline and element.
  useEffect(() => {
    const element = track.current;
    const onWheel = (event: WheelEvent) => {
      event.preventDefault();
      const { time, width, view } = placeOf(event.clientX);
      const { deltaX, deltaY } = event;
      // The larger direction wins. Sideways, 50 px on a 500 px track pans a tenth of the view;
      // otherwise a deltaY of 10 zooms by ZOOM_STEP to the power 0.2, and 100 is cut to one full
      // step.
      if (Math.abs(deltaX) > Math.abs(deltaY)) timeline.panBy((deltaX / width) * view.length);
      else timeline.zoom(ZOOM_STEP ** Math.min(1, Math.max(-1, deltaY / WHEEL_NOTCH_PX)), time);
    };
    // React listens passively, which would let the page scroll.
    element?.addEventListener('wheel', onWheel, { passive: false });
    return () => element?.removeEventListener('wheel', onWheel);
  });

  return {
    hovered,
    handlers: {
      onPointerDown(event: PointerEvent) {
        if (event.button !== 0 || isOwnControl(event)) return;
        event.preventDefault();
        // Keeps moves and the release coming here when the pointer leaves the track during a drag.
        track.current?.setPointerCapture(event.pointerId);
        const marker = markerAt(event);
        const { time, view } = placeOf(event.clientX);
        // Shift on a timeline that is not zoomed falls through to a marker or a scrub. The hold
        // set here ends on release or cancel.
        if (event.shiftKey && timeline.state.get().isZoomed) {
          timeline.hold(true);
          drag.current = { kind: 'pan', fromX: event.clientX, start: view.start };
        } else if (marker) drag.current = { kind: 'marker', fromX: event.clientX, marker };
        else {
          drag.current = { kind: 'scrub' };
          playback.seekTo(time, { pause: true });
        }
      },
      onPointerMove(event: PointerEvent) {
        const { current } = drag;
        if (!current) return setHovered(isOwnControl(event) ? null : markerAt(event));
        const { time, width, view } = placeOf(event.clientX);
        if (current.kind === 'scrub') playback.seekTo(time);
        else if (current.kind === 'pan') {
          // Measured from the press, not from the last move, so errors don't add up. Dragging 50
          // px right on 500 px with 120 seconds in view moves the start 12 seconds earlier.
          const moved = ((event.clientX - current.fromX) / width) * view.length;
          timeline.setTimelineView(current.start - moved, view.length);
        } else if (Math.abs(event.clientX - current.fromX) >= DRAG_THRESHOLD_PX) {
          // From here on the press is a scrub, so its release plays no marker. A shorter movement
          // still counts as a click.
          setHovered(null);
          drag.current = { kind: 'scrub' };
          playback.seekTo(time, { pause: true });
        }
      },
      onPointerUp() {
        const { current } = drag;
        if (current?.kind === 'marker') playEvent(current.marker.event);
        drag.current = null;
        timeline.hold(false);
      },
      // A cancelled press ends like a release, but plays no marker.
      onPointerCancel() {
        drag.current = null;
        timeline.hold(false);
      },
      onPointerLeave: () => setHovered(null),
    },
  };
}
