import { firstMarkerFrom, type Marker, markerPercent } from './markers';
import type { TimelineView } from './timelineView';

/** All sizes in pixels. */
export interface Lanes {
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

/**
 * The row of each marker in its lane: the first that has room, else the one that ends first. It depends on the scale
 * but not on the part in sight, so that no marker changes its row while the timeline moves.
 */
function rowsOf(markers: readonly Marker[], pixelsPerSecond: number, rowCount: number) {
  const place = (step: number) => {
    const ends = [0, 1].map(() => Array<number>(rowCount).fill(Number.NEGATIVE_INFINITY));
    let crowded = 0;
    const rows = markers.map(({ time, isAway }) => {
      const lane = ends[Number(isAway)]!;
      const x = time * pixelsPerSecond;
      let row = lane.findIndex((end) => x - end >= step);
      if (row < 0) {
        crowded += 1;
        row = lane.indexOf(Math.min(...lane));
      }
      lane[row] = x;
      return row + Number(isAway) * rowCount;
    });
    return { rows, isDense: crowded > markers.length / 2 };
  };
  const wide = place(STEP.wide);
  return wide.isDense ? { ...place(STEP.thin), isDense: true } : wide;
}

/** Where the markers stand, for whoever draws them and whoever looks for the one under the pointer. */
export function createMarkerPlaces(markers: readonly Marker[]) {
  let rows = { key: '', ...rowsOf([], 1, 1) };

  function placesIn(view: TimelineView, { width, height }: Lanes): PlacedMarkers {
    const laneHeight = height / 2;
    const rowCount = Math.max(1, Math.floor((laneHeight - 4) / ROW));
    const pixelsPerSecond = width / view.length;
    const key = `${pixelsPerSecond.toFixed(6)} ${rowCount}`;
    if (key !== rows.key) rows = { key, ...rowsOf(markers, pixelsPerSecond, rowCount) };

    const top = (laneHeight - rowCount * ROW) / 2 + ROW / 2;
    const shown: PlacedMarker[] = [];
    const last = view.end + VIEW_SLACK_SECONDS;
    const first = firstMarkerFrom(markers, view.start - VIEW_SLACK_SECONDS);
    for (let index = first; index < markers.length && markers[index]!.time <= last; index += 1) {
      const marker = markers[index]!;
      const row = rows.rows[index]!;
      const y = top + (row % rowCount) * ROW + (row < rowCount ? 0 : laneHeight);
      shown.push({ marker, x: (markerPercent(marker.time, view) / 100) * width, y, row });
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
