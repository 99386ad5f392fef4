/*
 * Paints one row of markers on a canvas and finds the marker under the pointer again. Markers have
 * no elements of their own, so the box around the canvas answers for them. Painting and finding
 * use the same scale of width to length, which keeps a marker where it is seen.
 */
import { type MouseEvent, type ReactNode, useCallback, useState } from 'react';
import { cx } from '../../core/cx';
import type { Marker } from '../player/timeline/markers';
import { useCanvas } from '../player/timeline/useCanvas';
import { apartMarkers, markerNear } from './timelineScale';

const MARKER = { width: 8, height: 16 };

/** Where the card of a marker stands, in pixels of the window. */
export interface HoveredEvent {
  marker: Marker;
  /**
   * The middle of the marker and not the pointer, so the card stands still while the pointer moves
   * within reach of one marker.
   */
  x: number;
  top: number;
  isBrief: boolean;
}

interface TimelineLaneProps {
  name: ReactNode;
  title?: string;
  markers: readonly Marker[];
  /** Seconds from one end to the other. */
  length: number;
  /** Its card says only which event and when. */
  isBrief?: boolean;
  /**
   * Null when the pointer is near no marker or has left the lane.
   */
  onHover: (hovered: HoveredEvent | null) => void;
  onPress: (marker: Marker) => void;
  className?: string;
}

/** One row of events. They are painted, and only when they or the width have changed: a match has thousands. */
export function TimelineLane({
  name,
  title,
  markers,
  length,
  isBrief = false,
  onHover,
  onPress,
  className,
}: TimelineLaneProps) {
  const [isOverMarker, setIsOverMarker] = useState(false);
  // Stays the same function until the markers or the length change, so a hover, which renders the
  // lane again, gives useCanvas nothing new to draw.
  const draw = useCallback(
    (context: CanvasRenderingContext2D, width: number, height: number, { color }: { color: string }) => {
      context.globalAlpha = 0.15;
      context.fillStyle = color;
      context.fillRect(0, Math.round(height / 2), width, 1);
      // Back to full strength, or the markers would be as faint as the line behind them.
      context.globalAlpha = 1;
      context.strokeStyle = 'rgb(0 0 0 / 45%)';
      const xOf = (marker: Marker) => (marker.time / length) * width;
      for (const marker of apartMarkers(markers, { width, length })) {
        // On 1300 pixels for 5400 seconds, 2700 gives x 650 and a left edge of 646. Second 0 would
        // start at -4 and is moved to 0; the last second ends up at 1292.
        const x = xOf(marker);
        // Whole also at the ends.
        const left = Math.min(width - MARKER.width, Math.max(0, x - MARKER.width / 2));
        context.fillStyle = marker.color;
        context.beginPath();
        context.roundRect(left, (height - MARKER.height) / 2, MARKER.width, MARKER.height, 2);
        context.fill();
        context.stroke();
      }
    },
    [markers, length],
  );
  const { canvas } = useCanvas(draw);

  // Searches all markers, including those left unpainted because another lies on the same spot.
  const markerAt = ({ clientX }: MouseEvent) => {
    const { left, width, top } = canvas.current!.getBoundingClientRect();
    return { marker: markerNear(markers, clientX - left, { width, length }), left, width, top };
  };
  const hover = (event: MouseEvent) => {
    const { marker, left, width, top } = markerAt(event);
    setIsOverMarker(marker !== null);
    onHover(marker && { marker, x: left + (marker.time / length) * width, top, isBrief });
  };
  const pointer = {
    onPointerMove: hover,
    onPointerLeave: () => onHover(null),
    onClick(event: MouseEvent) {
      const { marker } = markerAt(event);
      if (!marker) return;
      // Keeps the press from MarkingArea, which would otherwise set an end of the clip as well. A
      // press beside the markers has returned above and travels on.
      event.stopPropagation();
      onPress(marker);
    },
  };
  return (
    <div className={cx('flex h-6 border-b border-dashed', className)}>
      <LaneName title={title}>{name}</LaneName>
      <div className={cx('relative mx-2 min-w-0 flex-1', isOverMarker && 'cursor-pointer')} {...pointer}>
        <canvas ref={canvas} aria-hidden className="absolute inset-0 size-full" />
      </div>
    </div>
  );
}

/** It stays in sight while the strip is scrolled. */
export function LaneName({ title, children }: { title?: string; children?: ReactNode }) {
  // At 4 pixels a step the name takes 130, and with the margins of 8 on both sides of a lane that
  // makes the 146 of BESIDE_LANES_PX. These widths have to change together.
  return (
    <div
      title={title}
      dir="auto"
      className="sticky left-0 z-10 w-32.5 shrink-0 self-stretch truncate bg-card pr-1 pl-2 text-left leading-6"
    >
      {children}
    </div>
  );
}
