import type { ActionMarker } from '../../model/images/actionMarkers';

/** Which marker lies under a point of the picture: the nearest one, and of equally near ones that on top. */
export function markerAt<E>(markers: readonly ActionMarker<E>[], x: number, y: number): E | undefined {
  let nearest: E | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const marker of markers.toReversed()) {
    const distance = Math.hypot(marker.x - x, marker.y - y);
    if (distance > marker.r || distance >= least) continue;
    least = distance;
    nearest = marker.event;
  }
  return nearest;
}
