import { useCallback, useEffect, useRef } from 'react';
import { type Marker, markerPercent, markersAtPlayhead, markersInView, uncovered } from './markers';
import type { Playback } from './playback';
import type { Timeline } from './timelineState';
import { useCanvas } from './useCanvas';

interface EventMarkersProps {
  markers: readonly Marker[];
  timeline: Timeline;
  playback: Playback;
  activeEventId: string | undefined;
  className?: string;
}

const WIDTH = 5;

/** A match has thousands of markers: they are painted, and only when something about them has changed. */
export function EventMarkers({ markers, timeline, playback, activeEventId, className }: EventMarkersProps) {
  const emphasised = useRef<Marker[]>([]);

  const draw = useCallback(
    (context: CanvasRenderingContext2D, width: number, height: number) => {
      const { view } = timeline.state.get();
      const leftOf = ({ time }: Marker) => (markerPercent(time, view) / 100) * width;
      const paint = (marker: Marker, half: number, inset: number) => {
        const left = leftOf(marker);
        context.beginPath();
        context.roundRect(left - half, inset, 2 * half, height - 2 * inset, 2);
        context.fillStyle = marker.color;
        context.fill();
        context.strokeStyle = marker.ring;
        context.stroke();
      };
      const seen = markersInView(markers, view);
      const isDense = seen.length * WIDTH > width;
      context.lineWidth = 1;
      for (const marker of uncovered(seen, leftOf)) {
        if (isDense) {
          context.fillStyle = marker.color;
          context.fillRect(leftOf(marker) - 1, 3, 2, height - 6);
        } else paint(marker, WIDTH / 2, 3);
      }
      context.lineWidth = 2;
      for (const marker of emphasised.current) {
        if (marker.time >= view.start && marker.time <= view.end) paint(marker, WIDTH / 2 + 1.5, 1);
      }
    },
    [markers, timeline],
  );
  const { canvas, redraw } = useCanvas(draw);

  useEffect(() => {
    const active = markers.find(({ event }) => event.id === activeEventId);
    const emphasise = (time: number) => {
      const next = markersAtPlayhead(markers, time);
      if (active && !next.includes(active)) next.push(active);
      const old = emphasised.current;
      if (next.length === old.length && next.every((marker, index) => marker === old[index])) return;
      emphasised.current = next;
      redraw();
    };
    emphasise(playback.position());
    const stops = [timeline.state.subscribe(redraw), playback.watchPlayhead(emphasise)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [markers, activeEventId, playback, timeline, redraw]);

  return <canvas ref={canvas} aria-hidden className={className} />;
}
