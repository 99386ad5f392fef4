import { firstMarkerFrom, type Marker, markerPercent } from './markers';
import type { TimelineView } from './timelineView';

/** All sizes in pixels. */
interface Lanes {
  width: number;
  /** Of both lanes together: the home team's above, the away team's below. */
  height: number;
}

export interface PlacedMarker {
  marker: Marker;
  /** Its middle. */
  x: number;
  y: number;
  /** Of all rows of both lanes. */
  row: number;
}

export interface PlacedMarkers {
  shown: PlacedMarker[];
  /** There are far more than there is room for. */
  isDense: boolean;
  markerHeight: number;
}

const ROW = 19;
/** The room that a marker takes from the next one of its row. */
const STEP = { wide: 12, thin: 4 };
const MARKER_HEIGHT = 16;
const REACH = { x: 6, y: 10 };
const VIEW_SLACK_SECONDS = 0.05;
/** Half a marker and its ring: an event at the end of the view is shown whole. */
const EDGE = 6;

interface MarkerRows {
  rows: Uint8Array;
  isDense: boolean;
}

/**
 * The row of each marker in its lane: the first that has room, else the one that ends first. It depends on the scale
 * but not on the part in sight, so that no marker changes its row while the timeline moves. While it zooms this runs
 * for thousands of markers at every frame: hence the plain loops.
 */
function rowsOf(markers: readonly Marker[], pixelsPerSecond: number, rowCount: number): MarkerRows {
  return (
    fitRows(markers, pixelsPerSecond, rowCount, STEP.wide, markers.length / 2) ??
    fitRows(markers, pixelsPerSecond, rowCount, STEP.thin)!
  );
}

/** Null when more than `mostCrowded` markers find no room. */
function fitRows(
  markers: readonly Marker[],
  pixelsPerSecond: number,
  rowCount: number,
  step: number,
  mostCrowded = Number.POSITIVE_INFINITY,
): MarkerRows | null {
  const ends = new Float64Array(2 * rowCount).fill(Number.NEGATIVE_INFINITY);
  const rows = new Uint8Array(markers.length);
  let crowded = 0;
  for (let index = 0; index < markers.length; index += 1) {
    const { time, isAway } = markers[index]!;
    const x = time * pixelsPerSecond;
    const first = isAway ? rowCount : 0;
    let row = first;
    for (let other = first; other < first + rowCount && x - ends[row]! < step; other += 1) {
      if (ends[other]! < ends[row]!) row = other;
    }
    if (x - ends[row]! < step) {
      crowded += 1;
      if (crowded > mostCrowded) return null;
    }
    ends[row] = x;
    rows[index] = row;
  }
  return { rows, isDense: mostCrowded === Number.POSITIVE_INFINITY };
}

/** Where the markers stand, for whoever draws them and whoever looks for the one under the pointer. */
export function createMarkerPlaces(markers: readonly Marker[]) {
  let rows = { key: '', ...rowsOf([], 1, 1) };
  let last: { key: string; places: PlacedMarkers } | undefined;

  /** Asked again and again for the same part of the timeline. */
  function placesIn(view: TimelineView, lanes: Lanes): PlacedMarkers {
    const key = `${view.start} ${view.length} ${lanes.width} ${lanes.height}`;
    if (last?.key !== key) last = { key, places: findPlaces(view, lanes) };
    return last.places;
  }

  function findPlaces(view: TimelineView, { width, height }: Lanes): PlacedMarkers {
    const laneHeight = height / 2;
    const rowCount = Math.max(1, Math.floor((laneHeight - 4) / ROW));
    const pixelsPerSecond = width / view.length;
    const key = `${pixelsPerSecond.toFixed(6)} ${rowCount}`;
    if (key !== rows.key) rows = { key, ...rowsOf(markers, pixelsPerSecond, rowCount) };

    const top = (laneHeight - rowCount * ROW) / 2 + ROW / 2;
    const shown: PlacedMarker[] = [];
    const end = view.end + VIEW_SLACK_SECONDS;
    const first = firstMarkerFrom(markers, view.start - VIEW_SLACK_SECONDS);
    for (let index = first; index < markers.length && markers[index]!.time <= end; index += 1) {
      const marker = markers[index]!;
      const row = rows.rows[index]!;
      const y = top + (row % rowCount) * ROW + (row < rowCount ? 0 : laneHeight);
      const x = (markerPercent(marker.time, view) / 100) * width;
      shown.push({ marker, x: Math.max(EDGE, Math.min(x, width - EDGE)), y, row });
    }
    return { shown, isDense: rows.isDense, markerHeight: Math.min(MARKER_HEIGHT, laneHeight - 2) };
  }

  return {
    placesIn,

    /** Of several markers under the pointer the nearest; of two in one place the one that is drawn on top. */
    markerAt(view: TimelineView, lanes: Lanes, x: number, y: number): PlacedMarker | null {
      let found: PlacedMarker | null = null;
      let distance = REACH.x;
      for (const placed of placesIn(view, lanes).shown) {
        const away = Math.abs(placed.x - x);
        if (away > distance || Math.abs(placed.y - y) > REACH.y) continue;
        found = placed;
        distance = away;
      }
      return found;
    },
  };
}

export type MarkerPlaces = ReturnType<typeof createMarkerPlaces>;
