/*
 * Paints the markers of a match on one canvas, with names beside them where there is room. The
 * draw callback takes the places for the current view, drops markers that others would hide,
 * paints the rest and then paints the emphasised ones again on top. An effect redraws on each
 * change of the timeline, but for a moving playhead only when the emphasis or the crossing of a
 * name changes. Two refs join these halves: the effect writes the emphasised markers for drawing,
 * and drawing writes the names that the effect checks.
 */
import { useCallback, useEffect, useMemo, useRef } from 'react';
import type { MarkerPlaces, PlacedMarker } from './markerPlaces';
import { type Marker, markersAtPlayhead } from './markers';
import type { Playback } from './playback';
import type { Timeline } from './timelineState';
import { useCanvas } from './useCanvas';

interface EventMarkersProps {
  markers: readonly Marker[];
  places: MarkerPlaces;
  nameOf: (marker: Marker) => string;
  timeline: Timeline;
  playback: Playback;
  activeEventId: string | undefined;
  className?: string;
}

const RING = { home: '#3b82f6', away: '#ef4444' };
const WIDTH = 8;
const THIN_WIDTH = 4;
/** From the middle of a marker to its name. */
const NAME_OFFSET = 7;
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

/** A match has thousands of markers: they are painted, and only when something about them has changed. */
export function EventMarkers(props: EventMarkersProps) {
  const { markers, places, nameOf, timeline, playback, activeEventId, className } = props;
  // Refs and not state: both change with the playhead, which must neither render the component nor
  // make a new draw.
  const emphasised = useRef<Marker[]>([]);
  const names = useRef<Name[]>([]);
  // A new nameOf throws away all measured names and replaces draw as well, so the parent should
  // keep the same function between renders.
  const measureName = useMemo(() => createNameMeasure(nameOf), [nameOf]);

  const draw = useCallback(
    (context: CanvasRenderingContext2D, width: number, height: number) => {
      // Read while drawing and not passed in, so draw stays the same function when the view moves.
      const { view } = timeline.state.get();
      const { shown, isDense, markerHeight } = places.placesIn(view, { width, height });
      const paint = ({ marker, x, y }: PlacedMarker, grow = 0) => {
        const [w, h] = [WIDTH + 2 * grow, markerHeight + 2 * grow];
        context.beginPath();
        // The stroke is 1.5 wide and runs along the middle of its path, so the path lies 0.75
        // inside on each side. A plain marker thus ends up exactly 8 wide, one with grow 2 exactly
        // 12.
        context.roundRect(x - w / 2 + 0.75, y - h / 2 + 0.75, w - 1.5, h - 1.5, 2.5);
        context.fillStyle = marker.color;
        context.fill();
        context.strokeStyle = marker.isAway ? RING.away : RING.home;
        context.stroke();
      };
      const paintThin = ({ marker, x, y }: PlacedMarker) => {
        const [left, top] = [x - THIN_WIDTH / 2, y - markerHeight / 2];
        context.fillStyle = marker.isAway ? RING.away : RING.home;
        context.fillRect(left, top, THIN_WIDTH, markerHeight);
        context.fillStyle = marker.color;
        context.fillRect(left, top + 2, THIN_WIDTH, markerHeight - 4);
      };

      context.lineWidth = 1.5;
      // The distance in pixels below which a marker counts as hidden by its right neighbour: thin
      // markers need a larger one.
      const visible = uncovered(shown, isDense ? 2 : 0.5);
      for (const placed of visible) (isDense ? paintThin : paint)(placed);

      const { color, fontFamily } = getComputedStyle(context.canvas);
      const ink = { fillStyle: color, font: `11px ${fontFamily}`, textBaseline: 'middle', textAlign: 'left' };
      // Has to come before the names are fitted, because measureText uses the font that is set on
      // the context at that moment.
      Object.assign(context, ink);
      names.current = isDense ? [] : fittingNames(visible, width, (marker) => measureName(marker, context));
      const head = xOf(playback.position(), view, width);
      for (const name of names.current) {
        name.isCrossed = crosses(head, name);
        if (!name.isCrossed) context.fillText(name.text, name.from, name.y);
      }

      // Goes through shown and not visible, so an emphasised marker appears even if a neighbour
      // had covered it, and in full width even where the others are thin. The frame is 14 wide
      // around a grown marker of 12.
      for (const placed of shown) {
        if (!emphasised.current.includes(placed.marker)) continue;
        paint(placed, 2);
        context.beginPath();
        context.roundRect(placed.x - 7, placed.y - markerHeight / 2 - 3, 14, markerHeight + 6, 5);
        context.strokeStyle = color;
        context.stroke();
      }
    },
    [places, measureName, timeline, playback],
  );
  const { canvas, redraw } = useCanvas(draw);

  useEffect(() => {
    const active = markers.find(({ event }) => event.id === activeEventId);
    const follow = (time: number) => {
      const next = markersAtPlayhead(markers, time);
      // Adds to the array that markersAtPlayhead returned, so that function has to give a new one
      // at each call.
      if (active && !next.includes(active)) next.push(active);
      const old = emphasised.current;
      const isSame = next.length === old.length && next.every((marker, index) => marker === old[index]);
      emphasised.current = next;
      const head = xOf(time, timeline.state.get().view, canvas.current?.clientWidth ?? 0);
      // A step of the playhead that leaves the emphasis and all crossings as last painted costs no
      // repaint.
      if (!isSame || names.current.some((name) => crosses(head, name) !== name.isCrossed)) redraw();
    };
    // Called once by hand, so new markers or another active event show without waiting for the
    // playhead to move.
    follow(playback.position());
    const stops = [timeline.state.subscribe(redraw), playback.watchPlayhead(follow)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [markers, activeEventId, playback, timeline, redraw, canvas]);

  return <canvas ref={canvas} aria-hidden className={className} />;
}

/** Composing a name and measuring it takes longer than drawing it, so both are done once. */
function createNameMeasure(nameOf: (marker: Marker) => string) {
  // Keyed by the marker object: a marker replaced by a new object is measured again, and the old
  // entry can be collected.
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

/**
 * With a view from 600 of length 300 and a width of 900, time 700 lies at 300. Times outside the
 * view give values below 0 or above the width.
 */
const xOf = (time: number, view: { start: number; length: number }, width: number) =>
  ((time - view.start) / view.length) * width;

/**
 * The gap between marker and name counts too. For a marker at 100 whose name ends at 160, 101 and
 * 161 cross, 100 and 162 do not.
 */
const crosses = (x: number, { marker, to }: Name) => x > marker && x < to + 2;

/** Without those that one drawn later would hide. */
function uncovered(shown: readonly PlacedMarker[], least: number): PlacedMarker[] {
  // Holds for each row the x of the last marker kept, going from right to left, so each row must
  // come sorted by x. With least 2 and markers at 10, 11 and 13, 13 stays, 11 stays at a distance
  // of 2, and 10 goes at a distance of 1.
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
  // Again from right to left: the x of the right neighbour in each row, or the canvas width for
  // the last. With markers at 100 and 180 the name starts at 107 and has 180 - 4 - 6 - 107 = 63
  // pixels. A longer name is left out whole, not shortened.
  const next: number[] = [];
  const names: Name[] = [];
  for (const { marker, x, y, row } of shown.toReversed()) {
    const from = x + NAME_OFFSET;
    const room = (next[row] ?? width) - WIDTH / 2 - NAME_GAP - from;
    // Set before the checks below, since a marker that gets no name still limits the name to its
    // left.
    next[row] = x;
    if (room < SHORTEST_NAME) continue;
    const { text, length } = nameOf(marker);
    if (length <= room)
      names.push({ text, marker: x, from, to: from + length, y: y + 0.5, isCrossed: false });
  }
  return names;
}
