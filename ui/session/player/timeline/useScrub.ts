/*
 * Turns pointer and wheel input on the track into seeks, played markers and changes of the view. A
 * press decides what kind of drag begins and stores it in a ref, moves act on that kind, and
 * release or cancel clears it. With no drag under way, moves only look for the marker to
 * highlight. Positions are measured against the current view at each event, so they stay right
 * after a zoom.
 */
import { type PointerEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { clamp } from '../../../core/clamp';
import type { Playback } from '../playback';
import type { MarkerPlaces, PlacedMarker } from './markerPlaces';
import type { Marker } from './markers';
import type { Timeline } from './timelineState';
import { ZOOM_STEP } from './timelineView';

interface ScrubInput {
  track: RefObject<HTMLDivElement | null>;
  /** The part of the track on which markers stand. */
  lanes: RefObject<HTMLDivElement | null>;
  places: MarkerPlaces;
  timeline: Timeline;
  playback: Playback;
  playEvent: (event: Marker['event']) => void;
}

/**
 * What the held pointer is doing. A `marker` press turns into `scrub` once it has moved far
 * enough; the other kinds last until release. `fromX` and `start` are values from the moment of
 * the press.
 */
type Drag =
  | { kind: 'scrub' }
  | { kind: 'pan'; fromX: number; start: number }
  | { kind: 'marker'; fromX: number; marker: Marker };

const DRAG_THRESHOLD_PX = 4;
/** One notch of a mouse wheel moves at least this far; touch pads send many small parts. */
const WHEEL_NOTCH_PX = 50;

/** What the pointer does on the track: seek, scrub, play a marker, pan with Shift, zoom and pan by the wheel. */
export function useScrub({ track, lanes, places, timeline, playback, playEvent }: ScrubInput) {
  const drag = useRef<Drag | null>(null);
  const [hovered, setHovered] = useState<PlacedMarker | null>(null);

  // Translates a screen position into a time: a quarter along a view that starts at 100 and lasts
  // 60 s is 115. Positions outside the track count as its nearest end, and a width of at least 1
  // prevents division by zero.
  function placeOf(clientX: number) {
    const { left, width } = track.current!.getBoundingClientRect();
    const ratio = clamp((clientX - left) / Math.max(1, width), 0, 1);
    const { view } = timeline.state.get();
    return { width: Math.max(1, width), view, time: view.start + ratio * view.length };
  }

  // Measured from the lanes and not from the track, because the places of markers are relative to
  // the lanes.
  function markerAt({ clientX, clientY }: PointerEvent): PlacedMarker | null {
    const { left, top, width, height } = lanes.current!.getBoundingClientRect();
    return places.markerAt(timeline.state.get().view, { width, height }, clientX - left, clientY - top);
  }

  const isOwnControl = ({ target }: PointerEvent) =>
    Boolean((target as Element).closest('[data-drawing-control]'));

  useEffect(() => {
    // With the strip below it, which appears under the pointer when a zoom begins.
    const element = track.current?.parentElement;
    const onWheel = (event: WheelEvent) => {
      event.preventDefault();
      const { time, width, view } = placeOf(event.clientX);
      const { deltaX, deltaY } = event;
      // A sideways movement as long as the track is wide pans by one whole view.
      if (Math.abs(deltaX) > Math.abs(deltaY)) timeline.panBy((deltaX / width) * view.length);
      else timeline.zoom(ZOOM_STEP ** clamp(deltaY / WHEEL_NOTCH_PX, -1, 1), time);
    };
    // React listens passively, which would let the page scroll.
    element?.addEventListener('wheel', onWheel, { passive: false });
    // There is no dependency list, so the listener is replaced after each render and works with
    // that render's functions and element.
    return () => element?.removeEventListener('wheel', onWheel);
  });

  // The marker has moved away from under the pointer.
  useEffect(() => timeline.state.subscribe(() => setHovered(null)), [timeline]);

  return {
    hovered,
    handlers: {
      onPointerDown(event: PointerEvent) {
        if (event.button !== 0 || isOwnControl(event)) return;
        event.preventDefault();
        // With the pointer captured, moves and the release still arrive here when it leaves the
        // track.
        track.current?.setPointerCapture(event.pointerId);
        const marker = markerAt(event)?.marker;
        const { time, view } = placeOf(event.clientX);
        // Tested before the marker, so Shift pans even when the press lands on one. In a whole
        // view there is nothing to pan, and Shift changes nothing.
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
        if (!current) {
          const next = isOwnControl(event) ? null : markerAt(event);
          // Keeping the old object for the same marker avoids a render at each move across it.
          return setHovered((now) => (now?.marker === next?.marker ? now : next));
        }
        const { time, width, view } = placeOf(event.clientX);
        if (current.kind === 'scrub') playback.seekTo(time);
        else if (current.kind === 'pan') {
          // Measured from the press, not from the last move: 300 px to the right on a track of 600
          // px shows a 60 s view 30 s earlier than at the press.
          const moved = ((event.clientX - current.fromX) / width) * view.length;
          timeline.setTimelineView(current.start - moved, view.length);
        } else if (Math.abs(event.clientX - current.fromX) >= DRAG_THRESHOLD_PX) {
          // Only now is it no longer a click; smaller movements of the hand still play the marker
          // on release.
          setHovered(null);
          drag.current = { kind: 'scrub' };
          playback.seekTo(time, { pause: true });
        }
      },
      onPointerUp() {
        const { current } = drag;
        // Still `marker` means that the threshold was not reached. A cancelled pointer plays
        // nothing.
        if (current?.kind === 'marker') playEvent(current.marker.event);
        drag.current = null;
        timeline.hold(false);
      },
      onPointerCancel() {
        drag.current = null;
        timeline.hold(false);
      },
      onPointerLeave: () => setHovered(null),
    },
  };
}
