import { clamp } from '../../core/clamp';
import type { MatchEvent, Player } from '../../core/data/records';
import type { Rect } from '../pitch/fieldSurface';
import { type OutcomeClass, outcomeClassOf } from '../stats/outcomes';
import { pointTowardsGoal } from '../stats/thirds';
import { markLook } from './crowding';
import { type CanvasPoint, pointOnPitch } from './pitchPlacement';

export interface MapShape {
  /** A standing pitch, with the attack upwards. */
  portrait?: boolean;
  width?: number;
  /** Of the pitch: the timeline comes on top of it. */
  height?: number;
  attackRight?: boolean;
  /** How large each pixel reaches the eye. */
  zoom?: number;
  /** What the colours tell, where that is not how an event ended. */
  outcomeOf?: (event: MatchEvent) => OutcomeClass;
}

/** Where a marker is found under the pointer, in the picture's pixels. */
export interface ActionMarker<E = MatchEvent> {
  event: E;
  x: number;
  y: number;
  r: number;
}

/** Those drawn last lie on top. */
const DRAWING_ORDER: Readonly<Record<OutcomeClass, number>> = { fail: 0, neutral: 1, success: 2 };

export const sizeOf = ({ portrait = false, width, height }: MapShape) => ({
  portrait,
  width: width ?? (portrait ? 360 : 560),
  height: height ?? (portrait ? 540 : 380),
});

/** Moves markers apart that were tagged on one spot: at random to the eye, and yet always the same. */
function jitter({ x, y }: CanvasPoint, index: number, salt: number, amplitude: number): CanvasPoint {
  const fraction = (seed: number) => {
    const value = Math.sin(seed) * 43758.5453;
    return value - Math.floor(value) - 0.5;
  };
  return {
    x: x + fraction(12.9898 * index + 78.233 * salt) * amplitude,
    y: y + fraction(93.989 * index + 12.9898 * salt) * amplitude,
  };
}

/** Everything that decides where a marker lies, for the picture and for the pointer over it. */
export function placeMarkers<E extends MatchEvent>(events: readonly E[], shape: MapShape) {
  const { portrait, width, height } = sizeOf(shape);
  const { outcomeOf = outcomeClassOf } = shape;
  const side = width * (portrait ? 0.07 : 0.055);
  const pitch: Rect = { x: side, y: 0.055 * height, w: width - 2 * side, h: (1 - 0.055 - 0.05) * height };
  const located = events
    .filter(({ x, y }) => x != null && y != null)
    .map((event) => ({ event, outcome: outcomeOf(event) }))
    .sort((a, b) => DRAWING_ORDER[a.outcome] - DRAWING_ORDER[b.outcome]);
  // 0 up to 12 markers, 1 from 62 on.
  const crowding = clamp((located.length - 12) / 50, 0, 1);
  const amplitude = 4 + 6 * (1 - crowding);
  const attackRight = shape.attackRight ?? true;
  const usualRadius = clamp(0.042 * width, 12, 20);
  const look = markLook(located.length, usualRadius, pitch, shape.zoom);
  const place = (x: number, y: number) =>
    portrait ? pointOnPitch(pitch, ...pointTowardsGoal(x, y, attackRight), true) : pointOnPitch(pitch, x, y);
  return {
    pitch,
    look,
    radius: usualRadius * look.scale,
    markers: located.map(({ event, outcome }, index) => {
      const spot = place(event.x!, event.y!);
      const { endX, endY } = event;
      return {
        event,
        outcome,
        center: jitter(spot, index, 7, amplitude),
        arrow:
          endX == null || endY == null
            ? null
            : { from: jitter(spot, index, 3, 0.25 * amplitude), to: place(endX, endY) },
      };
    }),
  };
}

export type PlacedMarkers = ReturnType<typeof placeMarkers>;

/** In drawing order: look from the last to the first for the one on top. */
export function actionMarkerLayout<E extends MatchEvent>(
  events: readonly E[],
  _players: readonly Pick<Player, 'id'>[],
  options: MapShape = {},
): ActionMarker<E>[] {
  const { markers, radius } = placeMarkers(events, options);
  return markers.map(({ event, center }) => ({ event: event as E, ...center, r: radius + 8 }));
}
