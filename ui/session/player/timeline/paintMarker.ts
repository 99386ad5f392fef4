/*
 * Draws timeline markers on a canvas in two ways: one at a time as an outlined, rounded box, or
 * many at once as thin bars. Both centre a marker on its placed x and y, take the ring colour from
 * its side and the inner colour from the marker itself.
 */
import type { PlacedMarker } from './markerPlaces';

const RING = { home: '#3b82f6', away: '#ef4444' };
export const MARKER_WIDTH = 8;
const THIN_WIDTH = 4;

const ringOf = ({ marker }: PlacedMarker) => (marker.isAway ? RING.away : RING.home);

export function paintMarker(
  context: CanvasRenderingContext2D,
  placed: PlacedMarker,
  markerHeight: number,
  grow = 0,
) {
  const { marker, x, y } = placed;
  const [width, height] = [MARKER_WIDTH + 2 * grow, markerHeight + 2 * grow];
  context.beginPath();
  // The 1.5 px outline straddles the path, so the path lies 0.75 px inside the box: without `grow`
  // the outer width is exactly 8.
  context.roundRect(x - width / 2 + 0.75, y - height / 2 + 0.75, width - 1.5, height - 1.5, 2.5);
  context.fillStyle = marker.color;
  context.fill();
  context.lineWidth = 1.5;
  context.strokeStyle = ringOf(placed);
  context.stroke();
}

/** Many at once: changing the colour takes longer than painting. */
export function paintThinMarkers(
  context: CanvasRenderingContext2D,
  shown: readonly PlacedMarker[],
  markerHeight: number,
) {
  const paint = (colorOf: (placed: PlacedMarker) => string, inset: number) => {
    const byColor = new Map<string, PlacedMarker[]>();
    for (const placed of shown) {
      const color = colorOf(placed);
      const others = byColor.get(color);
      if (others) others.push(placed);
      else byColor.set(color, [placed]);
    }
    for (const [color, placed] of byColor) {
      context.fillStyle = color;
      for (const { x, y } of placed) {
        context.fillRect(
          x - THIN_WIDTH / 2,
          y - markerHeight / 2 + inset,
          THIN_WIDTH,
          markerHeight - 2 * inset,
        );
      }
    }
  };
  paint(ringOf, 0);
  // Painted after all the rings and 2 px shorter at both ends, so each ring stays visible as a cap
  // above and below.
  paint(({ marker }) => marker.color, 2);
}
