/*
 * Paints a ringed copy of the active event's marker and of those at the playhead on a canvas of
 * its own. An effect listens to the playhead and keeps the current list in a ref, which the draw
 * function reads, so a new list costs one repaint and no render of the component.
 */
import { useCallback, useEffect, useRef } from 'react';
import type { Playback } from '../playback';
import type { MarkerPlaces } from './markerPlaces';
import { type Marker, markersAtPlayhead } from './markers';
import { paintMarker } from './paintMarker';
import type { Timeline } from './timelineState';
import { type Ink, useCanvas } from './useCanvas';

interface EmphasisedMarkersProps {
  markers: readonly Marker[];
  places: MarkerPlaces;
  timeline: Timeline;
  playback: Playback;
  activeEventId: string | undefined;
  className?: string;
}

/** The rings reach beyond the lanes. */
const MARGIN = 4;

/**
 * The event that plays, and those that the playhead is passing. They lie over the other markers, which need not be
 * painted anew for each that is passed.
 */
export function EmphasisedMarkers(props: EmphasisedMarkersProps) {
  const { markers, places, timeline, playback, activeEventId, className } = props;
  const emphasised = useRef<Marker[]>([]);

  const draw = useCallback(
    (context: CanvasRenderingContext2D, width: number, height: number, { color }: Ink) => {
      if (emphasised.current.length === 0) return;
      // The canvas is taller than the lanes by the margin above and below: with 48 pixels, the
      // places are worked out for 40 and shifted down by 4.
      const { shown, markerHeight } = places.placesIn(timeline.state.get().view, {
        width,
        height: height - 2 * MARGIN,
      });
      context.translate(0, MARGIN);
      for (const placed of shown) {
        if (!emphasised.current.includes(placed.marker)) continue;
        paintMarker(context, placed, markerHeight, 2);
        context.beginPath();
        // The ring is 14 wide around the marker's x and stands out 3 above and below: a marker 10
        // high gets a ring of 16.
        context.roundRect(placed.x - 7, placed.y - markerHeight / 2 - 3, 14, markerHeight + 6, 5);
        context.strokeStyle = color;
        context.stroke();
      }
    },
    [places, timeline],
  );
  const { canvas, redraw } = useCanvas(draw);

  useEffect(() => {
    const active = markers.find(({ event }) => event.id === activeEventId);
    const follow = (time: number) => {
      const next = markersAtPlayhead(markers, time);
      // The active event stays emphasised wherever the playhead is, and is not listed twice when
      // the playhead is on it.
      if (active && !next.includes(active)) next.push(active);
      const old = emphasised.current;
      // This runs at every frame during playback, so an unchanged list must end here without a
      // repaint.
      if (next.length === old.length && next.every((marker, index) => marker === old[index])) return;
      emphasised.current = next;
      redraw();
    };
    // watchPlayhead doesn't call a new watcher at once; without this call a paused player would
    // show no emphasis until the playhead moved.
    follow(playback.position());
    // A change of the view moves the markers while the list stays the same, so `follow` alone
    // would leave the rings at their old places.
    const stops = [
      timeline.state.subscribe(() => emphasised.current.length > 0 && redraw()),
      playback.watchPlayhead(follow),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [markers, activeEventId, playback, timeline, redraw]);

  return <canvas ref={canvas} aria-hidden className={className} />;
}
