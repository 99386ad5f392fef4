/*
 * Draws located events on a small dark pitch and supplies markers for the same events. Both place
 * points through startOf on one fixed rectangle, so a marker's centre matches its dot. The picture
 * is built in three passes, glows, arrows, then dots, so that no later glow or arrow hides a dot.
 */
import type { MatchEvent } from '../../core/data/records';
import { isLocated } from '../stats/zones';
import type { ActionMarker } from './actionMarkers';
import { drawPicture, fillDisc, type PictureOptions } from './canvas';
import { markLook } from './crowding';
import { drawArrow } from './drawArrow';
import { EVENT_TYPE_COLORS } from './outcomeColors';
import { drawPitchOrCourt, pointOnPitch } from './pitchPlacement';

export const TOUCH_MAP_SIZE = [520, 300] as const;
/** In pixels of the picture. */
export const TOUCH_MAP_HIT_RADIUS = 22;

/** Brighter than in other pictures: they lie on a dark ground. */
export const TOUCH_MAP_ARROW_COLORS: Readonly<Record<string, string>> = {
  pass: 'hsl(210, 100%, 60%)',
  shot: 'hsl(45, 95%, 60%)',
  cross: 'hsl(120, 60%, 55%)',
  dribble: 'hsl(280, 80%, 65%)',
  clearance: 'hsl(30, 90%, 60%)',
};

const [WIDTH, HEIGHT] = TOUCH_MAP_SIZE;
/**
 * Fills the 520 by 300 picture with even margins: 20 + 480 + 20 across and 10 + 280 + 10 down. A
 * new picture size needs new numbers here.
 */
const PITCH = { x: 20, y: 10, w: 480, h: 280 };
const HEAT_RADIUS = 18;
/**
 * Bare hue, saturation and lightness, so that one value fits both hsl() and, with an opacity
 * added, hsla().
 */
const SIDE_COLORS = { home: '217, 91%, 60%', away: '263, 70%, 50%' };

/**
 * The assertions hold only for events that passed isLocated, so callers filter first.
 */
const startOf = ({ x, y }: MatchEvent) => pointOnPitch(PITCH, x!, y!);

export const touchMapMarkers = (events: readonly MatchEvent[]): ActionMarker[] =>
  events.filter(isLocated).map((event) => ({ event, ...startOf(event), r: TOUCH_MAP_HIT_RADIUS }));

/** Where a player had the ball, and where he took it or sent it. */
export function renderTouchMap(
  events: readonly MatchEvent[],
  { side, sport, ...options }: PictureOptions & { side: string; sport?: string | null },
): string {
  const located = events.filter(isLocated);
  // Any side other than 'home' is coloured as away.
  const color = SIDE_COLORS[side === 'home' ? 'home' : 'away'];
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = 'hsl(222, 28%, 8%)';
    context.fillRect(0, 0, WIDTH, HEIGHT);
    drawPitchOrCourt(context, PITCH.x, PITCH.y, PITCH.w, PITCH.h, {
      sport,
      grass: 'none',
      lineColor: 'hsla(210, 40%, 96%, 0.16)',
      showGoals: false,
    });
    const { alpha, arrow } = markLook(located.length, 10, PITCH, options.zoom);
    for (const event of located) {
      const { x, y } = startOf(event);
      const heat = context.createRadialGradient(x, y, 0, x, y, HEAT_RADIUS);
      heat.addColorStop(0, `hsla(${color}, ${0.55 * alpha})`);
      // Ending in the same hue at zero opacity lets the glow fade out without a rim.
      heat.addColorStop(1, `hsla(${color}, 0)`);
      fillDisc(context, x, y, HEAT_RADIUS, heat);
    }
    for (const event of located) {
      // The loose comparison skips null and undefined but keeps 0, an end point on the pitch's
      // edge.
      if (event.endX == null || event.endY == null) continue;
      const from = startOf(event);
      const to = pointOnPitch(PITCH, event.endX, event.endY);
      drawArrow(context, from.x, from.y, to.x, to.y, {
        color: TOUCH_MAP_ARROW_COLORS[event.type] ?? EVENT_TYPE_COLORS[event.type] ?? 'hsl(190, 80%, 60%)',
        lineWidth: 3.5 * arrow.scale,
        headLen: 12 * arrow.scale,
        headSpread: 0.38,
        alpha: arrow.alpha,
      });
    }
    for (const event of located) {
      const { x, y } = startOf(event);
      fillDisc(context, x, y, 3, `hsl(${color})`);
    }
  };
  return drawPicture(WIDTH, HEIGHT, draw, options);
}
