import { useCallback, useEffect, useMemo, useRef } from 'react';
import { isolated } from '../../../core/texts/direction';
import type { Playback } from '../playback';
import type { MarkerPlaces, PlacedMarker } from './markerPlaces';
import type { Marker } from './markers';
import { MARKER_WIDTH, paintMarker, paintThinMarkers } from './paintMarker';
import { paintRuler, RULER_HEIGHT } from './paintRuler';
import type { Timeline } from './timelineState';
import { type Ink, useCanvas } from './useCanvas';

interface EventMarkersProps {
  places: MarkerPlaces;
  nameOf: (marker: Marker) => string;
  timeline: Timeline;
  playback: Playback;
  className?: string;
}

/** From the middle of a marker to its name, with room for the ring around the chosen one. */
const NAME_OFFSET = 11;
const NAME_GAP = 6;
const SHORTEST_NAME = 18;

interface MeasuredName {
  text: string;
  length: number;
}

interface Name {
  text: string;
  /** Where its marker stands, where it begins itself, and where it ends. */
  marker: number;
  from: number;
  to: number;
  y: number;
  /** By the playhead, which would cut it off from its marker: then it is left out. */
  isCrossed: boolean;
}

/**
 * The times along the track and the markers below them. A match has thousands of markers: they are painted, and only
 * when something about them has changed.
 */
export function EventMarkers({ places, nameOf, timeline, playback, className }: EventMarkersProps) {
  const names = useRef<Name[]>([]);
  const measureName = useMemo(() => createNameMeasure(nameOf), [nameOf]);

  const draw = useCallback(
    (context: CanvasRenderingContext2D, width: number, height: number, { color, fontFamily }: Ink) => {
      const { view } = timeline.state.get();
      const text = {
        fillStyle: color,
        font: `11px ${fontFamily}`,
        textBaseline: 'middle',
        textAlign: 'left',
      };
      Object.assign(context, text);
      paintRuler(context, view, width, height);

      context.translate(0, RULER_HEIGHT);
      const lanes = { width, height: height - RULER_HEIGHT };
      const { shown, isDense, markerHeight } = places.placesIn(view, lanes);
      const visible = uncovered(shown, isDense ? 3 : 0.5);
      if (isDense) paintThinMarkers(context, visible, markerHeight);
      else for (const placed of visible) paintMarker(context, placed, markerHeight);

      context.fillStyle = color;
      names.current = isDense ? [] : fittingNames(visible, width, (marker) => measureName(marker, context));
      const head = xOf(playback.position(), view, width);
      for (const name of names.current) {
        name.isCrossed = crosses(head, name);
        if (!name.isCrossed) context.fillText(isolated(name.text), name.from, name.y);
      }
    },
    [places, measureName, timeline, playback],
  );
  const { canvas, redraw } = useCanvas(draw);

  useEffect(() => {
    const follow = (time: number) => {
      if (names.current.length === 0) return;
      const head = xOf(time, timeline.state.get().view, canvas.current?.clientWidth ?? 0);
      if (names.current.some((name) => crosses(head, name) !== name.isCrossed)) redraw();
    };
    const stops = [timeline.state.subscribe(redraw), playback.watchPlayhead(follow)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [playback, timeline, redraw, canvas]);

  return <canvas ref={canvas} aria-hidden className={className} />;
}

/** Composing a name and measuring it takes longer than drawing it, so both are done once. */
function createNameMeasure(nameOf: (marker: Marker) => string) {
  const known = new WeakMap<Marker, MeasuredName>();
  return (marker: Marker, context: CanvasRenderingContext2D): MeasuredName => {
    const old = known.get(marker);
    if (old) return old;
    const text = nameOf(marker);
    const name = { text, length: context.measureText(text).width };
    known.set(marker, name);
    return name;
  };
}

const xOf = (time: number, view: { start: number; length: number }, width: number) =>
  ((time - view.start) / view.length) * width;

const crosses = (x: number, { marker, to }: Name) => x > marker && x < to + 2;

/** Without those that one drawn later would hide. */
function uncovered(shown: readonly PlacedMarker[], least: number): PlacedMarker[] {
  const coveredFrom: number[] = [];
  return shown
    .toReversed()
    .filter(({ x, row }) => {
      if ((coveredFrom[row] ?? Number.POSITIVE_INFINITY) - x < least) return false;
      coveredFrom[row] = x;
      return true;
    })
    .reverse();
}

/** Names stand beside their markers, where they end before the next one of the row. */
function fittingNames(
  shown: readonly PlacedMarker[],
  width: number,
  nameOf: (marker: Marker) => MeasuredName,
): Name[] {
  const next: number[] = [];
  const names: Name[] = [];
  for (const { marker, x, y, row } of shown.toReversed()) {
    const from = x + NAME_OFFSET;
    const room = (next[row] ?? width) - MARKER_WIDTH / 2 - NAME_GAP - from;
    next[row] = x;
    if (room < SHORTEST_NAME) continue;
    const { text, length } = nameOf(marker);
    if (length <= room)
      names.push({ text, marker: x, from, to: from + length, y: y + 0.5, isCrossed: false });
  }
  return names;
}
