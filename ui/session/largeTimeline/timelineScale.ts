import { clamp } from '../../core/clamp';
import { firstMarkerFrom, type Marker } from '../player/timeline/markers';

export const LABEL_SECONDS = 600;
const REACH_PX = 6;
const LEAST_APART_PX = 1.5;

/** The whole second under the pointer. */
export const secondAt = (x: number, width: number, length: number): number =>
  Math.floor(clamp(x / Math.max(1, width), 0, 1) * length);

/** Of the markers on one spot the last, which lies over the others: a crowd of thousands costs no more than its width. */
export function apartMarkers(
  markers: readonly Marker[],
  { width, length }: { width: number; length: number },
): Marker[] {
  const spotOf = ({ time }: Marker) => Math.floor(((time / length) * width) / LEAST_APART_PX);
  return markers.filter((marker, index) => {
    const next = markers[index + 1];
    return !next || spotOf(next) !== spotOf(marker);
  });
}

/** The nearest marker in reach of the pointer. */
export function markerNear(
  markers: readonly Marker[],
  x: number,
  { width, length }: { width: number; length: number },
): Marker | null {
  const perPixel = length / Math.max(1, width);
  const wanted = x * perPixel;
  const reach = REACH_PX * perPixel;
  let nearest: Marker | null = null;
  let distance = reach;
  for (let index = firstMarkerFrom(markers, wanted - reach); index < markers.length; index += 1) {
    const marker = markers[index]!;
    if (marker.time > wanted + reach) break;
    const away = Math.abs(marker.time - wanted);
    if (away > distance) continue;
    nearest = marker;
    distance = away;
  }
  return nearest;
}

/** A place or a length on the lanes. */
export const percent = (seconds: number, length: number) => `${(seconds / length) * 100}%`;
