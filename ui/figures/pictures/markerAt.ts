import type { MatchEvent } from '../../core/data/records';
import type { ActionMarker } from '../../model/images/actionMarkers';

/**
 * Which marker lies under a point of the picture: the nearest one, and of equally near ones that on top. Each is found
 * within `leastReach` at least.
 */
export function markerAt<E>(
  markers: readonly ActionMarker<E>[],
  x: number,
  y: number,
  leastReach = 0,
): E | undefined {
  let nearest: E | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const marker of markers.toReversed()) {
    const distance = Math.hypot(marker.x - x, marker.y - y);
    if (distance > Math.max(marker.r, leastReach) || distance >= least) continue;
    least = distance;
    nearest = marker.event;
  }
  return nearest;
}

/** In pixels of the screen, however small the picture is shown. */
const LEAST_REACH = 10;

/** Finds the event that is drawn under the pointer. */
type EventUnder = (
  picture: Pick<Element, 'getBoundingClientRect'>,
  clientX: number,
  clientY: number,
) => MatchEvent | undefined;

/** `size` is that of the drawing, in whose pixels the markers lie: the screen shows it larger or smaller. */
export const eventUnder =
  (markers: readonly ActionMarker[], [width, height]: readonly [number, number]): EventUnder =>
  (picture, clientX, clientY) => {
    const box = picture.getBoundingClientRect();
    return markerAt(
      markers,
      ((clientX - box.left) / box.width) * width,
      ((clientY - box.top) / box.height) * height,
      (LEAST_REACH / box.width) * width,
    );
  };
